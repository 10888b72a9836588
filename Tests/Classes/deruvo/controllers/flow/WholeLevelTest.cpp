#include "GameStage.h"
#include "deruvo/data/ConfigService.h"

namespace {

struct WholeLevelTest : GameStage {};

TEST_F(WholeLevelTest, EveryLevelIsWonByTouches) {
    const int last = 24;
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

}  // namespace
