#pragma once

#include "particles/curves/Gradient.h"
#include "particles/state/Emission.h"
#include "scene_format/ParticleRecords.h"

/// Between the records of scenes and what the simulation works with. What a table has no room for is dropped, with a
/// line in the log.
namespace PXS {

Keyframe TransferKeyframeFromData(const KeyframeData& data);
KeyframeData TransferKeyframeToData(const Keyframe& key);

AnimationCurve TransferAnimationCurveFromData(const AnimationCurveData& data);
AnimationCurveData TransferAnimationCurveToData(const AnimationCurve& curve);

MinMaxCurve TransferMinMaxCurveFromData(const MinMaxCurveData& data);
MinMaxCurveData TransferMinMaxCurveToData(const MinMaxCurve& curve);

GradientNEW TransferGradientNEWFromData(const GradientNEWData& data);
GradientNEWData TransferGradientNEWToData(const GradientNEW& gradient);

MinMaxGradient TransferMinMaxGradientFromData(const MinMaxGradientData& data);
MinMaxGradientData TransferMinMaxGradientToData(const MinMaxGradient& gradient);

/// Only the bursts.
void TransferEmissionFromData(ParticleSystemEmissionData& emission, const EmissionData& data);
EmissionData TransferEmissionToData(const ParticleSystemEmissionData& emission);

}  // namespace PXS
