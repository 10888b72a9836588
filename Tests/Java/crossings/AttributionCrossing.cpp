// What attribution asks of Java, and the entries through which a second thread answers.

#include "Crossing.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceData.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourcePlatformUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"

using namespace adsource;
using namespace crossing;
using Phone = AdSourcePlatformUtils;

namespace {

TEST(AttributionCrossing, Questions) {
    expectCall("callFacebookApi()", Phone::callFacebookApi);
    expectCall("callGoogleReferrerApi()", Phone::callGoogleReferrerApi);
    expectCall("requestGoogleReferrerBroadcast()", Phone::requestGoogleReferrerBroadcast);
    expectCall("callFacebookContentProvider()", Phone::callFacebookContentProvider);
    expectCall("sendUserRetain()", Phone::sendUserRetain);
    expectCall("requestServerDate()", Phone::requestServerDate);
}

TEST(AttributionCrossing, Answers) {
    const auto enter = [](const char* entry, const auto&... arguments) {
        onJavaThread([&] { host::call(Phone::HostClass, entry, arguments...); });
        frame();
    };
    AdSourceData& data = *AdSourceData::getInstance();
    EXPECT_EQ(data.getSource(kFromAdjust)->channel, "early");

    enter("receiveAdjustAdSource", "a", "b", "宝石 💎", 0.1);
    EXPECT_EQ(data.getSource(kFromAdjust)->subChannelCreative, "宝石 💎");
    EXPECT_EQ(data.getSource(kFromAdjust)->price, 0.1f);
    enter("receiveGoogleReferrerApi", "utm_source=store");
    EXPECT_EQ(data.getSource(kFromGoogleReferrerApi)->channel, "store");
    enter("receiveGoogleReferrerBroadcast", "gclid=1");
    EXPECT_EQ(data.getSource(kFromGoogleReferrerApi)->channel, "gclid");
    enter("receiveFacebookApi", "gems://fb.sample?pid=p1");
    EXPECT_EQ(data.getSource(kFromFacebookApi)->subChannelFrom, "p1");
    enter("receiveFacebookContentProvider", "42", "p2");
    EXPECT_EQ(data.getSource(kFromFacebookContentProvider)->campaignId, "42");

    for (const char* key : {GatewayIdKey, RealIdKey})
        host::call(host::NativeUtils, "saveToSharedPreferences", key, "id");
    enter("nativeCallS2S");
    EXPECT_TRUE(data.getSourceLogString().ends_with("callS2SApi_start"));
    takeCalls();
    enter("nativeSendLog");
    EXPECT_NE(takeCalls().find("requestServerDate()"), std::string::npos);
}

}  // namespace
