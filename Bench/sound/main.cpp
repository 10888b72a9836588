// The sound facade with the game's banks, without a device.

#include <filesystem>

#include "../Verdicts.h"
#include "base/Clock.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "sound/VornWise.h"

namespace {

constexpr int Runs = 10;

// Resets the facade, so that the next getInstance has to start it again.
void end() {
    VornWise::getInstance()->clearAndReset();
}

// Fetches the new facade at once, so that its start does not fall into the post that is timed
// next.
void startAnew() {
    end();
    VornWise::getInstance();
}

// Starts anew by hand before the first run and hands the same step to fastestOf, so that the event
// is a first post in the runs.
double timeOfFirst(const char* event) {
    bool isHeard = true;
    startAnew();
    // A playingId of 0 counts as not heard, and one such run in ten fails the verdict. A post that
    // is quick because it played nothing does not pass.
    const double time = bench::fastestOf(
        Runs, [&] { isHeard &= VornWise::getInstance()->postEvent(event, true).playingId != 0; }, startAnew);
    bench::works(std::string(event) + " is heard", isHeard);
    return time;
}

double timeOfHundred() {
    VornWise* facade = VornWise::getInstance();
    // This untimed post takes the cost of a very first post out of the hundred.
    facade->postEvent("Gem_pickup", true);
    const auto post = [&] {
        for (int i = 0; i < 50; ++i) {
            facade->postEvent("Gem_othregion_place_single", true);
            facade->postEvent("Gem_store_place", true);
        }
    };
    // The second lambda stands in for a main loop: it moves the clock on and updates the scheduler
    // three times, apart from the posts that are timed.
    return bench::fastestOf(Runs, post, [] {
        base::clock::advance(2);
        for (int i = 0; i < 3; ++i) engine::Director::get().getScheduler().update(0.01f);
    });
}

}  // namespace

int main() {
    const auto data = std::filesystem::temp_directory_path() / "bench_sound";
    base::clock::step(1000);
    engine::Files::get().setDataFolder(data.string());
    engine::Files::get().setAssetsFolder(engine::builtAssetsFolder());
    engine::Files::get().addSearchPath("bin/res_sound");
    // The facade has not been touched before this line, so even the first run is a real start.
    const double start = bench::fastestOf(
        Runs, [] { VornWise::getInstance(); }, end);
    bench::atMost("the start of all sounds", start, 5, "ms");
    bench::atMost("the first effect of a bank", timeOfFirst("Gem_pickup"), 2, "ms");
    bench::atMost("the first tune", timeOfFirst("Bgm_play"), 5, "ms");
    bench::atMost("a hundred effects of a loaded bank", timeOfHundred(), 2, "ms");
    // The facade is reset before its data folder is removed.
    end();
    std::filesystem::remove_all(data);
    return bench::hasFailed;
}
