/*
 * Measures what a piece of work costs this thread in processor time, allocations, draw calls and
 * disk access. While the work runs, a thread-local pointer leads to its Cost, and the replaced
 * open, fsync and fdatasync note there what this thread does. On other threads, or outside a
 * measurement, they just hand the call to the kernel.
 */
#include "Costs.h"

#include <algorithm>
#include <cstdarg>

#include <sys/syscall.h>
#include <unistd.h>

#include "Clocks.h"
#include "Driver.h"
#include "Support/Allocations.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Director.h"

namespace {

thread_local Cost* measured = nullptr;

/// The settings file of the desktop's pretended phone is left out: a real one answers from its memory.
void note(const char* what) {
    if (measured && !std::string_view(what).ends_with("/EnginePrefsFile.xml")) measured->disk.push_back(what);
}

}  // namespace

double timeSoFar() {
    // Both figures have to be of the thread that draws: 20 ms in all with 12 ms in the driver
    // leave 8.
    return bench::now(CLOCK_THREAD_CPUTIME_ID) - driver::getTimeInside();
}

Cost costOf(const std::function<void()>& work) {
    Cost cost;
    // Measurements can't be nested: an inner one would leave this null, and the outer one would
    // miss its later disk work.
    measured = &cost;
    const size_t allocations = tests::countAllocations(), drawCalls = driver::countDrawCalls();
    const double begin = timeSoFar();
    work();
    cost.time = timeSoFar() - begin;
    cost.allocations = tests::countAllocations() - allocations;
    cost.drawCalls = driver::countDrawCalls() - drawCalls;
    measured = nullptr;
    return cost;
}

Cost worstFrame(const std::function<bool()>& isOver) {
    Cost worst;
    // Gives up after 3600 frames, in case `isOver` stays false.
    for (int frame = 0; frame < 60 * 60 && !isOver(); ++frame) {
        const Cost cost = costOf([] { engine::Director::get().playFrame(); });
        // Each maximum stands by itself, so the three may come from different frames.
        worst.time = std::max(worst.time, cost.time);
        worst.allocations = std::max(worst.allocations, cost.allocations);
        worst.drawCalls = std::max(worst.drawCalls, cost.drawCalls);
        worst.disk.insert(worst.disk.end(), cost.disk.begin(), cost.disk.end());
    }
    return worst;
}

double timeOfWholeFrame() {
    return bench::timeOf(CLOCK_PROCESS_CPUTIME_ID, [] {
        engine::Director::get().playFrame();
        engine::Director::get().takePicture();
    });
}

// These take the place of the system's own.

extern "C" int open(const char* path, int flags, ...) {
    va_list rest;
    va_start(rest, flags);
    const int mode = va_arg(rest, int);
    va_end(rest);
    note(path);
    constexpr int WorkingFolder = -100;
    // Asks the kernel directly, as a call of open would end up here again.
    return int(syscall(SYS_openat, WorkingFolder, path, flags, mode));
}

extern "C" int fsync(int file) {
    note("sync");
    return int(syscall(SYS_fsync, file));
}

extern "C" int fdatasync(int file) {
    note("sync");
    return int(syscall(SYS_fdatasync, file));
}
