#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/values/Value.h"

/// Texts that hold lists. The three rules differ in what they make of empty pieces. Separators are not empty.
namespace vornutils {

/// Appends the pieces to `result`. What follows the last separator counts only when it isn't empty: "a," is "a", and ""
/// is nothing.
void splitString(std::string_view text, std::vector<std::string>& result, std::string_view separator);

/// Every piece, empty ones included: "a," is "a" and "", and "" is one "".
std::vector<std::string> parseAsStringList(std::string_view text, std::string_view separator);

/// Pieces between commas by the same rule; one without a leading number is 0.
std::vector<int> parseAsIntList(std::string_view text);
std::vector<float> parseAsFloatList(std::string_view text);

/// Pieces between commas, each parted at its first ":". A piece without one stands on both sides.
std::vector<std::pair<std::string, std::string>> parseAsPairStringList(std::string_view text);
std::vector<std::pair<engine::Value, engine::Value>> parseAsPairList(std::string_view text, std::string_view separator);

}  // namespace vornutils
