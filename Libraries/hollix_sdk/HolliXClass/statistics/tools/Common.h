#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Numbers.h"
#include "engine/files/Settings.h"
#include "json/Value.h"

/// What tables, records and reports share.
namespace hollix::statistics {

inline constexpr int SecondsPerDay = 86400;

/// What lies here travels with a cloud save, unless its key is listed to stay. The host's store never does.
inline engine::Settings& settings() {
    return engine::Settings::get();
}

/// Stored counts may be anything, so they stop at the ends of their range.
inline void increase(int& count, int amount = 1) {
    count = base::addClamped(count, amount);
}

// ---- Money and worth. What isn't finite counts as 0.

float finiteOrZero(float amount);
/// Cut toward zero; beyond 32 bits the nearest value.
int thousandths(float amount);
/// Such as "4.990", in any locale.
std::string threeDecimals(float amount);

/// When the device's day began, or a later one will; -1 when that can't be told.
int64_t localMidnight(int daysLater = 0);
int utcMidnight();

/// A job of the scheduler that acts at most once a frame, however long that frame took.
void scheduleEvery(float seconds, const void* target, const char* key, std::function<void()> job);

/// Whether a gateway's answer has the status 1.
bool isAccepted(const std::string& answer);
/// The body that posts one record.
std::string formOf(int action, const json::Value& record);

}  // namespace hollix::statistics
