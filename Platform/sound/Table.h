#pragma once

#include <string>
#include <string_view>

#include "sound/Events.h"

namespace sound {

/// The list of what a bank holds, as text: its events, and the switches, states and parameters that they follow, each
/// with its number and the events that it belongs to.
std::string writeTable(std::string_view bank, const Events& events);

}  // namespace sound
