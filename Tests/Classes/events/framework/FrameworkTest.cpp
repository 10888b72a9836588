/*
 * Tests what events have in common, on sample events configured from text: startup page, entry
 * reward, details, tokens, rounds and cycles. Each test calls configure before a start and join
 * inside it, because joining needs the map. From there it wins levels, taps and moves the clock,
 * then compares coins, the icon's text and the event's runtime. Kills and further starts show what
 * was saved.
 */
#include "ActivityLib/Bots/ALCtlBots.h"
#include "Classes/events/framework/SampleEvent.h"
#include "Support/Game/Kills.h"
#include "Support/Game/Living.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "puzzle/MetaGameController.h"

using namespace actlib;

static bool isInLevel() {
    return MetaGameController::getInstance()->isMetaGameStarted();
}

TEST_F(SampleEvent, StartsWithPageRewardAndDetailsAndItsOpponentsGoOn) {
    configure(R"("needUserStart": "1", "playersCnt": "8", "resStrategy": "byLv:2", "entryRewards": "coin:50",)");
    const auto scores = [](ALBaseSystem& event) {
        event.runtime->syncBotsWithNetworkTime();
        // The player is one of the 8, which leaves 7 bots.
        EXPECT_EQ(event.runtime->bots->getBotsData().size(), 7u);
        return writeBots(event.runtime->bots->getBotsData());
    };
    start([&] {
        ALBaseSystem& event = join();
        win();
        tapOnceThere("start");
        tapOnceThere("claim");
        closePage("detail");
        waitForMap();
        EXPECT_TRUE(sees("coinNumber"));
        EXPECT_EQ(coins(), 50);
        EXPECT_EQ(event.runtime->bots->rankOf(0), 1);
        // The round lasts two hours, so three hours end it: the opponents have passed the player,
        // and the icon later says "Finished".
        hour(3);
        engine::Settings::get().set("scores", scores(event));
        EXPECT_GT(event.runtime->bots->rankOf(0), 1);
        win();
        closePage("detail");
        waitForMap();
        win();
        waitForMap();
    });
    start([&] {
        // Settings hold the scores of the first start; after a new start the bots must arrive at
        // the same ones.
        EXPECT_EQ(scores(join()), engine::Settings::get().getText("scores"));
        waitForMap();
        EXPECT_EQ(text("manor_cup/text"), "Finished");
    });
}

TEST_F(SampleEvent, NoKillLosesOrDoublesAnEntryReward) {
    configure(R"("needUserStart": "1", "entryRewards": "coin:50",)");
    const Kills kills(folder());
    start([&] {
        join();
        win();
        ASSERT_TRUE(waitFor("start"));
        kills.during([&] {
            tapOnceThere("start");
            tapOnceThere("claim");
            closePage("detail");
        });
    });
    kills.afterEach([&] {
        start([&] {
            // A kill before the round was saved leaves no valid round, and the startup page has to
            // be called up by the icon. Otherwise the round is already running and only the rest
            // of its pages is due.
            if (!join().runtime->roundIsValid()) waitForMap(), tap("manor_cup");
            tapWhatComes({"claim", "start", "detail/close"});
            EXPECT_EQ(coins(), 50);
        });
    });
}

TEST_F(SampleEvent, PagesComeOneAtATimeAndNoTouchReachesTheMap) {
    // Two events want their startup page after the same win, so one has to wait for the other.
    for (const char* name : {"manor_cup", "darts"}) configure(R"("needUserStart": "1",)", "", name);
    start([&] {
        join("manor_cup"), join("darts");
        waitForMap();
        win();
        for (int page = 0; page < 2; ++page) {
            frames(2);
            // Taps on play while a page is coming or open must not get through to the button
            // below.
            for (int i = 0; i < 15; ++i) tap("play");
            wait(2);
            const auto& children = engine::Director::get().getRunningScene()->getChildren();
            EXPECT_EQ(
                std::ranges::count_if(children, [](auto& each) { return dynamic_cast<actlib::Page*>(each.get()); }), 1);
            tap("startup/close");
            // The second tap meets a page that is already closing. It must not close the next page
            // as well, which the next round still expects to find.
            tap("startup/close");
        }
        waitForMap();
        EXPECT_FALSE(isInLevel());
        // The same tap starts a level now, which shows that the earlier ones were held back and
        // did not simply miss.
        tap("play");
        EXPECT_TRUE(isInLevel());
    });
}

