#pragma once

#include <string>

#include "engine/pictures/SpriteFrame.h"
#include "particles/noise/CurlNoise.h"

namespace json {
class Value;
}

namespace vornutils {

class KVTParticleSystem;

/// Also the bits of "moduleFlag" in an effect file.
enum class ParticleSystemModuleFlag { TextureSheetAnimation = 2, Noise = 8 };

/// Something that an effect may have besides. Its system owns it.
class ParticleSystemModule {
public:
    explicit ParticleSystemModule(ParticleSystemModuleFlag flag) : flag(flag) {}
    virtual ~ParticleSystemModule() = default;

    virtual void init() {}
    virtual void onEnable(bool on) {}
    virtual void update() {}

    KVTParticleSystem* owner = nullptr;
    bool enabled = false;
    const ParticleSystemModuleFlag flag;
};

/// Cuts a picture into the frames that particles run through. A cell is drawn at its share of the particle's size.
class TextureSheetAnimationModule : public ParticleSystemModule {
public:
    TextureSheetAnimationModule() : ParticleSystemModule(ParticleSystemModuleFlag::TextureSheetAnimation) {}
    void read(const json::Value& file);

    /// Hands the frames to an owner that draws.
    void onEnable(bool on) override;
    /// The cell `index` after the start frame. Null without a picture.
    engine::SpriteFrame* generateSpriteFrame(int index);

    int tileX = 1, tileY = 1;
    int startFrame = 0, frameCount = 0, sheetCycles = 0;
    int flipTileY = 0;  ///< At 1 rows count from the top, else from the bottom.
    bool useRandomStartFrame = false;
    engine::Size cellSize;  ///< The texture's size by the tiles, once frames were made.
    engine::WeakPtr<engine::Texture> texture;
    std::string frameName;  ///< The frame that is cut; empty for the whole texture.
};

/// Lets particles that gravity moves drift in swirls.
class NoiseModule : public ParticleSystemModule {
public:
    NoiseModule() : ParticleSystemModule(ParticleSystemModuleFlag::Noise) {}
    void read(const json::Value& file);

    CurlNoise::CurlSettings getCurlSettings() const { return {true, frequency, octaves, lacunarity, persistence}; }

    float frequency = 1;
    int octaves = 2;
    float lacunarity = 2, persistence = 0.5f;
    float strength = 1;  ///< Multiplies the drift, which counts for each step and not for each second.
};

}  // namespace vornutils
