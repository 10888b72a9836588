/*
 * Translates the parsed JSON of an effect into the engine's `ParticleParameters` and the extra
 * `EffectSettings`. Reading goes in two steps: `readLook` needs nothing but the file, while
 * `readEmitter` relies on the particle total being set. The helpers look numbers up by key through
 * `Keys`, which joins a value and its variance into one pair. The emitter mode, read early,
 * decides whether the keys for gravity or those for circling are read, so the settings of the
 * other mode keep what they had.
 */
#include "particles/json/EffectSettings.h"

#include "json/Value.h"

namespace vornutils {

using engine::ParticleParameters;

namespace {

/// The numbers of an effect file.
struct Keys {
    // Only a reference, so a `Keys` must not outlive the value that it reads from.
    const json::Value& file;

    float number(std::string_view key) const { return float(file[key].asNumber()); }
    engine::Vec2 pair(std::string_view x, std::string_view y) const { return {number(x), number(y)}; }
    /// "speed" with "speedVariance".
    engine::Vec2 varied(const std::string& key) const { return pair(key, key + "Variance"); }
    /// "startColor" as the four numbers "startColorRed" to "startColorAlpha".
    engine::Color4F color(const std::string& key) const {
        return {number(key + "Red"), number(key + "Green"), number(key + "Blue"), number(key + "Alpha")};
    }
};

void readParameters(const Keys& keys, ParticleParameters& p) {
    const int type = keys.file["positionType"].asInt();
    // Only 1 and 2 are cast to the enum. Any other number, also the 0 of a missing key, becomes
    // `Free`, so no value outside the enum gets in.
    p.positionType = type == 1 || type == 2 ? ParticleParameters::PositionType(type) : ParticleParameters::Free;
    // A missing key reads as 0 and so means gravity.
    p.mode = keys.file["emitterMode"].asInt() == 0 ? ParticleParameters::Gravity : ParticleParameters::Radius;
    p.angle = keys.varied("angle");
    p.duration = keys.number("duration");
    p.startColor = keys.color("startColor");
    p.startColorVariance = keys.color("startColorVariance");
    p.endColor = keys.color("finishColor");
    p.endColorVariance = keys.color("finishColorVariance");
    p.positionVariance = keys.pair("sourcePositionVariancex", "sourcePositionVariancey");
    p.startSpin = keys.varied("rotationStart");
    p.endSpin = keys.varied("rotationEnd");
    p.life = keys.varied("particleLifespan");
    // Needs the total and the life read just above. 100 particles that live 2 seconds give 42.5
    // births a second, so about 85 are alive at once and the store keeps some room for longer
    // lives.
    p.emissionRate = p.total > 0 ? float(float(p.total) / p.life.x * 0.85) : 0;
    p.rotationIsDirection = keys.file["rotationIsDir"].asBool();
}

void readSizes(const Keys& keys, EffectSettings& s) {
    s.startWidth = keys.varied("startParticleSizeWidth");
    s.finishWidth = keys.varied("finishParticleSizeWidth");
    s.startHeight = keys.varied("startParticleSizeHeight");
    s.finishHeight = keys.varied("finishParticleSizeHeight");
    s.lockAspectRatio = keys.file["lockAspectRatio"].asBool();
    // Height over width: a start of 20 by 10 gives 0.5. A width of 0 can't be divided by and
    // counts as square. Without the lock the ratio is left alone.
    if (s.lockAspectRatio) s.aspectRatio = s.startWidth.x == 0 ? 1 : s.startHeight.x / s.startWidth.x;
}

// These keys end in "Var" and not "Variance", so `varied` would not find them.
void readCircling(const Keys& keys, ParticleParameters& p) {
    p.startRadius = keys.pair("startRadius", "startRadiusVar");
    p.endRadius = keys.pair("endRadius", "endRadiusVar");
    p.rotatePerSecond = keys.pair("rotatePerSecond", "rotatePerSecondVar");
}

void readFalling(const Keys& keys, ParticleParameters& p, EffectSettings& s) {
    // The two components of a vector, not a value with its variance; `maxWind` below is the same.
    p.gravity = keys.pair("gravityx", "gravityy");
    p.speed = keys.varied("speed");
    p.radialAccel = keys.pair("radialAcceleration", "radialAccelVariance");
    p.tangentialAccel = keys.pair("tangentialAcceleration", "tangentialAccelVariance");
    s.speedXOffset = PercentTable::offsets(keys.file["speedXOffset"]);
    s.speedYOffset = PercentTable::offsets(keys.file["speedYOffset"]);
    s.speedZOffset = PercentTable::offsets(keys.file["speedZOffset"]);
    // Keys are matched letter by letter, so this one must stay spelled as it is, or it would read
    // as 0.
    s.maxSpeedZ = keys.number("maxSpeendZOffset");
    s.maxWind = keys.pair("maxWindX", "maxWindY");
    s.windOffset = PercentTable::offsets(keys.file["windOffset"]);
    const float cycle = keys.number("windCycle");
    // Percent of a cycle in a second: a cycle of 4 seconds gives 25. A missing or zero cycle
    // counts as one second, which gives 100.
    s.windRate = 100 / (cycle == 0 ? 1 : cycle);
}

}  // namespace

void EffectSettings::readLook(const json::Value& file) {
    mainTexture = file["mainTexture"].asText();
    alphaTexture = file["alphaTexture"].asText();
    colorPower = float(file["colorPower"].asNumber());
    shaderType = file["shaderType"].asInt();
}

void EffectSettings::readEmitter(const json::Value& file, ParticleParameters& parameters) {
    const Keys keys{file};
    // Has to come first, because it sets the mode that the branch at the end asks for.
    readParameters(keys, parameters);
    readSizes(keys, *this);
    angleEvenDist = file["angleEvenDist"].asBool();
    explosivenessRatio = keys.number("explosiveness_ratio");
    positionVarianceZ = keys.number("sourcePositionVariancez");
    // A missing key gives 0 here, which replaces the default of -1.
    frameRate = float(file["frameRate"].asInt());
    widthLaw = PercentTable::law(file["sizeWidthChangeLaw"]);
    heightLaw = PercentTable::law(file["sizeHeightChangeLaw"]);
    spinLaw = PercentTable::law(file["spinChangeLaw"]);
    alphaLaw = PercentTable::law(file["colorAChangeLaw"]);
    if (parameters.mode == ParticleParameters::Gravity)
        readFalling(keys, parameters, *this);
    else
        readCircling(keys, parameters);
}

}  // namespace vornutils
