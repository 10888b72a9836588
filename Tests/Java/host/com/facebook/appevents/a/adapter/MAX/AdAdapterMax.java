package com.facebook.appevents.a.adapter.MAX;

public final class AdAdapterMax {
    public static native String getAppLovinPoolAdIds();
}
