#include "BoardStage.h"
#include "PlayedBoard.h"
#include "levels/playing/Player.h"

using namespace Vellora;

namespace {

struct LevelTest : BoardStage {
    PlayedBoard* table = add(PlayedBoard::create("全局配置_分组27.json"));
};

}  // namespace

TEST_F(LevelTest, AWholeLevelIsWonByTouches) {
    for (const int level : {1, 5, 12}) {
        ASSERT_TRUE(table->enter(level));
        int sweeps = 0;
        table->onFinished = [&] { ++sweeps; };
        for (int taps = 0; !table->isWon(); ++taps) {
            ASSERT_LT(taps, 300) << "level " << level;
            const int next = levels::nextTap(table->board());
            ASSERT_GE(next, 0) << "level " << level;
            tap(table->getPlaceOf(next));
            for (int i = 0; i < 600 && table->controller().hasInFlightGems(); ++i) frames();
        }
        seconds(4);
        EXPECT_EQ(sweeps, 1);
        // What is drawn is what the rules have.
        const BoardModel& board = table->board();
        for (int i = 0; i < board.getCellCount(); ++i)
            EXPECT_EQ(table->view().getCellWorldPosAndSize(i).size.width > 0, board.isCellOccupied(i)) << i;
    }
}
