// What the host says about ads, on threads of its own choice. All but the last are posted to the main thread.

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AppLovinPoolConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "host/Entry.h"

namespace {

using namespace ad;
using Text = const std::string&;

/// Calls the function later, with copies.
template <auto Function, class... Arguments>
void post(Arguments... arguments) {
    // Even where an argument is a Text, that is a reference, [=] copies the string itself.
    // Capturing by reference would leave the posted call with strings that ended with the host's
    // call.
    engine::Scheduler::get().runOnMainThread([=] { Function(arguments...); });
}

// What concerns an id that isn't registered is dropped.

template <auto Operation, class... Arguments>
void tellUnit(Text adId, Arguments... arguments) {
    // The look-up is part of the posted call, so it happens on the main thread and sees the units
    // registered at that moment, not when the host spoke.
    if (AdAdapter* unit = AdAdapterFactory::getInstance()->getAdapter(adId)) (unit->*Operation)(arguments...);
}

template <auto Operation, class... Arguments>
void tellBidder(Text adId, Arguments... arguments) {
    if (AdBidder* bidder = AdBidderFactory::getInstance()->getBidder(adId)) (bidder->*Operation)(arguments...);
}

// Instance is a function, called only when the posted call runs, so the singleton is fetched on
// the main thread too.
template <auto Instance, auto Operation, class... Arguments>
void tell(Arguments... arguments) {
    (Instance()->*Operation)(arguments...);
}

// Puts the ad id in front of the listed arguments, so an entry names only what follows the id.
template <auto Operation, class... Arguments>
constexpr auto toUnit = post<tellUnit<Operation, Arguments...>, Text, Arguments...>;
template <auto Operation, class... Arguments>
constexpr auto toBidder = post<tellBidder<Operation, Arguments...>, Text, Arguments...>;
// Adds no id: the listed arguments are the whole call.
template <auto Instance, auto Operation, class... Arguments>
constexpr auto to = post<tell<Instance, Operation, Arguments...>, Arguments...>;

using Worth = AdWorthUtils;
using Bids = AdServerBidPreloader;
using Resume = AdConditionGameResume;

// Gives the singleton's method the form of a plain function, which the last entry needs.
std::string getPoolIds() {
    return AppLovinPoolConfig::getInstance()->getFormattedAdIds();
}

}  // namespace

// The function comes last and variadic because its template arguments contain commas; the
// parentheses hand it on as one argument. The name follows JNI's pattern of package, class and
// method, so it must change together with the Java side.
#define AD_ENTRY(name, count, ...) HOST_ENTRY(Java_com_facebook_appevents_a_AdJniHelper_##name, (__VA_ARGS__), count)

AD_ENTRY(nativeOnAdStartLoading, 1, toUnit<&AdAdapter::sdkCallbackOnAdStartLoading>);
AD_ENTRY(nativeOnAdLoaded, 1, toUnit<&AdAdapter::sdkCallbackOnAdLoaded>);
// The count takes in the ad id: 3 stands for the id, the bool and the Text.
AD_ENTRY(nativeOnAdLoadError, 3, toUnit<&AdAdapter::sdkCallbackOnAdLoadError, bool, Text>);
AD_ENTRY(nativeOnChangeLoadedState2Failed, 1, toUnit<&AdAdapter::sdkCallbackChangeLoadedState2Failed>);
AD_ENTRY(onSdkAdContinue, 1, toUnit<&AdAdapter::sdkCallbackOnSdkAdContinue>);
AD_ENTRY(nativeOnAdShow, 1, toUnit<&AdAdapter::sdkCallbackOnAdShow>);
AD_ENTRY(nativeOnAdmobPaidEvent, 2, toUnit<&AdAdapter::sdkCallbackOnAdmobPaidEvent, float>);
AD_ENTRY(nativeOnAdClicked, 1, toUnit<&AdAdapter::sdkCallbackOnAdClicked>);
AD_ENTRY(nativeOnAdClosed, 1, toUnit<&AdAdapter::sdkCallbackOnAdClosed>);
AD_ENTRY(nativeOnVideoAdRewardGot, 1, toUnit<&AdAdapter::sdkCallbackOnAdVideoAdRewardGot>);
// From here the id is looked up among the bidders, not the units.
AD_ENTRY(nativeCallbackOnPriceReady, 2, toBidder<&AdBidder::nativeCallbackOnPriceReady, float>);
AD_ENTRY(nativeCallbackOnPriceError, 2, toBidder<&AdBidder::nativeCallbackOnPriceError, Text>);
AD_ENTRY(nativeCallbackOnGotEncryptCPM, 2, toBidder<&AdBidder::nativeCallbackOnGotEncryptCPM, Text>);
// Here the count equals the listed arguments, 2 for a Text and a float, since nothing is added in
// front.
AD_ENTRY(nativeCallbackOnGotRealEcpm, 2, to<Worth::getInstance, &Worth::gotRealEcpm, Text, float>);
AD_ENTRY(nativeCallbackOnNetworkInfo, 2, to<Worth::getInstance, &Worth::gotNetworkInfo, Text, Text>);
AD_ENTRY(nativeOnGotQueryInfo, 2, to<Bids::getInstance, &Bids::nativeOnGotQueryInfo, Text, Text>);
AD_ENTRY(nativeOnGotQueryInfoFailed, 1, to<Bids::getInstance, &Bids::nativeOnGotQueryInfoFailed, Text>);
AD_ENTRY(nativeOnPauseGameByAd, 0, to<Resume::shared, &Resume::pauseBySDK>);
// Posts the same function that AdPlatformUtils::autoShowPrivacyBanner() calls directly when no
// banner is needed.
AD_ENTRY(nativeUpdateGDPRConsent, 0, post<AdConfig::updateGDPRConsentCallBack>);
// The host needs the text as the return value, so this can't be posted and runs on the thread that
// calls it.
HOST_ENTRY(Java_com_facebook_appevents_a_adapter_MAX_AdAdapterMax_getAppLovinPoolAdIds, getPoolIds, 0);
