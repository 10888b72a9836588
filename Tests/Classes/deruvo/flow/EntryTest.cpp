#include "GameStage.h"
#include "base/Clock.h"
#include "base/Texts.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/flow/GameFlowHelper.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/GameModel.h"
#include "deruvo/model/LifeModel.h"
#include "deruvo/model/StorageModel.h"
#include "deruvo/views/PausePopupView.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Settings.h"

using namespace Vellora;

namespace {

struct EntryTest : GameStage {
    IGameModel& model() { return *shell->game().getModel(); }
    int lastLevel() { return model().getConfigService()->getMaxLevelId(); }
    std::vector<int> gems() { return shell->board().getGridData(); }

    void tapBoth(std::string_view first, std::string_view second) {
        auto& fingers = engine::EventDispatcher::get();
        const std::string_view names[] = {first, second};
        for (int finger : {0, 1}) {
            const tests::Node& node = *find(names[finger]);
            fingers.touchBegan(finger, node.convertToWorldSpace(node.getContentSize().asPoint() / 2));
        }
        for (int finger : {0, 1}) {
            const tests::Node& node = *find(names[finger]);
            fingers.touchEnded(finger, node.convertToWorldSpace(node.getContentSize().asPoint() / 2));
        }
    }
};

TEST_F(EntryTest, ANumberNamesALevel) {
    const int last = lastLevel();
    const struct {
        int number, level;
    } cases[] = {{1, 1}, {last, last}, {-20260101, -1}, {-20260107, -7}, {-20260201, 0}, {last + 1, 0}};
    for (const auto& [number, level] : cases) {
        int id = 0;
        ASSERT_TRUE(GameFlowHelper::resolveLevelData(model(), number, &id)) << number;
        const bool isOneAgain = id >= 5 && id <= last;
        EXPECT_TRUE(level ? id == level : isOneAgain) << number << " means " << id;
        int again = 0;
        GameFlowHelper::resolveLevelData(model(), number, &again);
        EXPECT_EQ(again, id) << number;
    }
}

TEST_F(EntryTest, EachDayHasALevelOfItsOwnWhenSummerTimeBegins) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    int before = 0, after = 0;
    GameFlowHelper::resolveLevelData(model(), -20260329, &before);
    GameFlowHelper::resolveLevelData(model(), -20260330, &after);
    EXPECT_NE(before, after);
    unsetenv("TZ");
    tzset();
}

TEST_F(EntryTest, ALevelCostsLives) {
    GlobalConfig::staminaEnabled = true;
    model().getConfigService()->getLevelConfig(2)->staminaCost = 4;
    EXPECT_TRUE(shell->play(2));
    EXPECT_EQ(model().getLifeModel()->getLives(), 1);
    shell->leave();
    shell->reports.clear();

    EXPECT_FALSE(shell->play(2));
    EXPECT_EQ(shell->reports, "");
    EXPECT_EQ(model().getLifeModel()->getLives(), 1);
    EXPECT_FALSE(shell->play("no such file", 2));
    shell->leave();
    GlobalConfig::staminaEnabled = false;
    EXPECT_TRUE(shell->play(2));
}

TEST_F(EntryTest, ALevelLeftHalfWayIsThereAgain) {
    shell->play(6);
    playOn(9);
    seconds(5);
    const auto before = gems();
    tap("pause");
    seconds(1);
    tap("home");
    seconds(0.5f);
    EXPECT_EQ(shell->reports, "started 6, quit 6, exited 6, ");
    shell->leave();

    start();
    shell->play(6);
    EXPECT_EQ(gems(), before);
    playOn();
    tapOnceThere("next");
    seconds(0.5f);
    EXPECT_EQ(shell->reports, "started 6, finished 6, exited 6, ");
}

