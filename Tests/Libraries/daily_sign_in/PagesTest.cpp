#include <numeric>

#include <gmock/gmock.h>

#include "Libraries/vorn_utils/QCore/ScriptScenes.h"
#include "Support/FullDisk.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "daily_sign_in/DailySignInActivity.h"
#include "daily_sign_in/data/DataSerializeService.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"

namespace dsi_activity {
namespace {

using engine::Node, engine::Steps;
using testing::ElementsAre, testing::HasSubstr;

/// The calendar with the sample's scenes, in a game that only notes what it is asked.
struct PagesTest : ScriptStage, DailySignInActivityDelegate {
    PagesTest() {
        logScriptErrors();
        setDate(2026, 3, 4);
        add(Node::create(), "icon place", {970, 230});
        add(Node::create(), "page place");
    }

    static void setDate(int year, int month, int day) {
        base::clock::step(
            base::clock::fromLocal({.tm_hour = 12, .tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900}));
    }
    /// With these members in front of the sample's, whose places they take.
    void begin(const std::string& settings = "") {
        const std::string path = dataFolder() + "/config.json";
        base::replaceFile(path,
                          "{" + settings + engine::Files::get().readText("DailySignInConfig_默认.json").substr(1));
        activity.reset();
        activity.reset(DailySignInActivity::create(this, {"A", path}));
        activity->createIconView();
        seconds(0.1f);
    }
    void press(std::string_view button) {
        tap(button);
        seconds(0.6f);
    }
    static bool sees(std::string_view name) { return Steps::isShown(Steps::find(name)); }
    size_t countPages() const { return getPopupPageNode()->getChildrenCount(); }
    static void storeWonDays(int yearMonth, int daysWon) {
        std::vector<int> days(static_cast<size_t>(daysWon));
        std::iota(days.begin(), days.end(), 1);
        DataSerializeService().saveActivity({.activityId = "A", .signInDays = {{yearMonth, days}}});
    }
    void openReward(const std::string& settings = "") {
        begin(settings + R"("是否开启每日活动奖励弹窗":true,)");
        activity->createRewardPageView([this] { ++closings; });
        seconds(0.4f);
    }

    void onCreateIcon() override {}
    void onActivityStarted() override {}
    void onChallengeStarted(const ChallengeStartedInfo& info) override { challenge = info; }
    void onSingleDayRewardClaimed(Rewards rewards) override { coins.push_back(std::stoi(rewards["coin"])); }
    int getGameLevel() const override { return 8; }
    Node* getIconNode() const override { return Steps::find("icon place"); }
    Node* getPopupPageNode() const override { return Steps::find("page place"); }
    void tryShowAdToStartChallenge(std::function<void(bool)> done) override { videos.push_back(done); }
    void tryShowAdToClaimDailyRewards(std::function<void(bool)> done) override { videos.push_back(done); }

