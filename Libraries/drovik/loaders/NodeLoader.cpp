#include "drovik/loaders/NodeLoader.h"

#include "base/Log.h"
#include "drovik/loaders/SharedProperties.h"
#include "drovik/reader/VORNFile.h"
#include "drovik/reader/VORNReader.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::Node;

const PropertyTable& NodeLoader::getProperties() const {
    static const PropertyTable table(
        nullptr, {
                     {Position, "position", [](Node& node, engine::Vec2 position) { node.setPosition(position); }},
                     {Point, "anchorPoint", &Node::setAnchorPoint},
                     {Size, "contentSize", [](Node& node, engine::Size size) { node.setContentSize(size); }},
                     {ScaleLock, "scale",
                      [](Node& node, FloatPair scale) {
                          node.setScaleX(scale[0]);
                          node.setScaleY(scale[1]);
                      }},
                     {FloatXY, "skew",
                      [](Node& node, FloatPair skew) {
                          node.setSkewX(skew[0]);
                          node.setSkewY(skew[1]);
                      }},
                     {Degrees, "rotation", &Node::setRotation},
                     {Degrees, "rotationX", &Node::setRotationSkewX},
                     {Degrees, "rotationY", &Node::setRotationSkewY},
                     {Integer, "tag", &Node::setTag},
                     {Check, "visible", &Node::setVisible},
                     {Check, "ignoreAnchorPointForPosition", &Node::setIgnoreAnchorPointForPosition},
                     {Check, "cascadeOpacityEnabled", &Node::setCascadeOpacityEnabled},
                     {Check, "cascadeColorEnabled", &Node::setCascadeColorEnabled},
                     {Byte, "opacity", &Node::setOpacity},
                     {Color3, "color", &Node::setColor},
                 });
    return table;
}

Node* NodeLoader::createNode(Node*, VORNReader*) {
    return Node::create();
}

Node* NodeLoader::loadNode(Node* parent, VORNReader* reader) {
    Node* node = createNode(parent, reader);
    _customProperties.clear();
    return node;
}

bool NodeLoader::parseProperties(Node* node, Node* parent, VORNReader* reader, const DrovikInfo::Node& message,
                                 const std::string& quiverName, const std::string& quiverKey) {
    for (const DrovikInfo::Property& property : message.properties()) {
        const PropertyPlace place{node,   parent,     reader->readCachedString(property.name()),
                                  reader, quiverName, quiverKey};
        if (!handleProperties(place, property.type(), property.value(), true)) return false;
    }
    for (const DrovikInfo::Property& property : message.extraproperties()) {
        const PropertyPlace place{node,   parent,     reader->readCachedString(property.name()),
                                  reader, quiverName, quiverKey};
        if (!handleExtraProperty(place, property)) return false;
    }
    return true;
}

/// A root shares these properties with the scenes around it. On the holder of an inner scene they go to the inner root,
/// as far as that shares them.
bool NodeLoader::handleExtraProperty(PropertyPlace place, const DrovikInfo::Property& property) {
    const auto* holder = dynamic_cast<VORNFile*>(place.node);
    if (holder && holder->getVORNFileNode()) {
        place.node = holder->getVORNFileNode();
        const auto* shared = place.node->getAttachment<SharedProperties>();
        return handleProperties(place, property.type(), property.value(), shared && shared->names.count(place.name));
    }
    if (!holder && place.node == place.reader->getAnimationManager()->getRootNode())
        place.node->needAttachment<SharedProperties>().names.emplace(place.name);
    return handleProperties(place, property.type(), property.value(), true);
}

void NodeLoader::keepCustomProperty(const PropertyPlace& place, engine::Value value) {
    _customProperties[std::string(place.name)] = std::move(value);
}

void NodeLoader::onUnexpectedProperty(const PropertyPlace& place) const {
    base::log::warning("scene", "Unexpected property: '%s'!", std::string(place.name).c_str());
}

// ---- Handlers

template <class Value>
bool NodeLoader::set(PropertyType type, const PropertyPlace& place, const Value& value) const {
    const PropertySetter* setter = getProperties().find(type, place.name);
    return setter && setter->apply(*place.node, value, *place.reader);
}

