#include <gmock/gmock.h>

#include "../Trails.h"
#include "ActivityLib/Daily/DailySystem.h"
#include "ActivityLib/Daily/UI/IGSnapshot.h"
#include "ActivityLib/Daily/UI/IG_CatPicture2.h"
#include "ActivityLib/Daily/UI/IG_CatProgress.h"
#include "ActivityLib/Daily/UI/LySnapshots.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "daily_sign_in/data/DataSerializeService.h"
#include "engine/events/EventDispatcher.h"
#include "events/DailyDelegateImpl.h"
#include "events/Wiring.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"

namespace {

using namespace actlib;
using testing::ElementsAre;
using testing::FloatNear;

class Cat : public Trails {
protected:
    Cat() { open("daily"); }

    static WL::wlUserData& player() { return *WL::WareloomSystem::getInstance()->getUserData(); }

    /// Taps through whatever the cat shows, until its popup is up or the map is free. Answers what that was.
    std::string watch() {
        const std::pair<const char*, bool> sights[] = {{"speech", true},   {"xingXing_1", false}, {"newPhoto", false},
                                                       {"keepsake", true}, {"finale", true},      {"toOpen", true},
                                                       {"toTake", true}};
        std::string seen, last;
        for (int i = 0; i < 200 && (i < 3 || events::isMapBusy() || sees("speech")); ++i) {
            wait(0.2f);
            if (sees("btn_maoMi_play")) return seen + "popup";
            for (const auto& [sight, wantsTap] : sights) {
                if (!sees(sight)) continue;
                if (std::exchange(last, sight) != sight) seen += last + " ";
                if (wantsTap) tap({540, 1000});
                break;
            }
        }
        EXPECT_FALSE(events::isMapBusy());
        EXPECT_FALSE(sees("mask"));
        return seen + "free";
    }
    void arrive() {
        EXPECT_TRUE(waitFor("speech"));
        EXPECT_EQ(watch(), "speech popup");
    }
    void startLevel() {
        wait(0.4f);
        tap(sees("btn_maoMi_play") ? "btn_maoMi_play/press" : "daily_task/btn_kong/press");
        wait(0.3f);
    }
    std::string solve() {
        startLevel();
        win();
        return watch();
    }
    /// With two fingers, of which the second leaves the screen so many frames later.
    void tapBoth(std::string_view first, std::string_view second, int later) {
        auto& fingers = engine::EventDispatcher::get();
        std::array<engine::Vec2, 2> places;
        for (int finger : {0, 1}) {
            const engine::Node& button = *engine::Steps::find(finger ? second : first);
            places[size_t(finger)] = button.convertToWorldSpace(button.getContentSize().asPoint() / 2);
            fingers.touchBegan(finger, places[size_t(finger)]);
        }
        frames(3);
        fingers.touchEnded(0, places[0]);
        frames(later);
        fingers.touchEnded(1, places[1]);
    }
    void openAlbum() {
        tap("daily_task/btn_kong/press");
        wait(1.3f);
    }
    void closeAlbum() {
        tap("btnX/press");
        wait(0.7f);
    }
    void playRound() {
        for (int i = 0; i < 5; ++i) {
            solve();
            day();
            watch();
        }
    }
};

TEST_F(Cat, ADayGoesFromThePopupToTheCrown) {
    start([&] {
        arrive();
        EXPECT_EQ(text("starNumber"), "1");
        const auto signIns = [] { return base::readFile(dsi_activity::DataSerializeService::_getSaveFilePath()); };
        const std::string before = signIns().value();
        startLevel();
        wait(2);
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260101) << "The cherries.";
        playOn();
        tapOnceThere("next");
        EXPECT_TRUE(waitFor("speech"));
        EXPECT_EQ(watch(), "speech xingXing_1 newPhoto keepsake speech free");
        EXPECT_EQ(text("starNumber"), "3");
        EXPECT_EQ(player().getLevel(), 10);
        EXPECT_EQ(signIns(), before);
        EXPECT_TRUE(sees("calendarIcon") && !sees("calendarIcon/tick"));
        EXPECT_TRUE(sees("boxHint"));

        win();
        EXPECT_EQ(watch(), "toOpen toTake free");
        EXPECT_EQ(text("starNumber"), "4");
        win();
        EXPECT_EQ(watch(), "free");
    });
    start([&] {
        waitForMap();
        EXPECT_TRUE(sees("daily_task/crown"));
        EXPECT_EQ(text("starNumber"), "4");
        openAlbum();
        tap("round_1/btnKong/press");
        EXPECT_TRUE(waitFor("bigPhoto", 1));
        tap({540, 1000});
        wait(0.5f);
        closeAlbum();
        EXPECT_FALSE(sees("album"));
        expectNothingStays([&] {
            openAlbum();
            closeAlbum();
        });

        day();
        wait(0.5f);
        EXPECT_FALSE(sees("daily_task/gold"));
        EXPECT_EQ(text("yinSe_maoMi_tianShu"), "2");
    });
}