    std::unique_ptr<DailySignInActivity> activity;
    ChallengeStartedInfo challenge;
    std::vector<std::function<void(bool)>> videos;
    std::vector<int> coins;
    int closings = 0;
};

// ---- The calendar

TEST_F(PagesTest, AWinAfterTheMonthsLastMidnightShowsTheNewMonthOpen) {
    setDate(2026, 7, 31);
    begin();
    press("calendarIcon");
    press("playDay");
    setDate(2026, 8, 1);
    challenge.onCompleted(true);
    text("month", "August 2026");
    see("week1/sat/chosen");
    text("week6/mon/date", "31");
    EXPECT_FALSE(sees("week5/fri/stamp")) << "July's gem has no place here.";
    EXPECT_THAT(takeComplaints(), ElementsAre());
}

TEST_F(PagesTest, OnlyAWinShowsTheTrophyOfAFullMonth) {
    storeWonDays(202602, 27);
    begin();
    press("calendarIcon");
    press("earlier");
    press("playDay");
    challenge.onCompleted(true);
    seconds(2.5f);
    press("confirm");
    activity->onChallengeCompleted(2026, 2, 28, false, 1);
    EXPECT_FALSE(Steps::find("showpiece"));
}

TEST_F(PagesTest, TheIconCountsDownWithoutWriting) {
    begin();
    engine::Files::get().remove(DataSerializeService::_getSaveFilePath());
    seconds(60.4f);
    text("countdown", "11:59:00");
    EXPECT_FALSE(base::readFile(DataSerializeService::_getSaveFilePath()));
}

TEST_F(PagesTest, AWinThatAFullDiskHasRefusedIsSavedWhenTheGameIsPutAway) {
    begin();
    press("calendarIcon");
    press("playDay");
    {
        const FullDisk full(10);
        challenge.onCompleted(true);
    }
    const auto wonDays = [] {
        ActivityData saved;
        DataSerializeService().loadActivity("A", saved);
        return saved.signInDays[202603];
    };
    EXPECT_THAT(wonDays(), ElementsAre());
    engine::EventDispatcher::get().dispatchCustomEvent("appEnterBackground");
    EXPECT_THAT(wonDays(), ElementsAre(4));
}

TEST_F(PagesTest, AWinMayCloseTheCalendar) {
    begin(R"("是否在游戏胜利后直接返回主页":true,)");
    press("calendarIcon");
    press("playDay");
    challenge.onCompleted(true);
    EXPECT_EQ(countPages(), 0u);
    see("tick");
}

TEST_F(PagesTest, ShelvesKeepWorkingWhenTheyComeBackIntoSight) {
    DataSerializeService().saveActivity({.activityId = "A", .allTrophy = {{2026, 1, 1}, {2028, 4, 1}}});
    setDate(2028, 5, 1);
    begin();
    press("calendarIcon");
    press("cabinet");
    const auto scrollToTheEnd = [this](float way) {
        for (int i = 0; i < 5; ++i) drag({540, 1000 - way}, {540, 1000 + way});
        seconds(1);
    };
    scrollToTheEnd(600);
    EXPECT_FALSE(sees("showpiece"));
    tap({236, 150});
    EXPECT_FALSE(sees("showpiece"));
    tap({236, 450});
    seconds(0.5f);
    text("caption", "January 2026");
    press("confirm");
    scrollToTheEnd(-600);
    tap({236, 1550});
    seconds(0.5f);
    text("caption", "April 2028");
    press("confirm");
    EXPECT_EQ(countPages(), 2u);
}

// ---- The reward page

TEST_F(PagesTest, TheVideoBringsTheFactorUnderThePointer) {
    const std::pair<float, int> cases[] = {{-330, 2}, {-250, 3}, {-100, 4}, {0, 5}, {149, 4}, {200, 3}, {330, 2}};
    for (const auto& [x, factor] : cases) {
        openReward();
        find("pointer")->stopAllActions();
        find("pointer")->setPositionX(x);
        frames(2);
        text("factor", "Claim x" + std::to_string(factor));
        tap("video");
        for (int answers = 0; answers < 2; ++answers) videos.back()(true);
        seconds(0.1f);
        EXPECT_EQ(std::exchange(coins, {}), std::vector{20 * factor}) << x;
        EXPECT_EQ(countPages(), 0u);
    }
    EXPECT_EQ(closings, 7);
    EXPECT_THAT(takeComplaints(), ElementsAre());
}

TEST_F(PagesTest, TheRewardIsClaimedOnce) {
    openReward(R"("每日奖励倍率":[2,3,4],)");
    text("zone6", "x1");
    activity->createRewardPageView([this] { ++closings; });
    press("video");
    press("take");
    press("video");
    ASSERT_EQ(videos.size(), 1u);
    videos[0](false);
    EXPECT_EQ(countPages(), 1u);
    tap("take");
    press("take");
    EXPECT_THAT(coins, ElementsAre(20));
    EXPECT_EQ(closings, 1);
}

TEST_F(PagesTest, AGameWithoutTheRewardPageGoesOnAtOnce) {
    begin();
    activity->createRewardPageView([this] { ++closings; });
    EXPECT_EQ(closings, 1);
    begin(R"("开启关卡":9,)");
    text("asleep/opening", "Level 9");
    activity->createRewardPageView([this] { ++closings; });
    EXPECT_EQ(closings, 1);
}

TEST_F(PagesTest, ARewardPageThatHasLostItsButtonsDoesNotStay) {
    base::replaceFile(dataFolder() + "/damaged/sign_in/choice.drovik", "no scene");
    engine::Files::get().addSearchPath(dataFolder() + "/damaged", true);
    openReward();
    EXPECT_EQ(closings, 1);
    EXPECT_EQ(countPages(), 0u);
    EXPECT_FALSE(takeComplaints().empty());
}

// ---- Lives

TEST_F(PagesTest, ReleaseTakesAllAlongAndLateAnswersDoNothing) {
    const std::vector<std::string> ways[] = {{}, {"earlier"}, {"cabinet"}, {"cabinet", "first/exhibit"}};
    DataSerializeService().saveActivity({.activityId = "A", .allTrophy = {{2026, 1, 1}}});
    for (const auto& way : ways) {
        begin();
        press("calendarIcon");
        tap("playDay");
        seconds(0.3f);  // a dusk falls first
        for (const std::string& button : way) seconds(0.5f), tap(button);
        activity.reset();
        EXPECT_EQ(countPages() + getIconNode()->getChildrenCount(), 0u);
        challenge.onCompleted(true);
        seconds(1.5f);
    }
    openReward();
    tap("video");
    activity.reset();
    EXPECT_EQ(countPages(), 0u);
    videos.back()(true);
    seconds(1);
    EXPECT_THAT(coins, ElementsAre());
}

TEST_F(PagesTest, ASaveFileCutInHalfIsKeptAndTheCalendarBeginsAnew) {
    const std::string path = DataSerializeService::_getSaveFilePath(), half = R"({"activities":{"A":{"signInD)";
    base::replaceFile(path, half);
    const DailySignInActivityParams params{"A", "DailySignInConfig_默认.json"};
    DailySignInActivity::loadDataAsync(params, [&](const auto& result) {
        activity.reset(DailySignInActivity::createFromLoadResult(this, params, result));
    });
    while (!activity) frames();
    EXPECT_EQ(base::readFile(path + ".bad"), half);
    ActivityData fresh;
    EXPECT_TRUE(DataSerializeService().loadActivity("A", fresh));
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("damaged")));
}

