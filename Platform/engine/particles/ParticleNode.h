#pragma once

#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Textured.h"
#include "engine/nodes/Node.h"
#include "engine/particles/ParticleBatchNode.h"
#include "engine/particles/ParticleEmitter.h"
#include "engine/particles/ParticleFrame.h"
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
    /// Drops all particles, and resets position type, mode, blend and auto-removal. False when there is no memory for
    /// so many.
    virtual bool initWithTotalParticles(int total);

    /// A property list. One that can't be read gives a system without particles.
    bool initWithFile(std::string_view file);
    /// `folder` ends in "/" and is where the texture lies, unless its name says otherwise. False for an unknown emitter
    /// type and for a broken picture inside.
    bool initWithDictionary(const Value& dictionary, std::string_view folder = {});
    /// The file as it was named.
    const std::string& getFileName() const { return _fileName; }
    /// On, as at first, the source position of a property list moves the node; off, it moves where particles are born.
    void setSourcePositionCompatible(bool compatible) { _sourcePositionCompatible = compatible; }
    bool isSourcePositionCompatible() const { return _sourcePositionCompatible; }

    /// All that can be changed at any time.
    ParticleParameters& getParameters() { return _emitter.parameters; }
    const ParticleParameters& getParameters() const { return _emitter.parameters; }
    ParticleEmitter& getEmitter() { return _emitter; }
    const ParticleEmitter& getEmitter() const { return _emitter; }

    int getTotalParticles() const { return _emitter.parameters.total; }
    /// Starts anew. The emission rate follows, unless `switches.keepParticleEmissionRate` is on.
    virtual void setTotalParticles(int total);
    size_t getParticleCount() const { return _emitter.getCount(); }
    bool isFull() const { return _emitter.isFull(); }

    ParticleParameters::PositionType getPositionType() const { return getParameters().positionType; }
    void setPositionType(ParticleParameters::PositionType type) { getParameters().positionType = type; }
    /// Where the emitter stands in the space where its particles stay.
    Vec2 getOrigin() const;

    // ---- When gravity moves them

    Vec2 getGravity() const { return getParameters().gravity; }
    void setGravity(Vec2 gravity) { getParameters().gravity = gravity; }
    float getSpeed() const { return getParameters().speed.x; }
    void setSpeed(float speed) { getParameters().speed.x = speed; }
    float getSpeedVar() const { return getParameters().speed.y; }
    void setSpeedVar(float variance) { getParameters().speed.y = variance; }
    float getTangentialAccel() const { return getParameters().tangentialAccel.x; }
    void setTangentialAccel(float accel) { getParameters().tangentialAccel.x = accel; }
    float getTangentialAccelVar() const { return getParameters().tangentialAccel.y; }
    void setTangentialAccelVar(float variance) { getParameters().tangentialAccel.y = variance; }
    float getRadialAccel() const { return getParameters().radialAccel.x; }
    void setRadialAccel(float accel) { getParameters().radialAccel.x = accel; }
    float getRadialAccelVar() const { return getParameters().radialAccel.y; }
    void setRadialAccelVar(float variance) { getParameters().radialAccel.y = variance; }
    bool getRotationIsDir() const { return getParameters().rotationIsDirection; }
    void setRotationIsDir(bool follows) { getParameters().rotationIsDirection = follows; }

    // ---- When they circle

    float getStartRadius() const { return getParameters().startRadius.x; }
    void setStartRadius(float radius) { getParameters().startRadius.x = radius; }
    float getStartRadiusVar() const { return getParameters().startRadius.y; }
    void setStartRadiusVar(float variance) { getParameters().startRadius.y = variance; }
    float getEndRadius() const { return getParameters().endRadius.x; }
    void setEndRadius(float radius) { getParameters().endRadius.x = radius; }
    float getEndRadiusVar() const { return getParameters().endRadius.y; }
    void setEndRadiusVar(float variance) { getParameters().endRadius.y = variance; }
    float getRotatePerSecond() const { return getParameters().rotatePerSecond.x; }
    void setRotatePerSecond(float degrees) { getParameters().rotatePerSecond.x = degrees; }
    float getRotatePerSecondVar() const { return getParameters().rotatePerSecond.y; }
    void setRotatePerSecondVar(float variance) { getParameters().rotatePerSecond.y = variance; }

    // ---- Emission

    /// Emits from now on. Particles that live end at the next step.
    virtual void resetSystem() { _emitter.start(); }
    /// Particles that live finish their lives.
    void stopSystem() { _emitter.stop(); }
    void start() override { resetSystem(); }
    void stop() override { stopSystem(); }
    bool isActive() const { return _emitter.isActive(); }

    /// As many as there is room for. A count below 0 drops the last ones.
    virtual void addParticles(int count) { _emitter.add(count, getOrigin()); }
    void updateWithNoTime() { update(0); }

    /// The first step emits as many particles as there is room for.
    void setEmitFirstFrameEnabled(bool enabled);

    /// Takes the node off its parent when its last particle is gone.
    void setAutoRemoveOnFinish(bool remove) { _autoRemove = remove; }
    bool isAutoRemoveOnFinish() const { return _autoRemove; }

    // ---- Picture

    Texture* getTexture() const override { return _texture.get(); }
    void setTexture(Texture* texture) override;
    virtual void setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                    const Size& originalSize);
    void setDisplayFrame(SpriteFrame* frame);
    /// Shows this part of the texture that is there.
    virtual void initTexCoordsWithRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize);
    /// Shows all of it. Nothing without a texture.
    void updateTexCoords();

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

    // ---- Quads

    /// Makes a quad of each particle. It runs before each draw, when actions have moved the node.
    virtual void updateParticleQuads();
    std::span<const Quad> getQuads() const { return _quads; }
    /// Ends each step of a system that is seen and draws itself.
    virtual void postStep() {}

    /// The batch that draws this system, or null. A batch sets it for its children.
    ParticleBatchNode* getBatchNode() const { return _batch.get() == getParent() ? _batch.get() : nullptr; }
    /// Who leaves a batch without a texture of its own takes the batch's.
    virtual void setBatchNode(ParticleBatchNode* batch);
    /// Where this system's quads began in the batch's list when it was last drawn. Each particle follows by its slot.
    size_t getAtlasIndex() const { return _atlasIndex; }
    void setAtlasIndex(size_t index) { _atlasIndex = index; }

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

    /// Takes a texture and leaves the frame as it is.
    void takeTexture(Texture* texture);
    /// Room for so many quads, to be written by `updateParticleQuads`.
    std::span<Quad> allocMemory(size_t count);
    /// False when the node has removed itself with its last particle, and may be gone.
    bool ageParticles(float dt);
    void endStep();

private:
    void updateBlendFunc();
    /// The picture of a property list, by name or from inside it. False when the one inside is broken.
    bool takePicture(const std::string& name, const std::string& embedded);

    /// Colours and blend as they were before the opacity changed them.
    struct Saved {
        Color4F startColor, startColorVariance, endColor, endColorVariance;
        BlendFunc blend;
    };

    ParticleEmitter _emitter;
    RefPtr<Texture> _texture;
    ParticleFrame _frame;
    std::vector<Quad> _quads;
    WeakPtr<ParticleBatchNode> _batch;
    size_t _atlasIndex = 0;
    BlendFunc _blend;
    std::unique_ptr<Saved> _saved;
    std::string _fileName, _filePath;
    std::string _keyName;
    std::set<std::string> _keySheets;
    bool _keyFromFrame = false, _autoRemove = false, _opacityModifiesColor = false, _sourcePositionCompatible = true;
};

}  // namespace engine
