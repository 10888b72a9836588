/*
 * Plays the game with chosen events and checks what passes between map, puzzle and events: which
 * icons and pages appear, what the events hear of a level, and how coins are kept. Most tests
 * first choose events and a level to begin at, then play inside start(). Wiring::listenAs hands
 * the manager listeners that stand in for events; their reports gather in one shared string, which
 * takeHeard() empties between checks. The last test runs no game and goes through a table of turns
 * between two mini-games.
 */
#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "Support/Events/FullMap.h"
#include "base/Texts.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDirector.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "events/ActivityManager.h"
#include "events/EventTable.h"
#include "events/MiniGameTurns.h"
#include "events/Wiring.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"

namespace {

// All listeners append here, so the text also shows in which order they were told.
std::string heard;

/// Only notes the levels that it hears of.
struct Listener : actlib::ALBaseSystem {
    struct Runtime : actlib::ALBaseRuntime {
        void showDetailPage(actlib::Continuation) override {}
    };
    void init(bool) override {}
    // A win of level 2 with one key reads "tile_pass won 2 keys=1; ". A doubled one has " twice"
    // behind the level, and with nothing collected the entry ends after that.
    void levelFinished(int level, bool won, bool doubled, const actlib::Collected& collected) override {
        heard += base::format("%s %s %d%s", name.c_str(), won ? "won" : "lost", level, doubled ? " twice" : "");
        for (const auto& [resource, count] : collected) heard += base::format(" %s=%d", resource.c_str(), count);
        heard += "; ";
    }
    std::string name;
};

class Wiring : public Events {
protected:
    // Waits for the map before it touches the manager. The listeners can share one settings file
    // because they do nothing but take notes; the name alone tells them apart.
    void listenAs(std::initializer_list<const char*> names) {
        waitForMap();
        for (const char* name : names) {
            auto* listener = actlib::ALBaseSystem::assemble<Listener, Listener::Runtime>("win_streak_ten.json");
            listener->name = name;
            findEvent(name)->flag = true;
            manager().start(*findEvent(name), listener);
        }
    }
    static ActivityManager& manager() { return *ActivityManager::getInstance(); }
    // Returns the notes and leaves the string empty, so each check sees just what came after the
    // one before.
    static std::string takeHeard() { return std::exchange(heard, ""); }
};

}  // namespace

TEST_F(Wiring, ANewPlayerMeetsCalendarAndPigAndKeepsThePuzzlesCoins) {
    // Creates a director anew at each call and reads the puzzle's own coins, which are apart from
    // the map's: 5000 here while coins() is 20.
    const auto purse = [] {
        return Vellora::GameDirector::create()->getController()->getModel()->getCoinModel()->getCoins();
    };
    start([&] {
        wait(1);
        for (int level = 1; level <= 5; ++level) {
            // A new player is put straight into level 1, so there is no play button to tap before
            // level 2.
            if (level > 1) tap("play");
            wait(1);
            EXPECT_FALSE(sees("week"));
            winLevel();
            // The calendar first offers its page after level 3. Claiming it brings the 20 coins,
            // hence 0 after levels 1 and 2 and 20 from then on.
            if (level == 3) tapOnceThere("week/claim");
            waitForMap();
            EXPECT_EQ(coins(), level < 3 ? 0 : 20);
            // Comparing with the level also fails if the pig shows up too early, not just if it is
            // missing after level 5.
            EXPECT_EQ(sees("piggy_bank"), level == 5);
        }
        EXPECT_LT(engine::Steps::find("piggy_bank")->getPositionIn(nullptr).y,
                  engine::Steps::find("daily_reward")->getPositionIn(nullptr).y);
        EXPECT_EQ(purse(), 5000);
    });
}

TEST_F(Wiring, EachEventHearsOfALevelInItsOwnTerms) {
    switchOn({});
    beginAt(2);
    start([&] {
        listenAs({"daily_reward", "darts", "lava_treasure", "picking_party", "tile_pass"});
        // The 23 gems of kind 1 turn up again below as picking_party's mushroom=23.
        EXPECT_EQ(MetaGameController::getInstance()->countGems(2), (std::map<int, int>{{1, 23}, {5, 3}, {6, 8}}));
        win();
        // One win, five wordings: the events that collect get their own resource, and daily_reward
        // gets none. The order isn't that of the list above, where tile_pass comes last.
        EXPECT_EQ(takeHeard(),
                  "tile_pass won 2 keys=1; picking_party won 2 mushroom=23; lava_treasure won 2 steak=1; "
                  "darts won 2 dart=1; daily_reward won 2; ");
        // With the name set, the level is played for darts: of the five listeners just darts and
        // daily_reward hear of level 9.
        manager().setActName("darts");
        manager().metaLevelFinished(9, true, 1, {});
        // Double time is added between the two calls and marks the second report of both listeners
        // with " twice". The third argument changes as well, so the rise from 3 darts to 5 can't
        // be put down to one of them alone.
        WL::WareloomSystem::getInstance()->getUserData()->addRewardDoubleTime(1);
        manager().metaLevelFinished(9, true, 2, {});
        EXPECT_EQ(takeHeard(),
                  "darts won 9 dart=3; daily_reward won 9; darts won 9 twice dart=5; daily_reward won 9 twice; ");
    });
}