template <class Value>
void NodeLoader::setOrLog(PropertyType type, const PropertyPlace& place, const Value& value) const {
    if (!set(type, place, value)) onUnexpectedProperty(place);
}

void NodeLoader::onHandlePropTypeFloat(const PropertyPlace& place, float number) {
    if (!set(Float, place, number)) keepCustomProperty(place, number);
}

void NodeLoader::onHandlePropTypeInteger(const PropertyPlace& place, int number) {
    if (!set(Integer, place, number)) keepCustomProperty(place, number);
}

void NodeLoader::onHandlePropTypeCheck(const PropertyPlace& place, bool on) {
    if (!set(Check, place, on)) keepCustomProperty(place, on);
}

void NodeLoader::onHandlePropTypeString(const PropertyPlace& place, const std::string& text) {
    if (!set(String, place, text)) keepCustomProperty(place, text);
}

// clang-format off
#define HANDLER(Type, Value) void NodeLoader::onHandlePropType##Type(const PropertyPlace& place, Value value) { setOrLog(VORNNodeProperty::Type, place, value); }
HANDLER(Position, engine::Vec2)
HANDLER(Point, engine::Vec2)
HANDLER(PointLock, engine::Vec2)
HANDLER(Size, engine::Size)
HANDLER(ScaleLock, FloatPair)
HANDLER(Degrees, float)
HANDLER(FloatScale, float)
HANDLER(IntegerLabeled, int)
HANDLER(FloatVar, FloatPair)
HANDLER(FloatXY, FloatPair)
HANDLER(FloatXYZ, engine::Vec3)
HANDLER(SeparatorCheck, bool)
HANDLER(Percent, int)
HANDLER(ToggleGroup, int)
HANDLER(Byte, uint8_t)
HANDLER(Color3, engine::Color3B)
HANDLER(Color4, engine::Color4B)
HANDLER(Color4FVar, const ColorWithVariance&)
HANDLER(Flip, FlipXY)
HANDLER(BlendFunc, engine::BlendFunc)
HANDLER(Text, const std::string&)
HANDLER(FntFile, const std::string&)
HANDLER(FontTTF, const std::string&)
HANDLER(SpineSkel, const std::string&)
HANDLER(SpineAtlas, const std::string&)
HANDLER(SpineSkin, const std::string&)
HANDLER(PbVertsFile, const std::string&)
HANDLER(MaterialFile, const std::string&)
HANDLER(BakeDataFile, const std::string&)
HANDLER(PolygonFile, const std::string&)
HANDLER(VideoFile, const std::string&)
HANDLER(SpriteFrame, engine::SpriteFrame*)
HANDLER(Texture, engine::Texture*)
HANDLER(FrameSet, const std::vector<FramePath>&)
HANDLER(PolygonVerts, const std::vector<engine::Vec2>&)
HANDLER(MaterialBall, const drovik::MaterialBall&)
HANDLER(SkelFrame, const SkelFrameData&)
HANDLER(BakeAnimation, const VornBakeNodeFrame&)
HANDLER(VideoConfig, const VideoConfigData&)
HANDLER(Wise, const WiseEventData&)
HANDLER(TableviewVornFile, const engine::Vector<engine::Node>&)
HANDLER(Block, const BlockData&)
HANDLER(BlockControl, const BlockControlData&)
HANDLER(Callbacks, const CallbacksData&)
HANDLER(Localization, const LocalizationModel&)
HANDLER(LocalizationV2, const LocalizationModelV2&)
HANDLER(SpriteFrameI18n, const engine::Value::Map&)
HANDLER(FontI18n, const LocalizationFonts&)
HANDLER(FontOptConfig, const ::FontOptConfig&)
HANDLER(LabelConfig, const std::vector<STLabelConfig>&)
HANDLER(MinMaxGradientData, const PXS::MinMaxGradientData&)
HANDLER(MinMaxCurveData, const PXS::MinMaxCurveData&)
HANDLER(EmissionData, const PXS::EmissionData&)
#undef HANDLER
// clang-format on

void NodeLoader::onHandlePropTypeVORNFile(const PropertyPlace& place, Node* root) {
    setOrLog(VornFile, place, root);
}

}  // namespace drovik
