#pragma once

#include "drovik/actions/ParticleActions.h"
#include "drovik/actions/PropertyActions.h"

/// What the timelines of scene-builder files do to frame indexes and particles: the same as those of all scenes.
namespace drovik {

using CCBFrameIndexTo = VORNFrameIndexTo;

using CCBParticlePosVarTo = VORNParticlePosVarTo;
using CCBGravityTo = VORNGravityTo;
using CCBParticleSpeedTo = VORNParticleSpeedTo;
using CCBParticleLifeTo = VORNParticleLifeTo;
using CCBParticleStartSizeTo = VORNParticleStartSizeTo;
using CCBParticleEndSizeTo = VORNParticleEndSizeTo;
using CCBParticleStartSpinTo = VORNParticleStartSpinTo;
using CCBParticleEndSpinTo = VORNParticleEndSpinTo;
using CCBParticleAngleTo = VORNParticleAngleTo;
using CCBParticleTangentialAccelTo = VORNParticleTangentialAccelTo;
using CCBParticleRadialAccelTo = VORNParticleRadialAccelTo;
using CCBParticleStartRadiusTo = VORNParticleStartRadiusTo;
using CCBParticleEndRadiusTo = VORNParticleEndRadiusTo;
using CCBParticleRotatePerSecondTo = VORNParticleRotatePerSecondTo;

}  // namespace drovik
