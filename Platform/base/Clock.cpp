/*
 * Reads the device's clocks or, while `stepped` is set, two stored values that move by hand.
 * `step` sets the date and stops the clock, `advance` moves both values, and `run` returns to the
 * device. What `jump` adds is kept apart and counts in both modes, but never in the monotonic
 * time.
 */
#include "base/Clock.h"

#include <atomic>
#include <cmath>

#include <time.h>

namespace base::clock {

namespace {

std::atomic<bool> stepped = false;
std::atomic<double> wall = 0;
std::atomic<double> monotonic = 0;
std::atomic<double> wallAhead = 0, upTimeAhead = 0;

double read(clockid_t id) {
    timespec now{};
    clock_gettime(id, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

}  // namespace

double wallSeconds() {
    return (stepped ? wall.load() : read(CLOCK_REALTIME)) + wallAhead;
}
int64_t wallMilliseconds() {
    return int64_t(wallSeconds() * 1000);
}
double monotonicSeconds() {
    return stepped ? monotonic.load() : read(CLOCK_MONOTONIC);
}
double upTimeSeconds() {
    return (stepped ? monotonic.load() : read(CLOCK_BOOTTIME)) + upTimeAhead;
}

Moment Moment::now() {
    return Moment(upTimeSeconds());
}
double Moment::seconds() const {
    return upTimeSeconds() - _upTime;
}

bool isOver(double storedDate, double seconds) {
    const double passed = wallSeconds() - storedDate;
    return passed < 0 || passed >= seconds;
}

std::tm toLocal(double wallSeconds) {
    // Rounds down before 1970 too: -0.5 belongs to second -1, where a plain cast would give 0.
    const auto seconds = time_t(std::floor(wallSeconds));
    std::tm fields{};
    localtime_r(&seconds, &fields);
    return fields;
}

double fromLocal(std::tm fields) {
    // Lets `mktime` find out whether summer time holds on that date; callers may have moved the
    // fields to another season.
    fields.tm_isdst = -1;
    return double(std::mktime(&fields));
}

void step(double wallSeconds) {
    // Only when the clock isn't stepped yet: a second `step` changes the date but leaves the
    // monotonic time alone.
    if (!stepped) monotonic = std::ceil(read(CLOCK_MONOTONIC));  // so that whole seconds stay whole
    wall = wallSeconds;
    // An earlier jump would otherwise shift the date just given.
    wallAhead = 0;
    stepped = true;
}

void advance(double seconds) {
    wall = wall + seconds;
    monotonic = monotonic + seconds;
}

void jump(double seconds) {
    wallAhead = wallAhead + seconds;
    // Up time must not run backwards, because the age of each `Moment` is measured by it.
    if (seconds > 0) upTimeAhead = upTimeAhead + seconds;
}

bool isStepped() {
    return stepped;
}
void run() {
    stepped = false;
    wallAhead = upTimeAhead = 0;
}

}  // namespace base::clock
