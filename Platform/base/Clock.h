#pragma once

#include <cstdint>
#include <ctime>

/// The program's one clock. Everything that asks for the time asks here, so that tests can set it.
namespace base::clock {

/// Seconds since 1970, as the device shows them.
double wallSeconds();
int64_t wallMilliseconds();

/// Seconds that only ever grow, whatever happens to the device's date.
double monotonicSeconds();

/// Seconds since the device was started.
double upTimeSeconds();

/// A moment of this launch. Its age goes on through the device's sleep and knows nothing of dates: use it for every
/// interval that isn't stored.
class Moment {
public:
    static Moment now();
    double seconds() const;

private:
    explicit Moment(double upTime) : _upTime(upTime) {}
    double _upTime;
};

/// Whether so many seconds have gone by since a stored date. True for a date in the future, too: the device's date was
/// wrong then, and nothing waits until it comes round.
bool isOver(double storedDate, double seconds);

/// Calendar fields in the device's time zone, and back.
std::tm toLocal(double wallSeconds);
double fromLocal(std::tm fields);

/// Stops the clock at the given date; from now on only `advance` moves it.
void step(double wallSeconds);
void advance(double seconds);
bool isStepped();

/// As if the device had slept so long: date and up time move on, and frames feel nothing. Stepped or not. Backwards
/// only the date moves.
void jump(double seconds);

/// Lets the device's own clock run again.
void run();

}  // namespace base::clock
