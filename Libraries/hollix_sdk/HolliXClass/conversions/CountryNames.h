#pragma once

#include <string>
#include <string_view>

namespace hollix {

/// The two letters of a country as campaigns name it; "" for a name that is none.
std::string countryCodeOf(std::string_view chineseName);

}  // namespace hollix
