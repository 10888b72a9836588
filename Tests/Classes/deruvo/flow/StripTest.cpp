/*
 * Opens further cells of the strip in each of the ways that the settings offer, and watches the
 * board make room for them. The fixture writes a settings file, starts the game with it and lays
 * one gem into the first slot. It then grows the strip frame by frame, once with the board at its
 * usual size and once zoomed in. The last tests check which gem a tap may pick when the strip or
 * the edge of the view covers some of them.
 */
#include <fstream>

#include "GameStage.h"
#include "deruvo/views/board/BoardView.h"

namespace {

/// The strip grows by a row, in each of its ways, below a tall board and with gems in it.
struct StripTest : GameStage {
    // Pastes the given settings into the JSON after the capacity, so they must be whole members
    // without a comma at the end. The capacity of 4 rows leaves room to grow twice.
    void play(const std::string& settings) {
        const std::string file = dataFolder() + "/settings.json";
        std::ofstream(file) << R"({"全局常量": {"默认暂存区容量": 4, )" << settings << "}}";
        start(file);
        ASSERT_TRUE(shell->play(16));
        seconds(1);
        // Looks for the first gem that can be moved. The level must have one, since nothing else
        // ends the search.
        int misplaced = 0;
        while (shell->board().getCell(misplaced).state != Vellora::PieceState::Wrong) ++misplaced;
        tap(shell->getPlaceOf(misplaced));
        tap(shell->getPlaceOf(slot(0)));
        seconds(2);
        ASSERT_TRUE(shell->board().hasSlotGem(0));
    }

    // Slots are numbered on from the last cell of the board.
    int slot(int position) { return shell->board().getBoardCellCount() + position; }
    float boardScale() { return view().getBoard()->getGridRoot()->getScale(); }

    /// Watches each frame.
    void grow(bool byButton, float duration) {
        // Also the position of the first new cell, which is where the unlocking starts when no
        // button is pressed.
        const int capacity = shell->board().getSlotCapacity();
        if (byButton)
            tap("unlock");
        else
            view().getBoard()->playColorMatchCellUnlock(capacity, 12, 0);
        float scale = boardScale(), largestStep = 0, farthestGem = 0;
        for (int i = 0; i < int(duration * 60); ++i) {
            frames();
            // std::exchange hands back the scale of the frame before and keeps the present one.
            // From 1.00 to 0.98 is a step of 0.02, which still passes.
            largestStep = std::max(largestStep, std::abs(boardScale() - std::exchange(scale, boardScale())));
            // Compares where the view has the gem with where its slot is, in each frame, since the
            // strip moves while the board shrinks.
            const engine::Vec2 gem = view().getBoard()->getCellWorldPosAndSize(slot(0)).origin;
            farthestGem = std::max(farthestGem, gem.distance(shell->getPlaceOf(slot(0))));
        }
        EXPECT_LT(largestStep, 0.03f) << "The board jumps.";
        EXPECT_LT(farthestGem, 1) << "A gem leaves its slot.";
        EXPECT_EQ(shell->board().getSlotCapacity(), capacity + 12);
    }

