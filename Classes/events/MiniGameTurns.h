#pragma once

#include <cstdint>

/// How one of the two mini-games stands, which share their time on the map.
struct MiniGame {
    bool exists = false;
    int64_t activated = 0;  ///< When its last round started.
    bool running = false;
};

/// The one that ran last stays until it ends. The other comes four days after that one began. `isFirst` marks the one
/// that begins, and that counts as the last when both began together.
inline bool isItsTurn(const MiniGame& game, const MiniGame& other, bool isFirst, int64_t now) {
    constexpr int64_t Pause = 4 * 86400;
    if (!game.exists) return false;
    if (game.activated == 0 && other.activated == 0) return isFirst || !other.exists;
    const bool otherRanLast = isFirst ? other.activated > game.activated : other.activated >= game.activated;
    return game.running || (otherRanLast && now - other.activated > Pause);
}