TEST_F(Cat, RoundTwoStartsByItselfAndRoundThreeWithAWin) {
    start([&] {
        arrive();
        playRound();
        EXPECT_EQ(dailyData().getRoundIdx(), 2);
        EXPECT_TRUE(sees("daily_task"));
        playRound();
        EXPECT_FALSE(sees("daily_task"));
        dailyData().setRoundState(3, DailyRoundState::None);  // as in older saves
    });
    start([&] {
        waitForMap();
        win();
        EXPECT_EQ(watch(), "speech popup");
        solve();
        EXPECT_EQ(player().getStar(), 1 + 2 * 11);
        openAlbum();
        EXPECT_GT(heightOf("round_3"), heightOf("round_2"));
        EXPECT_FALSE(sees("round_1"));
        for (int i = 0; i < 3; ++i) drag({540, 600}, {540, 1500});
        EXPECT_FALSE(sees("round_3"));
        EXPECT_TRUE(sees("round_1"));
    });
}

TEST_F(Cat, NoKillLosesOrDoublesTheStarsOfADayOrOfItsBox) {
    const Kills kills(folder());
    const auto expectStars = [&](const char* stars) {
        kills.afterEach([&] {
            start([&] {
                EXPECT_TRUE(waitFor("daily_task"));
                watch();
                EXPECT_EQ(text("starNumber"), stars);
            });
        });
    };
    start([&] {
        arrive();
        startLevel();
        win();
        kills.during([&] { watch(); });
    });
    expectStars("3");
    start([&] {
        win();
        kills.during([&] { watch(); });
    });
    expectStars("4");
}

TEST_F(Cat, ALevelThatIsLeftCountsNothingAndOneWonPastMidnightOnce) {
    start([&] {
        arrive();
        startLevel();
        tapOnceThere("pause");
        tapOnceThere("home");
        EXPECT_EQ(watch(), "free");
        EXPECT_EQ(dailyData().getTotalFinish(), 0);

        startLevel();
        base::clock::jump(13 * 3600);
        win();
        EXPECT_EQ(watch(), "speech xingXing_1 newPhoto keepsake speech free");
        EXPECT_EQ(text("jinSe_maoMi_tianShu"), "1");
    });
}

TEST_F(Cat, TwoQuickFingersStartOneLevel) {
    constexpr char Bar[] = "daily_task/btn_kong/press", Level[] = "play";
    start([&] {
        arrive();
        tapOnceThere("btn_maoMi_guanBi/press");
        watch();
        const MetaGameController& puzzle = *MetaGameController::getInstance();
        for (const auto& [first, second] : {std::pair(Bar, Bar), std::pair(Bar, Level), std::pair(Level, Bar)})
            for (const int later : {0, 2}) {
                tapBoth(first, second, later);
                wait(2);
                EXPECT_EQ(DailyDelegateImpl::getInstance()->isPlaying(), puzzle.getLevelId() < 0);
                tapOnceThere("pause");
                tapOnceThere("home");
                watch();
                wait(2);
                ASSERT_FALSE(puzzle.isMetaGameStarted()) << first << ", then " << second;
            }
    });
}

TEST_F(Cat, ARoundLastsThirtyOneDaysAndNoDayBeforeItsFirst) {
    start([&] {
        arrive();
        DailyTaskData& data = dailyData();
        base::clock::jump(-86400);
        data.todayFinish();
        EXPECT_EQ(data.getTotalFinish(), 0);
        base::clock::jump(31 * 86400);
        data.refreshData();
        EXPECT_EQ(std::tuple(data.getRoundIdx(), data.getNowDay(), data.getDaysLeft()), std::tuple(1, 31, 1));
        base::clock::jump(86400);
        data.refreshData();
        EXPECT_EQ(data.getRoundState(1), DailyRoundState::Expired);
        EXPECT_EQ(std::tuple(data.getRoundIdx(), data.getNowDay(), data.isDailyTrigger()), std::tuple(2, 1, true));
    });
}

