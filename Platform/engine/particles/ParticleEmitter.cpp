#include "engine/particles/ParticleEmitter.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "base/Chance.h"

namespace engine {

namespace {

/// Quick numbers from -1 to 1, from a seed of the program's random source.
class Variation {
public:
    /// The value, varied to both sides.
    float of(float value, float variance) { return value + variance * next(); }
    float of(Vec2 pair) { return of(pair.x, pair.y); }

private:
    float next() {
        _seed = _seed * 134775813u + 1;
        return std::bit_cast<float>(0x40000000u | (_seed & 0x7FFF) << 8) - 3;
    }

    uint32_t _seed = base::chance::bits();
};

/// What reaches `gain` within a life that may be 0.
float inSecond(float gain, float life) {
    return life > 0 ? gain / life : 0;
}

std::array<float, 4> parts(const Color4F& color) {
    return {color.r, color.g, color.b, color.a};
}

}  // namespace

void ParticleEmitter::setCapacity(size_t count) {
    store.resize(count);
    _count = std::min(_count, count);
}

void ParticleEmitter::start() {
    _active = true;
    _elapsed = 0;
    std::fill_n(store.timeToLive.begin(), _count, 0.f);
}

void ParticleEmitter::stop() {
    _active = false;
    _elapsed = parameters.duration;
    _emitCounter = 0;
}

int ParticleEmitter::takeDue(float dt, float factor) {
    if (!_active || !(parameters.emissionRate > 0)) return 0;
    const float wait = 1 / parameters.emissionRate;
    const int wanted = int(float(parameters.total) * factor);
    const int room = std::clamp(wanted, 0, int(store.getCapacity())) - int(_count);
    if (room > 0) _emitCounter = std::max(0.f, _emitCounter + dt);
    const int due = int(std::min(float(room), _emitCounter / wait));
    _emitCounter -= wait * float(due);

    _elapsed = std::max(0.f, _elapsed + dt);
    if (parameters.duration != -1 && parameters.duration < _elapsed) stop();
    return due;
}

void ParticleEmitter::add(int count, Vec2 origin) {
    if (_paused) return;
    const size_t first = _count;
    _count = size_t(std::clamp(int(_count) + count, 0, int(store.getCapacity())));
    if (_count <= first) return;

    const ParticleParameters& p = parameters;
    Variation vary;
    const auto fill = [&](ParticleStore::Column& column, auto value) {
        for (size_t i = first; i < _count; ++i) column[i] = value(i);
    };
    const auto& life = store.timeToLive;
    fill(store.timeToLive, [&](size_t) { return std::max(0.f, vary.of(p.life)); });
    fill(store.x, [&](size_t) { return vary.of(p.sourcePosition.x, p.positionVariance.x); });
    fill(store.y, [&](size_t) { return vary.of(p.sourcePosition.y, p.positionVariance.y); });

    const auto varyColors = [&](std::array<ParticleStore::Column, 4>& to, const Color4F& value,
                                const Color4F& variance) {
        for (size_t c = 0; c < 4; ++c)
            fill(to[c], [&](size_t) { return std::clamp(vary.of(parts(value)[c], parts(variance)[c]), 0.f, 1.f); });
    };
    varyColors(store.color, p.startColor, p.startColorVariance);
    varyColors(store.colorGain, p.endColor, p.endColorVariance);
    for (size_t c = 0; c < 4; ++c)
        fill(store.colorGain[c],
             [&](size_t i) { return inSecond(store.colorGain[c][i] - store.color[c][i], life[i]); });

    fill(store.size, [&](size_t) { return std::max(0.f, vary.of(p.startSize)); });
    fill(store.sizeGain, [&](size_t i) {
        return p.endSize.x == -1 ? 0 : inSecond(std::max(0.f, vary.of(p.endSize)) - store.size[i], life[i]);
    });
    fill(store.rotation, [&](size_t) { return vary.of(p.startSpin); });
    fill(store.rotationGain, [&](size_t i) { return inSecond(vary.of(p.endSpin) - store.rotation[i], life[i]); });
    fill(store.startX, [&](size_t) { return origin.x; });
    fill(store.startY, [&](size_t) { return origin.y; });

    if (p.mode == ParticleParameters::Gravity) {
        fill(store.radialAccel, [&](size_t) { return vary.of(p.radialAccel); });
        fill(store.tangentialAccel, [&](size_t) { return vary.of(p.tangentialAccel); });
        for (size_t i = first; i < _count; ++i) {
            const float angle = toRadians(vary.of(p.angle)), speed = vary.of(p.speed);
            store.velocityX[i] = std::cos(angle) * speed;
            store.velocityY[i] = std::sin(angle) * speed;
            if (p.rotationIsDirection)
                store.rotation[i] = -toDegrees(std::atan2(store.velocityY[i], store.velocityX[i]));
        }
    } else {
        fill(store.radius, [&](size_t) { return vary.of(p.startRadius); });
        fill(store.angle, [&](size_t) { return toRadians(vary.of(p.angle)); });
        fill(store.angleGain, [&](size_t) { return toRadians(vary.of(p.rotatePerSecond)); });
        fill(store.radiusGain, [&](size_t i) {
            return p.endRadius.x == -1 ? 0 : inSecond(vary.of(p.endRadius) - store.radius[i], life[i]);
        });
    }
}

bool ParticleEmitter::age(float dt) {
    auto& life = store.timeToLive;
    for (size_t i = 0; i < _count; ++i) life[i] -= dt;

    const size_t before = _count;
    for (size_t i = 0; i < _count; ++i) {
        if (life[i] > 0) continue;
        while (_count > i + 1 && life[_count - 1] <= 0) --_count;
        if (--_count > i) store.copy(i, _count);
    }
    return before > 0 && _count == 0;
}

void ParticleEmitter::move(float dt) {
    if (parameters.mode == ParticleParameters::Gravity)
        moveByGravity(dt);
    else
        moveInCircles(dt);

    const auto gain = [&](ParticleStore::Column& column, const ParticleStore::Column& gains) {
        for (size_t i = 0; i < _count; ++i) column[i] += gains[i] * dt;
    };
    for (size_t c = 0; c < 4; ++c) gain(store.color[c], store.colorGain[c]);
    gain(store.size, store.sizeGain);
    for (size_t i = 0; i < _count; ++i) store.size[i] = std::max(0.f, store.size[i]);
    gain(store.rotation, store.rotationGain);
}

void ParticleEmitter::moveByGravity(float dt) {
    const float way = dt * float(parameters.yFlip);
    for (size_t i = 0; i < _count; ++i) {
        const Vec2 outwards = Vec2(store.x[i], store.y[i]).normalized();
        const Vec2 radial = outwards * store.radialAccel[i];
        const Vec2 tangential = Vec2(-outwards.y, outwards.x) * store.tangentialAccel[i];
        const Vec2 gain = (radial + tangential + parameters.gravity) * dt;
        store.velocityX[i] += gain.x;
        store.velocityY[i] += gain.y;
        store.x[i] += store.velocityX[i] * way;
        store.y[i] += store.velocityY[i] * way;
    }
}

void ParticleEmitter::moveInCircles(float dt) {
    for (size_t i = 0; i < _count; ++i) {
        store.angle[i] += store.angleGain[i] * dt;
        store.radius[i] += store.radiusGain[i] * dt;
        store.x[i] = -std::cos(store.angle[i]) * store.radius[i];
        store.y[i] = -std::sin(store.angle[i]) * store.radius[i] * float(parameters.yFlip);
    }
}

}  // namespace engine
