#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace actlib {

/// How long the first of these windows that admits the time has been open; nothing when none does. Without windows 0.
///
/// Windows stand between commas: "Fri", "Sat", "Sun", "weekend", "workday", "weekly". Their days are the device's and
/// begin at 08:00. On Monday before that, "weekend" and "weekly" admit the time and answer less than 0.
std::optional<int> secondsIntoWindow(std::string_view windows, int64_t time);

}  // namespace actlib