TEST_F(Wiring, ARestartIsALossAndGoingHomeOrADailyChallengeIsNothing) {
    switchOn({});
    beginAt(2);
    start([&] {
        listenAs({"clover_treasure", "darts"});
        MetaGameController& puzzle = *MetaGameController::getInstance();
        const auto restartAndLeave = [&] {
            wait(1);
            // The restart is what counts as a loss. Leaving the puzzle afterwards must add no
            // second one.
            puzzle.requestRestartLevel();
            wait(1);
            puzzle.quitMetaGame(false);
            waitForMap();
        };
        tap("play");
        restartAndLeave();
        // The same loss reaches clover_treasure as level 1 and darts as level 2, so the number
        // depends on the event.
        EXPECT_EQ(takeHeard(), "clover_treasure lost 1; darts lost 2; ");
        WL::WareloomSystem::getInstance()->startMetaGame4Daily(0, 2026, 1, 1);
        restartAndLeave();
        EXPECT_EQ(takeHeard(), "");
    });
}

TEST_F(Wiring, APageWaitsForTheRatingPopupAndForAnAd) {
    switchOn({"daily_reward"});
    beginAt(14);
    start([&] {
        // Claims the page that is already due. After the next day and a win a new one is due, and
        // then only what covers the map can hold it back.
        tapOnceThere("week/claim");
        waitForMap();
        day();
        win();
        // Two things now stand in the way, the ad and the rating popup. They are lifted one by
        // one, and with the ad gone the page must still wait for the popup.
        const auto adClosed = events::hold();
        WL::WareloomSystem::getInstance()->checkRatedStarLayer();
        EXPECT_FALSE(waitFor("week", 2));
        adClosed();
        EXPECT_FALSE(waitFor("week", 2));
        tap("close");
        EXPECT_TRUE(waitFor("week", 2));
    });
}

TEST_F(Wiring, APageWaitsForWhateverElseCoversTheMap) {
    switchOn({"daily_reward"});
    beginAt(5);
    start([&] {
        tapOnceThere("week/claim");
        waitForMap();
        day();
        // Opened before the win, so that the settings already lie over the map when the page
        // becomes due.
        tapOnceThere("settings");
        win();
        EXPECT_FALSE(waitFor("week", 2));
        tap("card/close");
        EXPECT_TRUE(waitFor("week", 2));
    });
}

TEST_F(Wiring, BrokenFilesCostOnlyTheirEvents) {
    switchOn({"daily_reward", "piggy_bank", "win_streak_ten"});
    beginAt(10);
    // One file is there but doesn't parse, the other two are missing. Both cases must cost the
    // icon and nothing more, so that the puzzle still starts.
    setAsset("daily_reward.json", "{ broken");
    leaveOut({"piggy_bank.json", "win_streak_ten.json"});
    start([&] {
        win();
        waitForMap();
        for (const char* icon : {"daily_reward", "piggy_bank", "win_streak_ten"}) EXPECT_FALSE(sees(icon));
        tap("play");
        EXPECT_TRUE(MetaGameController::getInstance()->isMetaGameStarted());
    });
}

TEST_F(Wiring, AMapWithoutAnchorsShowsNoEvent) {
    beginAt(10);
    leaveOut({"map"});
    start([&] {
        win();
        waitForMap();
        EXPECT_FALSE(engine::Steps::find("daily_reward") || engine::Steps::find("piggy_bank") || sees("week"));
        // Missing anchors are not reported event by event: no line about a missing place may
        // appear.
        EXPECT_EQ(countLines("has no place"), 0);
    });
}

TEST_F(FullMap, AnIdleMapWritesOnlyThePlayTimeAndIsDrawnInFewCalls) {
    // Stands in for the stored settings and fails the test at a write of any key but those of the
    // play time, and at any removal.
    struct Unwritable : engine::SettingsStore {
        engine::Value find(std::string_view) override { return {}; }
        void set(const std::string& key, const engine::Value&) override {
            // rfind from position 0 can match just at the start, so the first key is a prefix
            // while the second must match as a whole.
            EXPECT_TRUE(key.rfind("GameDataTimeMonitorTodayPlayTime", 0) == 0 || key == "GDTM_LastGameTime") << key;
        }
        void remove(const std::string& key) override { ADD_FAILURE() << key; }
        void flush(bool) override {}
    };
    start([&] {
        arrive();
        EXPECT_LE(engine::Director::get().getRenderer().getStatistics().calls, 30u);
        // Swapped in after the map has arrived, so that what is written on the way there isn't
        // judged. It stays in place through the ten idle seconds and the kill.
        engine::Settings::get().setStore(std::make_shared<Unwritable>());
        wait(10);
        kill();
    });
}

TEST(MiniGames, TakeTurns) {
    constexpr int64_t Day = 86400, Now = 100 * Day;
    // running and longOver carry the same time, five days back; the last value alone sets them
    // apart.
    const MiniGame none, fresh{true}, running{true, Now - 5 * Day, true};
    const MiniGame justOver{true, Now - 3 * Day}, longOver{true, Now - 5 * Day};
    // Of two fresh games the first one goes. After justOver, three days back, neither is shown;
    // after longOver, five days back, the other one is. longOver next to none stays away, and with
    // two of longOver the second goes.
    const struct {
        MiniGame first, second;
        bool firstShown, secondShown;
    } cases[] = {
        {fresh, fresh, true, false},    {none, fresh, false, true},        {justOver, fresh, false, false},
        {longOver, fresh, false, true}, {fresh, longOver, true, false},    {running, fresh, true, true},
        {longOver, none, false, false}, {longOver, longOver, false, true},
    };
    for (const auto& each : cases) {
        // Each row is asked from both sides, and the third argument says whether the game asked
        // about is the first. The pointer difference prints the number of the row that failed.
        EXPECT_EQ(isItsTurn(each.first, each.second, true, Now), each.firstShown) << &each - cases;
        EXPECT_EQ(isItsTurn(each.second, each.first, false, Now), each.secondShown) << &each - cases;
    }
}
