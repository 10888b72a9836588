#pragma once

#include <string_view>

#include "base/Log.h"
#include "host/Phone.h"

namespace desktop {

/// The classes of the ads' Java side: the one that the game calls, and the one whose natives answer.
inline constexpr std::string_view AdUtils = "com/facebook/appevents/a/AdUtils",
                                  AdJniHelper = "com/facebook/appevents/a/AdJniHelper";

/// Each call of the game leaves a line with this tag, such as "preload video-mid". No key or token is in it.
inline constexpr char AdCallTag[] = "host ads";

/// Answers a method that has nothing to do here but to leave its line.
template <class... Arguments>
void answerIdly(Phone& phone, const char* method) {
    phone.answer(AdUtils, method, [=](Arguments...) { base::log::info(AdCallTag, "%s", method); });
}

}  // namespace desktop
