/*
 * Runs the banner utility through scripted launches and compares the native calls that each
 * stretch of simulated time brings. Units and refresh interval go in at the start, play lets time
 * pass, and say speaks for the native side. State carries over within a launch, so the steps hold
 * in this order alone.
 */
#include "Support/Sdk/Ads.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"

using namespace ad;

namespace {

struct BannerTest : Ads {
    static AdUtilsBanner& banner() { return *ads().getBannerAdUtils(); }

    void startBanners(const std::vector<std::string>& units, int interval = 30) {
        startAds(
            {{"global", json::Object{{"showGap", 0}, {"bci", interval}}}, {"banners", section(units, {}, "banner")}});
    }

    // Initialises AdRule again after the write, so the change reaches a launch that is already
    // running; an empty object lifts the stop.
    void stopByRule(bool stops) {
        writeRules(stops ? R"({"PauseShow": {"pause_show_type_normal": {"showTypes": ["BANNER"]}}})" : "{}");
        AdRule::getInstance()->init();
    }

    // Takes the events away, so without a new failure the next call gives an empty string.
    std::string lastFailure() {
        const json::List events = takeEvents("AdShowFail");
        return events.empty() ? "" : events.back()["vornctm_fail_type"].asText();
    }
};

TEST_F(BannerTest, ARefreshShowsTheBestOneWhileItMayBeSeen) {
    launch([this] {
        startBanners({"mid", "high"});
        EXPECT_EQ(play(10), "preload(mid) preload(high) show(high) preload(high)");
        EXPECT_EQ(play(26), "");
        EXPECT_EQ(play(4), "show(high) preload(high)");

        banner().visibleHide();
        EXPECT_EQ(play(30), "hideBanner(high)");
        EXPECT_EQ(lastFailure(), "banner_set_hide");
        // The two ways of hiding are kept apart: lifting one while the other holds still blocks
        // the refresh.
        banner()._setHide();
        banner().visibleShow();
        EXPECT_EQ(play(30), "hideBanner(high)") << "covered";
        unit("other");
        say("nativeOnAdClosed", "other");
        EXPECT_EQ(play(), "showBanner(high)");

        stopByRule(true);
        EXPECT_EQ(play(30), "");
        stopByRule(false);
        say("nativeOnChangeLoadedState2Failed", "high");
        EXPECT_EQ(play(30), "hideBanner(high) show(mid) preload(mid) preload(high)");
        base::clock::jump(1200);
        EXPECT_EQ(play(30), "preload(mid) preload(high)");
        EXPECT_EQ(lastFailure(), "no_loaded");

        // 300 seconds hold ten intervals of 30, yet one show may follow.
        base::clock::advance(300);
        EXPECT_EQ(play(), "hideBanner(mid) show(high)") << "once, however long the frame";
        banner()._pauseBanner();
        engine::Scheduler::get().pause(&banner());
        banner().onLevelStartCheckIsShowOnlyInLevelReady();
        EXPECT_EQ(play(), "hideBanner(high) hideBanner(high) showBanner(high)");
        EXPECT_FALSE(engine::Scheduler::get().isPaused(&banner()));
    });
}

TEST_F(BannerTest, AFirstOneThatCannotShowWaitsForTheRefresh) {
    const std::function<void(bool)> hindrances[] = {
        [](bool on) { on ? banner().visibleHide() : banner().visibleShow(); },
        [](bool on) { on ? banner()._setHide() : banner()._setShow(); },
        [this](bool on) { stopByRule(on); },
    };
    for (const auto& hinder : hindrances)
        launch([&] {
            hinder(true);
            // An interval of 0 gives a refresh time of 50: nothing shows up to second 49.9, though
            // the hindrance went at second 10.
            startBanners({"mid"}, 0);
            EXPECT_EQ(play(10), "preload(mid)");
            hinder(false);
            EXPECT_EQ(play(39.9f), "");
            EXPECT_EQ(play(49), "show(mid) preload(mid)");
            EXPECT_EQ(banner().getBannerRefreshTime(), 50);
        });
    launch([this] {
        startBanners({"bad"});
        EXPECT_EQ(play(52), "preload(bad) preload(bad)");
        EXPECT_EQ(lastFailure(), "no_loaded");
    });
}

}  // namespace
