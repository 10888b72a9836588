// What attribution asks of Java, and the entries through which a second thread answers.

#include "Crossing.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourcePlatformUtils.h"

using namespace crossing;
using Phone = adsource::AdSourcePlatformUtils;

namespace {

TEST(AttributionCrossing, Questions) {
    expectCall("callFacebookApi()", Phone::callFacebookApi);
    expectCall("callGoogleReferrerApi()", Phone::callGoogleReferrerApi);
    expectCall("requestGoogleReferrerBroadcast()", Phone::requestGoogleReferrerBroadcast);
    expectCall("callFacebookContentProvider()", Phone::callFacebookContentProvider);
    expectCall("sendUserRetain()", Phone::sendUserRetain);
    expectCall("requestServerDate()", Phone::requestServerDate);
}

}  // namespace
