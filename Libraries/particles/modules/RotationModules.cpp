#include "particles/modules/RotationModules.h"

namespace PXS {

namespace {

auto spin(Particles& particles) {
    return [&particles](size_t i, float speed) { particles.rotationalSpeed[i] += speed; };
}

}  // namespace

void RotationModule::Update(Particles& particles, size_t from, size_t to) const {
    if (particles.usesRotationalSpeed)
        ForEachValue(curve, Stream::Rotation, particles, from, to, ByAge(particles), spin(particles));
}

void RotationModule::UpdateProcedural(Particles& particles) const {
    UpdateProceduralTpl(curve, curve.usesOptimizedCurves, [&](auto pair) {
        pair.Integrate();
        for (size_t i = 0; i < particles.array_size(); ++i) {
            const float r = RandomOf(particles.randomSeed[i], Stream::Rotation).GetFloat();
            particles.rotation[i] += pair.EvaluateIntegrated(particles.GetAge(i), r) * particles.startLifetime[i];
        }
    });
}

void RotationBySpeedModule::Update(const ReadOnlyState& ro, Particles& particles, size_t from, size_t to) const {
    if (particles.usesRotationalSpeed)
        ForEachValue(curve, Stream::RotationBySpeed, particles, from, to, BySpeed(ro, particles, range),
                     spin(particles));
}

}  // namespace PXS
