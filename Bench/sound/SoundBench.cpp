// The sound facade with the game's banks, without a device. Wanted: a start below 100 ms, the first post of a bank
// below 20 ms, a hundred posts of loaded banks below 5 ms.

#include <filesystem>

#include <benchmark/benchmark.h>

#include "base/Clock.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "sound/VornWise.h"

namespace {

// Times getInstance after a reset. Without the untimed clearAndReset, later rounds would just
// fetch the instance that is already there.
void start(benchmark::State& state) {
    for (auto _ : state) {
        VornWise* facade = VornWise::getInstance();
        state.PauseTiming();
        facade->clearAndReset();
        state.ResumeTiming();
    }
}

// The facade is fetched while the timer is paused, so its start does not count as part of the
// post. The reset at the end makes the event a first post again in the next round.
void firstPost(benchmark::State& state, const char* event) {
    for (auto _ : state) {
        state.PauseTiming();
        VornWise* facade = VornWise::getInstance();
        state.ResumeTiming();
        facade->postEvent(event, true);
        state.PauseTiming();
        facade->clearAndReset();
        state.ResumeTiming();
    }
}

void hundredPosts(benchmark::State& state) {
    VornWise* facade = VornWise::getInstance();
    // Posted ahead of the loop, so that the cost of a very first post stays out of the rounds.
    facade->postEvent("Gem_pickup", true);
    for (auto _ : state) {
        // Fifty turns with two posts each make the hundred.
        for (int i = 0; i < 50; ++i) {
            facade->postEvent("Gem_othregion_place_single", true);
            facade->postEvent("Gem_store_place", true);
        }
        state.PauseTiming();
        // No main loop runs here, so between rounds the clock is moved on and the scheduler
        // updated by hand, both untimed.
        base::clock::advance(2);
        for (int i = 0; i < 3; ++i) engine::Director::get().getScheduler().update(0.01f);
        state.ResumeTiming();
    }
    facade->clearAndReset();
}

BENCHMARK(start)->Unit(benchmark::kMillisecond);
// The second argument just names the variant in the results; the string after it is the event that
// is posted.
BENCHMARK_CAPTURE(firstPost, Gem, "Gem_pickup")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(firstPost, Music, "Bgm_play")->Unit(benchmark::kMillisecond);
BENCHMARK(hundredPosts)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    const auto data = std::filesystem::temp_directory_path() / "bench_sound";
    base::clock::step(1000);
    // The folders are set before the benchmarks run, because the facade is first fetched inside
    // them.
    engine::Files::get().setDataFolder(data.string());
    engine::Files::get().setAssetsFolder(engine::builtAssetsFolder());
    engine::Files::get().addSearchPath("bin/res_sound");
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    std::filesystem::remove_all(data);
}
