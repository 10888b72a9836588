/*
 * Decides when particles are due, gives birth to them, moves them and drops the dead. The living
 * are the first `_count` entries of the store's columns: birth extends that range at its end, and
 * death fills gaps from its end, so indexes do not stay with a particle. takeDue turns time into a
 * number of births, add fills the columns through ParticleBirth, age shortens lives, and move
 * applies the gains that add prepared. Both modes share colour, size and rotation and differ in
 * how they reach x and y.
 */
#include "engine/particles/ParticleEmitter.h"

#include <algorithm>
#include <cmath>

namespace engine {

void ParticleEmitter::reset(size_t capacity) {
    store.resize(capacity);
    _count = 0;
    _active = true;
}

void ParticleEmitter::setCapacity(size_t count) {
    store.resize(count);
    // After shrinking, the particles beyond the new end are gone and must not be counted.
    _count = std::min(_count, count);
}

void ParticleEmitter::start() {
    _active = true;
    elapsed = 0;
    // The old particles stay counted with no life left, so the next age() with a dt of 0 or more
    // drops them.
    std::fill_n(store.timeToLive.begin(), _count, 0.f);
}

void ParticleEmitter::stop() {
    _active = false;
    elapsed = parameters.duration;
    emitCounter = 0;
}

int ParticleEmitter::takeDue(float dt, float factor) {
    // Written as a negation so that a rate that is not a number ends here too, before the
    // division.
    if (!_active || !(parameters.emissionRate > 0)) return 0;
    const float wait = 1 / parameters.emissionRate;
    const int room = getRoom(factor);
    // Time is not saved up while the system is full, or a burst would follow as soon as there is
    // room.
    if (room > 0) emitCounter = std::max(0.f, emitCounter + dt);
    // At a rate of 10 the wait is 0.1, so a counter of 0.25 gives 2 births, and 0.05 is left for
    // the next call.
    const int due = int(std::min(float(room), emitCounter / wait));
    emitCounter -= wait * float(due);
    // Comes last: it may stop the emitter and clear the counter, but the births of this step are
    // already settled.
    advance(dt);
    return due;
}

int ParticleEmitter::getRoom(float factor) const {
    // With a total of 200, a factor of 0.5, enough capacity and 30 alive, there is room for 70.
    // The result is negative when more are alive than the factor allows.
    return std::clamp(int(float(parameters.total) * factor), 0, int(store.getCapacity())) - int(_count);
}

void ParticleEmitter::advance(float dt) {
    elapsed = std::max(0.f, elapsed + dt);
    // A duration of -1 never runs out.
    if (parameters.duration != -1 && parameters.duration < elapsed) stop();
}

ParticleBirth ParticleEmitter::beget(int count) {
    const size_t first = _count;
    // Counted in signed 64 bits, so that a negative count cannot wrap around. Such a count
    // shortens the living range and leaves the birth range empty.
    _count = size_t(std::clamp(int64_t(_count) + count, int64_t(0), int64_t(store.getCapacity())));
    return {store, first, _count};
}

void ParticleEmitter::add(int count, Vec2 origin) {
    if (_paused) return;
    const ParticleParameters& p = parameters;
    ParticleBirth birth = beget(count);
    birth.giveLife(p);
    birth.givePlace(p);
    birth.giveColors(p);
    birth.turnEndColorsToGains();

    birth.fill(store.size, [&](size_t) { return std::max(0.f, birth.vary(p.startSize)); });
    birth.fill(store.sizeGain, [&](size_t i) {
        // An end size of -1 keeps the starting size. Otherwise growing from 10 to 30 in 2 seconds
        // gives a gain of 10.
        return p.endSize.x == -1 ? 0 : birth.inSecond(std::max(0.f, birth.vary(p.endSize)) - store.size[i], i);
    });
    birth.fillVaried(store.rotation, p.startSpin);
    birth.fill(store.rotationGain,
               [&](size_t i) { return birth.inSecond(birth.vary(p.endSpin) - store.rotation[i], i); });
    birth.fill(store.startX, [&](size_t) { return origin.x; });
    birth.fill(store.startY, [&](size_t) { return origin.y; });

    if (p.mode == ParticleParameters::Gravity) {
        birth.giveAccelerations(p);
        for (size_t i = birth.first; i < birth.end; ++i) {
            const float angle = toRadians(birth.vary(p.angle)), speed = birth.vary(p.speed);
            store.velocityX[i] = std::cos(angle) * speed;
            store.velocityY[i] = std::sin(angle) * speed;
            // Replaces the rotation drawn above by the direction of flight, with its sign turned:
            // a velocity of (0, 1) gives -90.
            if (p.rotationIsDirection)
                store.rotation[i] = -toDegrees(std::atan2(store.velocityY[i], store.velocityX[i]));
        }
    } else {
        birth.fillVaried(store.radius, p.startRadius);
        birth.fill(store.angle, [&](size_t) { return toRadians(birth.vary(p.angle)); });
        // Needs the radius filled above, since the radius gain is the way from there to the end
        // radius.
        birth.giveCircling(p);
    }
}

bool ParticleEmitter::age(float dt) {
    auto& life = store.timeToLive;
    for (size_t i = 0; i < _count; ++i) life[i] -= dt;

    const size_t before = _count;
    // Closes gaps with the last living particle. Lives of 2, -1, 3, -1 first lose the dead one at
    // the end, then the 3 moves into the gap, which leaves 2, 3 and a count of 2.
    for (size_t i = 0; i < _count; ++i) {
        if (life[i] > 0) continue;
        while (_count > i + 1 && life[_count - 1] <= 0) --_count;
        if (--_count > i) store.copy(i, _count);
    }
    // True only in the step in which the last particle dies, not in later calls that find none.
    return before > 0 && _count == 0;
}

void ParticleEmitter::move(float dt) {
    if (parameters.mode == ParticleParameters::Gravity)
        moveByGravity(dt, parameters.gravity);
    else
        moveInCircles(dt);

    for (size_t c = 0; c < 4; ++c) gain(store.color[c], store.colorGain[c], dt);
    gain(store.size, store.sizeGain, dt);
    // The gain may carry a size below zero in a particle's last step.
    for (size_t i = 0; i < _count; ++i) store.size[i] = std::max(0.f, store.size[i]);
    gain(store.rotation, store.rotationGain, dt);
}

void ParticleEmitter::gain(ParticleStore::Column& column, const ParticleStore::Column& gains, float dt) const {
    for (size_t i = 0; i < _count; ++i) column[i] += gains[i] * dt;
}

void ParticleEmitter::moveByGravity(float dt, Vec2 gravity) {
    const float way = dt * float(parameters.yFlip);
    for (size_t i = 0; i < _count; ++i) {
        const Vec2 outwards = Vec2(store.x[i], store.y[i]).normalized();
        const Vec2 radial = outwards * store.radialAccel[i];
        // The outward direction after a quarter turn: (1, 0) becomes (0, 1).
        const Vec2 tangential = Vec2(-outwards.y, outwards.x) * store.tangentialAccel[i];
        const Vec2 gain = (radial + tangential + gravity) * dt;
        // Velocity changes before the place does, so this step already moves at the new speed.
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
        // Worked out anew from angle and radius instead of added up, so whatever x and y held
        // before is overwritten. Angle 0 with radius 10 puts x at -10.
        store.x[i] = -std::cos(store.angle[i]) * store.radius[i];
        store.y[i] = -std::sin(store.angle[i]) * store.radius[i] * float(parameters.yFlip);
    }
}

}  // namespace engine
