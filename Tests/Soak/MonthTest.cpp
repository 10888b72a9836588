#include <filesystem>

#include "Soak/Player.h"

namespace {

enum End { Closed, KilledOnTheMap, KilledAtTheWin, KilledWhileAPieceFlies };

struct Month : Player {
    void liveADay(int levels) {
        while (levels-- > 0 && !HasFatalFailure()) playNextLevel();
        if (HasFatalFailure()) return;
        day();
        comeToMap();
    }
    void end(End end) {
        if (end == Closed || HasFailure()) return;
        if (end != KilledOnTheMap) {
            tap("play");
            wait(1);
            playOn();
            wait(1);
        }
        if (end == KilledWhileAPieceFlies) {
            tapOnceThere("next");
            EXPECT_TRUE(waitFor("trail"));
        }
        kill();
    }
};

TEST_F(Month, ANewPlayersFirstDaysWithAllOfIt) {
    const struct {
        int days, levels;
        End end;
    } starts[] = {{1, 3, Closed}, {3, 3, KilledOnTheMap}, {1, 1, Closed}};
    setDate("2026-03-01");
    for (const auto& each : starts)
        live([&] {
            comeToMap();
            for (int day = 0; day < each.days && !HasFatalFailure(); ++day) liveADay(each.levels);
            openEachIcon();
            end(each.end);
        });
    EXPECT_GT(diary().level, 12);
}

}  // namespace
