#pragma once

#include <bit>
#include <cstdint>

namespace PXS {

/// Xorshift on 128 bits. Seeded anew from a particle's seed, it tells that particle the same in every step.
class Rand {
public:
    explicit constexpr Rand(uint32_t seed = 0) : _x(seed), _y(spread(_x)), _z(spread(_y)), _w(spread(_z)) {}

    constexpr uint32_t Get() {
        const uint32_t t = _x ^ (_x << 11);
        _x = _y;
        _y = _z;
        _z = _w;
        return _w = _w ^ (_w >> 19) ^ t ^ (t >> 8);
    }
    /// From 0 to 1, both included.
    float GetFloat() { return ToFloat(Get()); }
    float GetBetween(float from, float to) {
        const float share = GetFloat();
        return (1 - share) * from + share * to;
    }

    static float ToFloat(uint32_t draw) { return float(int(draw & 0x7FFFFF)) * std::bit_cast<float>(0x34000001u); }
    /// From 0 to 255.
    static int ToByte(uint32_t draw) { return int(draw >> 15 & 0xFF); }

private:
    static constexpr uint32_t spread(uint32_t word) { return word * 1812433253u + 1; }

    uint32_t _x, _y, _z, _w;
};

constexpr uint32_t FirstRandomSeed = 0x1337;

/// Counts the seeds handed to systems that have none of their own.
inline uint32_t randomSeed = FirstRandomSeed;

inline uint32_t GetGlobalRandomSeed() {
    return ++randomSeed;
}

inline void ResetGlobalRandomSeed() {
    randomSeed = FirstRandomSeed;
}

}  // namespace PXS
