/*
 * Counts the marks of work under way and lets a thread wait until none of it is due. Each mark and
 * each hold changes the shared state through `change`, which takes the lock and wakes the waiting
 * threads to look again.
 */
#include "base/Busy.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <set>

#include "base/Clock.h"

namespace base {

namespace {

struct Marks {
    std::mutex mutex;
    std::condition_variable changed;
    std::ptrdiff_t living = 0;
    uint64_t soFar = 0;
    std::multiset<double> heldUntil;

    bool isIdle() const {
        // Holds whose time has come no longer count. At time 10, holds until 5 and 20 excuse one
        // mark: one living mark is idle, three are not.
        return living <= std::distance(heldUntil.upper_bound(clock::monotonicSeconds()), heldUntil.end());
    }
};

Marks& marks() {
    // Never destroyed, so marks that end while the program exits still find it.
    static Marks& all = *new Marks;
    return all;
}

template <class Change>
void change(Change how) {
    const std::lock_guard guard(marks().mutex);
    how(marks());
    marks().changed.notify_all();
}

}  // namespace

Busy::Busy() {
    change([](Marks& all) { ++all.living, ++all.soFar; });
}

Busy::~Busy() {
    change([](Marks& all) { --all.living; });
}

Busy::HeldBack::HeldBack(double until) : _until(until) {
    change([=](Marks& all) { all.heldUntil.insert(until); });
}

Busy::HeldBack::~HeldBack() {
    // Erasing by value would remove every hold with the same time, not just this one.
    change([this](Marks& all) { all.heldUntil.erase(all.heldUntil.find(_until)); });
}

bool Busy::waitUntilIdle(double seconds) {
    std::unique_lock guard(marks().mutex);
    return marks().changed.wait_for(guard, std::chrono::duration<double>(seconds), [] { return marks().isIdle(); });
}

uint64_t Busy::countSoFar() {
    const std::lock_guard guard(marks().mutex);
    return marks().soFar;
}

}  // namespace base
