/*
 * Wins whole levels by touch and checks what comes after: the reports, the complaints and the
 * reward that a video doubles. The helpers bring the game to the popup of level 2 and read the
 * coins that its scene shows.
 */
#include "GameStage.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/events/EventDispatcher.h"

namespace {

struct WholeLevelTest : GameStage {
    void winTheSecondLevel() {
        shell->play(2);
        playOn();
        // Waits at most 600 frames for the button, then a little longer, so that the tap falls
        // while the reward is in flight.
        for (int i = 0; i < 600 && !engine::Steps::find("double"); ++i) frames();
        seconds(0.4f);
    }
    /// The popup's reward is 100. Its scene hears the total, and may show it.
    void seeDoubledCoins() {
        seconds(4);
        QuiverErrorInfo error;
        EXPECT_EQ(find("bars/coins")->getAttachment<drovik::QuiverVornManager>()->getCoderString("P-金币数", error),
                  std::to_string(shell->game().getModel()->getCoinModel()->getCoins() + 200));
    }
};

TEST_F(WholeLevelTest, EveryLevelIsWonByTouches) {
    const int last = shell->game().getModel()->getConfigService()->getMaxLevelId();
    for (int level = 1; level <= last; ++level) {
        const std::string name = std::to_string(level);
        ASSERT_TRUE(shell->play(level)) << level;
        playOn();
        tapOnceThere("next");
        seconds(0.5f);
        // Reads the reports and clears them in one go, so each level is compared with its own
        // three alone.
        EXPECT_EQ(std::exchange(shell->reports, ""),
                  "started " + name + ", finished " + name + ", exited " + name + ", ");
        shell->leave();
        if (HasFailure()) break;
    }
    // The search below leaves out the first letter, so it finds both "Shader" and "shader".
    auto complaints = takeComplaints();
    // Without a window there are no shaders.
    std::erase_if(complaints, [](const std::string& line) { return line.find("hader") != line.npos; });
    EXPECT_EQ(complaints, std::vector<std::string>());
}

TEST_F(WholeLevelTest, ARewardThatIsDoubledInFlightIsCountedWhole) {
    winTheSecondLevel();
    tap("double");
    EXPECT_EQ(shell->videos, std::vector<std::string>{"DoubleReward"});
    seeDoubledCoins();
}

TEST_F(WholeLevelTest, AFingerThatIsFasterThanTheButtonDoublesTheRewardOnce) {
    winTheSecondLevel();
    // The video now runs until endVideo() is called, which lets the test place its end between two
    // touches.
    shell->answers = tests::Shell::Videos::Run;
    tap("double");
    seconds(1);
    const tests::Node& button = *find("double");
    const engine::Vec2 place = button.convertToWorldSpace(button.getContentSize().asPoint() / 2);
    engine::EventDispatcher::get().touchBegan(0, place);
    // The first video pays while the finger is still down, so the release reaches a button that
    // has already done its work.
    shell->endVideo(true);
    frames();
    engine::EventDispatcher::get().touchEnded(0, place);
    seconds(1);
    // Had the release started a second video, this would pay again and the sum would be wrong.
    shell->endVideo(true);
    seeDoubledCoins();
}

}  // namespace
