/*
 * Packs float samples into a 16-bit PCM WAV file in memory, at the common rate.
 */
#include "sound/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "sound/Recording.h"

namespace sound {

namespace {

// Lowest byte first: 48000 in 4 bytes gives 80 BB 00 00.
void append(std::string& bytes, uint32_t value, int size) {
    for (int i = 0; i < size; ++i) bytes += char(value >> (8 * i));
}

}  // namespace

std::string toWave(const std::vector<float>& samples, int channels) {
    const auto size = uint32_t(samples.size() * 2);
    const auto frameSize = uint32_t(channels * 2);
    std::string bytes = "RIFF";
    // 36 header bytes follow this field: 4 for WAVE, 24 for the format, 8 before the samples.
    append(bytes, 36 + size, 4);
    bytes += "WAVEfmt ";
    append(bytes, 16, 4);
    append(bytes, 1, 2);
    append(bytes, uint32_t(channels), 2);
    append(bytes, Rate, 4);
    append(bytes, Rate * frameSize, 4);
    append(bytes, frameSize, 2);
    append(bytes, 16, 2);
    bytes += "data";
    append(bytes, size, 4);
    // Clamped first, so louder samples stay at 32767 instead of wrapping round.
    for (const float sample : samples)
        append(bytes, uint32_t(int32_t(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767))), 2);
    return bytes;
}

}  // namespace sound
