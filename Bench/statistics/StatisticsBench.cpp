// What counting costs after years of play, and that nothing piles up without servers.

#include <filesystem>

#include <sqlite3.h>
#include <unistd.h>

#include "../Verdicts.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/JobCount.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "local_storage/SQLiteManager.h"

namespace {

using gtuser2::GTDataUser;

// Falls 28,800 s after midnight UTC, since 1,800,000,000 is 20,833 days and 8 hours. Two SQL texts
// below spell the same figure out, so a change here has to be made there too.
constexpr int Now = 1'800'000'000;

// Measures one level's start on top of a record in which each day is filled. The record goes
// through the settings as JSON and isn't handed over directly.
void levelStartAfterTwoYears() {
    GTDataUser record;
    // Counting the first day as 0, `Now` falls on day `DayCount - 1`, the last one the loop below
    // fills.
    record.firstLoginTime = Now - (GTDataUser::DayCount - 1) * 86400;
    record.submitCounts.fill(3);
    // Each day gets twenty equal entries, told apart from other days by the number: day 3 holds 60
    // twenty times.
    for (int day = 0; day < GTDataUser::DayCount; ++day)
        record.changeDay(day).loginGame()->levelList.assign(20, {day * 20, gtuser2::GTDataDay::Won, 100});
    engine::Settings::get().set(GTDataUser::Key, record.toJsonString());
    gtuser2::GTUser::getInstance()->setup(27);
    int level = 0;
    // The number grows with each call, so no run repeats a level that an earlier run has started.
    const auto start = [&] { HollixLevelStatistics::getInstance()->levelStart_statistics(27, ++level); };
    // The bound is 8.33 ms, one frame at 120 a second. The dot in `120.` matters: whole-number
    // division would make it 8.
    bench::atMost("a level's start after 730 days of 20 levels", bench::fastestOf(20, start), 1000 / 120., "ms");
}

// Lets simulated time pass without waiting: `rest(1)` makes 60 steps. The clock moves before the
// scheduler, so that a job run in a step already sees that step's time.
void rest(int seconds) {
    for (int frame = 0; frame < seconds * 60; ++frame) {
        base::clock::advance(1 / 60.);
        engine::Scheduler::get().update(1 / 60.f);
    }
}

void levelsWithoutServers() {
    // Replaces the long record that `levelStartAfterTwoYears` has left under the same key.
    engine::Settings::get().set(GTDataUser::Key, std::string());
    gtuser2::GTUser::getInstance()->setup(27);
    // Plays levels one simulated second apart, then counts what is still scheduled. For 1,000
    // levels that is 1,060 simulated seconds, or 63,600 updates.
    const auto jobsAfter = [](int levels) {
        for (int level = 1; level <= levels; ++level) {
            HollixLevelStatistics::getInstance()->levelStart_statistics(27, level);
            HollixLevelStatistics::getInstance()->levelFinish_statistics(27, level, 0, 0, 0, 0, 0, "", {});
            rest(1);
        }
        // Jobs that are merely slow get a minute to end, so that only those that stay are counted.
        rest(60);
        return double(engine::scheduledJobs);
    };
    // The run of one level is the baseline. What the first level schedules for good is in both
    // counts and cancels out, so the difference shows only what grows with the number of levels.
    const double early = jobsAfter(1);
    bench::atMost("jobs left by 1,000 levels without servers", jobsAfter(1000) - early, 0);
}

// A question put twice: through the statistics class, and as plain SQL that sets the standard for
// its time.
struct Query {
    const char* name;
    std::function<void()> ours;
    std::string bare;
};

// The calls keep a reference to `ads`, so it must outlive the returned list.
std::vector<Query> queries(const HollixAdStatistics& ads) {
    constexpr auto Video = ad::AdShowType::Video;
    // Whole-number division drops the 8 hours: 20,833 * 86,400 = 1,799,971,200. The day built from
    // it includes its first second and excludes the next midnight.
    const int midnight = Now / 86400 * 86400;
    const std::string day =
        " AND time_stamp >= " + std::to_string(midnight) + " AND time_stamp < " + std::to_string(midnight + 86400);
    const std::string videos = "FROM ad_show WHERE type = 2", paidToday = videos + " AND worth > 0" + day;
    // The ten rows are chosen in an inner query, because a LIMIT beside the aggregate would only
    // limit its single result row. "DESC" takes the newest ten, "ASC" the oldest.
    const auto ofTen = [](const std::string& aggregate, const std::string& shows, const char* direction) {
        return "SELECT " + aggregate + "(worth) FROM (SELECT worth " + shows + " ORDER BY time_stamp " + direction +
               " LIMIT 10)";
    };
    // Builds a query in three steps: `shows` gives each row its day number, `days` picks the days
    // wanted, and `ranked` numbers each picked day's shows from 1, the oldest. `result` then
    // reduces these rows to one figure.
    const auto ofDays = [&](const std::string& shows, const std::string& days, const std::string& result) {
        return "WITH shows AS (SELECT time_stamp / 86400 AS day, worth, time_stamp " + videos + shows +
               "), days AS (SELECT DISTINCT day FROM shows " + days +
               "), ranked AS (SELECT day, worth, ROW_NUMBER() OVER (PARTITION BY day ORDER BY time_stamp) AS rank "
               "FROM shows WHERE day IN (SELECT day FROM days)) " +
               result;
    };
    // This is one mean over all kept rows, so a day with ten shows weighs more than a day with
    // two. The query for the best of the last days differs: it averages one maximum per day.
    const std::string average = "SELECT AVG(worth) FROM ranked WHERE rank <= 10";
    return {
        {"shows in a time", [&] { ads.queryInterVideoShowCount(0, Now); },
         "SELECT * FROM ad_show WHERE (type == 1 OR type == 2) AND time_stamp >= 0 AND time_stamp <= 1800000000"},
        {"shows", [&] { ads.queryAdShowCount(Video); }, "SELECT * " + videos},
        {"shows today", [&] { ads.queryAdShowCountInDay(Video); }, "SELECT * " + videos + day},
        {"days", [&] { ads.queryAdShowDays(); },
         "SELECT DISTINCT date(time_stamp, 'unixepoch', 'localtime') FROM ad_show"},
        {"mean of the newest", [&] { ads.getAvgPriceOfAdShow(Video, 10); }, ofTen("AVG", videos, "DESC")},
        {"best of the newest", [&] { ads.getMaxPriceOfAdShow(Video, 10); }, ofTen("MAX", videos, "DESC")},
        {"mean of the oldest", [&] { ads.getAvgPriceOfAdShowAfterRegister(Video, 10); }, ofTen("AVG", videos, "ASC")},
        {"best of the oldest", [&] { ads.getMaxPriceOfBeginAdShow(Video, 10); }, ofTen("MAX", videos, "ASC")},
        {"best of all", [&] { ads.getHistoryMaxPriceOfAdShow(Video); }, "SELECT MAX(worth) " + videos},
        {"mean of today's first", [&] { ads.getAvgPriceOfTodayBeginAdSHow(Video, 10); },
         ofTen("AVG", paidToday, "ASC")},
        {"best of today's first", [&] { ads.getMaxPriceOfTodayBeginAdShow(Video, 10); },
         ofTen("MAX", paidToday, "ASC")},
        {"mean of today's last", [&] { ads.getAvgPriceOfTodayRecentAdShow(Video, 10); },
         ofTen("AVG", paidToday, "DESC")},
        {"best of today's last", [&] { ads.getMaxPriceOfTodayRecentAdShow(Video, 10); },
         ofTen("MAX", paidToday, "DESC")},
        {"mean of the first days", [&] { ads.getAvgPriceOfAdShowAfterRegisterInDays(Video, 10, 7); },
         ofDays("", "ORDER BY day LIMIT 7", average)},
        {"best of the last days", [&] { ads.getAvgInitialEcpmOfRecentDays(Video, 10, 7); },
         ofDays(" AND worth > 0", "ORDER BY day DESC LIMIT 7",
                "SELECT AVG(best) FROM (SELECT MAX(worth) AS best FROM ranked WHERE rank <= 10 GROUP BY day)")},
        {"mean of the day before", [&] { ads.getAvgEcpmOfPreviousActiveDay(Video, 10); },
         ofDays(" AND worth > 0", "WHERE day < " + std::to_string(Now / 86400) + " ORDER BY day DESC LIMIT 1",
                average)},
    };
}

// Fills the table with shows ten minutes apart, 144 a day, and then times each question both ways.
// Row 100,000 lies exactly at `Now`, row 1 about 694 days earlier.
void hundredThousandShows() {
    const HollixAdStatistics& ads = *HollixAdStatistics::getInstance();
    // The LIMIT inside the recursive part is what ends it; the recursion has no other condition to
    // stop at.
    SQLiteManager::getInstance()->insertData(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 100000) "
        "INSERT INTO ad_show SELECT i, 1800000000 - (100000 - i) * 600, i % 3, 'network', i % 50, 1, 0 FROM n");
    sqlite3* database = nullptr;
    // A second connection to the same file lets the bare statements run without the manager in
    // between.
    sqlite3_open((engine::Files::get().getWritablePath() + SQLiteManager::FileName).c_str(), &database);
    for (const Query& query : queries(ads)) {
        bool isSound = true;
        const auto runBare = [&] {
            // Returning 0 makes SQLite go on to the next row, so the bare query fetches its whole
            // result. Anything else would abort it.
            const auto takeRow = [](void*, int, char**, char**) { return 0; };
            // `&=` keeps a failure from any turn; a later success doesn't cover it up.
            isSound &= sqlite3_exec(database, query.bare.c_str(), takeRow, nullptr, nullptr) == SQLITE_OK;
        };
        double ours = INFINITY, bare = INFINITY;
        // The two sides take turns, so that a slow spell of the machine falls on both, and the
        // least of seven times counts for each.
        for (int turn = 0; turn < 7; ++turn) {
            ours = std::min(ours, bench::fastestOf(1, query.ours));
            bare = std::min(bare, bench::fastestOf(1, runBare));
        }
        bench::withinTimes(std::string("of 100,000 shows, ") + query.name, ours, 1.2, isSound ? bare : INFINITY);
    }
    sqlite3_close(database);
}

}  // namespace

int main() {
    // The process number keeps runs at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("statistics-" + std::to_string(getpid()));
    engine::Files::get().setDataFolder(folder.string());
    base::log::setLowest(base::log::Priority::Error);
    base::clock::step(Now);
    HollixFile::getInstance()->setGTStatisticsUser(true);
    HollixFile::getInstance()->setLevelStatisticsUser(true);
    hundredThousandShows();
    levelStartAfterTwoYears();
    levelsWithoutServers();
    // Pending writes have to end before the folder is removed, or they could meet a missing folder
    // or leave files behind.
    engine::Settings::get().flushAndWait();
    std::filesystem::remove_all(folder);
    return bench::hasFailed;
}
