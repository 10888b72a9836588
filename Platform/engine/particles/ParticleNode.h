#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Textured.h"
#include "engine/nodes/Node.h"
#include "engine/particles/ParticleEmitter.h"
#include "engine/particles/ParticlePicture.h"
#include "engine/particles/Playable.h"
#include "engine/pictures/SpriteFrame.h"

namespace engine {

class Value;

/// What all particle systems have in common: a node that emits particles while it is on stage and shows them as one
/// list of quads.
class ParticleNode : public Node, public Textured, public Playable {
public:
    static constexpr int UsualTotal = 150;

    bool init() override;
    /// False when there is no memory for so many.
    virtual bool initWithTotalParticles(int total);

    /// A property list. One that can't be read gives a system without particles.
    bool initWithFile(std::string_view file);
    /// `folder` ends in "/" and is where the texture lies, unless its name says otherwise. False for an unknown emitter
    /// type and for a broken picture inside.
    bool initWithDictionary(const Value& dictionary, std::string_view folder = {});
    /// The file as it was named.
    const std::string& getFileName() const { return _fileName; }

    /// All that can be changed at any time.
    ParticleParameters& getParameters() { return _emitter.parameters; }
    const ParticleParameters& getParameters() const { return _emitter.parameters; }
    ParticleEmitter& getEmitter() { return _emitter; }
    const ParticleEmitter& getEmitter() const { return _emitter; }

    int getTotalParticles() const { return _emitter.parameters.total; }
    /// Starts anew. The emission rate follows, unless `switches.keepParticleEmissionRate` is on.
    virtual void setTotalParticles(int total);
    size_t getParticleCount() const { return _emitter.getCount(); }

    // ---- Emission

    void start() override { _emitter.start(); }
    /// Particles that live finish their lives.
    void stop() override { _emitter.stop(); }
    bool isActive() const { return _emitter.isActive(); }

    /// The first step emits as many particles as there is room for.
    void setEmitFirstFrameEnabled(bool enabled);

    /// Takes the node off its parent when its last particle is gone.
    void setAutoRemoveOnFinish(bool remove) { _autoRemove = remove; }
    bool isAutoRemoveOnFinish() const { return _autoRemove; }

    // ---- Picture

    Texture* getTexture() const override { return _picture.getTexture(); }
    void setTexture(Texture* texture) override;
    void setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize);
    void setDisplayFrame(SpriteFrame* frame);

    /// Where the texture came from, so that it can be found again in other sheets.
    void setParticlyKeyInfo(bool fromFrame, std::string_view name, const std::set<std::string>& sheets);
    /// Takes the frame of the same name from one of these sheets. Nothing without one, or for a texture of its own.
    void resetTextureByKeyInfo(const std::set<std::string>& sheets);

    BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(BlendFunc blend) override;
    bool isBlendAdditive() const { return _blend == BlendFunc::Additive; }
    void setBlendAdditive(bool additive);
    void setOpacityModifyRGB(bool modify) override { _opacityModifiesColor = modify; }
    bool isOpacityModifyRGB() const override { return _opacityModifiesColor; }

    // ---- Node

    /// Hiding stops the emission and showing starts it, when `switches.restartParticlesWhenShown` is on.
    void setVisible(bool visible) override;
    void setVisibleOnly(bool visible) { Node::setVisible(visible); }
    void updateDisplayedOpacity(uint8_t parentOpacity) override;
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

protected:
    /// Scales how many particles live at once.
    virtual float getCountFactor() const { return 1; }
    virtual bool isRestartedWhenShown() const;

private:
    /// Where the emitter stands in the space where its particles stay.
    Vec2 getOrigin() const;
    void updateBlendFunc();
    /// The picture of a property list, by name or from inside it. False when the one inside is broken.
    bool takePicture(const std::string& name, const std::string& embedded);
    void updateQuads();

    /// Colours and blend as they were before the opacity changed them.
    struct Saved {
        Color4F startColor, startColorVariance, endColor, endColorVariance;
        BlendFunc blend;
    };

    ParticleEmitter _emitter;
    ParticlePicture _picture;
    std::vector<Quad> _quads;
    BlendFunc _blend;
    std::unique_ptr<Saved> _saved;
    std::string _fileName, _filePath;
    std::string _keyName;
    std::set<std::string> _keySheets;
    bool _keyFromFrame = false, _autoRemove = false, _opacityModifiesColor = false;
};

}  // namespace engine
