#pragma once

#include <string>

#include "base/Log.h"

namespace keyvalue {

/// Writes a line unless it matters less than what `start` asked for.
void tell(base::log::Priority priority, const std::string& line);

}  // namespace keyvalue
