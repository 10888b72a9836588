#pragma once

#include <algorithm>

#include "engine/particles/ParticleNode.h"

namespace engine {

/// Where a system's particles are drawn in this frame, and in which colour.
class ParticlePlacing {
public:
    explicit ParticlePlacing(const ParticleNode& system)
        : _store(system.getEmitter().store),
          _tint(system.getDisplayedColor()),
          _opacity(system.getDisplayedOpacity() / 255.f),
          _multiplied(system.isOpacityModifyRGB()) {
        // Particles that stay in the world must be told where that is from here.
        if (system.getPositionType() == ParticleParameters::Free) {
            const Mat4 fromWorld = system.getWorldToNodeTransform();
            _right = {fromWorld[0].x, fromWorld[0].y};
            _up = {fromWorld[1].x, fromWorld[1].y};
        }
        // Grouped particles move with the system, also those that were born before it was told to group them.
        if (system.getPositionType() == ParticleParameters::Grouped) _right = _up = {};
        _origin = system.getOrigin();
        if (system.getBatchNode()) _offset = system.getPosition();
    }

    /// In the space of the system, or of its batch.
    Vec2 center(size_t i) const {
        const Vec2 behind = _right * (_store.startX[i] - _origin.x) + _up * (_store.startY[i] - _origin.y);
        return Vec2(_store.x[i], _store.y[i]) + behind + _offset;
    }

    Color4B color(size_t i) const {
        const float alpha = _store.color[3][i] * _opacity, factor = _multiplied ? alpha : _opacity;
        return {toByte(_store.color[0][i] * factor * _tint.r), toByte(_store.color[1][i] * factor * _tint.g),
                toByte(_store.color[2][i] * factor * _tint.b), toByte(alpha * 255)};
    }

private:
    static uint8_t toByte(float value) { return uint8_t(std::min(std::max(0.f, value), 255.f)); }

    const ParticleStore& _store;
    Vec2 _right{1, 0}, _up{0, 1}, _origin, _offset;
    Color3B _tint;
    float _opacity;
    bool _multiplied;
};

}  // namespace engine
