/*
 * Runs the daily sign-in rules under a clock that the tests set by hand: calendar arithmetic,
 * month shelves, trophies, rewards, timers and the JSON file of records. RulesTest builds an
 * ActivityModel on its own configuration and listens to the trophy and reward models, so what the
 * rules announce ends up in `completed` and `rewards`. Its restart() sends the record through JSON
 * into a new model, which shows what outlives the program. FilesTest leaves the model out and sets
 * the serializer against files whose text is written or compared directly.
 */
#include <chrono>
#include <cstdlib>
#include <filesystem>

#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "daily_sign_in/data/DataSerializeService.h"
#include "daily_sign_in/data/TimerService.h"
#include "daily_sign_in/models/ActivityModel.h"
#include "daily_sign_in/views/ActivityTimerViewModel.h"
#include "daily_sign_in/views/ActivityViewModel.h"
#include "daily_sign_in/views/DateInfo.h"
#include "daily_sign_in/views/Shelves.h"

namespace dsi_activity {
namespace {

using testing::ElementsAre, testing::HasSubstr;

// Takes the month as people write it. The fields stand in the order of std::tm, so the month loses
// one and the year 1900: 4 March 2026 goes in as day 4, month 2, year 126.
void setClock(int year, int month, int day, int hour, int minute = 0, int second = 0) {
    base::clock::step(base::clock::fromLocal({second, minute, hour, day, month - 1, year - 1900}));
}

// ---- Dates

TEST(Dates, TheGridAgreesWithTheStandardLibrary) {
    namespace chrono = std::chrono;
    // 2028 is a plain leap year, 2000 is one by the rule of 400, and 2100 is none although 4
    // divides it.
    for (const int year : {2000, 2026, 2027, 2028, 2029, 2030, 2100}) {
        for (int month = 1; month <= 12; ++month) {
            const chrono::year_month date = chrono::year(year) / month;
            // c_encoding() counts Sunday as 0, so this is the number of cells before the 1st in a
            // week that begins on Sunday.
            const int lead = int(chrono::weekday(date / 1).c_encoding());
            const int days = int(unsigned((date / chrono::last).day()));
            const DateInfo info{.year = year, .month = month, .daysInMonth = DateUtils::getDaysInMonth(year, month)};
            // The first cell carries the day number 1 - lead, which is zero or less for days of
            // the month before. August 2026 begins on a Saturday: lead is 6, the first cell is -5,
            // and (6 + 31 + 6) / 7 gives 6 rows. February 2026 begins on a Sunday and fits into 4.
            EXPECT_EQ(std::tuple(DateInfo::firstCellDay(year, month), info.daysInMonth, info.rows()),
                      std::tuple(1 - lead, days, (lead + days + 6) / 7))
                << year << "-" << month;
        }
    }
}

TEST(Dates, TheCountdownEndsAtMidnightWhenSummerTimeChanges) {
    // Central European time with its rules written out, so the result depends neither on the
    // machine's zone nor on its zone files. tzset() makes the C library read the variable again.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    // On 29 March the clock skips an hour, so from 1:00 only 22 hours are left, not 23. On 25
    // October an hour comes twice and 24 are left. At midnight itself the countdown shows a full
    // day, not zero.
    const struct {
        int month, day, hour, minute, second;
        const char* left;
    } cases[] = {{3, 4, 0, 0, 0, "24:00:00"},
                 {3, 4, 23, 59, 30, "00:00:30"},
                 {3, 29, 1, 0, 0, "22:00:00"},
                 {10, 25, 1, 0, 0, "24:00:00"}};
    ActivityTimerModel timer;
    ActivityTimerViewModel view;
    view.bindModel(&timer);
    for (const auto& row : cases) {
        setClock(2026, row.month, row.day, row.hour, row.minute, row.second);
        EXPECT_EQ(view.getFormattedRemainTime(), row.left);
    }
    // The target is an hour of the day. At 9:00 the hour 8 has already passed, so the countdown
    // runs to 8:00 tomorrow, 23 hours away.
    setClock(2026, 3, 4, 9);
    timer.setTargetTime(8);
    EXPECT_EQ(view.getFormattedRemainTime(), "23:00:00");
    // The zone belongs to the whole process, so it must not stay set for the tests that follow.
    unsetenv("TZ");
    tzset();
}

TEST(Dates, DevelopersMoveTheCalendarAlone) {
    setClock(2026, 12, 31, 12);
    const int noon = DateUtils::getCurrentTimestamp();
    DateUtils::setTimeOffset(86400);
    EXPECT_EQ(DateUtils::getTodayDateString(), "20270101");
    // The offset of one day is still set here. The answer is the 30th and not the 31st, so a fixed
    // time replaces the offset instead of adding to it.
    DateUtils::setFixedTime(noon - 86400);
    EXPECT_EQ(DateUtils::getTodayDateString(), "20261230");
    // Zero means that no time is fixed. Once the offset is gone too, the calendar follows the
    // clock again.
    DateUtils::setFixedTime(0);
    DateUtils::clearTimeOffset();
    EXPECT_TRUE(DateUtils::isToday(2026, 12, 31));
}

// Months are counted through from January 2026 as 0, so 13 is February 2027. The loops try each
// start in 2026 with each current month from there to the end of 2028.
TEST(Shelves, HoldEveryMonthOnceAndAPlateAboveEachYear) {
    for (int start = 0; start < 12; ++start) {
        for (int today = start; today < 36; ++today) {
            // The shelves begin at the start month, or at the quarter of the current month if that
            // lies earlier. With start 4 (May) and today 5 (June) the quarter begins at 3, so
            // April is expected as well.
            int next = std::min(start, today - today % 3), plates = 0;
            for (const RowRange& row : rowsBetween({2026, start + 1}, {2026 + today / 12, today % 12 + 1})) {
                plates += row.isYearRow;
                if (row.isYearRow) continue;
                // A gap or a doubled month would shift the count. The assertion ends the test at
                // the first one, since the rows after it would fail as well.
                ASSERT_EQ((row.year - 2026) * 12 + row.firstMonth - 1, next) << start << " to " << today;
                // No plate has been met while the rows of 2026 pass, and one while those of 2027
                // do: in the list the plate of a year comes after its months.
                EXPECT_EQ(plates, row.year - 2026);
                // A row never crosses from one quarter into the next, though it may hold fewer
                // than three months.
                EXPECT_EQ((row.firstMonth - 1) / 3, (row.lastMonth - 1) / 3);
                next += row.lastMonth - row.firstMonth + 1;
            }
            // The last row ends with the current month, and the last year has its plate too: for
            // today 13 that makes 14 and 2.
            EXPECT_EQ(std::pair(next, plates), std::pair(today + 1, today / 12 + 1)) << start << " to " << today;
        }
    }
    EXPECT_THAT(rowsBetween({2026, 4}, {2026, 3}), ElementsAre());
}

// ---- The models

struct RulesTest : tests::Stage, IActivityTrophyModelObserver, IActivityRewardModelObserver {
    // The trophies are configured for 2026 only and leave most months out, and one amount is no
    // number. The tests below rest on these gaps.
    RulesTest() {
        config.trophyConfigs = {{2026, 1, 0, "january"}, {2026, 3, 0, "march"}};
        config.dailyRewardItems = {{"coin", "3"}, {"gem", "many"}};
        restartWith({});
    }
    // The observers are registered with the model's own parts, so each new model needs them again.
    // That comes last, so nothing announced while the record is being loaded reaches the lists.
    void restartWith(const ActivityData& record) {
        model.reset(ActivityModel::create(&config));
        model->setActivityData(record);
        model->initializeData();
        model->getActivityTrophyModel()->registerObserver(this);
        model->getActivityRewardModel()->registerObserver(this);
    }
    // The dump must come first: it brings the live state into the record that is then turned into
    // JSON. A field that toJson() or fromJson() forgot would be lost here.
    void restart() {
        model->dumpActivityData();
        restartWith(ActivityData::fromJson(model->getActivityData().toJson()));
    }
    // Both ends count, so 30 to 31 is two days. Each day needs an attempt of its own, because
    // completing a challenge uses up the pending one.
    void win(int year, int month, int first, int last) {
        for (int day = first; day <= last; ++day) {
            model->attemptChallenge(year, month, day);
            model->completeChallenge(true);
        }
    }
    std::pair<bool, std::string> trophy(int year, int month) const {
        const TrophyData data = model->getActivityTrophyModel()->getTrophyData(year, month);
        return {data.isWon(), data.trophyImageName};
    }
    // Noted as one number, 202704 for April 2027. The list is kept over restarts, so a second
    // announcement would show.
    void onTrophyCompleted(const TrophyData& record) override { completed.push_back(record.year * 100 + record.month); }
    void onDailyRewardClaimed(const Rewards& claimed) override { rewards = claimed; }