TEST_F(SampleEvent, ALevelEndsTheTokensAndPutsOffThePages) {
    configure(R"("popupWhileStart": "1", "entryRewards": "coin:50",)");
    start([&] {
        ALBaseSystem& event = join();
        win(), win();
        // This button leads into the level. The entry reward is then due but has to wait until the
        // level is left.
        tapOnceThere("later");
        wait(2);
        ASSERT_TRUE(isInLevel());
        EXPECT_FALSE(sees("claim"));
        MetaGameController::getInstance()->quitMetaGame(false);
        tapOnceThere("claim");
        waitForMap();
        EXPECT_EQ(coins(), 50);

        win();
        ASSERT_TRUE(waitFor("token"));
        tap("play");
        ASSERT_TRUE(isInLevel());
        MetaGameController::getInstance()->quitMetaGame(false);
        // Starting a level removes the token in flight, but not what it stands for: one resource
        // from the earlier wins and one from this win make 2.
        EXPECT_FALSE(engine::Steps::find("token"));
        waitForMap();
        EXPECT_EQ(event.runtime->userData->getCntResourcesGot(), 2);
    });
}

TEST_F(SampleEvent, TheStartUpPageOfACycleThatIsOverOnlyCloses) {
    configure(R"("needUserStart": "1", "entryRewards": "coin:50",)");
    start([&] {
        ALBaseSystem& event = join();
        win();
        ASSERT_TRUE(waitFor("start"));
        // Four days outlast the cycle of three, so the start button of the old page may begin no
        // round and pay nothing.
        day(4);
        tapOnceThere("start");
        waitForMap();
        EXPECT_FALSE(event.runtime->roundIsValid());
        EXPECT_EQ(text("manor_cup/text"), "START");
        EXPECT_EQ(coins(), 0);
    });
}

TEST_F(SampleEvent, TheStartUpPageDoesNotRestartARoundThatAWonLevelHasStarted) {
    configure(R"("popupWhileStart": "1", "entryRewards": "coin:50",)");
    start([&] {
        const ALBaseSystem& event = join();
        win(), win();
        tapOnceThere("start");
        tapOnceThere("claim");
        waitForMap();
        // The win has already started the round and counted one resource. A restart by the button
        // would lose it.
        EXPECT_EQ(event.runtime->userData->getCntResourcesGot(), 1);
        EXPECT_EQ(coins(), 50);
    });
}

TEST_F(SampleEvent, ATapOnAnEventWhoseTimeIsOverOpensTheNextCycle) {
    configure(R"("needUserStart": "1",)");
    start([&] {
        join();
        win();
        closePage("startup");
        waitForMap();
        // Fills the left side up with placeholders, so the icon finds no free place there when the
        // next cycle opens.
        ActivityManager& map = *ActivityManager::getInstance();
        while (map.canAddNewAct("left")) map.addActEntry(engine::create<engine::Node>(), "left", 9);
        day(4);
        tap("manor_cup");
        closePage("startup");
        waitForMap();
        EXPECT_EQ(text("manor_cup/text"), "START");
    });
}

TEST_F(SampleEvent, ItsIconMovesToANewMapAndFiftyPagesLeaveNothingBehind) {
    configure("");
    start([&] {
        join();
        win(), win();
        waitForMap();
        WL::WareloomSystem::getInstance()->getViews()->recreateMainViewShellAfterABChange();
        // One hour of the two-hour round is gone, and a few seconds more, hence "00:59". The icon
        // must keep counting on the rebuilt map.
        hour();
        wait(2);
        EXPECT_EQ(text("manor_cup/text").substr(0, 5), "00:59");

        wait(UntilAdsAreRegistered);
        size_t objects = 0;
        for (int page = 1; page <= 50; ++page) {
            tap("manor_cup");
            wait(0.4f);
            tap("detail/close");
            waitForMap();
            // Counting starts after the second page, so that what the first openings create once
            // and keep is not taken for a leak. The 48 pages after it must add nothing.
            if (page == 2) objects = lastingObjects();
        }
        EXPECT_EQ(lastingObjects(), objects);
    });
}