TEST_F(EntryTest, ALevelBeyondTheLastOutlivesAMonthOfDailyPuzzles) {
    shell->play(lastLevel() + 1);
    playOn(9);
    seconds(5);
    const auto before = gems();
    shell->leave();
    for (int date = -20260108; date > -20260132; --date) {
        ASSERT_TRUE(shell->play(date));
        shell->leave();
    }
    start();
    shell->play(lastLevel() + 1);
    EXPECT_EQ(gems(), before);
}

TEST_F(EntryTest, AReplayStartsAfresh) {
    shell->play(6);
    const auto fresh = gems();
    playOn(9);
    seconds(1);
    shell->onRestart = [this] { shell->director->restartCurrentLevel(); };
    tap("pause");
    seconds(1);
    tapBoth("again", "home");
    seconds(0.5f);
    EXPECT_EQ(shell->reports, "started 6, failed 6, restart 6, started 6, ");
    EXPECT_EQ(gems(), fresh);
    EXPECT_FALSE(shell->game().isGamePaused());
}

TEST_F(EntryTest, ABurstOfChangesIsSavedOnce) {
    shell->play(6);
    seconds(1);
    const std::string file = engine::Files::get().getWritablePath() + "VQ_SaveData.json";
    int saves = 0;
    const auto countSaves = [&] {
        frames();
        if (engine::Files::get().isFile(file)) ++saves;
        engine::Files::get().remove(file);
    };
    engine::Files::get().remove(file);
    for (int i = 0; i < 20; ++i) {
        shell->board().setGemSelected(shell->board().getBoardCellCount() - 1, i % 2 == 0);
        for (int frame = 0; frame < 6; ++frame) countSaves();
    }
    EXPECT_EQ(saves, 0);
    for (int frame = 0; frame < 60; ++frame) {
        countSaves();
        model().getStorageModel()->finishSaves();
    }
    EXPECT_EQ(saves, 1);

    shell->board().setGemSelected(shell->board().getBoardCellCount() - 1, true);
    engine::EventDispatcher::get().dispatchCustomEvent("appEnterBackground");
    EXPECT_TRUE(engine::Files::get().isFile(file));
}

TEST_F(EntryTest, RestoredProgressBringsItsOwnLevels) {
    const int beyond = lastLevel() + 1;
    int id = 0;
    GameFlowHelper::resolveLevelData(model(), beyond, &id);
    const int restored = id == 7 ? 8 : 7;
    shell->director->release();
    engine::Settings::get().set("VQ_LevelSelectMap", base::format(R"([{"v":%d,"a":%d}])", beyond, restored));
    start();
    GameFlowHelper::resolveLevelData(model(), beyond, &id);
    EXPECT_EQ(id, restored);
}

TEST_F(EntryTest, VideosAreAnsweredOnce) {
    std::string answers;
    const auto note = [&](bool success) { answers += success ? "yes " : "no "; };
    shell->answers = tests::Shell::Videos::Run;
    shell->game().requestWatchAd("a", note);
    shell->game().requestWatchAd("b", note);
    EXPECT_EQ(answers, "no ");
    shell->endVideo(true);
    EXPECT_EQ(answers, "no yes ");
    shell->game().requestWatchAd("c", note);
    shell->director->setDelegate(nullptr);
    shell->endVideo(false);
    shell->game().requestWatchAd("d", note);
    EXPECT_EQ(answers, "no yes no no ");
}

TEST_F(EntryTest, TheProgramsOwnPausePopupPausesToo) {
    shell->hasOwnPausePopup = true;
    shell->play(6);
    seconds(0.5f);
    tap("pause");
    EXPECT_EQ(shell->reports, "started 6, pause popup, ");
    EXPECT_TRUE(shell->director->isGamePaused());
    shell->director->resumeGame();
    EXPECT_FALSE(shell->director->isGamePaused());
}

