#pragma once

#include <span>
#include <vector>

namespace PXS {

class RParticleSystem;

/// Steps all systems that play or have particles, once a frame: each stage for all of them before the next. It doesn't
/// own them, and they stand in no order.
class ParticleSystemManager {
public:
    /// Twice is once.
    void Add(RParticleSystem& system);
    void Remove(RParticleSystem& system);
    std::span<RParticleSystem* const> GetSystems() const { return _systems; }

    /// The stages 0 and 1.
    void BeginUpdateAll();
    /// Stage 2, if it is due. A frame of no time leaves it for later.
    void SyncJobs();
    /// Stage 2, if it is due, and drops the systems that have ended.
    void EndUpdateAll();

private:
    std::vector<RParticleSystem*> _systems;
    bool _needsSync = false;
};

/// It outlives every node.
extern ParticleSystemManager& gParticleSystemManager;

}  // namespace PXS
