#pragma once

#include <cstdint>
#include <string_view>

namespace sound {

/// The number of a name, whatever its case: its 32-bit FNV-1 hash in lower case.
constexpr uint32_t idOf(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const char letter : name) {
        hash *= 16777619u;
        hash ^= uint8_t(letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter);
    }
    return hash;
}

}  // namespace sound
