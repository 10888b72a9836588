#pragma once

#include <cstddef>

#include "engine/particles/ParticleBirth.h"
#include "engine/particles/ParticleParameters.h"
#include "engine/particles/ParticleStore.h"

namespace engine {

/// Makes particles, ages and moves them. It knows no node: whoever holds it says where it stands.
///
/// Live particles come first in the store, in no order.
class ParticleEmitter {
public:
    ParticleParameters parameters;
    ParticleStore store;
    float emitCounter = 0;  ///< Seconds for which no particles were made yet.
    float elapsed = 0;      ///< Since the start.

    /// Drops all particles and is active, with room for so many.
    void reset(size_t capacity);
    void clear() { _count = 0; }
    /// Particles that still have room stay.
    void setCapacity(size_t count);
    size_t getCount() const { return _count; }
    bool isFull() const { return int(_count) == parameters.total; }

    /// Emits from now on. Particles that live end at the next step.
    void start();
    /// Emits no more. Particles live on.
    void stop();
    bool isActive() const { return _active; }

    /// A paused emitter makes no particles, and those that fell due are lost.
    void setPaused(bool paused) { _paused = paused; }
    bool isPaused() const { return _paused; }

    /// The next step emits as many as there is room for.
    void burst() { emitCounter = parameters.emissionRate; }

    // ---- A step, in this order

    /// How many particles are due. Below 0 there are too many: `factor` scales the total. Ends the emission in time.
    int takeDue(float dt, float factor = 1);
    /// How many more may live; below 0 there are too many.
    int getRoom(float factor) const;
    /// Counts the time of emission, and stops when it is over.
    void advance(float dt);

    /// `origin` is where the emitter stands in the space where particles stay. A count below 0 drops the last ones.
    void add(int count, Vec2 origin);
    /// Only counts them as alive, as far as there is room: for who gives them values of its own.
    ParticleBirth beget(int count);

    /// Drops particles whose time is over. True when the last one went.
    bool age(float dt);
    void move(float dt);

    // ---- The pieces of `move`

    void moveByGravity(float dt, Vec2 gravity);
    void moveInCircles(float dt);
    void gain(ParticleStore::Column& column, const ParticleStore::Column& gains, float dt) const;

private:
    size_t _count = 0;
    bool _active = true, _paused = false;
};

}  // namespace engine
