#pragma once

#include "particles/modules/AxesModule.h"

namespace PXS {

/// Slows particles: down to a limit, and by drag. What other modules add to the velocity counts too.
struct ClampVelocityModule : AxesModule {
    void Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from, size_t to,
                float dt) const;

    void CheckConsistency();
    template <class Archive>
    void Transfer(Archive& archive) {
        AxesModule::Transfer(archive);
        archive.Transfer(magnitude, "magnitude");
        archive.Transfer(separateAxis, "separateAxis");
        archive.Transfer(inWorldSpace, "inWorldSpace");
        archive.Transfer(multiplyDragByParticleSize, "multiplyDragByParticleSize");
        archive.Transfer(multiplyDragByParticleVelocity, "multiplyDragByParticleVelocity");
        archive.Transfer(dampen, "dampen");
        archive.Transfer(drag, "drag");
    }

    bool separateAxis = false;  ///< The axes are the limits, and not `magnitude`.
    MinMaxCurve magnitude;
    float dampen = 1;  ///< The share of the excess that goes in 1/30 s.

    MinMaxCurve drag;                             ///< Points a second that go in each second.
    bool multiplyDragByParticleSize = false;      ///< By its area.
    bool multiplyDragByParticleVelocity = false;  ///< By its square.
};

}  // namespace PXS
