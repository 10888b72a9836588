#include "particles/noise/PerlinNoise3.h"

#include <cmath>
#include <cstdint>

namespace CurlNoise {

namespace {

constexpr uint8_t Permutation[256] = {
    151, 160, 137, 91,  90,  15,  131, 13,  201, 95,  96,  53,  194, 233, 7,   225, 140, 36,  103, 30,  69,  142,
    8,   99,  37,  240, 21,  10,  23,  190, 6,   148, 247, 120, 234, 75,  0,   26,  197, 62,  94,  252, 219, 203,
    117, 35,  11,  32,  57,  177, 33,  88,  237, 149, 56,  87,  174, 20,  125, 136, 171, 168, 68,  175, 74,  165,
    71,  134, 139, 48,  27,  166, 77,  146, 158, 231, 83,  111, 229, 122, 60,  211, 133, 230, 220, 105, 92,  41,
    55,  46,  245, 40,  244, 102, 143, 54,  65,  25,  63,  161, 1,   216, 80,  73,  209, 76,  132, 187, 208, 89,
    18,  169, 200, 196, 135, 130, 116, 188, 159, 86,  164, 100, 109, 198, 173, 186, 3,   64,  52,  217, 226, 250,
    124, 123, 5,   202, 38,  147, 118, 126, 255, 82,  85,  212, 207, 206, 59,  227, 47,  16,  58,  17,  182, 189,
    28,  42,  223, 183, 170, 213, 119, 248, 152, 2,   44,  154, 163, 70,  221, 153, 101, 155, 167, 43,  172, 9,
    129, 22,  39,  253, 19,  98,  108, 110, 79,  113, 224, 232, 178, 185, 112, 104, 218, 246, 97,  228, 251, 34,
    242, 193, 238, 210, 144, 12,  191, 179, 162, 241, 81,  51,  145, 235, 249, 14,  239, 107, 49,  192, 214, 31,
    181, 199, 106, 157, 184, 84,  204, 176, 115, 121, 50,  45,  127, 4,   150, 254, 138, 236, 205, 93,  222, 114,
    67,  29,  24,  72,  243, 141, 128, 195, 78,  66,  215, 61,  156, 180};

/// The twelve edges of a cube, and four of them again.
const Vector3 Directions[16] = {{1, 1, 0},  {-1, 1, 0},  {1, -1, 0}, {-1, -1, 0}, {1, 0, 1},  {-1, 0, 1},
                                {1, 0, -1}, {-1, 0, -1}, {0, 1, 1},  {0, -1, 1},  {0, 1, -1}, {0, -1, -1},
                                {1, 1, 0},  {-1, 1, 0},  {0, -1, 1}, {0, -1, -1}};

constexpr float Farthest = 1e9f;  // beyond, a float is whole anyway, and no int holds its cell

int shuffled(int index) {
    return Permutation[index & 255];
}

/// Between two samples that lie one apart along an axis, at `t` from the first.
NoiseSample blend(const NoiseSample& a, const NoiseSample& b, int axis, float t) {
    const float weight = fade(t), slope = 30 * t * t * (t * t - 2 * t + 1);
    NoiseSample between{a.value + (b.value - a.value) * weight, a.gradient + (b.gradient - a.gradient) * weight};
    between.gradient[axis] += slope * (b.value - a.value);
    return between;
}

}  // namespace

NoiseSample PerlinNoise3::EvaluateNoise(const Vector3& point, float frequency) {
    const Vector3 scaled = point * frequency;
    if (!glm::all(glm::lessThan(glm::abs(scaled), Vector3(Farthest)))) return {};
    const glm::ivec3 cell(glm::floor(scaled));
    const Vector3 inside = scaled - Vector3(cell);

    const auto corner = [&](int x, int y, int z) {
        const Vector3& direction = Directions[shuffled(shuffled(shuffled(cell.x + x) + cell.y + y) + cell.z + z) & 15];
        return NoiseSample{glm::dot(direction, inside - Vector3(x, y, z)), direction};
    };
    const auto edge = [&](int y, int z) { return blend(corner(0, y, z), corner(1, y, z), 0, inside.x); };
    const auto face = [&](int z) { return blend(edge(0, z), edge(1, z), 1, inside.y); };
    const NoiseSample sample = blend(face(0), face(1), 2, inside.z);
    return {sample.value, sample.gradient * frequency};
}

NoiseSample PerlinNoise3::Noise(const Vector3& point, float frequency, int octaves, float lacunarity,
                                float persistence) {
    NoiseSample sum = EvaluateNoise(point, frequency);
    float amplitude = 1, amplitudes = 1;
    for (int octave = 1; octave < octaves; ++octave) {
        frequency *= lacunarity;
        amplitude *= persistence;
        amplitudes += amplitude;
        const NoiseSample sample = EvaluateNoise(point, frequency);
        sum.value += amplitude * sample.value;
        sum.gradient += amplitude * sample.gradient;
    }
    if (amplitudes == 0) return {};
    return {sum.value / amplitudes, sum.gradient / amplitudes};
}

}  // namespace CurlNoise
