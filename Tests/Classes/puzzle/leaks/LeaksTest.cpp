#include "Classes/puzzle/MapAndPuzzle.h"
#include "Support/Game/Living.h"
#include "deruvo/controllers/flow/GameController.h"
#include "deruvo/controllers/flow/GameDirector.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"

namespace {

struct LeaksTest : MapAndPuzzle {};

/// Now and then a round ends with one object more, which the next round frees. What leaks never comes back down.
testing::AssertionResult comesBackTo(size_t objects, const std::function<size_t()>& round) {
    size_t living = 0;
    for (int tries = 0; tries < 4; ++tries)
        if ((living = round()) <= objects) return testing::AssertionSuccess();
    return testing::AssertionFailure() << living << " objects live, and " << objects << " did before.";
}

TEST_F(LeaksTest, ComingAndGoingLeavesNothingBehind) {
    beginAt(5);
    start([this] {
        const auto comeAndGo = [this] {
            enterLevel();
            playOn(1);
            leaveByPause("home");
            return lastingObjects();
        };
        comeAndGo();
        const size_t after = comeAndGo();
        for (int i = 0; i < 18; ++i) comeAndGo();
        EXPECT_TRUE(comesBackTo(after, comeAndGo));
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
        const auto seeAll = [&] {
            openAndClose("settings", "close");
            WL::WareloomSystem::getInstance()->setMaxLv(5);  // The last board stays, so it must be the same.
            WL::WareloomSystem::getInstance()->startMetaGame4DailyNormal();
            openAndClose("pause", "go");
            Vellora::GameController& game = *Vellora::GameDirector::create()->getController();
            game.getView()->showNoAdTip();
            game.onLevelWin(game.getLevelIdentity());
            tapOnceThere("next");
            wait(3);
            settle();
            return lastingObjects();
        };
        seeAll();
        const size_t after = seeAll();
        for (int i = 0; i < 17; ++i) seeAll();
        EXPECT_TRUE(comesBackTo(after, seeAll));
    });
}

TEST_F(LeaksTest, NorDoTheScreensThatComeOnlyOnce) {
    beginAt(2);
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        WL::WareloomSystem& system = *WL::WareloomSystem::getInstance();
        const auto seeAll = [&] {
            bool isLoaded = false;
            system.getViews()->createAndShowLoadView([&] { isLoaded = true; });
            for (int i = 0; i < 30 && !isLoaded; ++i) wait(0.5f);
            EXPECT_TRUE(isLoaded);
            wait(1);

            system.setMaxLv(1);
            system.startMetaGame4DailyNormal();
            EXPECT_TRUE(waitFor("hand"));
            wait(1);
            MetaGameController::getInstance()->quitMetaGame(false);

            system.setMaxLv(15);
            system.getUserData()->setRatedStarLevel(0);
            system.checkRatedStarLayer();
            tapOnceThere("star4");
            tap("close");
            wait(2);
            EXPECT_FALSE(sees("send"));
            settle();
            return lastingObjects();
        };
        seeAll();
        const size_t after = seeAll();
        EXPECT_TRUE(comesBackTo(after, seeAll));
    });
}

}  // namespace
