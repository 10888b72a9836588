#pragma once

#include <cstdint>

#include "engine/values/Ref.h"

namespace vornutils {

/// The time that events go by. It comes once from the server and then moves with the device's up time, so that nobody
/// gains by changing the device's clock. Seconds since 1970, unless said otherwise.
class NetTime : public engine::Ref {
public:
    static NetTime* getInstance();

    /// 0 while the host knows no server time; callers then take the device's.
    int64_t getCurrentTime();
    int getUserDeviceTime() const;

    // ---- The device's calendar. Hours and days out of range roll over.

    int getTimeInCurDay(int time, int hour) const;
    int getTimeInNextDay(int time, int hour) const;
    /// The next such weekday from the time's own day on, 0 for Sunday, even when the hour has passed.
    int64_t getTimeInThisWeek(int time, int weekday, int hour) const;
    int getTimeInTheMonth(int time, int day, int hour) const;
    /// Seconds to the same date and hour a month later.
    int getMonthlySecond(int64_t time) const;

    // ---- The player's time zone, as it was when the game was first started: seconds east of Greenwich.

    void initNetTime() { recordUserTimeZoneOffset(); }
    void recordUserTimeZoneOffset();
    int64_t getUserTimeZoneOffset() const;
    int64_t convertToUserTimezone(int64_t time, int64_t offset) const { return time + offset; }
    /// Of the moment when the server's time came; it doesn't move on.
    int64_t getCurrentTimeWithTimeZone() const { return _serverTime + getUserTimeZoneOffset(); }

    /// The server is not asked again.
    void enterForeground() {}

private:
    int64_t _upTime = 0;      ///< When the server's time came.
    int64_t _serverTime = 0;  ///< 0 before.
};

}  // namespace vornutils
