#include "GameStage.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"

namespace {

struct WholeLevelTest : GameStage {};

TEST_F(WholeLevelTest, EveryLevelIsWonByTouches) {
    const int last = shell->game().getModel()->getConfigService()->getMaxLevelId();
    for (int level = 1; level <= last; ++level) {
        const std::string name = std::to_string(level);
        ASSERT_TRUE(shell->play(level)) << level;
        playOn();
        tapOnceThere("next");
        seconds(0.5f);
        EXPECT_EQ(std::exchange(shell->reports, ""),
                  "started " + name + ", finished " + name + ", exited " + name + ", ");
        shell->leave();
        if (HasFailure()) break;
    }
    auto complaints = takeComplaints();
    // Without a window there are no shaders.
    std::erase_if(complaints, [](const std::string& line) { return line.find("hader") != line.npos; });
    EXPECT_EQ(complaints, std::vector<std::string>());
}

TEST_F(WholeLevelTest, ARewardThatIsDoubledInFlightIsCountedWhole) {
    shell->play(2);
    playOn();
    for (int i = 0; i < 600 && !engine::Steps::find("double"); ++i) frames();
    seconds(0.4f);
    tap("double");
    EXPECT_EQ(shell->videos, std::vector<std::string>{"DoubleReward"});
    seconds(4);
    const std::string coins = std::to_string(shell->game().getModel()->getCoinModel()->getCoins() + 200);
    text("coins/count", coins);
}

}  // namespace
