#include "drovik/reader/Conversions.h"

#include "drovik/reader/Geometry.h"
#include "drovik/reader/Handlers.h"
#include "drovik/reader/VORNReader.h"
#include "engine/values/EngineConfig.h"

namespace drovik {

engine::Vec2 parsePropTypePosition(const DrovikInfo::Position& position, const engine::Size& container) {
    return getAbsolutePosition(1, {position.x(), position.y()}, PositionReferenceCorner(position.referencecorner()),
                               PositionUnit(position.xunit()), PositionUnit(position.yunit()), container);
}

engine::Size parsePropTypeSize(const DrovikInfo::Size& size, const engine::Size& container) {
    return getAbsoluteSize(1, {size.width(), size.height()}, SizeUnit(size.widthunit()), SizeUnit(size.heightunit()),
                           container);
}

engine::Color3B parsePropTypeColor3(const DrovikInfo::Color3& color) {
    return {uint8_t(color.r()), uint8_t(color.g()), uint8_t(color.b())};
}

engine::Color4B parsePropTypeColor4(const DrovikInfo::Color4& color) {
    return {uint8_t(color.r()), uint8_t(color.g()), uint8_t(color.b()), uint8_t(color.a())};
}

ColorWithVariance parsePropTypeColor4FVar(const DrovikInfo::Color4FVar& color) {
    return {engine::Color4F(color.r(), color.g(), color.b(), color.a()),
            engine::Color4F(color.rvar(), color.gvar(), color.bvar(), color.avar())};
}

std::vector<engine::Vec2> parsePropTypePolygonVerts(const DrovikInfo::PolygonVerts& polygon) {
    std::vector<engine::Vec2> points;
    for (const DrovikInfo::Vec2& point : polygon.verts()) points.emplace_back(point.x(), point.y());
    return points;
}

engine::SpriteFrame* parsePropTypeSpriteFrame(VORNReader& reader, const DrovikInfo::SpriteFrame& frame) {
    const std::string& name = reader.readCachedString(frame.framename());
    if (name.empty()) return nullptr;
    return reader.getSpriteFrameByName(name, reader.readCachedString(frame.spritesheet()), true);
}

std::vector<FramePath> parsePropTypeFrameSet(VORNReader& reader, const DrovikInfo::FrameSet& frames) {
    std::vector<FramePath> paths;
    for (const DrovikInfo::SpriteFrame& frame : frames.frames()) {
        const std::string& name = reader.readCachedString(frame.framename());
        const std::string& sheet = reader.readCachedString(frame.spritesheet());
        if (name.empty() || EngineConfig::getIgnoreCCBPath()) {
            paths.push_back({name, false});
        } else if (sheet.empty()) {
            paths.push_back({reader.getVORNRootPath() + name, false});
        } else {
            reader.loadSpriteSheet(reader.getVORNRootPath() + sheet);
            paths.push_back({name, true});
        }
    }
    return paths;
}

MaterialBall parsePropTypeMaterialBall(const DrovikInfo::MaterialBall& material) {
    return {material.materialballpath(), {material.params().begin(), material.params().end()}};
}

WiseEventData parsePropTypeWise(const DrovikInfo::Wise& event) {
    WiseEventData data{event.bnkfile(), event.eventname(), {}, event.isforce()};
    if (data.eventName.empty()) return data;
    for (const DrovikInfo::WiseParam& parameter : event.params())
        data.params.push_back({parameter.key(), parameter.value(), 0, 100});
    return data;
}

VideoConfigData parsePropTypeVideoConfig(const VORNReader& reader, const DrovikInfo::VideoConfig& config) {
    return {reader.readCachedString(config.videofile()), config.keepaspectratio(), config.loop()};
}

// ---- Callbacks

BlockData parsePropTypeBlock(const VORNReader& reader, const DrovikInfo::Block& callback) {
    const std::string& name = reader.readCachedString(callback.selectorname());
    engine::Ref* target = reader.findTarget(callback.selectortarget());
    return {resolveHandler(reader, target, name, &VORNSelectorResolver::onResolveVORNCCMenuItemSelector)};
}

BlockControlData parsePropTypeBlockControl(const VORNReader& reader, const DrovikInfo::BlockControl& callback) {
    const std::string& name = reader.readCachedString(callback.selectorname());
    engine::Ref* target = reader.findTarget(callback.selectortarget());
    return {resolveHandler(reader, target, name, &VORNSelectorResolver::onResolveVORNCCControlSelector), target,
            callback.controlevents()};
}

CallbacksData parsePropTypeCallbacks(const VORNReader& reader, const DrovikInfo::Callbacks& callback) {
    const std::string& name = reader.readCachedString(callback.callbackname());
    engine::Ref* target = reader.findTarget(callback.callbacktarget());
    return target && !name.empty() ? CallbacksData{name, target} : CallbacksData{};
}

// ---- Texts and fonts by language

LocalizationModel parsePropTypeLocalization(const DrovikInfo::LocalizationModel& model) {
    return {model.enabled(), model.usecustomfile(), model.customfilepath(), model.key()};
}

LocalizationModelV2 parsePropTypeLocalizationV2(const DrovikInfo::LocalizationModelV2& model) {
    return {model.enabled(), model.lanfile(), model.lankey()};
}

engine::Value::Map parsePropTypeSpriteFrameI18n(const VORNReader& reader, const DrovikInfo::SpriteFrameI18n& frames) {
    engine::Value::Map byLanguage;
    for (const auto& [language, frame] : frames.value())
        byLanguage[language] = engine::Value::List{reader.readCachedString(frame.spritesheet()),
                                                   reader.readCachedString(frame.framename())};
    return byLanguage;
}

LocalizationFonts parsePropTypeFontI18n(const VORNReader& reader, const DrovikInfo::FontI18n& fonts) {
    LocalizationFonts result{fonts.enabled()};
    for (const auto& [language, font] : fonts.value()) result.fonts[language] = reader.readCachedString(font);
    return result;
}

FontOptConfig parsePropTypeFontOptConfig(const DrovikInfo::FontOptConfig& config) {
    return {config.fontttf(), parsePropTypeColor4(config.fontcolor()), config.fontsize(),
            parsePropTypeColor4(config.outlinecolor()), config.outlinesize()};
}

std::vector<STLabelConfig> parsePropTypeLabelConfig(const VORNReader& reader, const DrovikInfo::LabelConfig& config) {
    std::vector<STLabelConfig> layers;
    for (const DrovikInfo::LabelConfigItem& item : config.items())
        layers.push_back({reader.readCachedString(item.defaultfont()),
                          parsePropTypeFontI18n(reader, item.fonti18n()),
                          parsePropTypeColor3(item.fontcolor()),
                          uint8_t(item.opacity()),
                          {item.offset().x(), item.offset().y()}});
    return layers;
}

// ---- Particles

namespace {

PXS::AnimationCurveData curveOf(const DrovikInfo::AnimationCurveData& curve) {
    PXS::AnimationCurveData result{{}, curve.preinfinity(), curve.postinfinity()};
    for (const DrovikInfo::KeyframeData& key : curve.keyframes())
        result.keys.push_back({key.time(), key.value(), key.inslope(), key.outslope()});
    return result;
}

PXS::GradientNEWData gradientOf(const DrovikInfo::GradientNEWData& gradient) {
    PXS::GradientNEWData result;
    for (const DrovikInfo::Color3BData& key : gradient.colorkeys())
        result.colorKeys.push_back({uint16_t(key.time()), parsePropTypeColor3(key.color())});
    for (const DrovikInfo::AlphaData& key : gradient.alphakeys())
        result.alphaKeys.push_back({uint16_t(key.time()), uint16_t(key.alpha())});
    return result;
}

}  // namespace

PXS::MinMaxCurveData parsePropTypeMinMaxCurveData(const DrovikInfo::MinMaxCurveData& curve) {
    return {PXS::MinMaxCurveState(curve.minmaxstate()), curve.scalar(), curveOf(curve.mincurve()),
            curveOf(curve.maxcurve())};
}

PXS::MinMaxGradientData parsePropTypeMinMaxGradientData(const DrovikInfo::MinMaxGradientData& gradient) {
    return {gradientOf(gradient.maxgradient()), gradientOf(gradient.mingradient()),
            parsePropTypeColor4(gradient.mincolor()), parsePropTypeColor4(gradient.maxcolor()), gradient.minmaxstate()};
}

PXS::EmissionData parsePropTypeEmissionData(const DrovikInfo::EmissionData& emission) {
    PXS::EmissionData result;
    for (const DrovikInfo::BurstData& burst : emission.bursts())
        result.bursts.push_back({burst.time(), uint16_t(burst.count())});
    return result;
}

}  // namespace drovik
