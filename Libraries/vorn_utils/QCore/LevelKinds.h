#pragma once

namespace vornutils {

/// Whose levels a number counts. Each kind has a range of its own below zero; plain levels keep their numbers.
enum class kGTLevelType : int {};

constexpr int getGTLevel(kGTLevelType kind, int level) {
    switch (int(kind)) {
        case 0:
            return level;
        case 1:
            return -level - 1000;
        case 2:
            return -(level + 9000);
        case 3:
            return -(level + 10000);
        default:
            return -level;
    }
}

}  // namespace vornutils
