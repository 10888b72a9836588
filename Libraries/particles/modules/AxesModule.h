#pragma once

#include "particles/modules/Module.h"

namespace PXS {

/// A module that goes by a curve for each axis, over the life.
struct AxesModule : ParticleSystemModule {
    std::array<const MinMaxCurve*, 3> GetCurves() const { return {&x, &y, &z}; }
    bool UsesOptimizedCurves() const { return x.usesOptimizedCurves && y.usesOptimizedCurves && z.usesOptimizedCurves; }
    bool SupportsProcedural() const {
        return x.SupportsProcedural() && y.SupportsProcedural() && z.SupportsProcedural();
    }

    /// Draws once for each axis.
    template <class Evaluator, class Random>
    Vec3 EvaluateAxes(Evaluator evaluate, float t, Random&& random) const {
        const Vec3 r{random.GetFloat(), random.GetFloat(), random.GetFloat()};
        return {evaluate(x, t, r.x), evaluate(y, t, r.y), evaluate(z, t, r.z)};
    }

    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(x, "x");
        archive.Transfer(y, "y");
        archive.Transfer(z, "z");
    }

    MinMaxCurve x, y, z;
    bool inWorldSpace = false;  ///< The axes are the world's, not the node's.
};

}  // namespace PXS
