#include <array>
#include <cmath>

#include "Synth.h"

namespace tones {

namespace {

/// Four delays that feed one another, each time a little quieter and darker.
class Room {
public:
    Room() {
        for (size_t i = 0; i < Lines; ++i) _delays[i].resize(lengths[i]);
    }

    void step(float in, float& left, float& right) {
        std::array<float, Lines> out;
        float sum = 0;
        for (size_t i = 0; i < Lines; ++i) {
            _dark[i] += 0.45f * (_delays[i][_at[i]] - _dark[i]);
            out[i] = _dark[i];
            sum += out[i];
        }
        for (size_t i = 0; i < Lines; ++i) {
            _delays[i][_at[i]] = in + 0.8f * (out[i] - sum / 2);
            _at[i] = (_at[i] + 1) % lengths[i];
        }
        left = out[0] - out[2];
        right = out[1] - out[3];
    }

private:
    static constexpr size_t Lines = 4;
    static constexpr std::array<size_t, Lines> lengths = {1447, 1811, 2251, 2713};

    std::array<std::vector<float>, Lines> _delays;
    std::array<float, Lines> _dark{};
    std::array<size_t, Lines> _at{};
};

}  // namespace

void addRoom(Stereo& stereo, double level, bool isLoop) {
    if (level <= 0) return;
    Room room;
    const Stereo dry = stereo;
    // A loop goes round once before it is kept, so that the room already rings as it will at the end.
    for (int round = isLoop ? 0 : 1; round < 2; ++round) {
        for (size_t i = 0; i < dry.size(); i += 2) {
            float left, right;
            room.step((dry[i] + dry[i + 1]) / 2, left, right);
            if (round == 0) continue;
            stereo[i] += float(level) * left;
            stereo[i + 1] += float(level) * right;
        }
    }
}

}  // namespace tones
