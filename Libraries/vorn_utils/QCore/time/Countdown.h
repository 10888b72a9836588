#pragma once

#include <functional>

namespace engine {
class Label;
}

namespace vornutils {

/// Shows the seconds that `source` answers, now and five times a second from now on, as `formatCountdown` does. Later
/// answers below 0 leave the text as it is. Takes the place of the label's countdown before.
void showTimingInLable(engine::Label* label, std::function<int()> source, bool showHours, bool padHours);

}  // namespace vornutils