    void growTwice(const std::string& settings, bool byButton, float duration) {
        play(settings);
        const float whole = boardScale();
        grow(byButton, duration);
        EXPECT_LT(boardScale(), whole);
        // The lower edge of the board has to stay above the first slot.
        EXPECT_GT(view().getBoard()->getBoardBottomWorldY(), shell->getPlaceOf(slot(0)).y);

        // Who has zoomed in is left alone.
        pinch({540, 1200}, 200, 300);
        seconds(0.5f);
        const float zoomed = boardScale();
        grow(byButton, duration);
        EXPECT_FLOAT_EQ(boardScale(), zoomed);
    }
};

TEST_F(StripTest, OpensCellByCell) {
    // The cells open one after another, so this way gets 12 seconds where the flying elements get
    // 3.5.
    growTwice(R"("暂存区解锁模式": "ColorMatch")", false, 12);
}

TEST_F(StripTest, OpensByElementsThatFly) {
    growTwice(R"("暂存区解锁模式": "ColorMatch", "颜色匹配解锁方式": "fly")", false, 3.5f);
}

TEST_F(StripTest, OpensCellsForAVideo) {
    // The 12 in the settings has to match grow(), which expects one press to add exactly 12 cells.
    growTwice(R"("暂存区解锁模式": "ColorMatch", "颜色匹配解锁方式": "fly", "广告解锁格子数": 12)", true, 3.5f);
}

TEST_F(StripTest, OpensARowForAVideo) {
    growTwice(R"("暂存区解锁模式": "Coin")", true, 2);
}

TEST_F(StripTest, OffersRowsUpToTheMostThatItCanHave) {
    for (const int most : {2, 5}) {
        SCOPED_TRACE(most);
        const std::string file = dataFolder() + "/settings.json";
        std::ofstream(file) << R"({"全局常量": {"暂存区解锁模式": "Coin", "默认暂存区容量": )" << most << "}}";
        start(file);
        shell->play(10 + most);
        seconds(1);
        // The strip starts with one row, so a most of 5 takes four presses and ends at 60 slots,
        // the last at position 59.
        for (int rows = 1; rows < most; ++rows) {
            tap("unlock");
            seconds(2);
        }
        EXPECT_EQ(shell->board().getSlotCapacity(), 12 * most);
        // With all rows open there is nothing left to offer, and the button must be gone.
        EXPECT_FALSE(engine::Steps::isShown(engine::Steps::find("unlock")));
        EXPECT_GT(shell->getPlaceOf(slot(12 * most - 1)).y, 120);

        // The broom takes the middle of them all.
        view().getBoardView()->playBroomEffect(nullptr);
        const float middle = (shell->getPlaceOf(slot(0)).y + shell->getPlaceOf(slot(12 * most - 1)).y) / 2;
        EXPECT_NEAR(find("way")->getPositionIn(nullptr).y, middle, 1);
        shell->leave();
    }
}

TEST_F(StripTest, TheRowCountsTheCellsThatHaveLanded) {
    play(R"("暂存区解锁模式": "ColorMatch", "颜色匹配解锁方式": "fly")");
    // Opens three cells from position 12 on, the first beyond the starting row.
    view().getBoard()->playColorMatchCellUnlock(12, 3, 0);
    seconds(3);
    QuiverErrorInfo error;
    EXPECT_EQ(view().getStripScene()->getQuiverVornManagerByPath("odd", error)->getCoderString("P-解锁格", error), "3");
}

TEST_F(StripTest, GemsUnderItOrInTheDuskAboveArentPickedByATap) {
    ASSERT_TRUE(shell->play(8));
    seconds(2);
    pinch({540, 1100}, 150, 900);
    // Looks at the strip as well as the board, and at any selection, not just one at the place
    // tapped. That is why the places that must pick nothing come first, before a selection can
    // linger.
    const auto picks = [this](engine::Vec2 place) {
        tap(place);
        int picked = 0;
        for (int i = 0; i < shell->board().getCellCount(); ++i)
            picked += shell->board().getCell(i).state == Vellora::PieceState::Selected;
        return picked > 0;
    };
    EXPECT_FALSE(picks({540, 360}));
    EXPECT_FALSE(picks({540, 1900}));

    bool picksAny = false;  // some lie right already, and stay
    // Tries up to nine places in a row, from 140 to 940, and stops at the first that picks a gem.
    for (float x = 140; x < 1000 && !picksAny; x += 100) picksAny = picks({x, 1100});
    EXPECT_TRUE(picksAny);
}

TEST_F(StripTest, ATapBesideGemsMeansOneThatIsSeen) {
    ASSERT_TRUE(shell->play(9));
    seconds(2);
    pinch({300, 1500}, 150, 900);
    tap({440, 690});
    int seen = 0;
    // Counts only selected gems that are in sight. A group whose gems are all covered would give
    // 0.
    for (int i = 0; i < shell->board().getCellCount(); ++i)
        seen += shell->board().getCell(i).state == Vellora::PieceState::Selected && view().getBoard()->isCellInSight(i);
    EXPECT_GT(seen, 0) << "The nearest gems lie under the strip.";
}

}  // namespace
