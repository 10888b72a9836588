// What a plan by the model and a choice of rule groups cost. Ends with 1 when something takes more than it may.

#include <chrono>
#include <filesystem>
#include <thread>

#include <unistd.h>
#include <xgboost/c_api.h>

#include "../Verdicts.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Program.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoReleaseCandidate.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "host/Table.h"
#include "local_storage/SQLiteManager.h"

namespace fs = std::filesystem;
using namespace ad;

namespace {

using Work = std::function<void()>;
// Rounds is odd, so that a sorted series has one middle value, at index 50 of 0 to 100.
constexpr int Rounds = 101, Floors = 30;

/// The median of each, in milliseconds on the clock. They take turns, so that what disturbs one disturbs all.
std::vector<double> timesOf(const std::vector<Work>& works) {
    std::vector<std::vector<double>> times(works.size());
    for (int round = 0; round < Rounds; ++round)
        for (size_t i = 0; i < works.size(); ++i) {
            const auto begin = std::chrono::steady_clock::now();
            works[i]();
            times[i].push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
        }
    std::vector<double> medians;
    for (std::vector<double>& series : times) {
        std::ranges::sort(series);
        medians.push_back(series[Rounds / 2]);
    }
    return medians;
}

// Takes the time inside the job, so that handing it to the worker isn't counted. The job writes to
// `time` by reference, so finishWork has to come before the return.
double timeOnWorker(const Work& work) {
    double time = 0;
    engine::Scheduler::get().runAsync("other", [&] { time = timesOf({work})[0]; });
    engine::Scheduler::get().finishWork("other");
    return time;
}

// Linux lists the threads of a process as entries of this folder.
double countThreads() {
    return double(std::distance(fs::directory_iterator("/proc/self/task"), {}));
}

void measurePlans() {
    StrategyConfigUtils::getInstance()->initConfigFile();
    const base::RefPtr algorithm(AlgoReleaseCandidate::create());
    algorithm->preparePlan();
    // An empty job first, so that the worker's own thread is there before the count and isn't laid
    // to the models' library.
    timeOnWorker([] {});
    const double threads = countThreads();
    algorithm->init(AdShowType::Interstitial, "admob");
    const Work plan = [&] { algorithm->getPreloadFloors({0, 2, 5, 8, 4, 9, 7}); };
    bench::atMost("A plan of floors by the model, on the worker", timeOnWorker(plan), 10, "ms");
    bench::atMost("Threads that the models' library has started", countThreads() - threads, 0);

    // At the end of the function the destructor of each jthread asks it to stop and joins it,
    // which ends these endless loops.
    std::vector<std::jthread> rivals;
    // Counts from 1 to leave a core for the worker: 8 cores get 7 rivals. Where the system reports
    // 1 or 0 cores, none starts.
    for (unsigned core = 1; core < std::thread::hardware_concurrency(); ++core)
        rivals.emplace_back([](std::stop_token stop) {
            while (!stop.stop_requested()) continue;
        });
    bench::atMost("A plan of floors, with all other cores busy", timeOnWorker(plan), 10, "ms");
}

void measureModel() {
    const std::string bytes = engine::Files::get().readText("dynamic_ad/xgb_inter_admob.txt");
    FloorModel model;
    // Loads the same text in each round, and the model from the last one serves the comparison
    // below.
    bench::atMost("Loading a model", timesOf({[&] { model.load(bytes); }})[0], 10, "ms");

    BoosterHandle booster = nullptr;
    XGBoosterCreate(nullptr, 0, &booster);
    // A failure prints no row here, but it still makes the program end with 1.
    bench::hasFailed |= XGBoosterLoadModelFromBuffer(booster, bytes.data(), bytes.size()) != 0;
    FeatureRow row = makeFeatureRow(2.5, 50, 3, {2, 5, 8, 4, 9, 7});
    // The peer builds and frees a matrix of one row for each prediction, straight through the
    // library's C interface.
    const auto predictBare = [&] {
        constexpr char Config[] =
            R"({"type": 0,"training": false,"iteration_begin": 0,"iteration_end": 0,"strict_shape": false})";
        DMatrixHandle matrix = nullptr;
        const bst_ulong* shape = nullptr;
        bst_ulong dimensions = 0;
        const float* values = nullptr;
        XGDMatrixCreateFromMat(row.data(), 1, row.size(), 0, &matrix);
        bench::hasFailed |= XGBoosterPredictFromDMatrix(booster, matrix, Config, &shape, &dimensions, &values) != 0;
        XGDMatrixFree(matrix);
    };
    // Makes the work of a whole plan out of one prediction: 30 calls, in which just the floor's
    // column changes, from 0 to 29. Both sides use the same row by reference, while `predict` is
    // copied, as the parameter is gone when the work runs.
    const auto forEachFloor = [&](Work predict) {
        return [&row, predict] {
            for (int position = 0; position < Floors; ++position) {
                row[kFloorColumn] = float(position);
                predict();
            }
        };
    };
    const auto times = timesOf({forEachFloor([&] { model.predict(row); }), forEachFloor(predictBare)});
    // If the bare library takes 5 ms, the model may take 6.
    bench::withinTimes("A plan's predictions, against the bare library's", times[0], 1.2, times[1]);
    XGBoosterFree(booster);
}

void measureRules() {
    const HollixAdStatistics& shows = *HollixAdStatistics::getInstance();
    // The recursion counts i from 1 to 10,000. Row 7, for example, gets 1700004200 as its second
    // value, then 1 from i % 3 and 7 from i % 50.
    SQLiteManager::getInstance()->insertData(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 10000) "
        "INSERT INTO ad_show SELECT i, 1700000000 + i * 600, i % 3, 'network', i % 50, 1, 0 FROM n");
    AdRule& rules = *AdRule::getInstance();
    bench::hasFailed |= rules.getGroupName() != "regular";
    // The peer is these two queries alone, so the limit of 1.2 leaves a fifth of their time for
    // the choice itself.
    const auto queries = [&] {
        shows.queryAdShowCount(AdShowType::Interstitial);
        shows.queryAdShowCount(AdShowType::Video);
    };
    const auto times = timesOf({[&] { rules.updateGroup(); }, queries});
    bench::withinTimes("Choosing ad groups after 10,000 shows, against its queries", times[0], 1.2, times[1]);
}

}  // namespace

int main() {
    // The process id keeps two runs at the same time out of each other's folder.
    const fs::path folder = fs::temp_directory_path() / ("ad-rules-" + std::to_string(getpid()));
    engine::Files::get().setDataFolder(folder.string());
    engine::Files::get().setAssetsFolder(engine::builtAssetsFolder() + "/bin");
    // The sample's files of worth are made out to this package.
    host::table()->answer("common/platform", "getPackageName", [] { return std::string("org.example.gems"); });
    measurePlans();
    measureModel();
    measureRules();
    // Has to come before the folder goes, or settings still waiting to be written would find it
    // missing.
    engine::Settings::get().flushAndWait();
    fs::remove_all(folder);
    return bench::hasFailed;
}
