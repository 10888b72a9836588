// A parent finds its sub-emitters, and they start what its particles ask for.

#include "engine/stage/Director.h"
#include "particles/math/Matrix3x3f.h"
#include "particles/system/RParticleSystem.h"

namespace PXS {

namespace {

Vec3 LerpV(const Vec3& from, const Vec3& to, float share) {
    return Lerp(from, to, share);
}

/// Stands at a particle and looks where it flies.
Mat4 matrixOf(const SubEmitterEmitCommand& command) {
    const Vec3 direction = NormalizeSafe(command.velocity);
    Matrix3x3f turn;
    // The up vector shifts from z towards y the more the direction runs along z, where z itself
    // would be useless as up: flying along x gives (0, 0, 1), flying along z gives (0, 1, 0).
    LookRotationToMatrix(direction, LerpV({0, 0, 1}, {0, 1, 0}, std::abs(direction.z)), turn);
    Mat4 matrix;
    converterMatrix(matrix, turn);
    matrix[3] = Vec4(command.position, 1);
    return matrix;
}

}  // namespace

// Rebuilds the lists from the visible children on every call, so the records and their emitter
// pointers match the current children. The sub module is on exactly when at least one such child
// has its subEmitter module enabled.
void RParticleSystem::SetupSubEmitters() {
    _modules.sub.enabled = false;
    for (auto& records : _state.subEmitters) records.clear();
    for (const engine::RefPtr<Node>& node : getChildren()) {
        auto* child = dynamic_cast<RParticleSystem*>(node.get());
        if (!child || !child->isVisible() || !child->_modules.subEmitter.enabled) continue;
        _modules.sub.enabled = true;
        const ParticleModules& m = child->_modules;
        const auto type = size_t(m.subEmitter.subEmitterType);
        // The cast turns a negative type into a huge number, so this one check covers both ends of
        // the range.
        if (type >= SubTypeCount) continue;

        ParticleSystemSubEmitterData& record = _state.subEmitters[type].append();
        record.emissionData = m.emission.data;
        record.lifetime = m.initial.startLifetime.scalar;
        record.startDelay = child->_ro.startDelay;
        // A looping child never runs out, hence the largest float as its duration.
        record.duration = child->GetLoop() ? std::numeric_limits<float>::max() : child->GetLengthInSec();
        record.inheritFlags = m.subEmitter.inheritFlags;
        record.emitter = child;
        // stopEmitting keeps the child from emitting in its own Update1; its particles then come
        // from the parent's commands through Emit.
        child->_state.stopEmitting = child->_state.invalidateProcedural = child->_state.isSubEmitter = true;
    }

    auto& births = _state.subEmitters[SubBirth];
    // The count before cutting is remembered, so the limit is reported only when the number of
    // children changes and not on every frame.
    if (std::exchange(_birthSubEmitters, births.size()) != births.size())
        CountThatFits(births.size(), MostEmitAccumulators, "birth sub-emitters");
    births.resize(std::min(births.size(), MostEmitAccumulators));
}

void RParticleSystem::PlaybackSubEmitterCommandBuffer() {
    auto& commands = _state.subEmitCmdBuffer.commands;
    if (commands.empty()) return;
    SetupSubEmitters();  // children may have gone meanwhile
    for (const SubEmitterEmitCommand& command : commands) {
        const auto type = size_t(command.subEmitterType), index = size_t(command.subEmitterIndex);
        // The indices were recorded before the lists were rebuilt, so a command whose place no
        // longer exists is skipped.
        if (type < SubTypeCount && index < _state.subEmitters[type].size())
            _state.subEmitters[type][index].emitter->Emit(command, EmitDirect);
    }
    commands.clear();
}

void RParticleSystem::Emit(const SubEmitterEmitCommand& command, ParticleSystemEmitMode mode) {
    if (command.particlesToEmit < 1) return;
    // A system outside the manager may have stale matrices, so they are refreshed before being
    // used below.
    if (!IsInManager()) Update0(0);

    Birth birth{command.emissionState, matrixOf(command),
                command.velocity,      _ro.looping ? _ro.Wrap(command.parentTime) : command.parentTime,
                command.deltaTime,     size_t(command.numContinuous)};
    // Such a system keeps its particles in local space, while the command's position and velocity
    // are in world space.
    if (_ro.moveWithTransform) {
        birth.matrix = _state.worldToLocal * birth.matrix;
        birth.velocity = TransformDirection(_state.worldToLocal, birth.velocity);
    }
    Particles& particles = mode == EmitDirect ? _particles : _staging;
    const size_t first = AddNewParticles(particles, size_t(command.particlesToEmit));
    // The inherited values apply only to the particles started here and are reset right after, or
    // later births would take them over too.
    _modules.initial.SetInheritedParams(command.inheritValues);
    StartModules(particles, first, birth);
    _modules.initial.SetInheritedParams({});
    if (first == 0) KeepUpdating();

    const float frame = engine::Director::get().getDeltaTime();
    // Lets the new particles catch up on the time since the command was recorded: 0.05 waited at
    // frames of 0.016 gives three updates, and the rest is dropped. Starting at first leaves older
    // particles alone, and the check on frame prevents an endless loop when no time passes.
    for (float waited = command.timeAlive; frame > 0.0001f && waited >= frame; waited -= frame)
        UpdateModulesIncremental(particles, first, frame);
}

}  // namespace PXS
