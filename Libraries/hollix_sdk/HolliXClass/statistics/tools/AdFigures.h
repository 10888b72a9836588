#pragma once

#include <array>
#include <string>

namespace hollix::statistics {

/// The player's shows and their worth in thousandths, by format and network. The user record and the retention report
/// carry the same list.
std::array<int, 24> adFigures();

/// The country that ad prices go by. It is looked for when it isn't known, and may still be empty.
std::string adWorthCountry();

}  // namespace hollix::statistics
