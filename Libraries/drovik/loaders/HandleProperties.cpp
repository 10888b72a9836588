#include "base/Log.h"
#include "drovik/loaders/NodeLoader.h"
#include "drovik/reader/Conversions.h"
#include "drovik/reader/VORNReader.h"
#include "drovik/timeline/VORNNodePropertyHelper.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/EngineConfig.h"

namespace drovik {
namespace {

using namespace VORNNodeProperty;

/// What a timeline that doesn't drive a property puts back.
constexpr PropertyType WithBaseValue[] = {Position, ScaleLock, Degrees,   Check,  SpriteFrame,    Byte,
                                          Color3,   Text,      SkelFrame, Color4, SeparatorCheck, PolygonVerts};

FloatPair pairOf(const DrovikInfo::Vec2& pair) {
    return {pair.x(), pair.y()};
}

engine::Vec2 pointOf(const DrovikInfo::Vec2& point) {
    return {point.x(), point.y()};
}

}  // namespace

bool NodeLoader::handleProperties(const PropertyPlace& place, int type, const DrovikInfo::Value& value, bool apply) {
    using Loader = NodeLoader;
    VORNReader& reader = *place.reader;
    if (!reader.getAnimatedProperties().empty()) keepBaseValue(place, type, value);

    const auto give = [&](auto handler, auto&& converted) {
        if (apply) (this->*handler)(place, converted);
        return true;
    };
    const auto text = [&]() -> const std::string& { return reader.readCachedString(value.intvalue()); };
    const auto container = [&] { return reader.getAnimationManager()->getContainerSize(place.parent); };

    switch (type) {
        case Position:
            return give(&Loader::onHandlePropTypePosition, parsePropTypePosition(value.position(), container()));
        case Size:
            return give(&Loader::onHandlePropTypeSize, parsePropTypeSize(value.size(), container()));
        case Point:
            return give(&Loader::onHandlePropTypePoint, pointOf(value.vec2()));
        case PointLock:
            return give(&Loader::onHandlePropTypePointLock, pointOf(value.vec2()));
        case ScaleLock:
            return give(&Loader::onHandlePropTypeScaleLock, pairOf(value.vec2()));
        case FloatVar:
            return give(&Loader::onHandlePropTypeFloatVar, pairOf(value.vec2()));
        case FloatXY:
            return give(&Loader::onHandlePropTypeFloatXY, pairOf(value.vec2()));
        case FloatXYZ:
            return give(&Loader::onHandlePropTypeFloatXYZ,
                        engine::Vec3(value.vec3().x(), value.vec3().y(), value.vec3().z()));
        case Degrees:
            return give(&Loader::onHandlePropTypeDegrees, value.floatvalue());
        case Float:
            return give(&Loader::onHandlePropTypeFloat, value.floatvalue());
        case FloatScale:
            return give(&Loader::onHandlePropTypeFloatScale, value.floatvalue());
        case Integer:
        case Integer2:
            return give(&Loader::onHandlePropTypeInteger, value.intvalue());
        case IntegerLabeled:
            return give(&Loader::onHandlePropTypeIntegerLabeled, value.intvalue());
        case Byte:
            return give(&Loader::onHandlePropTypeByte, uint8_t(value.intvalue()));
        case Percent:
            return give(&Loader::onHandlePropTypePercent, value.percent().value());
        case ToggleGroup:
            return give(&Loader::onHandlePropTypeToggleGroup, value.togglegroup());
        case Check:
            return give(&Loader::onHandlePropTypeCheck, value.boolvalue());
        case SeparatorCheck:
            return give(&Loader::onHandlePropTypeSeparatorCheck, value.boolvalue());
        case Color3:
            return give(&Loader::onHandlePropTypeColor3, parsePropTypeColor3(value.color3()));
        case Color4:
            return give(&Loader::onHandlePropTypeColor4, parsePropTypeColor4(value.color4()));
        case Color4FVar:
            return give(&Loader::onHandlePropTypeColor4FVar, parsePropTypeColor4FVar(value.color4fvar()));
        case Flip:
            return give(&Loader::onHandlePropTypeFlip, FlipXY{value.flip().flipx(), value.flip().flipy()});
        case BlendFunc:
            return give(&Loader::onHandlePropTypeBlendFunc,
                        engine::BlendFunc{uint32_t(value.mode().src()), uint32_t(value.mode().dst())});

        case String:
            return give(&Loader::onHandlePropTypeString, text());
        case Text:
            return give(&Loader::onHandlePropTypeText, text());
        case FontTTF:
            return give(&Loader::onHandlePropTypeFontTTF, text());
        case FntFile:
            return give(&Loader::onHandlePropTypeFntFile, reader.getVORNRootPath() + text());
        case SpineSkel:
            return give(&Loader::onHandlePropTypeSpineSkel, text());
        case SpineAtlas:
            return give(&Loader::onHandlePropTypeSpineAtlas, text());
        case SpineSkin:
            return give(&Loader::onHandlePropTypeSpineSkin, value.stringvalue());
        case PbVertsFile:
            return give(&Loader::onHandlePropTypePbVertsFile, text());
        case MaterialFile:
            return give(&Loader::onHandlePropTypeMaterialFile, text());
        case BakeDataFile:
            return give(&Loader::onHandlePropTypeBakeDataFile, text());
        case PolygonFile:
            return give(&Loader::onHandlePropTypePolygonFile, text());

        case SpriteFrame: {
            engine::SpriteFrame* frame = parsePropTypeSpriteFrame(reader, value.spriteframe());
            const std::string& name = reader.readCachedString(value.spriteframe().framename());
            if (!name.empty() && (!frame || frame->getName() == EngineConfig::getDefaultEmptyPic()))
                onMissingPicture(name);
            return give(&Loader::onHandlePropTypeSpriteFrame, frame);
        }
        case Texture: {
            engine::SpriteFrame* frame = text().empty() ? nullptr : reader.getSpriteFrameByName(text(), "", true);
            if (frame) return give(&Loader::onHandlePropTypeSpriteFrame, frame);
            return give(&Loader::onHandlePropTypeTexture,
                        engine::TextureCache::get().addImage(reader.getVORNRootPath() + text()));
        }
        case FrameSet:
            return give(&Loader::onHandlePropTypeFrameSet, parsePropTypeFrameSet(reader, value.frameset()));
        case PolygonVerts:
            return give(&Loader::onHandlePropTypePolygonVerts, parsePropTypePolygonVerts(value.polygonverts()));
        case VORNNodeProperty::MaterialBall:
            return give(&Loader::onHandlePropTypeMaterialBall, parsePropTypeMaterialBall(value.materialball()));
        case SkelFrame:
            return give(&Loader::onHandlePropTypeSkelFrame,
                        SkelFrameData{reader.readCachedString(value.skelframe().animation()),
                                      value.skelframe().progress(), value.skelframe().loop()});
        case BakeAnimation:
            return give(&Loader::onHandlePropTypeBakeAnimation,
                        VornBakeNodeFrame{value.bakeanimation().animationname(), value.bakeanimation().time(),
                                          value.bakeanimation().loop()});
        case VideoConfig:
            return give(&Loader::onHandlePropTypeVideoConfig, parsePropTypeVideoConfig(reader, value.videoconfig()));
        case Wise:
            return give(&Loader::onHandlePropTypeWise, parsePropTypeWise(value.wise()));

        case VornFile:
            return give(&Loader::onHandlePropTypeVORNFile, readInnerScene(place, value).get());
        case TableviewVornFile: {
            engine::Vector<engine::Node> roots;
            for (int i = 0; i < 3; ++i) roots.push_back(readInnerScene(place, value));
            return give(&Loader::onHandlePropTypeTableviewVornFile, roots);
        }

        case Block:
            return give(&Loader::onHandlePropTypeBlock, parsePropTypeBlock(reader, value.block()));
        case BlockControl: {
            const BlockControlData callback = parsePropTypeBlockControl(reader, value.block_control());
            return !callback.handler || give(&Loader::onHandlePropTypeBlockControl, callback);
        }
        case Callbacks:
            return give(&Loader::onHandlePropTypeCallbacks, parsePropTypeCallbacks(reader, value.callbacks()));

        case Localization:
            return give(&Loader::onHandlePropTypeLocalization, parsePropTypeLocalization(value.localization()));
        case LocalizationV2:
            return give(&Loader::onHandlePropTypeLocalizationV2, parsePropTypeLocalizationV2(value.localizationv2()));
        case SpriteFrameI18n:
            return give(&Loader::onHandlePropTypeSpriteFrameI18n,
                        parsePropTypeSpriteFrameI18n(reader, value.spriteframei18n()));
        case FontI18n:
            return give(&Loader::onHandlePropTypeFontI18n, parsePropTypeFontI18n(reader, value.fonti18n()));
        case VORNNodeProperty::FontOptConfig:
            return give(&Loader::onHandlePropTypeFontOptConfig, parsePropTypeFontOptConfig(value.fontoptconfig()));
        case LabelConfig:
            return give(&Loader::onHandlePropTypeLabelConfig, parsePropTypeLabelConfig(reader, value.labelconfig()));

        case MinMaxGradientData:
            return give(&Loader::onHandlePropTypeMinMaxGradientData,
                        parsePropTypeMinMaxGradientData(value.minmaxgradientdata()));
        case MinMaxCurveData:
            return give(&Loader::onHandlePropTypeMinMaxCurveData,
                        parsePropTypeMinMaxCurveData(value.minmaxcurvedata()));
        case EmissionData:
            return give(&Loader::onHandlePropTypeEmissionData, parsePropTypeEmissionData(value.emissiondata()));

        case Ignored55:
        case Ignored56:
        case Ignored59:
            return true;
        default:
            base::log::error("scene", "文件【%s】quiverName【%s】无法解析的属性类型【%d】",
                             reader.getAnimationManager()->getVORNFileName().c_str(), place.quiverName.c_str(), type);
            return false;
    }
}

void NodeLoader::keepBaseValue(const PropertyPlace& place, int type, const DrovikInfo::Value& value) const {
    VORNReader& reader = *place.reader;
    const std::string name(place.name);
    if (!reader.getAnimatedProperties().count(name) || !std::ranges::count(WithBaseValue, type)) return;

    VORNAnimationManager& manager = *reader.getAnimationManager();
    engine::Value base;
    VORNNodePropertyHelper::assignProtobufToCCValue(reader, type, value, base, true);
    manager.setBaseValue(base, place.node, name);
    if (type != SpriteFrame) return;
    const engine::Value::List& picture = base.asList();
    const std::string sheet = picture[0].asString(), frame = picture[1].asString();
    if (frame.empty()) return;
    manager.setObject(reader.getSpriteFrameByName(frame, sheet, true), place.node, name);
    manager.addSpriteFrameForNode(place.node, name, frame, sheet);
}

/// The inner scene may have nodes of this class, so the custom properties of this node are set aside.
engine::RefPtr<engine::Node> NodeLoader::readInnerScene(const PropertyPlace& place, const DrovikInfo::Value& value) {
    VORNReader& reader = *place.reader;
    CustomProperties own = std::exchange(_customProperties, {});
    engine::RefPtr<engine::Node> root(
        reader.readSubScene(reader.readCachedString(value.intvalue()), place.parent, place.quiverKey));
    _customProperties = std::move(own);
    return root;
}

std::string NodeLoader::parsePropTypeVideoFile(const PropertyPlace& place, const DrovikInfo::Value& value) const {
    return place.reader->readCachedString(value.intvalue());
}

}  // namespace drovik
