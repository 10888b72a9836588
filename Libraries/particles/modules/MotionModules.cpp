#include "particles/modules/MotionModules.h"

namespace PXS {

namespace {

const auto evaluateAnyState = [](const MinMaxCurve& curve, float t, float r) { return Evaluate(curve, t, r); };

ParticleSystemCurveEvalMode evalModeOf(const AxesModule& axes) {
    const auto all = [&](auto holds) { return std::ranges::all_of(axes.GetCurves(), holds); };
    if (all([](const MinMaxCurve* curve) { return curve->minMaxState == MinMaxCurve::Scalar; })) return EvalConstant;
    if (!axes.UsesOptimizedCurves()) return EvalKeyframes;
    return all(&MinMaxCurve::IsRandom) ? EvalOptimizedRandom : EvalOptimized;
}

/// From the curves' space into that of the simulation.
glm::mat3 spaceOf(const AxesModule& axes, const ReadOnlyState& ro, const State& state) {
    Mat4 matrix;
    GetTransformationMatrix(matrix, !ro.moveWithTransform, axes.inWorldSpace, state.localToWorld);
    return glm::mat3(matrix);
}

/// Adds the curves' vectors, in points and times `factor`, to one of the particles' arrays.
void addVectors(const AxesModule& axes, Stream stream, const ReadOnlyState& ro, const State& state,
                const Particles& particles, dynamic_array<Vec3>& sums, size_t from, size_t to, float factor) {
    const glm::mat3 space = spaceOf(axes, ro, state);
    const Vec3 scale = ro.globalScale * factor;
    UpdateTpl(evalModeOf(axes), [&](auto evaluate) {
        for (size_t i = from; i < to; ++i)
            sums[i] +=
                space *
                (axes.EvaluateAxes(evaluate, particles.GetAge(i), RandomOf(particles.randomSeed[i], stream)) * scale);
    });
}

/// Adds the curves' integrals over each particle's life so far, taken once or twice, to one of the particles' arrays.
void addIntegrals(const AxesModule& axes, Stream stream, const glm::mat3& space, const Particles& particles,
                  dynamic_array<Vec3>& sums, bool twice) {
    for (int axis = 0; axis < 3; ++axis) {
        UpdateProceduralTpl(*axes.GetCurves()[size_t(axis)], axes.UsesOptimizedCurves(), [&](auto pair) {
            twice ? pair.DoubleIntegrate() : pair.Integrate();
            for (size_t i = 0; i < particles.array_size(); ++i) {
                Rand random = RandomOf(particles.randomSeed[i], stream);
                const Vec3 r{random.GetFloat(), random.GetFloat(), random.GetFloat()};
                const float t = particles.GetAge(i), life = particles.startLifetime[i];
                sums[i] +=
                    space[axis] * life *
                    (twice ? pair.EvaluateDoubleIntegrated(t, r[axis]) * life : pair.EvaluateIntegrated(t, r[axis]));
            }
        });
    }
}

Box reachOf(const AxesModule& axes, Vec2 (MinMaxCurve::*findRange)() const, float scale, const Mat4& localToWorld) {
    const Vec2 x = (axes.x.*findRange)(), y = (axes.y.*findRange)(), z = (axes.z.*findRange)();
    const Box box{Vec3(x.x, y.x, z.x) * scale, Vec3(x.y, y.y, z.y) * scale};
    return axes.inWorldSpace ? TransformAABBSlow(box, engine::inverse(Mat4(glm::mat3(localToWorld)))) : box;
}

}  // namespace

void VelocityModule::Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from,
                            size_t to) const {
    addVectors(*this, Stream::Velocity, ro, state, particles, particles.animatedVelocity, from, to, 1);
}

void VelocityModule::UpdateProcedural(const ReadOnlyState& ro, const State& state, Particles& particles) const {
    const glm::mat3 space = spaceOf(*this, ro, state);
    addIntegrals(*this, Stream::Velocity, space, particles, particles.position, false);
    for (size_t i = 0; i < particles.array_size(); ++i) {
        const Vec3 now =
            EvaluateAxes(evaluateAnyState, particles.GetAge(i), RandomOf(particles.randomSeed[i], Stream::Velocity));
        particles.animatedVelocity[i] += space * (now * ro.globalScale);
    }
}

void VelocityModule::CalculateProceduralBounds(Box& bounds, const Mat4& localToWorld, float maxLifetime) const {
    bounds = reachOf(*this, &MinMaxCurve::FindMinMaxIntegrated, maxLifetime, localToWorld);
}

void ForceModule::Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from, size_t to,
                         float dt) {
    if (!randomizePerFrame)
        return addVectors(*this, Stream::Force, ro, state, particles, particles.velocity, from, to, dt);
    const glm::mat3 space = spaceOf(*this, ro, state);
    for (size_t i = from; i < to; ++i)
        particles.velocity[i] +=
            space * (EvaluateAxes(evaluateAnyState, particles.GetAge(i), random) * ro.globalScale) * dt;
}

void ForceModule::UpdateProcedural(const ReadOnlyState& ro, const State& state, Particles& particles) const {
    const glm::mat3 space = spaceOf(*this, ro, state);
    addIntegrals(*this, Stream::Force, space, particles, particles.position, true);
    addIntegrals(*this, Stream::Force, space, particles, particles.velocity, false);
}

void ForceModule::CalculateProceduralBounds(Box& bounds, const Mat4& localToWorld, float maxLifetime) const {
    bounds = reachOf(*this, &MinMaxCurve::FindMinMaxDoubleIntegrated, maxLifetime * maxLifetime, localToWorld);
}

}  // namespace PXS
