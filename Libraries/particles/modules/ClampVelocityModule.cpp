#include "particles/modules/ClampVelocityModule.h"

#include <numbers>

namespace PXS {

namespace {

float dampened(float speed, float limit, float damping) {
    return speed > limit ? Lerp(speed, limit, damping) : speed;
}

void MagnitudeUpdatePerAxisTpl(const ClampVelocityModule& limits, const ReadOnlyState& ro, const State& state,
                               Particles& particles, size_t from, size_t to, float damping) {
    Mat4 there, back;
    GetTransformationMatrices(there, back, !ro.moveWithTransform, limits.inWorldSpace, state.localToWorld);
    const ParticleSystemCurveEvalMode first = limits.x.GetEvalMode();
    UpdateTpl(first == EvalConstant || limits.UsesOptimizedCurves() ? first : EvalKeyframes, [&](auto evaluate) {
        for (size_t i = from; i < to; ++i) {
            const Vec3 limit =
                limits.EvaluateAxes(evaluate, particles.GetAge(i), RandomOf(particles.randomSeed[i], Stream::Limit)) *
                ro.globalScale;
            Vec3 velocity = TransformDirection(there, particles.GetTotalVelocity(i));
            for (int axis = 0; axis < 3; ++axis)
                velocity[axis] = glm::sign(velocity[axis]) * dampened(std::abs(velocity[axis]), limit[axis], damping);
            particles.velocity[i] = TransformDirection(back, velocity) - particles.animatedVelocity[i];
        }
    });
}

void MagnitudeUpdateTpl(const MinMaxCurve& magnitude, const ReadOnlyState& ro, Particles& particles, size_t from,
                        size_t to, float damping) {
    ForEachValue(magnitude, Stream::Limit, particles, from, to, ByAge(particles), [&](size_t i, float limit) {
        const Vec3 velocity = ro.WithoutGlobalScale(particles.GetTotalVelocity(i));
        const float speed = dampened(glm::length(velocity), limit, damping);
        particles.velocity[i] = NormalizeSafe(velocity) * speed * ro.globalScale - particles.animatedVelocity[i];
    });
}

void DragUpdateTpl(const ClampVelocityModule& module, Particles& particles, size_t from, size_t to, float dt) {
    ForEachValue(module.drag, Stream::Drag, particles, from, to, ByAge(particles), [&](size_t i, float drag) {
        const Vec3 velocity = particles.GetTotalVelocity(i);
        const float speed = glm::length(velocity), radius = particles.size[i] / 2;
        drag = std::max(0.f, drag);
        if (module.multiplyDragByParticleSize) drag *= float(radius * std::numbers::pi * radius);
        if (module.multiplyDragByParticleVelocity) drag *= speed * speed;
        particles.velocity[i] =
            NormalizeSafe(velocity) * std::max(0.f, speed - drag * dt) - particles.animatedVelocity[i];
    });
}

}  // namespace

void ClampVelocityModule::Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from,
                                 size_t to, float dt) const {
    if (dampen > 0) {
        const float damping = 1 - std::pow(std::max(0.f, 1 - dampen), dt * 30);
        if (separateAxis)
            MagnitudeUpdatePerAxisTpl(*this, ro, state, particles, from, to, damping);
        else
            MagnitudeUpdateTpl(magnitude, ro, particles, from, to, damping);
    }
    if (drag.scalar != 0) DragUpdateTpl(*this, particles, from, to, dt);
}

void ClampVelocityModule::CheckConsistency() {
    dampen = Within(dampen, 0, 1);
    for (MinMaxCurve* limit : {&x, &y, &z, &magnitude}) limit->LimitScalar(0);
    drag.LimitScalar(0, 100000);
}

}  // namespace PXS
