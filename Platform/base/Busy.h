#pragma once

#include <cstdint>

namespace base {

/// Marks work that is under way on another thread or on the network, from when it is asked for until its result is
/// posted. A stepped clock races ahead of such work, so whoever steps it can wait here. A copy is a mark of its own,
/// so that a queued closure can hold one.
class Busy {
public:
    Busy();
    Busy(const Busy&) : Busy() {}
    Busy& operator=(const Busy&) = default;
    ~Busy();

    /// While it lives, one piece of work isn't due before that time of the monotonic clock: a server holds it back.
    class HeldBack {
    public:
        explicit HeldBack(double until);
        ~HeldBack();
        HeldBack(const HeldBack&) = delete;

    private:
        double _until;
    };

    /// Until no work is due. False when there still is some after so many real seconds.
    static bool waitUntilIdle(double seconds);

    /// How many marks there have been.
    static uint64_t countSoFar();
};

}  // namespace base
