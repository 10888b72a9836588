// The properties that timelines animate: how each gets a value, and how it goes from one to the next.
#include "base/Log.h"
#include "drovik/actions/BezierEqualPointsAction.h"
#include "drovik/actions/ParticleActions.h"
#include "drovik/actions/PropertyActions.h"
#include "drovik/actions/SkeletonActions.h"
#include "drovik/nodes/PolygonClippingNode.h"
#include "drovik/nodes/WDFrameActionSprite.h"
#include "drovik/reader/Geometry.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "drovik/timeline/VORNNodePropertyHelper.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/widgets/MediaPlayer.h"
#include "scene_format/NodeInterfaces.h"
#include "text/TakesText.h"

namespace drovik {
namespace {

using engine::IntervalAction, engine::Node, engine::Value, engine::Vec2;

/// The way from one keyframe to the next.
struct Segment {
    VORNAnimationManager& manager;
    const VORNKeyframe* start;  ///< Null for the beginning of the timeline.
    const VORNKeyframe& end;
    const std::string& name;
    Node* node;

    float seconds() const { return end.getTime() - (start ? start->getTime() : 0); }
    const Value& from() const { return start ? start->getValue() : Value::Null; }
    const Value& to() const { return end.getValue(); }
};

struct Setting {
    VORNAnimationManager& manager;
    const std::string& name;
    Node& node;
    const Value& value;
    engine::Ref* object;
};

// ---- Values

Vec2 pairOf(const Value& value) {
    return {value[size_t(0)].asFloat(), value[size_t(1)].asFloat()};
}

engine::Color3B colorOf(const Value& value) {
    return {value["r"].asByte(), value["g"].asByte(), value["b"].asByte()};
}

std::vector<Vec2> pointsOf(const Value& value) {
    std::vector<Vec2> points;
    for (const Value& point : value.asList()) points.push_back(pairOf(point));
    return points;
}

VornBakeNodeFrame bakeFrameOf(const Value& value) {
    return {value[size_t(0)].asString(), 0, value[size_t(2)].asBool()};
}

bool isGiven(const Value& value) {
    return !value.isNull();
}

template <size_t Entries>
bool isList(const Value& value) {
    return value.asList().size() >= Entries;
}

bool isListOfPairs(const Value& value) {
    return std::ranges::all_of(value.asList(), isList<2>);
}

// ---- Kinds of nodes

bool isAnyNode(const Node&) {
    return true;
}

template <class Kind>
bool isA(const Node& node) {
    return dynamic_cast<const Kind*>(&node) != nullptr;
}

/// The row has asked `isA` before.
template <class Kind>
Kind& as(Node& node) {
    return dynamic_cast<Kind&>(node);
}

// ---- Actions

/// At the end of the way.
IntervalAction* step(const Segment& segment, IntervalAction* change) {
    return engine::Sequence::create(engine::Delay::create(segment.seconds()), change);
}

IntervalAction* move(const Segment& segment) {
    const auto there = VORNNodePropertyHelper::findPosition(segment.manager, segment.node, segment.to());
    if (!there) return nullptr;
    std::vector<Vec2> way;
    if (segment.start)
        for (const Vec2 point : segment.start->getEqualPoints())
            way.push_back(
                *VORNNodePropertyHelper::findPosition(segment.manager, segment.node, Value::List{point.x, point.y}));
    if (!way.empty()) return BezierEqualPointsAction::create(segment.seconds(), std::move(way), false);
    return engine::MoveTo::create(segment.seconds(), *there);
}

void setPosition(const Setting& setting) {
    if (const auto place = VORNNodePropertyHelper::findPosition(setting.manager, &setting.node, setting.value))
        setting.node.setPosition(*place);
}

/// Shows the start of a timeline of the scene that the node heads.
void setAnimation(const Setting& setting) {
    VORNAnimationManager* player = VORNAnimationManager::fromNode(&setting.node);
    if (!player) return;
    const int id = setting.value.asInt();
    player->refreshStatusOnFirstFream(id == -1 || id == -2 ? player->getAutoPlaySequenceId() : id, 0);
}

/// "opacity_2" and "color_2" speak of the third layer of a label.
int layerOf(const std::string& name) {
    return name[name.find('_') + 1] - '0';
}

Node* findLayer(const Setting& setting) {
    return as<LabelPlus>(setting.node).getLabel(size_t(layerOf(setting.name)));
}

void setSkin(Node& node, const std::string& skin) {
    if (auto* skeleton = dynamic_cast<skeleton::SkeletonNode*>(&node)) skeleton->setSkin(skin);
}

void triggerEvent(Node& node, int event) {
    if (auto* listener = dynamic_cast<DrovikTimelineEventListener*>(&node)) listener->triggerDrovikTimelineEvent(event);
}

void setVideo(const Setting& setting) {
    auto& player = as<engine::MediaPlayer>(setting.node);
    player.setFileName(setting.value[size_t(0)].asString());
    player.setKeepAspectRatioEnabled(setting.value[size_t(1)].asBool());
    player.setLooping(setting.value[size_t(2)].asBool());
}

// ---- The table

struct AnimatedProperty {
    std::string_view name;
    bool (*takesNode)(const Node&);
    bool (*takesValue)(const Value&);
    IntervalAction* (*lead)(const Segment&);
    void (*set)(const Setting&);
};

template <class On, class Off>
IntervalAction* switchStep(const Segment& segment) {
    if (segment.to().asBool()) return step(segment, On::create());
    return step(segment, Off::create());
}

template <Vec2 engine::ParticleParameters::*Pair>
constexpr AnimatedProperty particles(std::string_view name) {
    return {
        name, isA<engine::ParticleNode>, isList<2>,
        [](const Segment& s) -> IntervalAction* { return ParticlePairTo<Pair>::create(s.seconds(), pairOf(s.to())); },
        [](const Setting& s) { ParticlePairOf<Pair>::set(s.node, pairOf(s.value)); }};
}

using engine::ParticleParameters;
using Action = IntervalAction*;

// clang-format off
constexpr AnimatedProperty Properties[] = {
    {"color", isAnyNode, isGiven,
     [](const Segment& s) -> Action { return engine::TintTo::create(s.seconds(), colorOf(s.to())); },
     [](const Setting& s) { s.node.setColor(colorOf(s.value)); }},
    {"opacity", isAnyNode, isGiven,
     [](const Segment& s) -> Action { return engine::FadeTo::create(s.seconds(), s.to().asByte()); },
     [](const Setting& s) { s.node.setOpacity(s.value.asByte()); }},
    {"visible", isAnyNode, isGiven, switchStep<engine::Show, engine::Hide>,
     [](const Setting& s) { s.node.setVisible(s.value.asBool()); }},
    {"rotation", isAnyNode, isGiven,
     [](const Segment& s) -> Action { return VORNRotateTo::create(s.seconds(), s.to().asFloat()); },
     [](const Setting& s) { s.node.setRotation(s.value.asFloat()); }},
    {"rotationX", isAnyNode, isGiven,
     [](const Segment& s) -> Action { return VORNRotateXTo::create(s.seconds(), s.to().asFloat()); },
     [](const Setting& s) { s.node.setRotationSkewX(s.value.asFloat()); }},
    {"rotationY", isAnyNode, isGiven,
     [](const Segment& s) -> Action { return VORNRotateYTo::create(s.seconds(), s.to().asFloat()); },
     [](const Setting& s) { s.node.setRotationSkewY(s.value.asFloat()); }},
    {"position", isAnyNode, isList<2>, move, setPosition},
    {"scale", isAnyNode, isList<2>,
     [](const Segment& s) -> Action { return engine::ChangeTo<engine::ScaleOf>::create(s.seconds(), pairOf(s.to())); },
     [](const Setting& s) { engine::ScaleOf::set(s.node, pairOf(s.value)); }},
    {"skew", isAnyNode, isList<2>,
     [](const Segment& s) -> Action { return engine::ChangeTo<engine::SkewOf>::create(s.seconds(), pairOf(s.to())); },
     [](const Setting& s) { engine::SkewOf::set(s.node, pairOf(s.value)); }},

    {"displayFrame", isA<engine::Sprite>, isGiven,
     [](const Segment& s) {
         return step(s, VORNSetSpriteFrame::create(dynamic_cast<engine::SpriteFrame*>(s.end.getObject())));
     },
     [](const Setting& s) { as<engine::Sprite>(s.node).setSpriteFrame(dynamic_cast<engine::SpriteFrame*>(s.object)); }},
    {"frameIndex", isA<WDFrameActionSprite>, isGiven,
     [](const Segment& s) -> Action {
         return VORNFrameIndexTo::create(s.seconds(), s.from().asByte(), s.to().asByte());
     },
     [](const Setting& s) { as<WDFrameActionSprite>(s.node).setFrameIndex(s.value.asByte()); }},
    {"useMaterial", isA<engine::Sprite>, isGiven, switchStep<EnableMaterial, DisableMaterial>,
     [](const Setting& s) { as<engine::Sprite>(s.node).setMaterialEnable(s.value.asBool()); }},
    {"enabled", isA<engine::Control>, isGiven, switchStep<Enable, Disable>,
     [](const Setting& s) { as<engine::Control>(s.node).setEnabled(s.value.asBool()); }},
    {"polygonVerts", isA<PolygonClippingNode>, isListOfPairs,
     [](const Segment& s) -> Action {
         return VORNPolygonVertsAction::create(s.seconds(), pointsOf(s.from()), pointsOf(s.to()));
     },
     [](const Setting& s) { as<PolygonClippingNode>(s.node).setPolygonVerts(pointsOf(s.value)); }},

    {"animation", isAnyNode, isGiven,
     [](const Segment& s) { return step(s, VORNAnimation::create(s.to().asInt())); }, setAnimation},
    // Set at once, a label shows the text that it has without timelines.
    {"string", isA<TakesText>, isGiven,
     [](const Segment& s) { return step(s, VORNLabelString::create(s.to().asString())); },
     [](const Setting& s) {
         as<TakesText>(s.node).setLocalizationString(s.manager.getBaseValue(&s.node, s.name).asString());
     }},
    {"opacity_", isA<LabelPlus>, isGiven,
     [](const Segment& s) -> Action {
         return LabelPlusOpacityAction::create(s.seconds(), s.to().asByte(), layerOf(s.name));
     },
     [](const Setting& s) {
         if (Node* layer = findLayer(s)) layer->setOpacity(s.value.asByte());
     }},
    {"color_", isA<LabelPlus>, isGiven,
     [](const Segment& s) -> Action {
         return LabelPlusColorAction::create(s.seconds(), colorOf(s.to()), layerOf(s.name));
     },
     [](const Setting& s) {
         if (Node* layer = findLayer(s)) layer->setColor(colorOf(s.value));
     }},
    {"drovikTimelineEvent", isAnyNode, isGiven,
     [](const Segment& s) {
         return step(s, engine::Call::create([event = s.to().asInt()](Node* node) { triggerEvent(*node, event); }));
     },
     [](const Setting& s) { triggerEvent(s.node, s.value.asInt()); }},
    // A file that any node may play starts no skeleton's animation.
    {"frame", isA<skeleton::SkeletonNode>, isGiven,
     [](const Segment& s) -> Action {
         if (!s.node) return nullptr;
         return step(s, SpineActionInstant::create({s.to()["animation"].asString(), 0, s.to()["loop"].asBool()}));
     },
     [](const Setting& s) {
         handleSkeletonAnimation(as<skeleton::SkeletonNode>(s.node), s.value["animation"].asString());
     }},
    {"skin", isAnyNode, isGiven,
     [](const Segment& s) {
         return step(s, engine::Call::create([skin = s.to().asString()](Node* node) { setSkin(*node, skin); }));
     },
     [](const Setting& s) { setSkin(s.node, s.value.asString()); }},
    {"bakeAnimation", isA<BakeAnimationPlayer>, isList<3>,
     [](const Segment& s) { return step(s, VornBakeAnimationInstantAction::create(bakeFrameOf(s.to()))); },
     [](const Setting& s) { as<BakeAnimationPlayer>(s.node).setBakeFrame(bakeFrameOf(s.value)); }},
    {"videoConfig", isA<engine::MediaPlayer>, isList<3>,
     [](const Segment& s) {
         return step(s, MediaActionInstant::create(s.to()[size_t(0)].asString(), s.to()[size_t(1)].asBool(),
                                                   s.to()[size_t(2)].asBool()));
     },
     setVideo},

    particles<&ParticleParameters::positionVariance>("posVar"),
    particles<&ParticleParameters::gravity>("gravity"),
    particles<&ParticleParameters::speed>("speed"),
    particles<&ParticleParameters::life>("life"),
    particles<&ParticleParameters::startSize>("startSize"),
    particles<&ParticleParameters::endSize>("endSize"),
    particles<&ParticleParameters::startSpin>("startSpin"),
    particles<&ParticleParameters::endSpin>("endSpin"),
    particles<&ParticleParameters::angle>("angle"),
    particles<&ParticleParameters::tangentialAccel>("tangentialAccel"),
    particles<&ParticleParameters::radialAccel>("radialAccel"),
    particles<&ParticleParameters::startRadius>("startRadius"),
    particles<&ParticleParameters::endRadius>("endRadius"),
    particles<&ParticleParameters::rotatePerSecond>("rotatePerSecond"),
};
// clang-format on

/// Null, with a line in the log, when the node or the value is of another kind.
const AnimatedProperty* find(const std::string& name, const Node* node, const Value& value, const char* unknown) {
    const std::string_view key = std::string_view(name).substr(0, name.find('_') + 1);  // "opacity_" of "opacity_2"
    const auto found =
        std::ranges::find(Properties, key.empty() ? std::string_view(name) : key, &AnimatedProperty::name);
    if (found == std::end(Properties)) {
        base::log::warning("scene", unknown, name.c_str());
        return nullptr;
    }
    const bool fits = (!node || found->takesNode(*node)) && found->takesValue(value);
    if (!fits)
        base::log::warning("scene", "A timeline can't change \"%s\" of the node \"%s\"", name.c_str(),
                           node ? node->getName().c_str() : "");
    return fits ? found : nullptr;
}

}  // namespace

IntervalAction* VORNNodePropertyHelper::getAction(VORNAnimationManager& manager, const VORNKeyframe* start,
                                                  const VORNKeyframe& end, const std::string& name, Node* node) {
    const AnimatedProperty* property =
        find(name, node, end.getValue(), "VORNReader: Failed to create animation for property: %s");
    return property ? property->lead({manager, start, end, name, node}) : nullptr;
}

void VORNNodePropertyHelper::setAnimatedProperty(VORNAnimationManager& manager, const std::string& name, Node* node,
                                                 const Value& value, engine::Ref* object) {
    if (!node) return;
    if (const AnimatedProperty* property = find(name, node, value, "unsupported property name is %s"))
        property->set({manager, name, *node, value, object});
}

std::optional<Vec2> VORNNodePropertyHelper::findPosition(const VORNAnimationManager& manager, Node* node,
                                                         const Value& position) {
    const Value& base = node ? manager.getBaseValue(node, "position") : Value::Null;
    if (base.asList().size() < 5) {
        base::log::warning("scene", "A timeline moves the node \"%s\", which has no position to return to",
                           node ? node->getName().c_str() : "");
        return std::nullopt;
    }
    return getAbsolutePosition(1, pairOf(position), PositionReferenceCorner(base[size_t(2)].asInt()),
                               PositionUnit(base[size_t(3)].asInt()), PositionUnit(base[size_t(4)].asInt()),
                               manager.getContainerSize(node->getParent()));
}

}  // namespace drovik