TEST_F(EntryTest, ThePauseEndsOnceItsPopupHasLeft) {
    shell->play(6);
    seconds(0.5f);
    tap("pause");
    seconds(0.5f);
    dynamic_cast<Vellora::PausePopupView&>(*view().getPausePopupView())._playQuitAni();
    EXPECT_TRUE(shell->director->isGamePaused());
    seconds(0.5f);
    EXPECT_FALSE(shell->director->isGamePaused());
    EXPECT_FALSE(view().getChildByName(Vellora::PausePopupView::LayerName));
}

TEST_F(EntryTest, DifficultiesAreKnownBeforeAnyLevel) {
    model().getConfigService()->getLevelConfig(3)->difficulty = 2;  // Lists of levels can't name one.
    EXPECT_EQ(shell->director->getLevelDifficulty(3), 2);
    EXPECT_EQ(shell->director->getLevelDifficulty(0), 0);

    // Without a model the configuration is read for the question, once.
    shell->director->release();
    engine::Files::get().write(dataFolder() + "/broken.json", "{");
    shell->director->setConfigFile(dataFolder() + "/broken.json");
    takeComplaints();
    EXPECT_EQ(shell->director->getLevelDifficulty(3), 0);
    EXPECT_FALSE(takeComplaints().empty());
    EXPECT_EQ(shell->director->getLevelDifficulty(3), 0);
    EXPECT_TRUE(takeComplaints().empty());
    EXPECT_FALSE(shell->director->launch(3));
}

TEST_F(EntryTest, ALevelWithoutLayoutFailsAndCostsNothing) {
    GlobalConfig::staminaEnabled = true;
    engine::Files::get().addSearchPath(dataFolder(), true);
    engine::Files::get().write(dataFolder() + "/" + model().getConfigService()->getLevelConfig(3)->layoutFile, "{}");
    const int lives = model().getLifeModel()->getLives();
    takeComplaints();
    EXPECT_FALSE(shell->play(3));
    EXPECT_THAT(takeComplaints(), testing::Contains(testing::HasSubstr("Lazy Loading failed for level 3 ")));
    EXPECT_EQ(model().getLifeModel()->getLives(), lives);
    EXPECT_EQ(shell->reports, "");
}

TEST_F(EntryTest, AWinIsReportedForTheLevelThatItNames) {
    shell->play(3);
    shell->game().onLevelWin({0, 8});
    tapOnceThere("next");
    seconds(0.5f);
    EXPECT_EQ(shell->reports, "started 3, finished 8, exited 8, ");
}

TEST_F(EntryTest, CoinsAndBoostersStopAtTheEndOfTheirRange) {
    shell->play(3);
    model().getCoinModel()->setCoins(INT_MAX);
    shell->game().onLevelWin({0, 3});
    seconds(8);
    EXPECT_EQ(model().getCoinModel()->getCoins(), INT_MAX);
    model().getPropModel()->restorePropCount("wand", INT_MAX);
    model().getPropModel()->addProp("wand", 1);
    EXPECT_EQ(model().getPropModel()->getPropCount("wand"), INT_MAX);
}

TEST_F(EntryTest, EveryGroupCanPlay) {
    for (int group = 1; group <= 33; ++group) {
        start("全局配置_分组" + std::to_string(group) + ".json");
        EXPECT_TRUE(shell->play(5) && engine::Steps::find("pause")) << group;
        shell->leave();
    }
}

TEST_F(EntryTest, TheViewCanOwnAScene) {
    const auto node = engine::make<engine::Node>();
    EXPECT_TRUE(view().onAssignVORNMemberVariable(&view(), "m_topUI", node.get()));
    EXPECT_FALSE(view().onAssignVORNMemberVariable(&view(), "other", node.get()));
    EXPECT_TRUE(view().onResolveVORNCCMenuItemSelector(&view(), "onMenuClicked"));
    EXPECT_TRUE(view().onResolveVORNCCControlSelector(&view(), "onControlClicked"));
    EXPECT_FALSE(view().onResolveVORNCCControlSelector(node.get(), "onControlClicked"));
}

}  // namespace
