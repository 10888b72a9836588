#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "drovik/loaders/PropertyTable.h"
#include "drovik/reader/NodeLoaderListener.h"
#include "drovik/reader/PropertyValues.h"
#include "drovik/reader/VORNMemberVariableAssigner.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/values/Containers.h"
#include "engine/values/Value.h"
#include "scene_format/LocalizationRecords.h"
#include "scene_format/NodeInterfaces.h"
#include "scene_format/ParticleRecords.h"
#include "scene_format/VornBakeNodeFrame.h"
#include "scene_format/VornFile.pb.h"
#include "text/TakesText.h"

namespace drovik {

class VORNReader;

/// Where a property goes.
struct PropertyPlace {
    engine::Node* node;
    engine::Node* parent;  ///< Null for a scene's root.
    std::string_view name;
    VORNReader* reader;
    const std::string& quiverName;  ///< What scripts call the node.
    const std::string& quiverKey;
};

/// Makes the nodes of one class of a scene file and gives them their properties. One loader serves all nodes of its
/// class; it is asked for one node after the other.
///
/// A subclass overrides `createNode` and names its properties in a table. What no table knows becomes a custom property
/// when it is a plain number, switch or text, and else a line in the log. To do more with a kind of value, a subclass
/// overrides its handler.
class NodeLoader : public engine::Ref {
public:
    using CustomProperties = std::unordered_map<std::string, engine::Value>;

    /// A new node, autoreleased. Null leaves the node out of the scene.
    virtual engine::Node* createNode(engine::Node* parent, VORNReader* reader);

    /// What `createNode` answers, with no custom properties yet.
    engine::Node* loadNode(engine::Node* parent, VORNReader* reader);

    /// Gives a new node all that its message says. False when something in it can't be read.
    bool parseProperties(engine::Node* node, engine::Node* parent, VORNReader* reader, const DrovikInfo::Node& message,
                         const std::string& quiverName, const std::string& quiverKey);

    /// Converts one property and hands it to its handler, unless `apply` is off. False for an unknown type.
    bool handleProperties(const PropertyPlace& place, int type, const DrovikInfo::Value& value, bool apply);

    /// The name of a video's file, from the scene's table of texts. For subclasses: no type of a scene file leads here.
    virtual std::string parsePropTypeVideoFile(const PropertyPlace& place, const DrovikInfo::Value& value) const;

    /// What the class of the last node didn't know.
    const CustomProperties& getCustomProperties() const { return _customProperties; }

    /// The properties of this loader's class.
    virtual const PropertyTable& getProperties() const;

    /// What nodes of this class may implement, for the reader to ask.
    struct {
        SteadyCast<TakesText> text;
        SteadyCast<IEditorNodeLoadListener> editorListener;
        SteadyCast<VORNMemberVariableAssigner> assigner;
        SteadyCast<NodeLoaderListener> listener;
    } as;

    // ---- Handlers, one for each kind of value

    virtual void onHandlePropTypePosition(const PropertyPlace& place, engine::Vec2 position);
    virtual void onHandlePropTypePoint(const PropertyPlace& place, engine::Vec2 point);
    virtual void onHandlePropTypePointLock(const PropertyPlace& place, engine::Vec2 point);
    virtual void onHandlePropTypeSize(const PropertyPlace& place, engine::Size size);
    virtual void onHandlePropTypeScaleLock(const PropertyPlace& place, FloatPair scale);
    virtual void onHandlePropTypeFloat(const PropertyPlace& place, float number);
    virtual void onHandlePropTypeDegrees(const PropertyPlace& place, float degrees);
    virtual void onHandlePropTypeFloatScale(const PropertyPlace& place, float number);
    virtual void onHandlePropTypeInteger(const PropertyPlace& place, int number);
    virtual void onHandlePropTypeIntegerLabeled(const PropertyPlace& place, int number);
    virtual void onHandlePropTypeFloatVar(const PropertyPlace& place, FloatPair valueAndVariance);
    virtual void onHandlePropTypeFloatXY(const PropertyPlace& place, FloatPair pair);
    virtual void onHandlePropTypeFloatXYZ(const PropertyPlace& place, engine::Vec3 triple);
    virtual void onHandlePropTypeCheck(const PropertyPlace& place, bool on);
    virtual void onHandlePropTypeSeparatorCheck(const PropertyPlace& place, bool on);
    virtual void onHandlePropTypePercent(const PropertyPlace& place, int percent);
    virtual void onHandlePropTypeToggleGroup(const PropertyPlace& place, int group);
    virtual void onHandlePropTypeByte(const PropertyPlace& place, uint8_t byte);
    virtual void onHandlePropTypeColor3(const PropertyPlace& place, engine::Color3B color);
    virtual void onHandlePropTypeColor4(const PropertyPlace& place, engine::Color4B color);
    virtual void onHandlePropTypeColor4FVar(const PropertyPlace& place, const ColorWithVariance& colors);
    virtual void onHandlePropTypeFlip(const PropertyPlace& place, FlipXY flip);
    virtual void onHandlePropTypeBlendFunc(const PropertyPlace& place, engine::BlendFunc blend);

