#include "ActivityLib/Bots/ALCtlBots.h"
#include "Libraries/ActivityLib/Base/EventStage.h"

using namespace actlib;
using Bots = EventStage;

TEST_F(Bots, AreStoredAsText) {
    const std::string text = "Rob Oto:3:-5:60:2:130:4:,Tin:0:0:,";
    const std::vector<ALBotData> bots = readBots(text + "Cut:1");
    ASSERT_EQ(bots.size(), 2u);
    EXPECT_EQ(bots[0].score, -5);
    EXPECT_EQ(bots[0].progress, (std::vector<std::pair<int, int>>{{60, 2}, {130, 4}}));
    EXPECT_EQ(writeBots(bots), text);
}

TEST_F(Bots, RestAfterAnHourOfAShortRoundAndNotOfALongOne) {
    for (const int seconds : {7199, 7200}) {
        for (const int count : {0, 1, 2, 3, 400}) {
            const std::string duration = std::to_string(seconds);
            Runtime& runtime = launch(R"("resStrategy": "byMins:10", "durationRound": ")" + duration + "\",",
                                      duration + std::to_string(count));
            const auto bots = engine::RefPtr<ALCtlBots>::adopt(ALCtlBots::create(&runtime, count));
            ASSERT_EQ(int(bots->getBotsData().size()), count);
            bots->updateBotsData(seconds);
            int last = 0;
            for (const ALBotData& bot : bots->getBotsData()) {
                EXPECT_FALSE(bot.name.empty());
                EXPECT_EQ(bot.score % 3, 0);
                if (!bot.progress.empty()) last = std::max(last, bot.progress.back().first);
            }
            EXPECT_LE(last, seconds);
            EXPECT_TRUE(count < 400 || (last > 3600 + 180) == (seconds == 7200)) << seconds;
        }
    }
}

TEST_F(Bots, ARaceEndsWithItsRoundAtTheLatest) {
    for (const int count : {0, 3}) {
        Runtime& runtime = launch(R"("durationRound": "2h",)", std::to_string(count));
        const auto bots = engine::RefPtr<ALCtlBots>::adopt(ALCtlBots::create(&runtime, count));
        bots->initBots4SpaceLike(count, 1000, 1);
        for (const ALBotData& bot : bots->getBotsData()) EXPECT_LE(bot.progress.back().first, 7200);
    }
}
