/*
 * Converts curves, gradients and bursts between their two forms, in both directions. The larger
 * conversions are built from the smaller ones: a min-max curve converts two animation curves,
 * these convert their keys one by one, and a min-max gradient converts two gradients. Many results
 * are filled by position, so the braced values must keep the order of the fields in the target
 * struct. Tables of limited size get their counts cut on the way in, and the loops on the way out
 * run to those stored counts.
 */
#include "particles/system/Records.h"

namespace PXS {

Keyframe TransferKeyframeFromData(const KeyframeData& data) {
    return {data.time, data.value, data.inSlope, data.outSlope, data.reserved};
}

KeyframeData TransferKeyframeToData(const Keyframe& key) {
    return {key.time, key.value, key.inSlope, key.outSlope, key.reserved};
}

AnimationCurve TransferAnimationCurveFromData(const AnimationCurveData& data) {
    AnimationCurve curve;
    curve.SetPreInfinity(data.preInfinity);
    curve.SetPostInfinity(data.postInfinity);
    std::ranges::transform(data.keys, std::back_inserter(curve.EditKeys()), TransferKeyframeFromData);
    return curve;
}

AnimationCurveData TransferAnimationCurveToData(const AnimationCurve& curve) {
    AnimationCurveData data{{}, curve.GetPreInfinity(), curve.GetPostInfinity()};
    std::ranges::transform(curve.GetKeys(), std::back_inserter(data.keys), TransferKeyframeToData);
    return data;
}

MinMaxCurve TransferMinMaxCurveFromData(const MinMaxCurveData& data) {
    MinMaxCurve curve;
    curve.scalar = data.scalar;
    curve.minMaxState = int16_t(data.minMaxState);
    // The maximum comes first here, while the record in TransferMinMaxCurveToData takes the
    // minimum first.
    curve.keyCurves = {TransferAnimationCurveFromData(data.maxCurve), TransferAnimationCurveFromData(data.minCurve)};
    // Two constants need exactly one key per curve, whatever the record holds: three keys are cut
    // to the first, and an empty list grows to one default key. It has to happen before Rebuild,
    // which then sees the final keys.
    if (curve.minMaxState == MinMaxCurve::RandomBetweenConstants) {
        curve.keyCurves.maxCurve.EditKeys().resize(1);
        curve.keyCurves.minCurve.EditKeys().resize(1);
    }
    curve.Rebuild();
    return curve;
}

MinMaxCurveData TransferMinMaxCurveToData(const MinMaxCurve& curve) {
    return {MinMaxCurveState(curve.minMaxState), curve.scalar, TransferAnimationCurveToData(curve.keyCurves.minCurve),
            TransferAnimationCurveToData(curve.keyCurves.maxCurve)};
}

GradientNEW TransferGradientNEWFromData(const GradientNEWData& data) {
    GradientNEW gradient;
    // Both loops below run to the limited counts, not to the sizes of the record's lists.
    gradient.LimitCounts(data.colorKeys.size(), data.alphaKeys.size());
    for (size_t i = 0; i < gradient.m_NumColorKeys; ++i) {
        // Colour and alpha keys share one array but are otherwise unrelated, each with its own
        // times. This loop sets alpha to 0, so it must run before the alpha loop or it would wipe
        // those values. With two colour keys and three alpha keys, keys[2] gets only its alpha
        // from the record.
        gradient.keys[i] = Color4B(data.colorKeys[i].color, 0);
        gradient.colorTimes[i] = data.colorKeys[i].time;
    }
    for (size_t i = 0; i < gradient.m_NumAlphaKeys; ++i) {
        gradient.keys[i].a = uint8_t(data.alphaKeys[i].alpha);
        gradient.alphaTimes[i] = data.alphaKeys[i].time;
    }
    return gradient;
}

GradientNEWData TransferGradientNEWToData(const GradientNEW& gradient) {
    GradientNEWData data;
    for (size_t i = 0; i < gradient.m_NumColorKeys; ++i)
        data.colorKeys.push_back(
            {gradient.colorTimes[i], {gradient.keys[i].r, gradient.keys[i].g, gradient.keys[i].b}});
    for (size_t i = 0; i < gradient.m_NumAlphaKeys; ++i)
        data.alphaKeys.push_back({gradient.alphaTimes[i], gradient.keys[i].a});
    return data;
}

MinMaxGradient TransferMinMaxGradientFromData(const MinMaxGradientData& data) {
    // The gradients go maximum first, the colours minimum first.
    return {TransferGradientNEWFromData(data.maxGradient), TransferGradientNEWFromData(data.minGradient), data.minColor,
            data.maxColor, int16_t(data.minMaxState)};
}

MinMaxGradientData TransferMinMaxGradientToData(const MinMaxGradient& gradient) {
    return {TransferGradientNEWToData(gradient.maxGradient), TransferGradientNEWToData(gradient.minGradient),
            gradient.minColor, gradient.maxColor, gradient.minMaxState};
}

void TransferEmissionFromData(ParticleSystemEmissionData& emission, const EmissionData& data) {
    emission.m_BurstCount = uint8_t(CountThatFits(data.bursts.size(), emission.MostBursts, "bursts"));
    for (size_t i = 0; i < emission.m_BurstCount; ++i) {
        emission.burstTimes[i] = data.bursts[i].time;
        emission.burstCounts[i] = data.bursts[i].count;
    }
}

EmissionData TransferEmissionToData(const ParticleSystemEmissionData& emission) {
    EmissionData data;
    for (size_t i = 0; i < emission.m_BurstCount; ++i)
        data.bursts.push_back({emission.burstTimes[i], emission.burstCounts[i]});
    return data;
}

}  // namespace PXS
