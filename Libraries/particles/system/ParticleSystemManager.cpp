/*
 * Keeps a flat list of the systems that need stepping and drives them from one scheduled callback,
 * which Add registers when it is missing. The callback runs stages 0 and 1 over the whole list,
 * then stage 2, then drops what has ended. Each system stores its own index in the list, so
 * joining and leaving need no search.
 */
#include "particles/system/ParticleSystemManager.h"

#include "engine/stage/Director.h"
#include "particles/system/RParticleSystem.h"

namespace PXS {

ParticleSystemManager& gParticleSystemManager = *new ParticleSystemManager;

void ParticleSystemManager::Add(RParticleSystem& system) {
    constexpr std::string_view Job = "ParticleSystemManager_update";
    if (engine::Scheduler& scheduler = engine::Scheduler::get(); !scheduler.isScheduled(this, Job)) {
        const auto update = [](float) {
            RParticleSystem::BeginUpdateAll();
            RParticleSystem::EndUpdateAll();
        };
        scheduler.schedule(update, this, Job, 0.f);
    }
    if (system.IsInManager()) return;
    system._managerIndex = int(_systems.size());
    _systems.push_back(&system);
}

void ParticleSystemManager::Remove(RParticleSystem& system) {
    if (!system.IsInManager()) return;
    // The last system fills the gap: of indices 0 to 3, removing 1 puts 3 there. The reset to -1
    // must come last, since a system that is itself the last writes its own index here.
    _systems.back()->_managerIndex = system._managerIndex;
    _systems[size_t(system._managerIndex)] = _systems.back();
    _systems.pop_back();
    system._managerIndex = -1;
}

void ParticleSystemManager::BeginUpdateAll() {
    const float dt = engine::Director::get().getDeltaTime();
    for (RParticleSystem* system : _systems) {
        system->_state.recordSubEmits = false;
        system->Update0(dt);
    }
    _needsSync = true;
    // Sub-emitters join meanwhile.
    for (size_t i = 0; i < _systems.size(); ++i) _systems[i]->Update1(dt);
}

void ParticleSystemManager::SyncJobs() {
    if (!_needsSync || engine::Director::get().getDeltaTime() < 0.0001f) return;
    for (size_t i = 0; i < _systems.size(); ++i) _systems[i]->Update2();
    _needsSync = false;
}

void ParticleSystemManager::EndUpdateAll() {
    SyncJobs();
    // Backwards, because a system that leaves pulls the last one into its place, and that one has
    // had its turn.
    for (size_t i = _systems.size(); i-- > 0;) _systems[i]->leaveWhenEnded();
}

}  // namespace PXS
