// Starting and stopping: of one system, and of its tree.

#include "particles/system/RParticleSystem.h"

#include "particles/math/Transform.h"

namespace PXS {

RParticleSystem* RParticleSystem::create() {
    return engine::create<RParticleSystem>(&RParticleSystem::init);
}

RParticleSystem::~RParticleSystem() {
    // The manager holds plain pointers, so the system has to leave the list before its memory
    // goes.
    RemoveFromManager();
}

bool RParticleSystem::init() {
    _renderer.Reset();
    return Node::init();
}

void RParticleSystem::onEnter() {
    AwakeFromLoad();
    Node::onEnter();
}

void RParticleSystem::onExit() {
    RemoveFromManager();
    Node::onExit();
}

// ---- This system alone

void RParticleSystem::AwakeFromLoad() {
    _modules.initial.AwakeFromLoad(_ro);
    _modules.shape.AwakeFromLoad(_ro);
    _state.localToWorld = Transform::GetLocalToWorldMatrixNoScale(*this);
    _state.worldToLocal = engine::inverse(_state.localToWorld);
    _state.invalidateProcedural = false;
    if (_ro.playOnAwake) Play();
    // Play may have done nothing, as for a sub-emitter, yet particles left from before still need
    // stepping. Adding twice does no harm.
    if (GetParticleCount() || IsPlaying()) AddToManager();
}

void RParticleSystem::Play() {
    if (_state.isSubEmitter) return;
    _state.playing = true;
    _state.stopEmitting = _state.invalidateProcedural = false;
    // With prewarm the start delay is not applied, and delayT keeps its value.
    if (!_ro.prewarm) _state.delayT = _ro.startDelay;
    _state.t = _state.accumulatedDt = 0;
    _state.loopCount = 0;
    _state.emissionState = {};
    // A culled system that has the closed form drops its particles and leaves the manager, but
    // playing stays true.
    if (_state.culled && CheckSupportsProcedural())
        Cull();
    else
        AddToManager();
}

void RParticleSystem::Clear(bool updateNow) {
    _particles.array_resize(0);
    _staging.array_resize(0);
    _state.emitReplays.clear();
    // With the particles gone, a system that has stopped emitting ends here. One that still emits
    // stays in the manager.
    leaveWhenEnded();
    if (!updateNow) return;
    UpdateBounds();
    Update2();
}

void RParticleSystem::Cull() {
    _state.culled = true;
    Clear(false);
    RemoveFromManager();
}

void RParticleSystem::KeepUpdating() {
    // Both flags together mean that it runs out: leaveWhenEnded keeps it until the last particle
    // is gone, then clears playing.
    _state.playing = _state.stopEmitting = true;
    AddToManager();
}

void RParticleSystem::leaveWhenEnded() {
    // Staged particles count too, as they have yet to join the others. An emitter with no
    // particles also stays, for instance during its start delay.
    if (GetParticleCount() || _staging.array_size() || (_state.playing && !_state.stopEmitting)) return;
    _state.playing = false;
    RemoveFromManager();
}

// ---- Trees

template <class Step>
void RParticleSystem::forTree(Step step) {
    std::invoke(step, *this);
    for (const engine::RefPtr<Node>& child : getChildren())
        if (auto* system = dynamic_cast<RParticleSystem*>(child.get())) system->forTree(step);
}

void RParticleSystem::AwakeFromLoadTree() {
    // A hidden system cuts off the whole branch below it, visible children included.
    if (!isVisible()) return;
    AwakeFromLoad();
    for (const engine::RefPtr<Node>& child : getChildren())
        if (auto* system = dynamic_cast<RParticleSystem*>(child.get())) system->AwakeFromLoadTree();
}

void RParticleSystem::PlayTree() {
    forTree(&RParticleSystem::Play);
}

void RParticleSystem::StopTree() {
    forTree(&RParticleSystem::Stop);
}

void RParticleSystem::ClearTree() {
    forTree([](RParticleSystem& system) { system.Clear(); });
}

void RParticleSystem::StopAndClearTree() {
    // Stopping comes first, so that Clear finds nothing left to emit and ends each system at once.
    StopTree();
    ClearTree();
}

void RParticleSystem::ClearAndPlayTree() {
    forTree([](RParticleSystem& system) {
        system.Clear();
        // Forces AwakeFromLoad to play, then puts the setting back, so that a later awakening
        // follows the scene again.
        const bool playOnAwake = std::exchange(system._ro.playOnAwake, true);
        system.AwakeFromLoad();
        system._ro.playOnAwake = playOnAwake;
    });
}

void RParticleSystem::PauseTree() {
    // Only the stepping ends; particles, times and flags stay as they are for ResumeTree.
    forTree(&RParticleSystem::RemoveFromManager);
}

void RParticleSystem::ResumeTree() {
    // This also adds systems that have ended; the next EndUpdateAll takes them out again.
    forTree(&RParticleSystem::AddToManager);
}

RParticleSystem* RParticleSystem::FindGroupRoot() {
    // The cast gives null for a missing parent and for another kind of node, and both end the
    // climb.
    auto* above = dynamic_cast<RParticleSystem*>(getParent());
    return above ? above->FindGroupRoot() : this;
}

void RParticleSystem::triggerDrovikTimelineEvent(int event) {
    // Other numbers, such as 0 or 5, do nothing.
    switch (event) {
        case PlayEvent:
            return ClearAndPlayGroup();
        case ClearEvent:
            return ClearGroup();
        case PauseEvent:
            return PauseGroup();
        case ResumeEvent:
            return ResumeGroup();
    }
}

}  // namespace PXS
