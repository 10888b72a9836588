// 10,000 jobs by key, a tenth of them due in each frame: a frame takes under 1 ms.

#include <string>
#include <vector>

#include <benchmark/benchmark.h>

#include "engine/scheduler/Scheduler.h"

using namespace engine;

namespace {

constexpr int Targets = 1000, JobsOfTarget = 10;
constexpr float Frame = 1 / 60.f;

void frameOfJobs(benchmark::State& state) {
    Scheduler scheduler;
    std::vector<int> runs(Targets);
    for (int job = 0; job < JobsOfTarget; ++job) {
        for (int& count : runs) {
            // Spread over ten frames.
            const float delay = Frame * float(job + 1);
            scheduler.schedule([&count](float) { ++count; }, &count, "SCH_job_" + std::to_string(job),
                               {.interval = Frame * JobsOfTarget, .delay = delay});
        }
    }
    for (auto _ : state) scheduler.update(Frame);
    int64_t sum = 0;
    for (const int count : runs) sum += count;
    state.counters["due"] = benchmark::Counter(double(sum), benchmark::Counter::kAvgIterations);
}
BENCHMARK(frameOfJobs)->Unit(benchmark::kMillisecond);

}  // namespace
