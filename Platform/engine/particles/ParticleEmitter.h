#pragma once

#include <cstddef>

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

    /// Makes room, and forgets how far the emitter got.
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
    void burst() { _emitCounter = parameters.emissionRate; }

    // ---- A step, in this order

    /// How many particles are due. Below 0 there are too many: `factor` scales the total. Ends the emission in time.
    int takeDue(float dt, float factor = 1);

    /// `origin` is where the emitter stands in the space where particles stay. A count below 0 drops the last ones.
    void add(int count, Vec2 origin);

    /// Drops particles whose time is over. True when the last one went.
    bool age(float dt);
    void move(float dt);

private:
    void moveByGravity(float dt);
    void moveInCircles(float dt);

    size_t _count = 0;
    float _emitCounter = 0, _elapsed = 0;
    bool _active = true, _paused = false;
};

}  // namespace engine
