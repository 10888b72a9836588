// What can be said of a system without stepping it: where its particles are, and how far they can get.

#include "engine/nodes/Component.h"
#include "particles/system/RParticleSystem.h"

namespace PXS {

bool RParticleSystem::CheckSupportsProcedural() const {
    if (const engine::Component* veto = getComponent("component_ps_renderer_un"); veto && veto->isEnabled())
        return false;
    const ParticleModules& m = _modules;
    // A module that is switched off cannot stand in the way, whatever its curves are.
    return _state.supportsProcedural && !_state.invalidateProcedural &&
           (!m.velocity.enabled || m.velocity.SupportsProcedural()) &&
           (!m.force.enabled || m.force.SupportsProcedural()) &&
           (!m.rotation.enabled || m.rotation.curve.SupportsProcedural());
}

void RParticleSystem::StartParticlesProcedural(Emitted due, float t, float step) {
    size_t before = 0;
    // The replays stand in for particles here, so their counts are summed to apply the limit.
    for (const ParticleSystemEmitReplay& replay : _state.emitReplays) before += replay.particleCount;
    const size_t after = LimitParticleCount(before + due.amount);
    if (after <= before) return;
    const ParticleSystemEmissionState& emission = _state.emissionState;
    // The spacing is a share of the step in the emission state. Multiplied by step it becomes
    // seconds, which still hold when the replay is read in later updates.
    _state.emitReplays.append() = {
        t, 0, emission.toEmitAccumulator, emission.particleSpacing * step, after - before, due.continuous};
}

void RParticleSystem::UpdateProcedural() {
    ParticleModules& m = _modules;
    dynamic_array<ParticleSystemEmitReplay>& replays = _state.emitReplays;
    const Vec3 gravity = m.initial.GetGravity(_ro, _state);
    // The set is built anew from the replays in each update, so changes made to single particles
    // do not last.
    _particles.array_resize(0);
    for (size_t r = 0; r < replays.size();) {
        const size_t first = GetParticleCount();
        m.initial.GenerateProcedural(_ro, _state, _particles, replays[r]);
        giveDirectionAndSpeed(_particles, first, GetStartMatrix(_ro, _state), replays[r].emissionTime);
        for (size_t i = first; i < GetParticleCount(); ++i) {
            const float age = _particles.startLifetime[i] - _particles.lifetime[i];
            // The position comes first because it needs the starting velocity. On one axis, a
            // velocity of 4, gravity of -10 and an age of 1 give (4 - 5) * 1 = -1, and the
            // velocity then becomes -6.
            _particles.position[i] += (_particles.velocity[i] + gravity * age / 2.f) * age;
            _particles.velocity[i] += gravity * age;
        }
        if (GetParticleCount() > first) {
            ++r;
        } else {
            // A replay that yields no particles is spent. The last one takes its place, and r
            // stays so that this one is handled next; the order of the replays may change.
            replays[r] = replays[replays.size() - 1];
            replays.resize(replays.size() - 1);
        }
    }
    if (m.rotation.enabled) m.rotation.UpdateProcedural(_particles);
    if (m.velocity.enabled) m.velocity.UpdateProcedural(_ro, _state, _particles);
    if (m.force.enabled) m.force.UpdateProcedural(_ro, _state, _particles);
}

// ---- Bounds

void RParticleSystem::UpdateBounds() {
    if (!GetParticleCount()) {
        _state.bounds = {};
    } else if (CheckSupportsProcedural()) {
        _state.bounds = estimateBounds();
    } else {
        // The box starts inside out, so the first position sets both of its corners.
        Box around{Vec3(Infinity), Vec3(-Infinity)};
        for (const Vec3& position : _particles.position) around.Widen(position);
        _state.bounds = around;
    }
}

Box RParticleSystem::estimateBounds() const {
    const ParticleModules& m = _modules;
    const float life = m.initial.startLifetime.FindMinMax().y;
    // The slowest and fastest start over the longest life: speeds from 2 to 5, a life of 3 and a
    // scale of 1 reach from 6 to 15.
    const Vec2 reach = m.initial.startSpeed.FindMinMax() * life * getRendererScale();
    Box bounds;
    bounds.Widen({0, 0, reach.x});
    bounds.Widen({0, 0, reach.y});
    if (m.shape.enabled) m.shape.CalculateProceduralBounds(bounds, _state.emitterScale, reach);

    // Ways add up corner by corner, since a particle may go to the extreme of each: on one axis,
    // -2 to 3 and -45 to 0 make -47 to 3.
    const auto add = [&](const Box& way) { bounds = {bounds.min + way.min, bounds.max + way.max}; };
    const auto addModule = [&](const auto& module) {
        Box way;
        if (module.enabled) module.CalculateProceduralBounds(way, _state.localToWorld, life);
        add(way);
    };
    Box fall;
    fall.Widen(m.initial.GetGravity(_ro, _state) * life * life / 2.f);
    add(fall);
    addModule(m.velocity);
    addModule(m.force);
    return bounds;
}

}  // namespace PXS
