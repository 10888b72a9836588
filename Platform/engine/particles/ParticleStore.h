#pragma once

#include <array>
#include <cstddef>
#include <variant>
#include <vector>

namespace engine {

/// What is known of each particle: a list for each property, so that a step walks one list at a time.
struct ParticleStore {
    using Column = std::vector<float>;

    Column x, y;                      ///< From the emitter's origin.
    Column startX, startY;            ///< Where the emitter stood at birth.
    std::array<Column, 4> color;      ///< Red, green, blue, alpha, from 0 to 1 at birth.
    std::array<Column, 4> colorGain;  ///< In a second, as all gains.
    Column size, sizeGain;
    Column rotation, rotationGain;  ///< Degrees.
    Column timeToLive;

    Column velocityX, velocityY, radialAccel, tangentialAccel;  ///< When gravity moves them.
    Column angle, angleGain, radius, radiusGain;                ///< When they circle; radians.

    ParticleStore() = default;
    ParticleStore(const ParticleStore&) = delete;

    /// From now on a column of somebody else grows with the store, and its values move with their particles.
    void attach(std::variant<Column*, std::vector<int>*> column);

    size_t getCapacity() const { return x.size(); }
    void resize(size_t capacity);
    void copy(size_t to, size_t from);

private:
    template <class Visitor>
    void forEachColumn(Visitor visit);

    std::vector<std::variant<Column*, std::vector<int>*>> _attached;
};

}  // namespace engine