TEST_F(Cat, AWrongDateCostsARoundAtMostAndNoDayOfTheNext) {
    constexpr double Day = 86400;
    start([&] {
        arrive();
        DailyTaskData& data = dailyData();
        const double today = base::clock::wallSeconds();
        const auto goTo = [&](double date) {
            base::clock::step(date);
            data.refreshData();
            return std::pair(data.getRoundIdx(), data.getTodayIndex());
        };
        data.todayFinish();
        goTo(0);
        EXPECT_EQ(goTo(today), std::pair(1, 0));
        EXPECT_TRUE(data.isTodayFinish());

        EXPECT_EQ(goTo(today + 400 * Day), std::pair(2, 0));
        data.todayFinish();
        EXPECT_EQ(goTo(today), std::pair(2, 1)) << "The round begins where it stood.";

        EXPECT_EQ(goTo(today + 20 * Day), std::pair(2, 21));
        while (!data.isFinished()) data.todayFinish();
        EXPECT_EQ(goTo(today).first, 3) << "A finished round ends on the next day at the latest.";
    });
}

TEST_F(Cat, OnADayBeforeTheRoundsFirstTheBarOnlyOpensTheAlbum) {
    start([&] {
        arrive();
        tapOnceThere("btn_maoMi_guanBi/press");
        watch();
        base::clock::jump(-86400);
        EXPECT_EQ(dailyData().getDaysLeft(), 31);
        openAlbum();
        EXPECT_TRUE(sees("album"));
        EXPECT_FALSE(MetaGameController::getInstance()->isMetaGameStarted());
    });
    start([&] {
        waitForMap();
        EXPECT_FALSE(sees("btn_maoMi_play"));
    });
}

TEST_F(Cat, APhotoThatHasNotFlownFliesAfterTheNextStart) {
    start([&] {
        arrive();
        startLevel();
        win();
        kill();
    });
    start([&] {
        waitFor("daily_task");
        EXPECT_EQ(watch(), "newPhoto free");
        day();
        watch();
        EXPECT_EQ(solve().find("newPhoto"), std::string::npos) << "The second day has none.";
    });
}

class CatWithoutScenes : public Cat, public testing::WithParamInterface<std::vector<std::string>> {};

TEST_P(CatWithoutScenes, PaysItsStarsAndFreesTheMap) {
    loseScenes("daily.json", GetParam());
    leaveOut({"ly_hiddenReward_baoXiang.drovik",
              GetParam().size() > 2 ? "lyMap_weiZhi.drovik" : "IG_IyWinxing_zuHe_home.drovik"});
    start([&] {
        EXPECT_TRUE(waitFor("speech"));
        EXPECT_EQ(watch(), "speech free");
        DailyHandler::getInstance()->clickDailyBar();
        wait(0.3f);
        win();
        watch();
        win();
        watch();
        EXPECT_EQ(text("starNumber"), "4");
    });
}

INSTANTIATE_TEST_SUITE_P(, CatWithoutScenes,
                         testing::Values(std::vector<std::string>{"daily/task", "daily/bar"},
                                         std::vector<std::string>{"daily/task", "daily/award", "daily/snapshot"}));

TEST_F(Cat, ThePopupNeedsNeitherItsCardNorItsCross) {
    leaveOut({"daily/card.drovik", "daily/close.drovik"});
    start([&] {
        arrive();
        startLevel();
        EXPECT_TRUE(waitFor("pause"));
    });
}

TEST_F(Cat, TheBarKnowsThePlaceOfEachDay) {
    start([&] {
        arrive();
        IG_CatProgress& bar = *DailyHandler::getInstance()->getDailyBar();
        const std::vector<float> places[] = {{-240}, {-160}, {-75}, {10, 50}, {120}, {190, 216}, {216}};
        for (int day = 0; day <= 6; ++day) {
            std::vector<float> xs;
            for (const engine::Vec2 place : bar.calCatPos(day)) xs.push_back(place.x);
            EXPECT_EQ(xs, places[day]) << day;
        }
        EXPECT_THAT(bar.calProgress(0), ElementsAre(0));
        EXPECT_THAT(bar.calProgress(2), ElementsAre(FloatNear(33.7f, 0.1f)));
        EXPECT_THAT(bar.calProgress(5), ElementsAre(FloatNear(91.3f, 0.1f), 100));
        EXPECT_THAT(bar.calProgress(6), ElementsAre(100));

        const engine::RefPtr<engine::Node> stays(&bar);
        engine::Node* map = bar.getParent();
        bar.removeFromParent();
        bar.setDayAndState(3, true, false);
        map->addChild(&bar);
        EXPECT_EQ(text("daily_task/jinSe_maoMi_tianShu"), "3");
    });
}

