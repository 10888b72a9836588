// Unless said otherwise, times are this thread's processor time in ms, without what the drawing driver does on it.

#include <filesystem>
#include <fstream>

#include "../Costs.h"
#include "../Verdicts.h"
#include "Support/Game/Game.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/Image.h"
#include "features/RewardCollectionController.h"
#include "features/SystemManager.h"
#include "reward_collection/BoardPictures.h"

namespace {

double timeOf(const std::function<void()>& work) {
    return costOf(work).time;
}

// The first run comes before the loop, so 7 runs are one call and six more, and even 0 would give
// one. The least value is kept because disturbances add time to a run.
double bestOf(int runs, const std::function<double()>& measure) {
    double best = measure();
    while (--runs > 0) best = std::min(best, measure());
    return best;
}

// The settings are made in the constructor, before a test calls start. The helpers look for nodes
// and run frames, so they belong inside start, where the game is running.
struct SideFeatures : Game {
    SideFeatures() {
        base::log::setLowest(base::log::Priority::Warning);
        setGroup(17);
        beginAt(11);
    }

    /// The frame in which the finger lets go of a button.
    double timeOfTap(const char* button) {
        const engine::Node* node = engine::Steps::find(button);
        // The zero vector is the node's anchor point here, so the touch falls on that point in
        // world coordinates.
        const engine::Vec2 place = node->convertToWorldSpaceAR({});
        engine::EventDispatcher::get().touchBegan(0, place);
        // The press above and the wait below stay outside the time. The comma joins the release
        // and the frame that follows it into one piece of work.
        const double time = timeOf([&] { engine::EventDispatcher::get().touchEnded(0, place), frames(); });
        wait(0.6f);
        return time;
    }
    // The second tap undoes the first, so all seven runs begin in the same state; its time is
    // thrown away. This also serves for turning a month forth and back.
    double timeOfOpening(const char* icon, const char* close) {
        return bestOf(7, [&] {
            const double time = timeOfTap(icon);
            timeOfTap(close);
            return time;
        });
    }
    // The further wait after the icon is seen keeps the end of the arrival out of what is measured
    // next.
    void arrive() {
        settle();
        ASSERT_TRUE(waitFor("calendarIcon"));
        wait(4);
    }
};

TEST_F(SideFeatures, TheIconsAddAtMostATenthToTheIdleMap) {
    start([this] {
        arrive();
        // Icons shown and hidden are compared within one game. A median ratio of 1.08 is reported
        // as 8%, below the limit of 10.
        const double ratio = bench::medianRatio(301, [](bool hasIcons) {
            for (const char* place : {"daily", "collection"}) engine::Steps::find(place)->setVisible(hasIcons);
            return timeOfWholeFrame();
        });
        EXPECT_TRUE(bench::atMost("idle map: calendar and album add", 100 * (ratio - 1), 10, "%"));
    });
}

TEST_F(SideFeatures, TheCalendarOpensAndTurns) {
    start([this] {
        arrive();
        SystemManager& features = *SystemManager::getInstance();
        // The present sign-in is reset first, so the timed rebuild has to start from nothing.
        features.dailySignIn.reset();
        const double request = timeOf([&] { features.rebuildDailySignInForABGroupChange(); });
        EXPECT_TRUE(bench::atMost("calendar: holds the start for", request, 1, "ms"));
        // The icon has to be there again after the rebuild before it can be tapped.
        arrive();
        const double opening = timeOfOpening("calendarIcon", "calendarPage/close");
        EXPECT_TRUE(bench::atMost("calendar: opens", opening, FrameTime, "ms"));
        // timeOfOpening has closed the page, so it is opened once more and left open to reach the
        // buttons that turn the month.
        timeOfTap("calendarIcon");
        EXPECT_TRUE(
            bench::atMost("calendar: turns to another month", timeOfOpening("earlier", "later"), FrameTime, "ms"));
    });
}

// Starts the game in pairs, with and without the calendar's config, and compares the frames and
// the work until the play button is seen. The calendar may cost no further frame and at most 5%
// more work.
TEST_F(SideFeatures, TheFirstScreenComesNoLaterForTheCalendar) {
    const std::string name = "DailySignInConfig_默认.json";
    const std::string config = *base::readFile(engine::builtAssetsFolder() + "/bin/" + name);
    const auto framesAndTime = [&](bool hasCalendar) {
        hasCalendar ? setAsset(name, config) : leaveOut({name});
        start([this] {
            int count = 0;
            // The limit of 900 frames ends a start in which the button never appears; the count is
            // then 900.
            for (; count < 900 && !sees("play"); ++count) frames();
            // The result leaves the game through a file that is read once start has returned. The
            // stream is a temporary, so it is closed at the end of this statement.
            std::ofstream(folder() + "/took") << count << ' ' << timeSoFar();
        });
        std::pair<int, double> took;
        std::ifstream(folder() + "/took") >> took.first >> took.second;
        return took;
    };
    int moreFrames = 0;
    std::vector<double> ratios(21);  // of neighbouring starts, which differ by some percent as it is
    for (double& ratio : ratios) {
        // The two starts of a pair follow each other directly, so a slow change of the machine's
        // speed touches both alike.
        const auto with = framesAndTime(true), without = framesAndTime(false);
        // The worst pair counts: 130 frames against 129 gives 1, which is above the limit of 0. As
        // it begins at 0, pairs that are quicker with the calendar change nothing.
        moreFrames = std::max(moreFrames, with.first - without.first);
        ratio = with.second / without.second;
    }
    // Sorting puts the median of the 21 ratios at index 10, with ten on either side. One odd start
    // therefore cannot decide the verdict.
    std::ranges::sort(ratios);
    EXPECT_TRUE(bench::atMost("calendar: frames more until the first screen", moreFrames, 0));
    EXPECT_TRUE(bench::atMost("calendar: adds to the work until then", 100 * (ratios[10] - 1), 5, "%"));
}

TEST_F(SideFeatures, ALargeAlbumOpensAndScrollsLikeASmallOne) {
    start([this] {
        arrive();
        // The data has to fill the picture exactly: 360 * 360 pixels of 4 bytes are 518,400 bytes.
        const auto board = engine::Image::fromPixels(360, 360, engine::Image::Format::RGBA8888,
                                                     std::string(360 * 360 * 4, '\x80'), true);
        board.savePng(rc::rc_collectionLevelBoardSnapshotFullPath(1));
        // Levels 2 to 500 get copies of the first snapshot, so the picture is encoded just once.
        for (int level = 2; level <= 500; ++level)
            std::filesystem::copy(rc::rc_collectionLevelBoardSnapshotFullPath(1),
                                  rc::rc_collectionLevelBoardSnapshotFullPath(level));

        // Measured before the count is raised, as the small album is the measure for the large
        // one.
        const double small = timeOfOpening("albumIcon", "albumPage/close");
        RewardCollectionController::getInstance()->setCollectionCountByLevel(501);
        wait(3);
        const double large = timeOfOpening("albumIcon", "albumPage/close");
        // Opened again and left open, because timeOfOpening closes the album after each run.
        timeOfTap("albumIcon");
        auto& finger = engine::EventDispatcher::get();
        double worst = 0;
        // The finger stays down for all 200 moves of 80, which take it from 400 to 16,400. Each
        // move is timed together with the frame after it, and the worst is kept.
        finger.touchBegan(0, {540, 400});
        for (int i = 1; i <= 200; ++i)
            worst = std::max(worst, timeOf([&] { finger.touchMoved(0, {540, 400 + 80.f * float(i)}), frames(); }));
        EXPECT_TRUE(bench::withinTimes("album: opens with 500 levels, against 10", large, 2, small));
        EXPECT_TRUE(bench::atMost("album: its longest frame while it scrolls", worst, FrameTime, "ms"));
    });
}

}  // namespace
