// The three stages of a frame, and the steps within the second.

#include "engine/stage/Director.h"
#include "particles/math/Transform.h"
#include "particles/system/RParticleSystem.h"

namespace PXS {

namespace {

// A frame longer than LongestStep is split into equal steps; a step below ShortestStep isn't
// simulated at all.
constexpr float LongestStep = 0.03f, ShortestStep = 0.00001f;
constexpr float LongestFrame = 60;  // a damaged scene may ask for any speed

}  // namespace

// Prepares the frame: matrices, emitter velocity, optional particle arrays, sub-emitters and the
// caches of two modules. Update2 frees those caches again. Emit also calls this with a dt of 0,
// which leaves the emitter velocity as it was.
void RParticleSystem::Update0(float dt) {
    // Must be read before the matrix is overwritten below, since the velocity comes from the
    // distance between the old and the new position.
    const Vec3 before(_state.localToWorld[3]);
    _ro.SetGlobalScale(*this);
    _state.emitterScale = _ro.globalScale;
    _state.localToWorld = Transform::GetLocalToWorldMatrixNoScale(*this);
    _state.worldToLocal = engine::inverse(_state.localToWorld);
    if (dt > 0.0001f && _state.playing)
        _state.emitterVelocity = _ro.moveWithTransform ? Vec3(0) : (Vec3(_state.localToWorld[3]) - before) / dt;

    AddStagingBuffer();
    if (_modules.rotation.enabled || _modules.rotationBySpeed.enabled) SetUsesRotationalSpeed();
    SetupSubEmitters();
    // Needs the list that SetupSubEmitters has just rebuilt and cut to its limit.
    if (const size_t births = _state.subEmitters[SubBirth].size()) SetUsesEmitAccumulator(births);
    if (_modules.collision.enabled) _modules.collision.AllocateAndCache(_ro, _state);
    if (_modules.externalForces.enabled) _modules.externalForces.AllocateAndCache(_ro, _state);
}

void RParticleSystem::Update1(float dt, bool fixedDelta, bool procedural) {
    _work = 0;
    dt = Within(_ro.speed * dt, 0, LongestFrame);
    // Without a fixed delta the frame is divided evenly: a dt of 0.1 gives ceil(3.33) = 4 steps of
    // 0.025. The max keeps the divisor at 1 when dt is 0; the step is then 0 and the next line
    // returns.
    const float step =
        fixedDelta ? engine::Director::get().getDeltaTime() : dt / std::max(1.f, std::ceil(dt / LongestStep));
    if (step < ShortestStep) return;
    if (_state.playing) {
        _state.accumulatedDt += dt;
        // Distance emitters emit once for the whole frame, here, and Update1Incremental leaves
        // them out. As _state.t hasn't advanced yet, the end of the span is worked out ahead:
        // wrapped when looping, otherwise held at the system's length.
        if (GetIsDistanceEmitter() && !_state.stopEmitting) {
            const float reached = _state.t + _state.accumulatedDt;
            const float t = _ro.looping ? _ro.Wrap(reached) : std::min(reached, _ro.lengthInSec);
            StartParticles(EmitFromModules(_state.t, t, dt), t, dt, 0);
        }
        Update1Incremental(step, procedural);
        if (procedural) UpdateProcedural();
    }
    UpdateBounds();
}

void RParticleSystem::Update2() {
    // Sub-emitters start only now, after the steps, and the buffer must be played before it is
    // cleared.
    PlaybackSubEmitterCommandBuffer();
    _state.ClearSubEmitterCommandBuffer();
    _modules.collision.FreeCache(_state);
    _modules.externalForces.FreeCache(_state);
    AddStagingBuffer();
}

// ---- Steps

void RParticleSystem::Update1Incremental(float step, bool procedural) {
    // The start delay uses up time before any step may. With a delay of 0.05 and 0.02 accumulated,
    // 0.03 of delay remains and no step runs.
    const float waited = Within(_state.delayT, 0, _state.accumulatedDt);
    _state.delayT -= waited;
    _state.accumulatedDt -= waited;

    // Time that doesn't fill a step is kept for the next frame: 0.07 at steps of 0.03 gives two
    // steps and leaves 0.01. stepsLeft is lowered before it is passed on, so it counts the steps
    // still to follow, here 1 and then 0.
    for (float stepsLeft = std::trunc(_state.accumulatedDt / step); _state.accumulatedDt >= step;) {
        if (TakeWork(GetParticleCount()) < GetParticleCount()) {
            // Once the frame's work budget can't cover all particles, the remaining time is
            // dropped rather than kept, or the next frame would start with a backlog.
            _state.accumulatedDt = 0;
            break;
        }
        const float before = _state.t;
        _state.Tick(_ro, step);
        if (!_ro.looping && _state.t >= _ro.lengthInSec) Stop();
        // Read after Stop, so that a system reaching its end is judged by its new state within
        // this same step.
        const bool emits = !GetIsDistanceEmitter() && !_state.stopEmitting;
        --stepsLeft;

        if (procedural) {
            for (ParticleSystemEmitReplay& replay : _state.emitReplays) replay.aliveTime += step;
            if (emits) StartParticlesProcedural(EmitFromModules(before, _state.t, step), _state.t, step);
        } else {
            // Existing particles move before new ones start, so this full step isn't applied to
            // the newcomers.
            UpdateModulesIncremental(_particles, 0, step);
            if (emits) StartParticles(EmitFromModules(before, _state.t, step), _state.t, step, stepsLeft);
        }
        _state.accumulatedDt -= step;
        AddStagingBuffer();
        // External forces get fresh bounds between steps. After the last step this isn't needed,
        // because Update1 ends with UpdateBounds.
        if (!procedural && _state.accumulatedDt >= step && _modules.externalForces.enabled) UpdateBounds();
    }
}

void RParticleSystem::UpdateModulesIncremental(Particles& particles, size_t first, float step) {
    UpdateModulesPreSimulationIncremental(particles, first, particles.array_size(), step);
    SimulateParticles(particles, first, step);
    // The size is asked for again because SimulateParticles may have removed particles.
    UpdateModulesPostSimulationIncremental(particles, first, particles.array_size(), step);
}

// Works on the particles in [from, to), and the order counts: clampVelocity follows velocity,
// force and externalForces, so it works on what they leave behind, and rotationBySpeed comes after
// the clamping.
void RParticleSystem::UpdateModulesPreSimulationIncremental(Particles& particles, size_t from, size_t to, float step) {
    ParticleModules& m = _modules;
    m.initial.Update(_ro, _state, particles, from, to, step);
    if (m.rotation.enabled) m.rotation.Update(particles, from, to);
    if (m.velocity.enabled) m.velocity.Update(_ro, _state, particles, from, to);
    if (m.force.enabled) m.force.Update(_ro, _state, particles, from, to, step);
    if (m.externalForces.enabled) m.externalForces.Update(_ro, _state, particles, from, to, step);
    if (m.clampVelocity.enabled) m.clampVelocity.Update(_ro, _state, particles, from, to, step);
    if (m.rotationBySpeed.enabled) m.rotationBySpeed.Update(_ro, particles, from, to);
}

void RParticleSystem::SimulateParticles(Particles& particles, size_t first, float step) {
    size_t count = particles.array_size();
    for (size_t i = first; i < count;) {
        // A particle with exactly 0 left survives until the next step. After a kill, i stays where
        // it is, because the list has shrunk and that slot must be looked at again.
        if ((particles.lifetime[i] -= step) < 0)
            KillParticle(_ro, _state, particles, i, count);
        else
            ++i;
    }
    particles.array_resize(count);
    particles.Move(first, count, step);
}

void RParticleSystem::UpdateModulesPostSimulationIncremental(Particles& particles, size_t from, size_t to, float step) {
    if (_modules.sub.enabled) _modules.sub.Update(_ro, _state, particles, from, to, step);
}

// Both sets must carry the same optional arrays, since staged particles end up among the others.
void RParticleSystem::SetUsesRotationalSpeed() {
    for (Particles* set : {&_particles, &_staging})
        if (!set->usesRotationalSpeed) set->SetUsesRotationalSpeed();
}

void RParticleSystem::SetUsesEmitAccumulator(size_t count) {
    for (Particles* set : {&_particles, &_staging}) set->SetUsesEmitAccumulator(count);
}

}  // namespace PXS