    virtual void onHandlePropTypeString(const PropertyPlace& place, const std::string& text);
    virtual void onHandlePropTypeText(const PropertyPlace& place, const std::string& text);
    virtual void onHandlePropTypeFntFile(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypeFontTTF(const PropertyPlace& place, const std::string& font);
    virtual void onHandlePropTypeSpineSkel(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypeSpineAtlas(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypeSpineSkin(const PropertyPlace& place, const std::string& skin);
    virtual void onHandlePropTypePbVertsFile(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypeMaterialFile(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypeBakeDataFile(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypePolygonFile(const PropertyPlace& place, const std::string& file);
    virtual void onHandlePropTypeVideoFile(const PropertyPlace& place, const std::string& file);

    virtual void onHandlePropTypeSpriteFrame(const PropertyPlace& place, engine::SpriteFrame* frame);  ///< Or null.
    virtual void onHandlePropTypeTexture(const PropertyPlace& place, engine::Texture* texture);        ///< Or null.
    /// For subclasses: no type of a scene file leads here.
    virtual void onHandlePropTypeAnimation(const PropertyPlace& place, engine::Ref*) { onUnexpectedProperty(place); }
    virtual void onHandlePropTypeFrameSet(const PropertyPlace& place, const std::vector<FramePath>& frames);
    virtual void onHandlePropTypePolygonVerts(const PropertyPlace& place, const std::vector<engine::Vec2>& points);
    virtual void onHandlePropTypeMaterialBall(const PropertyPlace& place, const MaterialBall& material);
    virtual void onHandlePropTypeSkelFrame(const PropertyPlace& place, const SkelFrameData& pose);
    virtual void onHandlePropTypeBakeAnimation(const PropertyPlace& place, const VornBakeNodeFrame& pose);
    virtual void onHandlePropTypeVideoConfig(const PropertyPlace& place, const VideoConfigData& config);
    virtual void onHandlePropTypeWise(const PropertyPlace& place, const WiseEventData& event);

    /// The root of an inner scene, or null.
    virtual void onHandlePropTypeVORNFile(const PropertyPlace& place, engine::Node* root);
    virtual void onHandlePropTypeTableviewVornFile(const PropertyPlace& place,
                                                   const engine::Vector<engine::Node>& roots);

    /// The handler or the name is empty when there is no callback.
    virtual void onHandlePropTypeBlock(const PropertyPlace& place, const BlockData& callback);
    virtual void onHandlePropTypeBlockControl(const PropertyPlace& place, const BlockControlData& callback);
    virtual void onHandlePropTypeCallbacks(const PropertyPlace& place, const CallbacksData& callback);

    virtual void onHandlePropTypeLocalization(const PropertyPlace& place, const LocalizationModel& model);
    virtual void onHandlePropTypeLocalizationV2(const PropertyPlace& place, const LocalizationModelV2& model);
    virtual void onHandlePropTypeSpriteFrameI18n(const PropertyPlace& place, const engine::Value::Map& frames);
    virtual void onHandlePropTypeFontI18n(const PropertyPlace& place, const LocalizationFonts& fonts);
    virtual void onHandlePropTypeFontOptConfig(const PropertyPlace& place, const FontOptConfig& config);
    virtual void onHandlePropTypeLabelConfig(const PropertyPlace& place, const std::vector<STLabelConfig>& layers);
    virtual void onHandlePropTypeMinMaxGradientData(const PropertyPlace& place, const PXS::MinMaxGradientData& data);
    virtual void onHandlePropTypeMinMaxCurveData(const PropertyPlace& place, const PXS::MinMaxCurveData& data);
    virtual void onHandlePropTypeEmissionData(const PropertyPlace& place, const PXS::EmissionData& data);

protected:
    void keepCustomProperty(const PropertyPlace& place, engine::Value value);
    /// A property that neither a table nor the custom properties take.
    virtual void onUnexpectedProperty(const PropertyPlace& place) const;
    /// A picture that the scene names isn't there. Its handler is called all the same.
    virtual void onMissingPicture(const std::string& name) const {}

private:
    /// True when a table knew the property.
    template <class Value>
    bool set(VORNNodeProperty::PropertyType type, const PropertyPlace& place, const Value& value) const;
    template <class Value>
    void setOrLog(VORNNodeProperty::PropertyType type, const PropertyPlace& place, const Value& value) const;

    void keepBaseValue(const PropertyPlace& place, int type, const DrovikInfo::Value& value) const;
    bool handleExtraProperty(PropertyPlace place, const DrovikInfo::Property& property);
    engine::RefPtr<engine::Node> readInnerScene(const PropertyPlace& place, const DrovikInfo::Value& value);

    CustomProperties _customProperties;
};

}  // namespace drovik
