#pragma once

#include <string>
#include <vector>

#include "drovik/actions/InstantWith.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/Control.h"
#include "scene_format/VornBakeNodeFrame.h"
#include "text/LabelPlus.h"

/// What keyframes do to nodes, where the engine has no action for it. Nodes of another kind are left alone.
namespace drovik {

// ---- Steps

class VORNSetSpriteFrame : public InstantWith<VORNSetSpriteFrame, engine::RefPtr<engine::SpriteFrame>> {
public:
    bool initWithSpriteFrame(engine::SpriteFrame* frame) { return initWith(frame); }
    void update(float t) override;
};

/// Plays a timeline of the scene that the node heads; -1 and -2 stand for the one that starts with it.
class VORNAnimation : public InstantWith<VORNAnimation, int> {
public:
    bool initWithAnimationId(int id) { return initWith(id); }
    void update(float t) override;
};

/// Shows a text, or the text of a key, on a label of any kind.
class VORNLabelString : public InstantWith<VORNLabelString, std::string> {
public:
    static VORNLabelString* actionWithText(std::string text) { return create(std::move(text)); }
    bool initWithText(std::string text) { return initWith(std::move(text)); }
    void update(float t) override;
};

class VornBakeAnimationInstantAction : public InstantWith<VornBakeAnimationInstantAction, VornBakeNodeFrame> {
public:
    bool init(VornBakeNodeFrame frame) { return initWith(std::move(frame)); }
    void update(float t) override;
};

struct MediaFile {
    std::string fileName;
    bool keepAspectRatio = false, loop = false;
};

/// Loads a video and plays it.
class MediaActionInstant : public InstantWith<MediaActionInstant, MediaFile> {
public:
    static MediaActionInstant* create(std::string fileName, bool keepAspectRatio, bool loop) {
        return InstantWith::create({std::move(fileName), keepAspectRatio, loop});
    }
    void update(float t) override;
};

/// Turns something of a node on or off.
template <class Target, void (Target::*Set)(bool), bool On>
class Switch : public engine::InstantAction {
public:
    static Switch* create() { return engine::create<Switch>(&Switch::initWithDuration, 0.f); }
    engine::Action* clone() const override { return create(); }
    engine::Action* reverse() const override { return Switch<Target, Set, !On>::create(); }
    void update(float) override {
        if (auto* target = dynamic_cast<Target*>(getTarget())) (target->*Set)(On);
    }
};
using Enable = Switch<engine::Control, &engine::Control::setEnabled, true>;
using Disable = Switch<engine::Control, &engine::Control::setEnabled, false>;
using EnableMaterial = Switch<engine::Sprite, &engine::Sprite::setMaterialEnable, true>;
using DisableMaterial = Switch<engine::Sprite, &engine::Sprite::setMaterialEnable, false>;

// ---- Changes over time

struct RotationXOf : engine::RotationOf {
    static float get(const engine::Node& node) { return node.getRotationSkewX(); }
    static void set(engine::Node& node, float degrees) { node.setRotationSkewX(degrees); }
};
struct RotationYOf : engine::RotationOf {
    static float get(const engine::Node& node) { return node.getRotationSkewY(); }
    static void set(engine::Node& node, float degrees) { node.setRotationSkewY(degrees); }
};
using VORNRotateTo = engine::RotateTo;
using VORNRotateXTo = engine::ChangeTo<RotationXOf>;
using VORNRotateYTo = engine::ChangeTo<RotationYOf>;

/// Steps through the numbered pictures of a sprite.
class VORNFrameIndexTo : public engine::IntervalAction {
public:
    static VORNFrameIndexTo* create(float duration, int from, int to);
    bool initWithDuration(float duration, int from, int to);
    engine::Action* clone() const override { return create(getDuration(), _from, _to); }
    void update(float t) override;

private:
    int _from = 0, _to = 0;
};

/// Moves the corners of a clipping polygon. What `to` has more than `from` doesn't count; what it lacks stays.
class VORNPolygonVertsAction : public engine::IntervalAction {
public:
    static VORNPolygonVertsAction* create(float duration, std::vector<engine::Vec2> from, std::vector<engine::Vec2> to);
    bool initWithDuration(float duration, std::vector<engine::Vec2> from, std::vector<engine::Vec2> to);
    engine::Action* clone() const override { return create(getDuration(), _from, _to); }
    void update(float t) override;

private:
    std::vector<engine::Vec2> _from, _to;
    std::vector<engine::Vec2> _now;  ///< Kept for its memory.
};

/// Changes one layer of a label that has several, from what the layer shows at the start. Without such a layer nothing
/// happens.
template <class Property>
class LabelPlusAction : public engine::ChangeTo<Property> {
public:
    using Value = typename Property::Value;

    static LabelPlusAction* create(float duration, Value to, int layer) {
        auto* action = engine::create<LabelPlusAction>(&LabelPlusAction::initWithDuration, duration, to);
        action->_layer = layer;
        return action;
    }
    engine::Action* clone() const override { return create(this->getDuration(), this->_to, _layer); }
    void startWithTarget(engine::Node* target) override {
        engine::ChangeTo<Property>::startWithTarget(target);
        if (const engine::Node* layer = findLayer()) this->_from = Property::get(*layer);
    }
    void update(float t) override {
        if (engine::Node* layer = findLayer()) Property::set(*layer, Property::blend(this->_from, this->_to, t));
    }

private:
    engine::Node* findLayer() const {
        const auto* label = dynamic_cast<LabelPlus*>(this->getTarget());
        return label ? label->getLabel(size_t(_layer)) : nullptr;
    }

    int _layer = 0;
};
using LabelPlusOpacityAction = LabelPlusAction<engine::OpacityOf>;
using LabelPlusColorAction = LabelPlusAction<engine::ColorOf>;

/// Jumps to the end of the action inside as soon as it starts.
class VORNEaseInstant : public engine::EaseAction {
public:
    static VORNEaseInstant* create(engine::IntervalAction* inner);
    engine::Action* clone() const override { return create(getInnerAction()); }
    engine::Action* reverse() const override;
    void update(float t) override { getInnerAction()->update(t < 0 ? 0.f : 1.f); }
};

}  // namespace drovik
