#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

/// What prices, sums and revenue events share. A worth is the price of a thousand shows, in single precision.
namespace ad::worth {

inline constexpr char LogTag[] = "ad worth";
/// So much worth is a dollar.
inline constexpr float PerDollar = 1000;

using hollix::statistics::increase;
using hollix::statistics::settings;

/// Cut toward zero; beyond 32 bits the nearest value, and 0 for what is no number.
inline int truncated(double number) {
    return std::isnan(number) ? 0 : int(std::clamp<double>(number, INT32_MIN, INT32_MAX));
}

/// A server's answer without the white space around it.
inline std::string trimmed(const std::string& text) {
    constexpr char Blanks[] = " \t\r\n";
    const size_t first = text.find_first_not_of(Blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

template <class Map>
Map::mapped_type valueOf(const Map& map, const typename Map::key_type& key, typename Map::mapped_type missing = {}) {
    const auto found = map.find(key);
    return found == map.end() ? missing : found->second;
}

/// A member that is no number is 0; one that is infinite as a float is left out.
inline std::map<std::string, float> numbersOf(const json::Value& object) {
    std::map<std::string, float> numbers;
    for (const auto& [name, value] : object.asObject())
        if (const float number = float(value.asNumber()); std::isfinite(number)) numbers[name] = number;
    return numbers;
}

/// Tables by ad key lie in the settings as the text of an object.
inline json::Value storedTable(const char* key) {
    return json::parse(settings().getText(key, "{}"));
}

void storeTable(const char* key, const auto& table) {
    settings().set(key, json::Value(json::Object(table.begin(), table.end())).toText());
}

}  // namespace ad::worth
