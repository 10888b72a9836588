#include "Support/Game/Game.h"
#include "base/Ref.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "local_storage/DataSave.h"
#include "map/CtlMainView.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"

namespace {

int savedLevel() {
    return WL::WareloomSystem::getInstance()->getUserData()->getLevel();
}

/// Between map and puzzle: what is reported, saved and shown.
struct LevelsTest : Game {
    void enterLevel() {
        tapOnceThere("play");
        wait(1);
    }
    void leaveByPause(const char* button) {
        tap("pause");
        tapOnceThere(button);
        wait(1);
    }
};

TEST_F(LevelsTest, TellTheSdkHowTheyGo) {
    beginAt(2);
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        takeReports();
        enterLevel();
        EXPECT_EQ(takeReports(), "level 2 started");
        leaveByPause("home");
        EXPECT_EQ(takeReports(), "level 2 quit");

        enterLevel();
        leaveByPause("again");
        EXPECT_EQ(takeReports(), "level 2 started, level 2 failed, level 2 started");
        winLevel();
        EXPECT_EQ(takeReports(), "level 2 finished, interstitial Before");
        EXPECT_EQ(savedLevel(), 3);
    });
}

TEST_F(LevelsTest, ADailyChallengeLeavesTheProgressAlone) {
    beginAt(3);
    start([this] {
        enterLevel();
        playOn(2);
        wait(2);
        const std::string halfPlayed = gems();
        leaveByPause("home");

        int wins = 0;
        dsi_activity::DailySignInActivityDelegateImpl::getInstance()->onChallengeStarted(
            {2026, 3, 7, [&](bool won) { wins += won; }});
        wait(1);
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260307);
        const std::string fresh = gems();
        playOn(4);
        wait(1);
        leaveByPause("again");
        EXPECT_EQ(gems(), fresh);
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260307);
        winLevel();
        EXPECT_EQ(wins, 1);
        EXPECT_EQ(savedLevel(), 3);
        EXPECT_EQ(text("play/number"), "3");

        enterLevel();
        EXPECT_EQ(gems(), halfPlayed);
    });
}

TEST_F(LevelsTest, ALevelWithoutItsLayoutBringsTheMapBack) {
    beginAt(2);
    leaveOut({"分组1"});
    start([this] {
        enterLevel();
        EXPECT_TRUE(waitFor("play"));
        EXPECT_EQ(countLines("进入关卡 2 失败"), 1);
        EXPECT_EQ(savedLevel(), 2);
        EXPECT_EQ(countLines("interstitial"), 0);
    });
}

TEST_F(LevelsTest, WithoutLoadSceneAndSettingsTheGameRuns) {
    beginAt(2);
    leaveOut({"Tessaly_加载界面.drovik", "appGrps.json"});
    start([this] {
        EXPECT_TRUE(engine::Steps::find("play")) << "The map comes at once.";
        enterLevel();
        EXPECT_TRUE(sees("pause"));
    });
}

TEST_F(LevelsTest, TheRatingIsAskedForOnceAtLevelFifteen) {
    beginAt(14);
    start([this] {
        enterLevel();
        playOn();
        tapOnceThere("next");
        tapOnceThere("star5");
        tap("send");
        wait(1);
        EXPECT_EQ(text("host_card/title"), "Rate this game");
        EXPECT_FALSE(sees("send"));
        EXPECT_EQ(WL::WareloomSystem::getInstance()->getUserData()->getRatedStar(), 5);
        WL::WareloomSystem::getInstance()->getUserData()->setLevel(31);
        EXPECT_FALSE(WL::isRatingDue(*WL::WareloomSystem::getInstance()->getUserData()));
    });
}

TEST_F(LevelsTest, RestoredProgressIsPlayedOn) {
    beginAt(5);
    start([this] {
        DataSave& saved = *DataSave::getInstance();
        const auto [isWhole, payload] = saved.getSyncData();
        ASSERT_TRUE(isWhole);
        WL::WareloomSystem::getInstance()->getUserData()->setLevel(9);
        enterLevel();
        ASSERT_TRUE(saved.loadSyncData(payload));
        ASSERT_TRUE(saved.commitSyncData());
        ASSERT_TRUE(waitFor("play"));
        EXPECT_EQ(text("play/number"), "5");
        enterLevel();
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), 5);
        winLevel();
        EXPECT_EQ(text("play/number"), "6");
    });
}

TEST_F(LevelsTest, ANewGroupFindsANewMapAfterTheLevel) {
    beginAt(2);
    start([this] {
        enterLevel();
        WL::WareloomSystem::getInstance()->scheduleShellReloadAfterCNZoneDetected();
        const engine::RefPtr<CtlMainView> before = WL::mainView();
        leaveByPause("again");
        EXPECT_EQ(WL::mainView(), before.get()) << "A level that starts anew is played in peace.";
        leaveByPause("home");
        EXPECT_NE(WL::mainView(), before.get());
        EXPECT_EQ(before->getReferenceCount(), 1u);
        enterLevel();
        EXPECT_TRUE(sees("pause"));
    });
}

TEST_F(LevelsTest, ComingAndGoingLeavesNothingBehind) {
    beginAt(5);
    start([this] {
        const auto comeAndGo = [this] {
            enterLevel();
            playOn(1);
            leaveByPause("home");
            return base::Ref::livingObjects();
        };
        comeAndGo();
        const size_t after = comeAndGo();
        for (int i = 0; i < 18; ++i) comeAndGo();
        EXPECT_EQ(comeAndGo(), after);
    });
}

}  // namespace
