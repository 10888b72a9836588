/*
 * Measures the processor time and the disk work of a callback on the calling thread. `costOf`
 * points a thread-local pointer at its Cost while the work runs; the replacements of `open`,
 * `fsync` and `fdatasync` add to that Cost and then pass the call to the kernel. Calls from other
 * threads, or outside a measurement, are passed on without a record.
 */
#include "Frames.h"

#include <algorithm>
#include <cstdarg>

#include <sys/syscall.h>
#include <unistd.h>

#include "../level/Driver.h"
#include "engine/stage/Director.h"

namespace {

thread_local Cost* measured = nullptr;

/// The settings file of the desktop's pretended phone is left out: a real one answers from its memory.
void note(const char* what) {
    if (measured && !std::string_view(what).ends_with("/EnginePrefsFile.xml")) measured->disk.push_back(what);
}

}  // namespace

// Must not be nested: the inner call would leave `measured` null for the rest of the outer one.
Cost costOf(const std::function<void()>& work) {
    const auto now = [] { return driver::getTimeOf(CLOCK_THREAD_CPUTIME_ID) - driver::getTimeInside(); };
    Cost cost;
    measured = &cost;
    const double begin = now();
    work();
    cost.time = now() - begin;
    measured = nullptr;
    return cost;
}

Cost worstFrame(const std::function<bool()>& isOver) {
    Cost worst;
    // Stops after 3,600 frames even if `isOver` never holds.
    for (int frame = 0; frame < 60 * 60 && !isOver(); ++frame) {
        const Cost cost = costOf([] { engine::Director::get().playFrame(); });
        worst.time = std::max(worst.time, cost.time);
        worst.disk.insert(worst.disk.end(), cost.disk.begin(), cost.disk.end());
    }
    return worst;
}

// These take the place of the system's own.

extern "C" int open(const char* path, int flags, ...) {
    va_list rest;
    va_start(rest, flags);
    const int mode = va_arg(rest, int);
    va_end(rest);
    note(path);
    constexpr int WorkingFolder = -100;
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
