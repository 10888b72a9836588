#pragma once

#include <string>

#include "engine/particles/ParticleParameters.h"
#include "particles/json/PercentTable.h"

namespace vornutils {

/// What an effect file says beyond the parameters of every emitter. Of each pair, x is the value and y how far it
/// varies to both sides.
struct EffectSettings {
    enum ShaderType { Plain = 0, AlphaMasked = 1, DistortAdditive = 2, NormalMapped = 3 };

    /// What particles are drawn with. A missing key reads as 0, false or empty.
    void readLook(const json::Value& file);
    /// All the rest. `parameters.total` is set already.
    void readEmitter(const json::Value& file, engine::ParticleParameters& parameters);

    std::string mainTexture;  ///< A picture file or a frame.
    std::string alphaTexture;
    float colorPower = 1;
    int shaderType = Plain;

    float explosivenessRatio = 0;  ///< Above 0, this share of the total comes at the start and none later.
    bool angleEvenDist = false;    ///< Particles fan out over the angle's variance by their slot.
    float frameRate = -1;          ///< In a second; at -1 the frames run once in a life.

    engine::Vec2 startWidth, startHeight;
    engine::Vec2 finishWidth, finishHeight;  ///< At a value of -1, the start changes by the variance alone.
    bool lockAspectRatio = false;            ///< The height is the width times `aspectRatio`.
    float aspectRatio = 0;
    PercentTable widthLaw = PercentTable::linearLaw(), heightLaw = widthLaw, spinLaw = widthLaw, alphaLaw = widthLaw;

    float positionVarianceZ = 0;

    // When gravity moves them
    PercentTable speedXOffset, speedYOffset, speedZOffset;  ///< By the percent of life.
    float maxSpeedZ = 0;
    engine::Vec2 maxWind;     ///< A direction, no pair.
    PercentTable windOffset;  ///< Its strength by the percent of a cycle.
    float windRate = 0;       ///< Percent of a cycle in a second.
};

}  // namespace vornutils