TEST_F(PagesTest, TheMapMayGoFirst) {
    begin();
    press("calendarIcon");
    press("playDay");
    scene()->removeAllChildren();
    frames();
    challenge.onCompleted(true);
    EXPECT_THAT(base::readFile(DataSerializeService::_getSaveFilePath()).value(), HasSubstr("[4]"));
}

TEST_F(PagesTest, AMissingSceneLeavesAWayOut) {
    for (std::string* file :
         {&ActivityConfig::iconDrovikFile, &ActivityConfig::mainPageDrovikFile, &ActivityConfig::calendarDrovikFile,
          &ActivityConfig::signInTrophyDrovikFile, &ActivityConfig::trophyPageDrovikFile,
          &ActivityConfig::trophyDrovikFile, &ActivityConfig::trophyCellDrovikFile, &ActivityConfig::yearCellDrovikFile,
          &ActivityConfig::trophyShowPopupDrovikFile}) {
        const std::string usual = std::exchange(*file, "missing.drovik");
        const auto pressIfThere = [this](std::initializer_list<const char*> buttons) {
            for (const char* button : buttons)
                if (sees(button)) press(button);
        };
        activity.reset();
        storeWonDays(202602, 27);
        begin();
        pressIfThere({"calendarIcon", "earlier", "playDay"});
        if (challenge.onCompleted) challenge.onCompleted(true);
        seconds(2.2f);
        pressIfThere({"confirm", "cabinet", "second/exhibit", "confirm", "cabinetPage/close", "calendarPage/close"});
        EXPECT_EQ(countPages(), 0u) << usual;
        EXPECT_THAT(takeComplaints(), testing::Contains(HasSubstr("missing.drovik"))) << usual;
        *file = usual;
    }
}

TEST_F(PagesTest, OpeningAndTurningLeaveNothingBehind) {
    begin();
    const auto lookAround = [this] {
        for (const char* button :
             {"calendarIcon", "earlier", "later", "cabinet", "cabinetPage/close", "calendarPage/close"})
            press(button);
        return std::pair(base::Ref::livingObjects(), engine::TextureCache::get().getCachedTextureInfo());
    };
    lookAround();
    const auto second = lookAround();
    EXPECT_THAT(second.second, testing::Not(HasSubstr("february")));
    for (int i = 0; i < 17; ++i) lookAround();
    EXPECT_EQ(lookAround(), second);
}

}  // namespace
}  // namespace dsi_activity
