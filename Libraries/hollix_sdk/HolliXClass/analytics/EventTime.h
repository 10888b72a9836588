#pragma once

#include <ctime>
#include <string>

#include "base/Clock.h"

/// Now, as events tell it. For any thread.
namespace vornAnalytics {

inline std::string formatTime(const char* pattern, const std::tm& time) {
    char text[64];
    return {text, std::strftime(text, sizeof text, pattern, &time)};
}

inline std::string localTimeText() {
    return formatTime("%Y-%m-%d %X", base::clock::toLocal(base::clock::wallSeconds()));
}

}  // namespace vornAnalytics