TEST_F(Cat, TheAlbumsGuideOpensABoxAndLocksItMeanwhile) {
    start([&] {
        arrive();
        solve();
        LySnapshots* album = LySnapshots::Layer();
        album->playGuide();
        DailyHandler::getInstance()->show(album);
        wait(2.5f);
        EXPECT_EQ(text("starNum"), "0");
        for (int i = 0; i < 2; ++i) {
            tap({540, 1000});
            wait(0.7f);
        }
        EXPECT_EQ(text("starNum"), "1");
        wait(1.2f);
        closeAlbum();
        EXPECT_FALSE(sees("album"));

        EXPECT_TRUE(DailyHandler::getInstance()->show(IG_CatPicture2::Layer()));
        EXPECT_EQ(text("jieShu_tianShu_1"), "31");
    });
}

TEST_F(Cat, TheFirstPictureIsLiftedUntilItIsTapped) {
    start([&] {
        arrive();
        solve();
        openAlbum();
        dynamic_cast<IGSnapshot&>(*engine::Steps::find("round_1")).beginGuideOnPic();
        wait(1);
        EXPECT_FALSE(sees("round_1/btnKong"));
        tap("btnKong/press");
        EXPECT_TRUE(waitFor("bigPhoto", 1));
        EXPECT_TRUE(sees("round_1/btnKong"));
    });
}

TEST_F(Cat, TheBubblePlaysTheRoundsDayAndTheBarClosesOnce) {
    start([&] {
        arrive();
        tapOnceThere("btn_maoMi_guanBi/press");
        watch();
        day(2);
        watch();
        for (int i = 0; i < 2; ++i) DailyHandler::getInstance()->getDailyBar()->closeProgress();
        tap("daily_task/btn_kong/press");
        wait(1);
        EXPECT_FALSE(engine::Steps::find("daily_task") || sees("pause"));
        DailyHandler::getInstance()->bubbleClicked();
        wait(0.3f);
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260103);
    });
}

TEST_F(Cat, TheFileIsReadAsItIsWrittenOrRefused) {
    start([&] {
        DailyTaskConfig config;
        config.init(write("rounds.json", R"([{"hiddenReward": "", "period": 3, "triLevel": "9",
            "plotTasks": {"1st": [{"enter": ["a"], "finish": ["b"]}], "1": [{"enter": ["c"]}]},
            "UIResource": [{"className": "A", "ccbiArray": [
                {"effectDay": 5, "ccbiName": "late", "scale": 2,
                 "replaceArray": [{"nodeName": "n", "resName": "x"}, {"nodeName": "n", "resName": "y"}]},
                {"effectDay": 1, "ccbiName": "early"}]}]}])"));
        EXPECT_EQ(config.getTotalDays2Finish(), 365);
        config.updateRoundIdx(1);
        EXPECT_EQ(config.getTriLevel(), 0);
        EXPECT_THAT(config.getPlots(1)->plots.at("finish").lines, ElementsAre("a", "b"));
        for (const auto& [day, scene] : {std::pair(0, ""), {4, "early"}, {5, "late"}, {99, "late"}})
            EXPECT_EQ(config.getConfigInfo("A", day, -1, ""), scene);
        EXPECT_EQ(config.getConfigInfo("A", 5, 7, "n"), "y");
        EXPECT_EQ(config.getScale("A", 5, 1), 2);

        for (const auto& [key, text] :
             {std::pair("hiddenReward", "[{}]"), {"awardDays", R"([{"hiddenReward": "", "awardDays": [1, 3, 3]}])"}}) {
            config.init(write(key, text));
            EXPECT_EQ(config.getRoundSize(), 0);
            EXPECT_EQ(countLines(std::string("\"") + key + "\" in the file"), 1);
        }
    });
}

TEST(VornTableDataModelTest, AFrameAnswersItsOwnCell) {
    VornTableDataModel model;
    model.ownCellInfos.resize(3);
    for (auto& cell : model.ownCellInfos) cell.count = 3;
    for (const auto& [frame, expected] : {std::pair(0, 0), {4, 1}, {8, 2}, {9, 3}}) {
        int cell = -1;
        model.getCellIndexByFrameGlobalIndex(frame, cell);
        EXPECT_EQ(cell, expected);
    }
}

}  // namespace
