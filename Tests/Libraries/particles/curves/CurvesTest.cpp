#include <gtest/gtest.h>

#include "particles/curves/Gradient.h"
#include "particles/curves/MinMaxCurve.h"
#include "particles/math/Matrix3x3f.h"
#include "particles/modules/LookModules.h"
#include "particles/modules/UVModule.h"
#include "particles/state/Particles.h"

namespace {

using namespace PXS;

MinMaxCurve wave(int keys, float from = 0) {
    MinMaxCurve curve;
    curve.minMaxState = MinMaxCurve::Curve;
    curve.scalar = 2;
    curve.keyCurves.maxCurve = {};
    for (int i = 0; i < keys; ++i)
        curve.keyCurves.maxCurve.AddKey({Lerp(from, 1.f, float(i) / float(keys - 1)), i % 2 ? -1.f : 2.f, 3, 3});
    curve.Rebuild();
    return curve;
}

TEST(Curves, WrapOutsideTheirKeysWithAndWithoutCache) {
    const struct {
        int code;
        float time, value;
    } cases[] = {{8, 5, 2},        {8, -3, 0},      {2, 5, 1},       {2, 2.5f, 0.5f},
                 {2, -0.5f, 1.5f}, {4, 2.5f, 1.5f}, {4, -0.5f, 0.5f}};
    AnimationCurve line;
    line.AddKey({2, 2, 1, 1});
    EXPECT_EQ(line.AddKey({0, 0, 1, 1}), 0);
    EXPECT_EQ(line.AddKey({2, 7}), -1);
    for (const auto& [code, time, value] : cases) {
        line.SetPreInfinity(code);
        line.SetPostInfinity(code);
        float uncached;
        line.EvaluateWithoutCache(time, uncached);
        EXPECT_FLOAT_EQ(uncached, value) << code << " at " << time;
        EXPECT_FLOAT_EQ(line.Evaluate(time), value);
        EXPECT_FLOAT_EQ(line.EvaluateClamp(time), time < 0 ? 0 : 2);
    }
}

TEST(Curves, AVectorStepsByComponentAndAQuaternionAsAWhole) {
    AnimationCurveTpl<Vec3> vector;
    vector.AddKey({0, Vec3(0), Vec3(0), {0, Infinity, 0}});
    vector.AddKey({1, Vec3(2)});
    EXPECT_EQ(vector.Evaluate(0.5f), Vec3(1, 0, 1));
    EXPECT_EQ(vector.Evaluate(1), Vec3(2));

    AnimationCurveTpl<Quaternion> turn;
    EXPECT_EQ(turn.Evaluate(0), Quaternion(0, 0, 0, 0));
    turn.AddKey({0, {1, 0, 0, 0}, {}, {0, Infinity, 0, 0}});
    turn.AddKey({1, {0, 0, 1, 0}});
    EXPECT_EQ(turn.Evaluate(0.5f), Quaternion(1, 0, 0, 0));
}

TEST(Curves, PolynomialsFollowTheKeysAndIntegralsTheSums) {
    for (const MinMaxCurve& curve : {wave(2), wave(3), wave(3, 0.2f), wave(9)}) {
        constexpr int Steps = 2000;
        Vec2 values(Infinity, -Infinity), sums;
        float sum = 0, sumOfSums = 0;
        for (int i = 0; i < Steps; ++i) {
            const float t = (float(i) + 0.5f) / Steps, value = curve.keyCurves.maxCurve.Evaluate(t) * 2;
            ASSERT_NEAR(Evaluate(curve, t, 0.3f), value, 1e-4);
            CalculateMinMax(values, value);
            CalculateMinMax(sums, sum += value / Steps);
            sumOfSums += sum / Steps;
        }
        UpdateProceduralTpl(curve, curve.usesOptimizedCurves, [&](auto once) {
            auto twice = once;
            once.Integrate();
            twice.DoubleIntegrate();
            EXPECT_NEAR(once.EvaluateIntegrated(1, 1), sum, 2e-3);
            EXPECT_NEAR(twice.EvaluateDoubleIntegrated(1, 1), sumOfSums, 2e-3);
        });
        EXPECT_LT(curve.FindMinMax().distance(values), 0.01f);
        EXPECT_LT(curve.FindMinMaxIntegrated().distance(sums), 0.05f);
    }
}

TEST(Curves, TenKeysAreTooManyToIntegrate) {
    EXPECT_FALSE(wave(10).SupportsProcedural());
    EXPECT_EQ(wave(10).FindMinMaxIntegrated(), Vec2());
}

TEST(Curves, GiveOneParticleTheSizeThatItsLoopGives) {
    Particles particles;
    particles.AddParticle({.randomSeed = 7, .lifetime = 1, .startLifetime = 4});
    for (const int keys : {2, 5}) {
        for (const int16_t state : {MinMaxCurve::Scalar, MinMaxCurve::Curve, MinMaxCurve::RandomBetweenCurves,
                                    MinMaxCurve::RandomBetweenConstants}) {
            SizeModule size;
            size.curve = wave(keys);
            size.curve.minMaxState = state;
            size.curve.Rebuild();
            float inLoop = 1, alone = 1;
            size.Update(particles, &inLoop, 0, 1);
            size.UpdateSingle(particles.GetParticle(0), alone);
            EXPECT_EQ(alone, inLoop) << keys << " keys, state " << state;
        }
    }
}

TEST(Curves, ChooseOnePictureForTheWholeLifeWhenTheyAreTwoConstants) {
    Particles particles;
    for (const float left : {3.f, 1.f}) particles.AddParticle({.randomSeed = 7, .lifetime = left, .startLifetime = 4});
    for (const int keys : {2, 5}) {
        UVModule sheet;
        sheet.frameOverTime = wave(keys);
        sheet.frameOverTime.minMaxState = MinMaxCurve::RandomBetweenConstants;
        sheet.frameOverTime.Rebuild();
        float shown[2] = {};
        sheet.Update(particles, shown, 0, 2);
        EXPECT_EQ(shown[0], shown[1]) << keys << " keys";
    }
}

TEST(Gradients, SortTheirKeysAndTheQuickFormAgrees) {
    const GradientNEW::ColorKey colors[] = {{{1, 1, 1}, 1}, {{0, 0, 0}, 0}};
    const GradientNEW::AlphaKey alphas[] = {{0, 0.2f}, {1, 0.7f}};
    GradientNEW gradient;
    gradient.SetKeys(colors, alphas);
    EXPECT_EQ(gradient.Evaluate(0.5f), Color4B(127, 127, 127, 152));
    OptimizedGradient quick;
    gradient.InitializeOptimized(quick);
    for (float t = -0.1f; t < 1.2f; t += 0.05f) {
        EXPECT_NEAR(quick.Evaluate(t).r, gradient.Evaluate(t).r, 2) << t;
        EXPECT_NEAR(quick.Evaluate(t).a, gradient.Evaluate(t).a, 2) << t;
    }
}

TEST(Turns, ComeBackAsTheyWent) {
    Matrix3x3f matrix;
    Vec3 angles;
    EulerToMatrix({0.3f, 2, 5}, matrix);
    EXPECT_TRUE(MatrixToEuler(matrix, angles));
    EXPECT_LT(glm::distance(angles, Vec3(0.3f, 2, 5)), 1e-4f);
    for (const Vec3 to : {Vec3(0, 1, 0), Vec3(0, -1, 0), Vec3(0.6f, 0, 0.8f)}) {
        matrix.SetFromToRotation({0, 1, 0}, to);
        EXPECT_LT(glm::distance(matrix[1], to), 1e-5f);
        EXPECT_NEAR(matrix.GetDeterminant(), 1, 1e-5);
    }
}

TEST(ParticleArrays, LeaveAnOutsideBufferWhenTheyOutgrowIt) {
    ParticleSystemParticles particles;
    particles.SetUsesAxisOfRotation();
    particles.SetUsesRotationalSpeed();
    particles.SetUsesEmitAccumulator(2);
    std::vector<std::byte> buffer(ParticleSystemParticles::GetParticleSize());
    particles.array_assign_external(buffer.data(), 1);
    particles.SetParticle(0, {.size = 3, .emitAccumulator = {1, 2}});
    particles.AddParticle({.size = 5});
    buffer = std::vector<std::byte>();
    particles.element_swap(0, 1);
    EXPECT_EQ(particles.size[0], 5);
    EXPECT_EQ(particles.GetParticle(1).emitAccumulator[1], 2);
}

}  // namespace
