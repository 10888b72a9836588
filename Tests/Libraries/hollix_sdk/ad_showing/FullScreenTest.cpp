/*
 * Puts interstitials, app open ads and rewarded videos through whole lives: request, refusal or
 * display, click, reward, close, and ends that arrive late or not at all. A request made through
 * show or showVideo adds its callbacks' words to one shared string, while play returns the native
 * calls that time brings, so a test can compare both sides. Callbacks may come long after their
 * request, hence a string returned by one step can hold the answer to an earlier one. Within a
 * launch the steps build on each other and can't be reordered.
 */
#include "Support/Sdk/Ads.h"
#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdChecker.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

using namespace ad;

namespace {

struct FullScreenTest : Ads {
    static AdUtilsInterstitial& interstitials() { return *ads().getInterstitialUtils(); }
    static AdUtilsVideo& videos() { return *ads().getVideoUtils(); }
    static HollixFile& file() { return *HollixFile::getInstance(); }

    /// Each answers what has been heard since the last of them.
    std::string take() { return std::exchange(heard, ""); }
    // Returns what is heard by the time the call ends. A refusal is there at once, whereas an
    // accepted request gives an empty string and is answered when its ad closes or fails.
    std::string show(const char* page = "page") {
        interstitials().show(page, [this](const InterstitialShowResult& result) {
            EXPECT_EQ(result.success, result.code == 1);
            heard += base::format("%d %s;", result.code, result.message.c_str());
        });
        return take();
    }
    std::string showVideo(const char* page = "page") {
        videos().showVideo(
            page, [this] { heard += "reward "; }, [this] { heard += "close "; });
        return take();
    }

