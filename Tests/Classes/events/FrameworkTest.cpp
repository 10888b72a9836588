/*
 * Plays an event with eight players through two starts of the game: first the startup page, the
 * entry reward and the details, then three hours in which opponents overtake the player. Settings
 * carry the written scores from the first start to the second.
 */
#include "ActivityLib/Bots/ALCtlBots.h"
#include "Classes/events/SampleEvent.h"
#include "engine/files/Settings.h"

using namespace actlib;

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
        // A new start must bring the bots to the same scores.
        EXPECT_EQ(scores(join()), engine::Settings::get().getText("scores"));
        waitForMap();
        EXPECT_EQ(text("manor_cup/text"), "Finished");
    });
}
