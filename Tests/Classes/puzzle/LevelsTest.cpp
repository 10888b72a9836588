/*
 * Plays levels from the map and checks what they report, save and show. A test sets its starting
 * state with beginAt and leaveOut and then acts inside start. Taking the reports also empties
 * them, so each check sees only what came since the last one. Boards are compared through gems,
 * which gives the state of the gems as text.
 */
#include "Classes/puzzle/MapAndPuzzle.h"
#include "base/Ref.h"
#include "base/SafeFile.h"
#include "engine/stage/Application.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "local_storage/spaces/DataSave.h"
#include "main_view/CtlMainView.h"
#include "puzzle/MetaGameController.h"
#include "puzzle/MetaGameUI.h"
#include "system/WareloomSystem.h"

namespace {

int savedLevel() {
    return WL::WareloomSystem::getInstance()->getUserData()->getLevel();
}

/// What is reported, saved and shown.
struct LevelsTest : MapAndPuzzle {};

TEST_F(LevelsTest, TellTheSdkHowTheyGo) {
    beginAt(2);
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        // Drops what was reported on the way to the map, so that the next check holds the level's
        // own reports alone.
        takeReports();
        enterLevel();
        EXPECT_EQ(takeReports(), "level 2 started");
        leaveByPause("home");
        EXPECT_EQ(takeReports(), "level 2 quit");

        enterLevel();
        leaveByPause("again");
        // Starting again counts as a failure and a new start, whereas going home counts as
        // quitting.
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
        // Level 3 is left half played on purpose: at the end the same board must come back,
        // although a challenge was played in between.
        const std::string halfPlayed = gems();
        leaveByPause("home");

        int wins = 0;
        dsi_activity::DailySignInActivityDelegateImpl::getInstance()->onChallengeStarted(
            {2026, 3, 7, [&](bool won) { wins += won; }});
        wait(1);
        // The id is the date as digits, made negative: 2026, 3, 7 gives -(2026 * 10000 + 3 * 100 +
        // 7) = -20260307. Being below zero, it can't meet the number of an ordinary level.
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260307);
        const std::string fresh = gems();
        playOn(4);
        wait(1);
        leaveByPause("again");
        EXPECT_EQ(gems(), fresh);
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260307);
        winLevel();
        // The callback adds up wins, so the restart before must not have been told as one, and the
        // win itself must be told exactly once.
        EXPECT_EQ(wins, 1);
        EXPECT_EQ(savedLevel(), 3);
        EXPECT_EQ(text("play/number"), "3");

        enterLevel();
        EXPECT_EQ(gems(), halfPlayed);
    });
}

TEST_F(LevelsTest, ARestartedLevelComesBackFresh) {
    beginAt(3);
    // Carries the fresh board from the first start to the second, which compares its own with it.
    const std::string note = folder() + "/fresh";
    start([&] {
        enterLevel();
        base::replaceFile(note, gems());
        playOn(4);
        wait(1);
        leaveByPause("again");
        // Going to the background straight after the restart is the hard case: the next start must
        // find the fresh board, not the one that was played on.
        engine::Application::get()->enterBackground();
    });
    start([&] {
        enterLevel();
        EXPECT_EQ(gems(), base::readFile(note));
    });
}

TEST_F(LevelsTest, TheSettingsInALevelLeadOutOfIt) {
    beginAt(2);
    start([this] {
        tapOnceThere("settings");
        wait(1);
        EXPECT_FALSE(sees("quit"));
        tap("close");
        enterLevel();
        takeReports();
        int restarts = 0;
        // With the callback replaced, "replay" only counts and starts nothing. The level is
        // therefore still open for "quit", and the single report is "level 2 quit".
        MetaGameUI::getInstance()->onRestart = [&] { ++restarts; };
        for (const char* button : {"replay", "quit"}) {
            MetaGameUI::getInstance()->_onClickBtnSetting();
            tapOnceThere(button);
        }
        EXPECT_EQ(restarts, 1);
        EXPECT_EQ(takeReports(), "level 2 quit");
        EXPECT_TRUE(waitFor("play"));
    });
}

TEST_F(LevelsTest, TheTipForAMissingVideoShowsAndGoes) {
    beginAt(2);
    start([this] {
        enterLevel();
        MetaGameUI::getInstance()->_createADView();
        EXPECT_TRUE(waitFor("tip", 1));
        // The tip must be there within a second and gone three seconds later without a tap.
        wait(3);
        EXPECT_FALSE(engine::Steps::find("tip"));
    });
}

TEST_F(LevelsTest, ALevelWithoutItsLayoutBringsTheMapBack) {
    beginAt(2);
    leaveOut({"分组1"});
    start([this] {
        enterLevel();
        EXPECT_TRUE(waitFor("play"));
        // The failure is logged once, and it must count neither as a win, which would save level
        // 3, nor as an occasion for an ad.
        EXPECT_EQ(countLines("进入关卡 2 失败"), 1);
        EXPECT_EQ(savedLevel(), 2);
        EXPECT_EQ(countLines("interstitial"), 0);
    });
}

TEST_F(LevelsTest, WithoutLoadSceneAndSettingsTheGameRuns) {
    beginAt(2);
    leaveOut({"Tessaly_加载界面.drovik", "appGrps.json"});
    start([this] {
        // Looks without waiting, since with no loading scene the map has to be there already.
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
        EXPECT_TRUE(waitFor("trail") && !sees("send")) << "The piece lands first.";
        EXPECT_TRUE(WL::isRatingDue(*WL::WareloomSystem::getInstance()->getUserData()))
            << "Whoever leaves now is asked later.";
        ASSERT_TRUE(waitFor("send"));
        tapOnceThere("star5");
        tap("send");
        wait(1);
        EXPECT_EQ(text("host_card/title"), "Rate this game");
        EXPECT_FALSE(sees("send"));
        EXPECT_EQ(WL::WareloomSystem::getInstance()->getUserData()->getRatedStar(), 5);
        // Level 31 is far past the first question; whoever has given stars is still not asked
        // again.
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
        // The backup was taken at level 5. Moving on to 9 makes sure that the 5 seen later comes
        // from the backup and not from progress that was simply left alone.
        WL::WareloomSystem::getInstance()->getUserData()->setLevel(9);
        enterLevel();
        // Restoring happens while a level is open: loading takes the payload in, and after the
        // commit the map must come back by itself with the restored number.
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
        // Holding the old view keeps its address from being used again, so comparing pointers is
        // reliable. It also allows the check below: a count of 1 means that this reference is the
        // last one.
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

}  // namespace
