/*
 * Fills the store's columns for a range of newborn particles, drawing values around a middle
 * within a variance. The order matters: life has to be there before the gains, as inSecond divides
 * by it, and `colorGain` holds end colours until they are rewritten as change per second.
 */
#include "engine/particles/ParticleBirth.h"

#include <algorithm>

namespace engine {

namespace {

std::array<float, 4> parts(const Color4F& color) {
    return {color.r, color.g, color.b, color.a};
}

}  // namespace

void ParticleBirth::fillVaried(ParticleStore::Column& column, Vec2 pair) {
    fill(column, [&](size_t) { return vary(pair); });
}

void ParticleBirth::giveLife(const ParticleParameters& p) {
    // A variance larger than the life itself could otherwise give a negative time.
    fill(_store.timeToLive, [&](size_t) { return std::max(0.f, vary(p.life)); });
}

void ParticleBirth::givePlace(const ParticleParameters& p) {
    fillVaried(_store.x, {p.sourcePosition.x, p.positionVariance.x});
    fillVaried(_store.y, {p.sourcePosition.y, p.positionVariance.y});
}

void ParticleBirth::giveColors(const ParticleParameters& p) {
    const auto give = [&](std::array<ParticleStore::Column, 4>& to, const Color4F& value, const Color4F& variance) {
        for (size_t c = 0; c < 4; ++c)
            fill(to[c], [&](size_t) { return std::clamp(vary({parts(value)[c], parts(variance)[c]}), 0.f, 1.f); });
    };
    give(_store.color, p.startColor, p.startColorVariance);
    give(_store.colorGain, p.endColor, p.endColorVariance);
}

void ParticleBirth::turnEndColorsToGains() {
    // From 1 to 0 within a life of 2 seconds gives a gain of -0.5.
    for (size_t c = 0; c < 4; ++c)
        fill(_store.colorGain[c], [&](size_t i) { return inSecond(_store.colorGain[c][i] - _store.color[c][i], i); });
}

void ParticleBirth::giveAccelerations(const ParticleParameters& p) {
    fillVaried(_store.radialAccel, p.radialAccel);
    fillVaried(_store.tangentialAccel, p.tangentialAccel);
}

void ParticleBirth::giveCircling(const ParticleParameters& p) {
    fill(_store.angleGain, [&](size_t) { return toRadians(vary(p.rotatePerSecond)); });
    // An end radius of exactly -1 means that the radius stays as it is. Otherwise 100 shrinking to
    // 20 in 4 seconds gives -20.
    fill(_store.radiusGain,
         [&](size_t i) { return p.endRadius.x == -1 ? 0 : inSecond(vary(p.endRadius) - _store.radius[i], i); });
}

}  // namespace engine
