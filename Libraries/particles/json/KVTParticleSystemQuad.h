#pragma once

#include <string>
#include <vector>

#include "engine/nodes/ExitCall.h"
#include "engine/values/Value.h"
#include "particles/json/ClightSprite.h"
#include "particles/json/KVTParticleSystem.h"

namespace vornutils {

/// An effect of a JSON file that is drawn: the class that game code makes.
///
///     auto* trail = KVTParticleSystemQuad::createWithJsonFile("trail.json");
///     if (trail) star->addChild(trail);
///
/// It has one texture, the first that it is given, and a table of frames in it. Without a frame nothing is drawn.
class KVTParticleSystemQuad : public KVTParticleSystem {
public:
    static constexpr int MostFrames = 100;

    /// With its picture. Null, with a line in the log, when the file is missing or no JSON.
    static KVTParticleSystemQuad* createWithJsonFile(const std::string& file);
    /// Has no picture yet, unless it cuts a sheet.
    static KVTParticleSystemQuad* createWithJsonString(const std::string& text);

    // As any particle system. A property list says nothing of width and height.
    static KVTParticleSystemQuad* create();
    static KVTParticleSystemQuad* create(const std::string& file);
    static KVTParticleSystemQuad* create(const engine::Value::Map& dictionary);
    static KVTParticleSystemQuad* createWithTotalParticles(int total);

    ~KVTParticleSystemQuad() override;
    bool initWithTotalParticles(int total) override;
    std::string getDescription() const override;

    // ---- Frames. Each of these adds one, as do `setTexture` and `updateTexCoords`; beyond the most they are dropped.

    /// The picture that the effect file names.
    void autoUpdateTexture();
    void addSpriteFrame(engine::SpriteFrame* frame) { setDisplayFrame(frame); }
    void addSpriteFrame(const std::string& name);
    void setTextureWithRect(engine::Texture* texture, const engine::Rect& rect, bool rotated, engine::Vec2 offset,
                            const engine::Size& originalSize) override;
    void initTexCoordsWithRect(const engine::Rect& rect, bool rotated, engine::Vec2 offset,
                               const engine::Size& originalSize) override;
    int getSpriteFrameCount() const override { return int(_frameTable.size()); }

    // ---- Shaders

    /// Takes the shader that the effect file names. When it is missing, the log says so and the one before stays.
    void UpdateGLProgramState();
    /// The mask, the bend or the normals, by the shader. Nothing for an effect that names no alpha texture.
    void SetAlphaTexture(engine::Texture* texture);
    /// Null unless the shader is the one with normals.
    ClightSprite* getLightSprite() const { return _lightSprite.get(); }

    // ---- Node

    /// Called when an effect that came from a JSON file leaves the stage, its particles dropped, with the file's name.
    using ExitCallback = engine::ExitCall<KVTParticleSystemQuad>::Callback;
    void setCbOnExit(ExitCallback callback) { _exitCall.set(std::move(callback)); }

    void onExit() override;
    void updateParticleQuads() override;
    void draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    /// Tells the shader of the light.
    void onPassUnifoAndBindTex();

    std::vector<engine::ParticleFrame> _frameTable;
    engine::RefPtr<ClightSprite> _lightSprite;
    engine::Vec4 _materialDiffuse{1}, _materialAmbient{0.5f, 0.5f, 0.5f, 1};
    engine::ExitCall<KVTParticleSystemQuad> _exitCall;
    std::string _jsonFileName;
};

}  // namespace vornutils
