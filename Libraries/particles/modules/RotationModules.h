#pragma once

#include "particles/modules/Module.h"

/// Modules that spin particles, in degrees a second. Their steps need a set that uses rotational speed.
namespace PXS {

/// Over the life.
struct RotationModule : CurveModule {
    void Update(Particles& particles, size_t from, size_t to) const;
    void UpdateProcedural(Particles& particles) const;
};

struct RotationBySpeedModule : CurveBySpeedModule {
    void Update(const ReadOnlyState& ro, Particles& particles, size_t from, size_t to) const;

    void CheckConsistency() { range.y = std::max(range.y, range.x + 0.001f); }
};

}  // namespace PXS
