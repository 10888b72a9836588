/*
 * Repeats a way through the game and fails if more lasting objects exist after many rounds than
 * after the second. Every test hands its round to expectNothingLeftBy. A round has to end where it
 * began, and with the same board, or the counts can't be compared.
 */
#include "Classes/puzzle/MapAndPuzzle.h"
#include "Support/Game/Living.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDirector.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"

namespace {

struct LeaksTest : MapAndPuzzle {
    /// After so many rounds. Now and then one ends with an object more, which the next frees; what leaks never comes
    /// back down.
    static void expectNothingLeftBy(int rounds, const std::function<void()>& round) {
        const auto countAfterRound = [&] {
            round();
            return lastingObjects();
        };
        // The first round is not measured, because what is created once and then kept would look
        // like a leak. For rounds = 20 there are 21 in all: this one, the one that sets the
        // baseline, 18 in the loop and the last; for rounds = 2 there are three.
        countAfterRound();
        const size_t before = countAfterRound();
        for (int i = 2; i < rounds; ++i) countAfterRound();
        size_t after = countAfterRound();
        // Up to three more rounds are granted, and one count no higher than the baseline is
        // enough.
        for (int more = 0; more < 3 && after > before; ++more) after = countAfterRound();
        EXPECT_LE(after, before);
    }
};

TEST_F(LeaksTest, ComingAndGoingLeavesNothingBehind) {
    beginAt(5);
    start([this] {
        expectNothingLeftBy(20, [this] {
            enterLevel();
            playOn(1);
            leaveByPause("home");
        });
    });
}

TEST_F(LeaksTest, NoScreenStaysInMemory) {
    beginAt(2);
    start([this] {
        const auto openAndClose = [this](const char* button, const char* wayOut) {
            tapOnceThere(button);
            tapOnceThere(wayOut);
            wait(0.5f);
        };
        expectNothingLeftBy(19, [&] {
            openAndClose("settings", "close");
            WL::WareloomSystem::getInstance()->setMaxLv(5);  // The last board stays, so it must be the same.
            WL::WareloomSystem::getInstance()->startMetaGame4DailyNormal();
            openAndClose("pause", "go");
            Vellora::GameController& game = *Vellora::GameDirector::create()->getController();
            game.getView()->showNoAdTip();
            // Reports the win directly, so the round needs no play and takes the same course each
            // time.
            game.onLevelWin(game.getLevelIdentity());
            tapOnceThere("next");
            wait(3);
            // Lets work still under way finish, as its objects would otherwise be counted.
            settle();
        });
    });
}

TEST_F(LeaksTest, NorDoTheScreensThatComeOnlyOnce) {
    beginAt(2);
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        WL::WareloomSystem& system = *WL::WareloomSystem::getInstance();
        expectNothingLeftBy(2, [&] {
            bool isLoaded = false;
            system.getViews()->createAndShowLoadView([&] { isLoaded = true; });
            // Waits for the callback for at most 30 * 0.5 = 15 seconds.
            for (int i = 0; i < 30 && !isLoaded; ++i) wait(0.5f);
            EXPECT_TRUE(isLoaded);
            wait(1);

            system.setMaxLv(1);
            system.startMetaGame4DailyNormal();
            EXPECT_TRUE(waitFor("hand"));
            wait(1);
            MetaGameController::getInstance()->quitMetaGame(false);

            system.setMaxLv(15);
            // Taking back the mark of an earlier question lets the rating dialog come in every
            // round.
            system.getUserData()->setRatedStarLevel(0);
            system.checkRatedStarLayer();
            tapOnceThere("star4");
            // Closes after choosing stars but without sending, so the dialog has to go away by
            // this path too.
            tap("close");
            wait(2);
            EXPECT_FALSE(sees("send"));
            settle();
        });
    });
}

}  // namespace
