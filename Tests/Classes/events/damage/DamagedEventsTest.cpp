// A file that is missing or cut off costs a line in the log, and never the map's buttons.

#include "ActivityLib/Daily/DailyHandler.h"
#include "Support/Events/Events.h"
#include "events/Wiring.h"
#include "player/Player.h"

namespace {

// Plays a short story of an event once for each damaged file. The stories expect little
// themselves; what counts is that the map can still start a level afterwards.
class DamagedEvents : public Events {
protected:
    /// Without its file, an event has no level of its own that gets the player past the first one.
    void enter(const std::string& event) {
        beginAt(2);
        open(event);
    }

    // Every damaged file gets a start of its own. The story has to leave the map free, because a
    // page still open would keep the tap on play from reaching the level, whose pause button is
    // the proof.
    void survives(const std::string& files, const std::string& sample, const std::function<void()>& story) {
        withEachDamaged(files, sample, [&](const std::string&) {
            start([&] {
                story();
                tap("play");
                EXPECT_TRUE(waitFor("pause"));
            });
        });
    }

    /// Each of these that is there, once.
    void press(std::initializer_list<const char*> buttons, float seconds = 1.2f) {
        // A damaged scene may lack a button, so an absent one is passed over without a failure.
        // The comma ties the wait to the tap, and absent buttons cost no time.
        for (const char* button : buttons)
            if (sees(button)) tap(button), wait(seconds);
    }
    void closeAll() {
        tapWhatComes({"claim", "smash", "confirm", "close"});
        waitForMap();
    }
};

/// For events whose own tests leave a few scenes out. All of them take minutes.
class SweptEvents : public DamagedEvents {
    // A skip in SetUp keeps the test's body from running at all.
    void SetUp() override {
        if (!std::getenv("SWEEP")) GTEST_SKIP() << "Only with SWEEP in the environment.";
    }
};

TEST_F(SweptEvents, TheCalendar) {
    enter("daily_reward");
    survives("^calendar/.*drovik|^daily_reward.json", "calendar/page.drovik", [&] {
        // The result is ignored on purpose: with its scene damaged, the page may never come.
        waitFor("week", 4);
        wait(1);
        press({"box1"});
        closeAll();
    });
}

TEST_F(DamagedEvents, ThePig) {
    enter("piggy_bank");
    survives("^piggy.*(drovik|json)", "piggy/page.drovik", [&] {
        for (int level = 0; level < 3; ++level) waitForMap(), win();
        wait(3);
        // A full bank is broken here too, as smash is among the buttons that closeAll taps.
        closeAll();
    });
}

TEST_F(DamagedEvents, TheStreak) {
    enter("win_streak_ten");
    survives("^streak/.*drovik|^win_streak_ten.json", "streak/prize.drovik", [&] {
        for (int level = 0; level < 10; ++level) win();
        wait(2);
        closeAll();
        press({"win_streak_ten"});
        closeAll();
    });
}

TEST_F(SweptEvents, TheCloverAndWhatAllEventsShare) {
    enter("clover_treasure");
    survives("^(clover|events/|tp_tips|common_|efx_|Tessaly_ig).*drovik|^(clover_treasure|activities).json",
             "clover/step.drovik", [&] {
                 // The numbers only count the rounds, so these are four wins.
                 for (int level = 7; level <= 10; ++level) win();
                 waitFor("claim", 9);
                 closeAll();
                 win();
                 waitForMap();
                 press({"clover_treasure/open", "step_6/tell"});
                 closeAll();
             });
}

TEST_F(SweptEvents, ThePass) {
    enter("tile_pass");
    survives("^(tile_pass|tp_[^t]|events/(token|icon)|efx_双|common_).*(drovik|json)", "tile_pass/header.drovik", [&] {
        waitForMap();
        WL::currentPlayer->addRewardDoubleTime(5);
        for (int level = 0; level < 34; ++level) win();
        waitForMap();
        // Opening gets 13 seconds instead of 1.2 before the next buttons are looked for.
        press({"tile_pass/open"}, 13);
        press({"safe", "step_12/free/take"});
        closeAll();
    });
}

TEST_F(SweptEvents, TheIsland) {
    enter("island_treasure");
    survives("^island.*(drovik|json)", "island/claim.drovik", [&] {
        waitForMap();
        // Step 2 is first pressed while locked, and its reward is tried only after those of steps
        // 0 and 1.
        press({"island_treasure/open", "step_2/locked", "step_0/take", "step_1/take", "step_2/take"});
        closeAll();
    });
}

TEST_F(SweptEvents, TheCat) {
    enter("daily");
    const auto watch = [&] {
        // Looks at least 3 times, then goes on while the map is busy or someone speaks. The limit
        // of 80 rounds, 0.4 seconds or more each, keeps a scene that never ends from hanging the
        // test; waitForMap then has the last word.
        for (int i = 0; i < 80 && (i < 3 || events::isMapBusy() || sees("speech")); ++i) {
            wait(0.4f);
            if (sees("btn_maoMi_guanBi/press"))
                tap("btn_maoMi_guanBi/press");
            else if (sees("btn_maoMi_play/press"))
                tap("btn_maoMi_play/press"), wait(0.3f), win();
            else
                tap({540, 1000});
        }
        waitForMap();
    };
    survives("^(daily/|IG_|ly).*drovik|^(daily|efx_.*tuowei_.).json", "daily/keepsake.drovik", [&] {
        waitFor("speech", 4);
        watch();
        // Calls the handler directly, so this step needs no button on the map.
        actlib::DailyHandler::getInstance()->clickDailyBar();
        wait(0.3f);
        for (int level = 0; level < 2; ++level) win(), watch();
        press({"daily_task/btn_kong/press", "round_1/btnKong/press"}, 1.4f);
        if (sees("bigPhoto")) tap({540, 1000}), wait(1);
        // Named twice because press looks anew for each entry: the second closes a page that lay
        // below the first.
        press({"btnX/press", "btnX/press"});
    });
}

}  // namespace