    std::string heard;
};

TEST_F(FullScreenTest, TheFirstClosedGateRefusesAnInterstitial) {
    const std::string stop = R"("StopPreload": {"adShowType": ["INTERSTITIAL"]})";
    writeRules(R"({"PauseShow": {"pause_show_type_normal": {"showTypes": ["INTERSTITIAL"]}}, )" + stop + "}");
    launch([&] {
        // Several gates are closed together and then opened one after another. A code thus proves
        // that its gate is asked before those that are still closed.
        ads().setAdShowing(true);
        answer("getAvailableMemory", [] { return 100; });
        interstitials().disableAdPage("off");
        EXPECT_EQ(show("off"), "2 AdUtils not initialized;");
        loadAds({{"interstitials", section({"mute"}, {}, "page", {{"level", 4}, {"d", 2}})}});
        EXPECT_EQ(show("off"), "3 AdPage is disabled;");
        EXPECT_EQ(show("nowhere"), "5 AdPage is disabled;");
        ads().setAdShowing(false);
        EXPECT_EQ(show("nowhere"), "4 Memory not safe;");
        answer("getAvailableMemory", [] { return 1000; });
        EXPECT_EQ(show("nowhere"), "9 AdPage not found;");

        // The page's conditions need more than level 4: with the level reached the answer stays
        // the same until the clock has gone on by 86400 seconds. From then on it is the rule that
        // refuses.
        file().getFirstLaunchSec();
        EXPECT_EQ(show(), "5 AdPage is disabled;");
        file().setMaxLevel(4);
        EXPECT_EQ(show(), "5 AdPage is disabled;");
        // Conditions, rules and the gap share code 5, so it takes the event to tell which of them
        // refused.
        EXPECT_EQ(takeEvents("AdShowFail").back()["vornctm_fail_type"], "show_condition_check_fail");
        base::clock::jump(86400);
        EXPECT_EQ(show(), "5 AdPage is disabled;");
        EXPECT_THAT(takeEvents("AdShowFail"), testing::IsEmpty()) << "That was the rule.";

        writeRules("{" + stop + "}");
        AdRule::getInstance()->init();
        EXPECT_EQ(show(), "5 AdPage is disabled;") << "A format that may not load may not show.";
        writeRules("{}");
        AdRule::getInstance()->init();
        EXPECT_EQ(show(), "6 No loaded;");
        setOnline(false);
        EXPECT_EQ(show(), "6 No network;");

        // A system that is switched off still answers, so a game that waits for its callback goes
        // on: an interstitial gets code 10 and a video closes without a reward.
        ads().disableAdSystem(false);
        EXPECT_EQ(show(), "10 AdUtilsDisabledProxy;");
        EXPECT_EQ(showVideo(), "close ");
        EXPECT_EQ(ads().getCurrentMaxReadyPrice(Interstitial, "page"), -1);
    });
}

TEST_F(FullScreenTest, InterstitialsKeepTheirGapsAndCountEachClickOnce) {
    launch([this] {
        loadAds({{"global", json::Object{{"showGap", 30}, {"adAnyBlockGap", 10}, {"bci", 30}}},
                 {"interstitials", section({"mid", "high"}, {"b7"})},
                 {"videos", section({"low"})}});
        EXPECT_EQ(ads().getCurrentMaxReadyPrice(Interstitial, "page"), 7) << "A loaded bidder beats a dearer pool.";
        EXPECT_EQ(show(), "");
        EXPECT_EQ(play(), "bidNotifyWin(b7, 5) show(b7)");
        EXPECT_EQ(show(), "5 AdPage is disabled;");
        // A click counts as valid when some time passes before the ad closes: 5 seconds here and 6
        // for the video further down.
        say("nativeOnAdClicked", "b7");
        base::clock::jump(5);
        say("nativeOnAdClosed", "b7");
        EXPECT_EQ(take(), "1 ;");
        EXPECT_EQ(file().getTotalInterstitialAdValidClickNum(), 1);

        // The gap of 30 runs from the close. Measured from the start of the show, the 5 seconds
        // before the close and these 25 would already fill it.
        play(25);
        EXPECT_EQ(show(), "5 AdPage is disabled;");
        showVideo();
        play();
        say("nativeOnAdClicked", "low");
        base::clock::jump(6);
        say("nativeOnVideoAdRewardGot", "low");
        say("nativeOnAdClosed", "low");
        // The first two words end the video low. The second close belongs to the new request,
        // which finds no video loaded and ends at once.
        EXPECT_EQ(showVideo(), "reward close close ");
        EXPECT_EQ(file().getTotalInterstitialAdValidClickNum(), 2);

        // The 30 seconds since the last interstitial are long over, so the refusal comes from
        // adAnyBlockGap: 9.5 seconds after the video's close is too early, 10.5 is enough.
        play(9.5f);
        EXPECT_EQ(show(), "5 AdPage is disabled;");
        play(1);
        show();
        EXPECT_EQ(play(), "show(high)");
        say("nativeOnAdClicked", "high");
        say("nativeOnAdClosed", "high");
        // The click on high was followed by its close at once. The 2000 seconds come after that
        // close and must not turn it into a valid click, so the count stays 2.
        base::clock::jump(2000);
        showVideo();
        EXPECT_EQ(std::pair(file().getTotalInterstitialAdValidClickNum(), file().getTotalInterstitialAdClickNum()),
                  std::pair(2, 2));
    });
}

TEST_F(FullScreenTest, AClockThatWasSetBackKeepsNoInterstitialWaiting) {
    launch([] {
        // The checker holds the gap's length, while the time of the last interstitial comes from
        // the shared AdGlobalData.
        AdInterstitialShowGapChecker gap;
        gap.init(30);
        AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
        base::clock::jump(29);
        EXPECT_FALSE(gap.check());
        // The clock now stands 3571 seconds before the last show. A plain comparison would refuse
        // for another 3601 seconds, so a negative distance has to count as passed.
        base::clock::jump(-3600);
        EXPECT_TRUE(gap.check());
    });
}

TEST_F(FullScreenTest, AFailedInterstitialAnswersAndItsCallbackMayAskForTheNext) {
    launch([this] {
        loadAds({{"global", json::Object{{"showGap", 0}, {"bci", 30}}}, {"interstitials", section({"mid", "broken"})}});
        // The callback asks again from inside the failure of broken. That works because the failed
        // ad no longer counts as showing by then; otherwise the nested request would be refused
        // and mid would not appear.
        interstitials().show("page", nullptr, [this] { show(); });
        EXPECT_EQ(play(1), "show(broken) show(mid) preload(broken)");
        say("nativeOnAdClosed", "mid");
        EXPECT_EQ(take(), "1 ;");

        play(2);
        show();
        // The native side's own error text is handed on to the caller as the message.
        say("nativeOnAdLoadError", "broken", false, "Torn");
        EXPECT_EQ(take(), "6 Torn;");
    });
}

TEST_F(FullScreenTest, AnAppOpenAdHidesTheBannerUntilItClosesOrFails) {
    launch([this] {
        // The banner interval of 100 keeps a refresh from mixing its calls into the ones compared
        // here.
        loadAds({{"global", json::Object{{"showGap", 0}, {"bci", 100}}},
                 {"banners", section({"low"}, {}, "banner")},
                 {"interstitials", json::parse(R"({
            "pools": {"admob_open": {"preload_strategy": "Static", "ad_unit_list": ["mid", "broken"]}},
            "pages": {"page": {"ctrl": {}, "pools": ["admob_open"]}}})")}});
        show();
        EXPECT_EQ(play(0.1f), "hideBanner(low) show(broken) showBanner(low)");
        // What is heard is the late answer to the first request, whose ad failed. The new request
        // is accepted, as the show of mid on the next line proves.
        EXPECT_EQ(show(), "6 No loaded;");
        EXPECT_EQ(play(0.1f), "hideBanner(low) show(mid)");
        say("nativeOnAdClicked", "mid");
        say("nativeOnAdClosed", "mid");
        EXPECT_EQ(play(), "showBanner(low)");
        // Clicks on an ad from the pool admob_open are also counted by a counter of their own.
        EXPECT_EQ(file().getTotalInterstitialAdClickNum_admob(), 1);
    });
}

TEST_F(FullScreenTest, EndsOfAVideo) {
    launch([this] {
        EXPECT_EQ(showVideo(), "close ");
        loadAds({{"videos", section({"mid"})}});
        EXPECT_FALSE(videos().hasVideo("nowhere"));
        EXPECT_EQ(showVideo("nowhere"), "close ");

        constexpr char Reward[] = "nativeOnVideoAdRewardGot", Close[] = "nativeOnAdClosed";
        // The reward may come before the close, not at all, or after it. In the last row it is
        // still paid after the close, and the repeated close isn't heard a second time.
        const std::pair<std::vector<const char*>, const char*> rows[] = {
            {{Reward, Close}, "reward close "}, {{Close}, "close "}, {{Close, Reward, Close}, "close reward "}};
        for (const auto& [entries, expected] : rows) {
            ASSERT_TRUE(videos().hasVideo("page"));
            showVideo();
            EXPECT_EQ(showVideo(), "") << "A second request hears nothing.";
            EXPECT_EQ(play(), "show(mid)");
            EXPECT_TRUE(ads().getAdShowingVideo());
            for (const char* entry : entries) say(entry, "mid");
            EXPECT_EQ(take(), expected);
            EXPECT_EQ(play(1), "preload(mid)");
        }

        // After 1200 seconds the loaded video is too old to show: the request closes at once and a
        // fresh load follows.
        base::clock::jump(1200);
        EXPECT_EQ(showVideo(), "close ");
        EXPECT_EQ(play(1), "preload(mid)");
        showVideo();
        takeCalls();
        // The unit fails after its request was accepted. The caller must hear a close, and the
        // showing flag must fall, or later requests would be held back.
        say("nativeOnChangeLoadedState2Failed", "mid");
        EXPECT_EQ(take(), "close ");
        EXPECT_EQ(play(1), "preload(mid)");
        EXPECT_FALSE(ads().getAdShowingVideo());
    });
}

TEST_F(FullScreenTest, EitherCallbackOfAVideoMayAskForTheNext) {
    launch([this] {
        loadAds({{"videos", section({"mid", "high"})}});
        const auto next = [this] { showVideo(); };
        for (const bool fromReward : {false, true}) {
            // The other callback is null in both rounds and has to be skipped when its moment
            // comes.
            fromReward ? videos().showVideo("page", next, nullptr) : videos().showVideo("page", nullptr, next);
            EXPECT_EQ(play(), "show(high)");
            say(fromReward ? "nativeOnVideoAdRewardGot" : "nativeOnAdClosed", "high");
            EXPECT_EQ(play(), "show(mid)");
            // mid is on display now, so late words about high must not pay or close the new
            // request.
            say("nativeOnAdClosed", "high");
            say("nativeOnVideoAdRewardGot", "high");
            EXPECT_EQ(take(), "") << "Another unit has spoken.";
            say("nativeOnVideoAdRewardGot", "mid");
            say("nativeOnAdClosed", "mid");
            EXPECT_EQ(take(), "reward close ");
            play(3);
            // Both units are used up by now. The second round expects high first again, so they
            // have to be loaded anew.
            AdPreloader::shared(Video)->preloadAllAd();
            play(3);
        }
    });
}

TEST_F(FullScreenTest, ALostEndIsNotWaitedForOnceThePlayerIsBack) {
    launch([this] {
        loadAds({{"global", json::Object{{"showGap", 0}, {"bci", 30}}},
                 {"interstitials", section({"mid", "high", "mute_broken"})},
                 {"videos", section({"low", "x_high"})}});
        // This unit's load is announced by hand, so that it is ready and goes before high.
        say("nativeOnAdLoaded", "mute_broken");
        const auto showBoth = [this] {
            const std::string interstitial = show();
            return interstitial + showVideo();
        };
        EXPECT_EQ(showBoth(), "");
        EXPECT_EQ(play(100), "show(mute_broken) show(x_high)");
        EXPECT_EQ(showBoth(), "5 AdPage is disabled;") << "The player may still look at them.";
        // Coming back from the background starts a wait of 3 seconds for the missing ends: at 2.9
        // they may still arrive, at 3.1 they are given up.
        ads().onPause();
        ads().onResume();
        play(2.9f);
        EXPECT_EQ(showBoth(), "5 AdPage is disabled;") << "Their ends may be on the way.";
        play(0.2f);
        EXPECT_EQ(take(), "6 Its end was lost;") << "Only a video may still pay.";
        // Both new requests are accepted, as the next line shows. The close belongs to the old
        // video, whose request stayed open for a late reward until a new one took its place.
        EXPECT_EQ(showBoth(), "close ");
        EXPECT_EQ(play(10), "show(high) show(low) preload(mute_broken) preload(x_high)");
        // These reports concern the two ads that were given up. They name other units than high
        // and low, so they must not end the new requests.
        say("nativeOnChangeLoadedState2Failed", "mute_broken");
        say("nativeOnAdClosed", "x_high");
        EXPECT_EQ(showBoth(), "5 AdPage is disabled;") << "These two have begun after the return.";
        say("nativeOnAdClosed", "high");
        say("nativeOnVideoAdRewardGot", "low");
        EXPECT_EQ(take(), "1 ;reward ");
    });
}

TEST_F(FullScreenTest, OnlyWhatHasGrownTooOldMeanwhileIsLoadedAtTheReturn) {
    launch([this] {
        loadAds({{"interstitials", section({"mid", "bad"}, {"b7"})}, {"videos", section({"low", "high"})}});
        // Keeps the interstitial that greets a returning player out of the calls, which leaves the
        // loads alone to compare.
        ads()._skipResumeInterstitial = true;
        const auto comeBackAfter = [this](double seconds) {
            ads().onPause();
            base::clock::jump(seconds);
            ads().onResume();
            return play(5);
        };
        EXPECT_EQ(comeBackAfter(600), "");
        // Makes high about 600 seconds younger than the rest. At the next return the others are
        // past 1200 seconds, but low isn't reloaded while high is still good.
        say("nativeOnAdLoaded", "high");
        EXPECT_EQ(comeBackAfter(600), "preload(mid) bidQueryPrice(b7) preload(bad) preload(b7)");
        EXPECT_EQ(comeBackAfter(580), "") << "One video is left.";
        // high was about 600 + 5 + 580 = 1185 seconds old at the last return and reaches 1200 with
        // the 5 played since and these 10. With no good video left, both are loaded.
        EXPECT_EQ(comeBackAfter(10), "preload(low) preload(high)");
    });
}

TEST_F(FullScreenTest, APlayerWhoLeftFreelyComesBackToAnInterstitial) {
    launch([this] {
        loadAds({{"interstitials", section({"mid"}, {}, "Before")}});
        // The jump lies between the return and the first frames, so it stands for a slow wake-up
        // and not for time spent away.
        const auto comeBack = [this](double slept = 0) {
            ads().onResume();
            base::clock::jump(slept);
            return play(0.4f);
        };
        EXPECT_EQ(comeBack(), "") << "never left";
        ads().onPause();
        EXPECT_EQ(comeBack(5), "") << "too late";
        // Marks the next departure as caused by an ad. The mark serves for one return: the
        // departure after that counts as free again and brings mid.
        say("nativeOnPauseGameByAd");
        ads().onPause();
        EXPECT_EQ(comeBack(), "") << "sent away";
        ads().onPause();
        EXPECT_EQ(comeBack(), "show(mid)");

        // The hook receives the page's name by reference before the interstitial is asked for;
        // here it just records it.
        ads().setCustomOnResume([this](std::string& page) { heard = page; });
        ads().onPause();
        comeBack();
        EXPECT_EQ(heard, "Before");
    });
}

}  // namespace
