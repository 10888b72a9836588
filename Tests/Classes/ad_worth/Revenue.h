/*
 * Runs stories about ad revenue in the whole game, each from a fixed moment of the clock. startAt
 * makes one launch of a story and cuts it off at its end, so a later startAt in the same test
 * meets just what has been stored by then. In a story, seeVideo waits for a video, shows it and
 * collects its reward, and the log lines it caused are then read through linesWith.
 */
#pragma once

#include <unistd.h>

#include "Classes/ads/AdsGame.h"
#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"

constexpr int Hour = 3600, Day = 24 * Hour;
// 1'800'000'000 s are 20833 days and 8 hours, so four more hours give 12:00 UTC.
constexpr int Noon = 1'800'000'000 + 4 * Hour;
constexpr char Cent[] = "host: EventUserAdWorthEventAllIn1 8 0.01", Tally[] = "ANA_kVornGeneralEvent_5Mins_Ad_Shows";
constexpr char Back[] = "host: logFacebookCustomEvent gems_back 1 {}", Rules[] = "ad_worth_event.json";

/// The sample game's rules, where one bidder's videos are all that there is.
struct RevenueTest : AdsGame {
    // useNetworks writes the file anew from the sample, so this call replaces what the base's
    // constructor wrote, and a test that calls it again loses these two lines.
    RevenueTest() { useNetworks("* fill=0\nvideo-bid-a fill=1"); }

    /// So many seconds after the first noon of UTC. It ends with a kill.
    void startAt(int later, const std::function<void()>& story) {
        // The jump is the distance from the present wall time, so a launch begins at the same
        // moment whenever the test is run.
        beforeLaunch([=] { base::clock::jump(Noon + later - base::clock::wallSeconds()); });
        start([&] {
            story();
            // _exit writes out no stdio buffers, so without this the last messages could be lost.
            // The exit status is 1 after a failed expectation, otherwise 0.
            std::fflush(nullptr);
            _exit(HasFailure());
        });
    }

    static ad::AdUtilsVideo& videos() { return *ad::AdUtils::shared()->getVideoUtils(); }
    void waitForVideo() {
        // Gives up after 120 steps of a second; the assertion below then tells a timeout from a
        // video that has come.
        for (int i = 0; i < 120 && !videos().hasVideo("PropVideo"); ++i) wait(1);
        ASSERT_TRUE(videos().hasVideo("PropVideo"));
    }
    void showVideo() {
        videos().showVideo(
            "PropVideo", [] {}, [] {});
        ASSERT_TRUE(waitFor("host_card"));
        settle();
    }
    void collect() {
        tapOnceThere("host_card/Collect");
        settle();
    }
    void seeVideo() {
        waitForVideo();
        showVideo();
        collect();
    }
    std::vector<std::string> linesWith(std::string_view part) const {
        std::vector<std::string> found = lines();
        std::erase_if(found, [&](const std::string& line) { return line.find(part) == line.npos; });
        return found;
    }
    /// All but the last three seconds pass in one frame.
    void playFor(int seconds) {
        base::clock::jump(seconds - 3);
        wait(3);
    }
    void enterLevel() {
        tapOnceThere("play");
        wait(3);
    }
    static float unsent() { return ad::event::data().getUnsendWorthUSD(1); }
};
