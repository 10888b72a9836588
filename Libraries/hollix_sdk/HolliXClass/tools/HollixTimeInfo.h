#pragma once

#include <cstdint>
#include <ctime>

/// One reading of the calibrated clock, in seconds since 1970.
struct HollixTimeInfo {
    int64_t timestamp = 0;  ///< The calibrated time; the device's own while the two are within 3 s of each other.
    std::tm utcTm{};
    std::tm localTm{};
    int64_t clientTimestamp = 0;  ///< The device's own.
    bool isSynced = false;        ///< A time server has answered in this launch.
    bool isServerTime = false;    ///< `timestamp` isn't the device's own.
    int64_t serverTimestamp = 0;  ///< The same as `timestamp`.
};

/// Fills all but `isSynced`, for a moment at which the server's clock shows this.
void updateTimeInfo(HollixTimeInfo& info, int64_t serverTime);
