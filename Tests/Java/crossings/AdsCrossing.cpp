// The calls to the ad networks, and the entries through which they answer.

#include "Crossing.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AppLovinPoolConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "host/Host.h"

using namespace crossing;
using namespace ad;
using Ads = AdPlatformUtils;

namespace {

// Has characters of three bytes in UTF-8 and one of four, which Java holds as a surrogate pair.
// JNI's modified UTF-8 would write that one as six bytes, so a conversion through it does not
// compare equal.
const std::string Gem = "宝石 💎";

/// Each entry is called from a second thread of Java's, and from the main one.
struct AdEntries : testing::TestWithParam<bool> {
    // Makes the call on the thread that the parameter picks, and fails if Java has no such entry.
    // The checks after it count on the call being over when this returns.
    void say(const char* entry, const auto&... arguments) {
        const auto call = [&] {
            EXPECT_TRUE(host::call("com/facebook/appevents/a/AdJniHelper", entry, arguments...).found) << entry;
        };
        GetParam() ? onJavaThread(call) : call();
    }

    // Differs between the two runs, because the factories are shared and hand out an existing unit
    // for a known id. With one id the second run would start from the state that the first left.
    const std::string id = Gem + std::to_string(GetParam());
};

INSTANTIATE_TEST_SUITE_P(Threads, AdEntries, testing::Bool());

// Each text is the call expected on Java's side, with its arguments, and the lambda is what should
// cause it. Names may differ between the sides: callNativePreload arrives as preload. Fractions
// such as 1.5 are exact in binary, so they print without rounding.
TEST(AdsCrossing, EveryMethod) {
    expectCall("initPlatformAdapters(9, a)", [] { Ads::initPlatformAdapters(9, "a"); });
    expectCall("initPlatformAdapters(9, a, b)", [] { Ads::initPlatformAdapters(9, "a", "b"); });
    expectCall("init(a, " + Gem + ", 316)", [] { Ads::init("a", Gem, 316); });
    expectCall("release(a)", [] { EXPECT_TRUE(Ads::release("a")); });
    expectCall("preload(a)", [] { Ads::callNativePreload("a"); });
    expectCall("preload(a, b)", [] { Ads::callNativePreload("a", "b"); });
    expectCall("bidQueryPrice(a)", [] { Ads::callNativeBidQueryPrice("a"); });
    expectCall("bidNotifyWin(a, 1.5)", [] { Ads::bidNotifyWin("a", 1.5f); });
    expectCall("bidNotifyLoss(a, 2.5)", [] { Ads::bidNotifyLoss("a", 2.5f); });
    expectCall("destructCallback(a)", [] { Ads::destructCallback("a"); });
    expectCall("notifyAddRequestTiming(a, 2)", [] { Ads::notifyAddRequestTiming("a", 2); });
    // All three arrive as the same call. Java's showBanner is reached through visibleShowBanner
    // further down, not through showBanner.
    for (const auto show : {Ads::show, Ads::showVideo, Ads::showBanner}) expectCall("show(a)", [=] { show("a"); });
    expectCall("showWithAlpha(a, 0.5)", [] { Ads::showWithAlpha("a", 0.5f); });
    expectCall("showBanner(a)", [] { Ads::visibleShowBanner("a"); });
    expectCall("hideBanner(a)", [] { Ads::visibleHideBanner("a"); });
    // Checks the way back too: the text is Java's answer.
    expectCall("getNativeAdContent(a)", [] { EXPECT_EQ(Ads::getNativeAdContent("a"), "content of a"); });
    expectCall("getFacebookAdCacheDir()", [] { EXPECT_EQ(Ads::getFacebookAdCacheDir(), ""); });
    expectCall("nativeAdShow(a)", [] { Ads::nativeAdShow("a"); });
    expectCall("nativeAdClicked(a)", [] { Ads::nativeAdClicked("a"); });
    expectCall("nativeAdClosed(a)", [] { Ads::nativeAdClosed("a"); });
    expectCall("nativeAdChoiceClicked(a)", [] { Ads::nativeAdChoiceClicked("a"); });
    expectCall("nativeInitGDPRCMP(a)", [] { Ads::initGDPRCMP("a"); });
    // Neither flag is passed on; the call arrives without arguments.
    expectCall("nativeAutoShowGDPR()", [] { Ads::autoShowPrivacyBanner(true, false); });
    expectCall("nativeManualShowGDPR()", [] { Ads::manualShowGDPRBanner(); });
    expectCall("setMuteAd(true)", [] { Ads::setMuteAd(true); });
    expectCall("setDebugMode(false)", [] { Ads::setDebugMode(false); });
}

// Walks one unit through its states by Java's entries. The steps build on each other, as each
// starts from the state that the one before it left.
TEST_P(AdEntries, ReachAUnitInTheNextFrame) {
    AdAdapter* unit = AdAdapterFactory::getInstance()->getOrCreateAdapter(AdShowType::Video, id, "fyber");
    const auto expectState = [&](const char* state, const char* entry, const auto&... more) {
        // Two checks in one: the entry itself must leave the state alone, and the next frame must
        // bring the new one. So a unit changes on the main thread, even when Java calls from
        // another. Where a step expects the state it began with, it shows that the entry does not
        // disturb it.
        const std::string before = unit->getStateString();
        say(entry, id, more...);
        EXPECT_EQ(unit->getStateString(), before) << entry;
        frame();
        EXPECT_EQ(unit->getStateString(), state) << entry;
    };
    int failures = 0, clicks = 0;
    unit->registOnAdLoadFailed("test", [&] { ++failures; });
    unit->registOnAdClicked([&] { ++clicks; });

    expectState("Loading", "nativeOnAdStartLoading");
    expectState("Loading", "onSdkAdContinue");
    expectState("LoadFailed", "nativeOnAdLoadError", true, Gem);
    expectState("LoadSuccessed", "nativeOnAdLoaded");
    expectState("LoadFailed", "nativeOnChangeLoadedState2Failed");
    expectState("Showing", "nativeOnAdShow");
    expectState("Showing", "nativeOnAdmobPaidEvent", 1.5f);
    expectState("Showing", "nativeOnAdClicked");
    // The reward alone closes the unit. It is therefore shown again before nativeOnAdClosed, which
    // would otherwise find it closed already and prove nothing.
    expectState("Closed", "nativeOnVideoAdRewardGot");
    expectState("Showing", "nativeOnAdShow");
    expectState("Closed", "nativeOnAdClosed");
    // Two failures, from nativeOnAdLoadError and nativeOnChangeLoadedState2Failed, and a single
    // click.
    EXPECT_EQ(std::pair(failures, clicks), std::pair(2, 1));
}

TEST_P(AdEntries, ReachBiddersAndServices) {
    // The bidder gets an id of its own, so an entry's answer cannot be mistaken for one to the
    // unit.
    const std::string bid = "bid of " + id;
    AdBidder* bidder = AdBidderFactory::getInstance()->getOrCreateAdapter(AdShowType::Video, "bigo", bid);
    say("nativeCallbackOnPriceReady", bid, 2.5f);
    frame();
    EXPECT_EQ(bidder->_price, 2.5f);
    // Comes after a price has arrived, so the error has to replace an earlier success.
    say("nativeCallbackOnPriceError", bid, Gem);
    frame();
    EXPECT_EQ(bidder->_state, AdBidderState::REQUEST_PRICE_ERROR);

    AdConditionGameResume::shared()->onResume();
    say("nativeCallbackOnGotEncryptCPM", bid, Gem);
    say("nativeCallbackOnGotRealEcpm", id, 3.5f);
    say("nativeCallbackOnNetworkInfo", id, Gem);
    say("nativeOnGotQueryInfo", id, Gem);
    say("nativeOnGotQueryInfoFailed", id);
    say("nativeOnPauseGameByAd");
    say("nativeUpdateGDPRConsent");
    // One frame delivers all seven calls. Three of them leave something to check below; for the
    // others it is enough that the entries are found and the frame gets through.
    frame();
    EXPECT_EQ(bidder->_encodedPrice, Gem);
    // This value is kept by the unit's id, while the encoded price above belongs to the bidder's.
    EXPECT_EQ(AdWorthUtils::getInstance()->getRealEcpmForAdKey(id), 3.5f);
    EXPECT_FALSE(AdConditionGameResume::shared()->isResumeCanShow());
}

TEST(AdsCrossing, ThePoolsIdsAreAnsweredAtOnce) {
    // Added before Java asks; the answer joins them with a comma, in this order.
    for (const std::string& id : {std::string("a"), Gem}) AppLovinPoolConfig::getInstance()->addAppLovinPoolAdId(id);
    const auto ask = [] {
        constexpr auto Adapter = "com/facebook/appevents/a/adapter/MAX/AdAdapterMax";
        // Unlike the entries above, this one returns its result to Java, so it cannot wait for a
        // frame. It must give the same list on a second thread and on the main one.
        EXPECT_EQ(host::call<std::string>(Adapter, "getAppLovinPoolAdIds").value, "a," + Gem);
    };
    onJavaThread(ask);
    ask();
}

}  // namespace