    // Stands before the model, which is created with its address, and is therefore destroyed after
    // it.
    ActivityConfig config;
    std::unique_ptr<ActivityModel> model;
    std::vector<int> completed;
    Rewards rewards;
};

TEST_F(RulesTest, ATrophyBelongsToItsYearAlsoAfterARestart) {
    // Thirty days complete April but not March, which lacks the 31st. Winning the 30th again does
    // no harm, and winning the 31st a second time announces nothing new.
    win(2027, 3, 1, 30);
    win(2027, 4, 1, 30);
    EXPECT_THAT(completed, ElementsAre(202704));
    win(2027, 3, 30, 31);
    win(2027, 3, 31, 31);
    EXPECT_THAT(completed, ElementsAre(202704, 202703));
    restart();
    // The win stays with 2027, while the pictures serve other years too: March 2028 shows the one
    // configured for March 2026. April has none of its own and shows "january".
    EXPECT_THAT(trophy(2027, 3), testing::Pair(true, "march"));
    EXPECT_THAT(trophy(2027, 4), testing::Pair(true, "january"));
    EXPECT_THAT(trophy(2026, 3), testing::Pair(false, "march"));
    EXPECT_THAT(trophy(2028, 3), testing::Pair(false, "march"));
}

TEST_F(RulesTest, AMonthIsWonWithoutConfiguredTrophies) {
    // The restart builds a model from the emptied configuration. Without it the first model would
    // still be in use.
    config.trophyConfigs.clear();
    restart();
    win(2026, 2, 1, 28);
    restart();
    EXPECT_THAT(trophy(2026, 2), testing::Pair(true, "trophy.png"));
}

TEST_F(RulesTest, OnlyAPendingChallengeCounts) {
    // Nothing has been attempted yet, so this changes nothing. Below, the failure uses up the
    // attempt, and the success after it finds none: one failure is counted and no day is signed.
    model->completeChallenge(true);
    model->attemptChallenge(2026, 3, 1);
    model->completeChallenge(false);
    model->completeChallenge(true);
    EXPECT_EQ(model->getChallengeFailCount(), 1);
    EXPECT_EQ(model->getActivitySignInModel()->getAllSignInDays(), SignInDays());
    // A success sets the count of failures back to zero.
    win(2026, 3, 2, 2);
    EXPECT_EQ(model->getChallengeFailCount(), 0);
}

TEST_F(RulesTest, RewardsAreMultiplied) {
    // 3 times 1.5 is written with six decimals, and "many" counts as zero instead of stopping the
    // claim.
    model->getActivityRewardModel()->claimDailyReward(1.5f);
    EXPECT_EQ(rewards, (Rewards{{"coin", "4.500000"}, {"gem", "0.000000"}}));
}

TEST_F(RulesTest, EachMidnightBeginsANewDay) {
    TimerService timers;
    ActivityViewModel view;
    setClock(2026, 3, 4, 23, 59, 58);
    // Brings the model to the day of the clock first, so the click below belongs to 4 March.
    model->checkAndResetDaily();
    view.setTimerService(&timers);
    view.bindModel(model.get());
    // The first midnight is two seconds away and the second a full day later, so the reset must
    // also arrange the next one.
    for (const float untilMidnight : {2.f, 86400.f}) {
        model->clickedIconToday();
        // The clock jumps to midnight at once, but the timers are given one second less. The click
        // is still there, so the reset waits for the time the timers have counted, not for the
        // date.
        base::clock::advance(untilMidnight);
        timers.update(untilMidnight - 1);
        EXPECT_TRUE(model->isClickedIconToday());
        timers.update(1);
        EXPECT_FALSE(model->isClickedIconToday());
    }
}

TEST_F(RulesTest, TimersMayChangeEachOther) {
    TimerService timers;
    std::string calls;
    const int repeating = timers.registerTimer([&](float) { calls += "r"; });
    timers.scheduleOnce(0, [&] {
        calls += "a";
        // Ids rise by one: "a" has repeating + 1 and "b" has repeating + 2. So "a" cancels "b" in
        // the very pass in which both are due.
        timers.cancelScheduleOnce(repeating + 2);
        // What is added during a pass waits for the next one. The first pass gives "ra" and the
        // second "rc"; then the repeating timer is gone and the last two frames add nothing.
        timers.scheduleOnce(0, [&] { calls += "c", timers.unregisterTimer(repeating); });
    });
    timers.scheduleOnce(0, [&] { calls += "b"; });
    // A negative delay is refused, and 0 says so, as it is no id.
    EXPECT_EQ(timers.scheduleOnce(-1, [] {}), 0);
    timers.launch();
    frames(4);
    EXPECT_EQ(calls, "rarc");
}

// ---- Files

struct FilesTest : tests::Stage {
    DataSerializeService service;
    const std::string path = DataSerializeService::_getSaveFilePath();
};

TEST_F(FilesTest, TheRecordHasItsFormAndLeavesOthersAlone) {
    const ActivityData first{"A", true, 5, true, 2, false, {{202603, {4, 1}}}, {{2026, 3, 1, "cup"}}};
    service.saveActivity(first);
    // Compares the whole text, so the order of the keys and the form 1.0 of the progress are fixed
    // as well.
    EXPECT_EQ(base::readFile(path),
              R"({"activities":{"A":{"activityId":"A","isStarted":true,"dataRecordTime":5,"isClickedIconToday":true,)"
              R"("challengeFailCount":2,"dailyRewardClaimed":false,"signInDays":{"202603":[4,1]},)"
              R"("allTrophy":[{"year":2026,"month":3,"trophyProgress":1.0,"trophyImageName":"cup"}]}}})");
    // Saving one record must merge it into the file: "A" is read back whole after "B" was written.
    service.saveActivity({"B"});
    ActivityData read;
    EXPECT_FALSE(service.loadActivity("C", read));
    EXPECT_TRUE(service.loadActivity("A", read));
    EXPECT_EQ(read, first);
}

TEST_F(FilesTest, ValuesOfTheWrongKindAreSkipped) {
    // "B" is no object and is dropped. "A" takes its id from the key, not from the text inside. A
    // field of the wrong kind keeps its default, as the trophy's year does, while wrong list
    // entries and month keys fall out and their neighbours stay.
    base::replaceFile(path, R"({"activities":{"B":7,"A":{"activityId":"other","isStarted":1,"dataRecordTime":1e12,
        "signInDays":{"202603":[1,3.5,"4",2],"202604":{},"May":[1]},"allTrophy":[5,{"month":2,"year":"2026"}]}}})");
    DataSerializeService::Records records;
    service.load(records);
    EXPECT_EQ(records, (DataSerializeService::Records{
                           {"A", {.activityId = "A", .signInDays = {{202603, {1, 2}}}, .allTrophy = {{0, 2}}}}}));
}

