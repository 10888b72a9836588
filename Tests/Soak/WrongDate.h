#pragma once

#include <string_view>

/// A phone whose date is wrong when the game starts, until its player has slept over it.
struct WrongDate {
    static constexpr double Day = 86400, Year = 365 * Day;
    static constexpr double FlatBattery = 0;  ///< It begins in 1970.

    double ahead = FlatBattery;  ///< In seconds; less than 0 when it lags behind.
    bool isOnline = true;        ///< Whether the game hears the server's time.

    /// Before the launch.
    void begin() const;
    /// Eight hours later, with the right date and a network.
    static void end();
    /// No event may wait for longer than it lasts.
    static void expectNothingLocked();
    /// Whether a line of the log reports that something took less than no time.
    static bool tellsOfNegativeTime(std::string_view line);
};
