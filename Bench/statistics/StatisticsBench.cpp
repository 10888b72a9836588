#include <filesystem>

#include <benchmark/benchmark.h>
#include <unistd.h>

#include "base/Clock.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "local_storage/SQLiteManager.h"

namespace {

using gtuser2::GTDataUser;

constexpr int Now = 1'800'000'000;

/// With 730 days of 20 levels each.
void levelStartAfterTwoYears(benchmark::State& state) {
    GTDataUser record;
    record.firstLoginTime = Now - (GTDataUser::DayCount - 1) * 86400;
    record.submitCounts.fill(3);
    for (int day = 0; day < GTDataUser::DayCount; ++day)
        record.changeDay(day).loginGame()->levelList.assign(20, {day * 20, gtuser2::GTDataDay::Won, 100});
    engine::Settings::get().set(GTDataUser::Key, record.toJsonString());
    gtuser2::GTUser::getInstance()->setup(27);
    for (int level = 0; auto _ : state) HollixLevelStatistics::getInstance()->levelStart_statistics(27, ++level);
}

HollixAdStatistics& hundredThousandShows() {
    HollixAdStatistics& ads = *HollixAdStatistics::getInstance();
    if (ads.queryAdShowCount(ad::AdShowType::Video) > 0) return ads;
    SQLiteManager::getInstance()->insertData(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 100000) "
        "INSERT INTO ad_show SELECT i, 1800000000 - (100000 - i) * 600, i % 3, 'network', i % 50, 1, 0 FROM n");
    return ads;
}

void worthOfNewestShows(benchmark::State& state) {
    const HollixAdStatistics& ads = hundredThousandShows();
    for (auto _ : state) benchmark::DoNotOptimize(ads.getAvgPriceOfAdShow(ad::AdShowType::Video, 10));
}

void worthOfNewestShowsAsBareStatement(benchmark::State& state) {
    hundredThousandShows();
    for (auto _ : state)
        SQLiteManager::getInstance()->getDataCount(
            "SELECT AVG(worth) FROM (SELECT worth FROM ad_show WHERE type = 2 ORDER BY time_stamp DESC LIMIT 10)");
}

}  // namespace

BENCHMARK(levelStartAfterTwoYears)->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(worthOfNewestShows)->Unit(benchmark::kMillisecond);
BENCHMARK(worthOfNewestShowsAsBareStatement)->Unit(benchmark::kMillisecond);

int main(int count, char** arguments) {
    const auto folder = std::filesystem::temp_directory_path() / ("statistics-" + std::to_string(getpid()));
    engine::Files::get().setDataFolder(folder.string());
    base::clock::step(Now);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
    engine::Settings::get().flushAndWait();
    std::filesystem::remove_all(folder);
}