TEST_F(FilesTest, ADamagedFileIsKeptAndAFailedWriteIsLogged) {
    // Breaks off in the middle of a key, as a write that was cut short would leave it.
    const std::string half = R"({"activities":{"A":{"signInDays":{"2026)";
    base::replaceFile(path, half);
    service.saveActivity({"A"});
    EXPECT_EQ(base::readFile(path + ".bad"), half);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("damaged")));

    const std::string folder = std::filesystem::path(path).parent_path();
    std::filesystem::remove_all(folder);
    // A plain file now stands where the folder belongs, so the write fails whatever rights the
    // test runs with.
    base::replaceFile(folder, "in the way");
    service.saveActivity({"A"});
    EXPECT_THAT(takeComplaints(), testing::Contains(HasSubstr("Can't write")));
}

TEST_F(FilesTest, TheConfigurationTakesWhatIsOfTheRightKind) {
    ActivityConfig config;
    config._parseFromJson(R"({"开启关卡":5,"活动开启年份":"2025","每日奖励倍率":[1,2,"3",4.5],
        "每日奖励内容":{"star":"9","gem":3,"coin":"50"},"活动奖杯图片配置":[{"月份":2,"奖杯图片":"cup"},0],
        "每日挑战资源文件":{"活动图标":"icon.drovik","年份行":1}})");
    // The year was given as a string, so 2024 stays.
    EXPECT_EQ(std::pair(config.openLevel, config.startYear), std::pair(5, 2024));
    EXPECT_THAT(config.dailyRewardRates, ElementsAre(1, 2));
    // "gem" falls out because its amount is a number here. The others keep the order of the text
    // and are not sorted by name.
    EXPECT_THAT(config.dailyRewardItems,
                ElementsAre(testing::FieldsAre("star", "9", "", ""), testing::FieldsAre("coin", "50", "", "")));
    EXPECT_THAT(config.trophyConfigs, ElementsAre(TrophyData{0, 2, 0, "cup"}));
    // These file names are static and would reach later tests, so the usual one is put back while
    // the new one is compared.
    EXPECT_EQ(std::exchange(ActivityConfig::iconDrovikFile, ActivityConfig::UsualIconScene), "icon.drovik");
    EXPECT_EQ(ActivityConfig::yearCellDrovikFile, "每日挑战模块_展示页_主页_年份行.drovik");
}

}  // namespace
}  // namespace dsi_activity
