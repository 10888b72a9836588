package com.facebook.appevents.b;

import static runner.Calls.note;

/** The phone's side of attribution. It answers nothing by itself. */
public final class AdSourceUtils {
    public static void callFacebookApi() { note(); }
    public static void callGoogleReferrerApi() { note(); }
    public static void requestGoogleReferrerBroadcast() { note(); }
    public static void callFacebookContentProvider() { note(); }
    public static void sendUserRetain() { note(); }
    public static void requestServerDate() { note(); }

    public static native void receiveGoogleReferrerApi(String referrer);
    public static native void receiveGoogleReferrerBroadcast(String referrer);
    public static native void receiveFacebookApi(String referrer);
    public static native void receiveFacebookContentProvider(String campaignId, String subChannel);
    public static native void receiveAdjustAdSource(String channel, String subChannel, String creative, double price);
    public static native void nativeCallS2S();
    public static native void nativeSendLog();
}
