// All that the phone's attribution calls, on a thread of its own. Each entry only posts.

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "host/Entry.h"

using adsource::AdSourceUtils;

namespace {

using Text = const std::string&;

template <class... Texts>
void post(void (AdSourceUtils::*operation)(const Texts&...), const Texts&... texts) {
    engine::Scheduler::get().runOnMainThread([=] { (AdSourceUtils::getInstance()->*operation)(texts...); });
}

void onReferrer(Text referrer) {
    post(&AdSourceUtils::platformCallback_onGoogleReferrerApiGot, referrer);
}

void onBroadcast(Text referrer) {
    post(&AdSourceUtils::platformCallback_onGoogleReferrerBroadcastGot, referrer);
}

void onFacebook(Text referrer) {
    post(&AdSourceUtils::platformCallback_onFacebookApiGot, referrer);
}

void onContentProvider(Text campaignId, Text subChannelFrom) {
    post(&AdSourceUtils::platformCallback_onFacebookContentProvider, campaignId, subChannelFrom);
}

void onAdjust(Text channel, Text subChannelFrom, Text subChannelCreative, double price) {
    AdSourceUtils::platformCallback_adJustCallBack(channel, subChannelFrom, subChannelCreative, float(price));
}

void onAdvertisingId() {
    post(&AdSourceUtils::callS2SApi);
}

void onReportDue() {
    post(&AdSourceUtils::sendLogs);
}

}  // namespace

HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_receiveGoogleReferrerApi, onReferrer, 1);
HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_receiveGoogleReferrerBroadcast, onBroadcast, 1);
HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_receiveFacebookApi, onFacebook, 1);
HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_receiveFacebookContentProvider, onContentProvider, 2);
HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_receiveAdjustAdSource, onAdjust, 4);
HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_nativeCallS2S, onAdvertisingId, 0);
HOST_ENTRY(Java_com_facebook_appevents_b_AdSourceUtils_nativeSendLog, onReportDue, 0);
