#include "scene_format/SceneClasses.h"

#include <algorithm>

namespace scene_format {
namespace {

using namespace drovik::VORNNodeProperty;

constexpr std::string_view Horizontal = "left center right", Vertical = "top center bottom";

// clang-format off
const SceneClass CCNode{"CCNode", nullptr, {
    {"position", Position}, {"anchorPoint", Point}, {"contentSize", Size}, {"scale", ScaleLock}, {"skew", FloatXY},
    {"rotation", Degrees}, {"rotationX", Degrees}, {"rotationY", Degrees}, {"tag", Integer}, {"visible", Check},
    {"ignoreAnchorPointForPosition", Check}, {"cascadeOpacityEnabled", Check}, {"cascadeColorEnabled", Check},
    {"opacity", Byte}, {"color", Color3}}};
const SceneClass VORNFile{"VORNFile", &CCNode, {{"vornFile", VornFile}}};

// Layers
const SceneClass CCLayer{"CCLayer", &CCNode, {
    {"isTouchEnabled", Check}, {"isAccelerometerEnabled", Check}, {"isMouseEnabled", Check},
    {"isKeyboardEnabled", Check}}};
const SceneClass CCLayerColor{"CCLayerColor", &CCLayer, {{"blendFunc", BlendFunc}}};
const SceneClass CCLayerGradient{"CCLayerGradient", &CCLayer, {
    {"startColor", Color3}, {"endColor", Color3}, {"startOpacity", Byte}, {"endOpacity", Byte},
    {"blendFunc", BlendFunc}, {"vector", Point}}};
const SceneClass CCBlockTouchLayer{"CCBlockTouchLayer", &CCLayer, {}};
const SceneClass VornSafeAreaLayer{"VornSafeAreaLayer", &CCNode, {}};

// Pictures
const SceneClass CCSprite{"CCSprite", &CCNode, {
    {"displayFrame", SpriteFrame}, {"flip", Flip}, {"blendFunc", BlendFunc}, {"useMaterial", Check},
    {"materialBall", MaterialBall}, {"copyFlipXDir", ToggleGroup}, {"copyFlipYDir", ToggleGroup}}};
const SceneClass CCScale9Sprite{"CCScale9Sprite", &CCNode, {
    {"spriteFrame", SpriteFrame}, {"blendFunc", BlendFunc}, {"preferedSize", Size}, {"insetLeft", Float},
    {"insetTop", Float}, {"insetRight", Float}, {"insetBottom", Float}, {"copyFlipXDir", ToggleGroup},
    {"copyFlipYDir", ToggleGroup}}};
const SceneClass CCSpriteI18n{"CCSpriteI18n", &CCSprite, {{"spriteFrameI18n", SpriteFrameI18n}}};
const SceneClass TiledPolygonSprite{"TiledPolygonSprite", &CCSprite, {{"pbVertsFile", PbVertsFile}}};
const SceneClass WDFrameActionSprite{"WDFrameActionSprite", &CCSprite, {
    {"frameNamePrefix", String}, {"frameIndex", Byte}}};
const SceneClass CCProgressTimer{"CCProgressTimer", &CCNode, {
    {"type", IntegerLabeled, "radial bar"}, {"midpoint", Point}, {"barChangeRate", Point}, {"percentage", Float},
    {"displayFrame", SpriteFrame}}};

// Masks
const SceneClass PolygonClipping{"VORNPolygonClippingNode", &CCNode, {
    {"Inverted", Check}, {"PolygonFile", PolygonFile}, {"polygonVerts", PolygonVerts}}};
const SceneClass PolygonClipping2{"VORNPolygonClippingNode2", &PolygonClipping, {}};
const SceneClass MatteNode{"MatteNode", &CCNode, {{"algorithmType", IntegerLabeled}, {"blendFunc", BlendFunc}}};
const SceneClass MatteRenderNode{"MatteRenderNode", &CCNode, {}};

// Texts
const SceneClass AnyLabel{"", &CCNode, {
    {"blendFunc", BlendFunc}, {"string", Text}, {"localizationV2", LocalizationV2},
    {"horizontalAlignment", IntegerLabeled, Horizontal}, {"verticalAlignment", IntegerLabeled, Vertical},
    {"dimensions", Size}, {"enableWrap", Check}}};
const SceneClass CCLabelTTF{"CCLabelTTF", &AnyLabel, {
    {"localization", Localization}, {"fontName", FontTTF}, {"fontSize", FloatScale}}};
const SceneClass CCLabelBMFont{"CCLabelBMFont", &AnyLabel, {
    {"localization", Localization}, {"fntFile", FntFile}, {"lineSpace", Float}, {"fontI18n", FontI18n},
    {"fontOptConfig", FontOptConfig}}};
const SceneClass CCVornLabel{"CCVornLabel", &AnyLabel, {
    {"frontBMFntFile", FntFile}, {"backBMFntFile", FntFile}, {"lineSpace", Float}, {"frontColor", Color3},
    {"backColor", Color3}, {"frontOpacity", Byte}, {"backOpacity", Byte}, {"frontFontI18n", FontI18n},
    {"backFontI18n", FontI18n}}};
const SceneClass CCLabelPlus{"CCLabelPlus", &AnyLabel, {
    {"labelConfig", LabelConfig}, {"fontOptConfig", FontOptConfig}, {"fntFile", FntFile},
    {"localization", Localization}, {"lineSpace", Float}, {"fontI18n", FontI18n},
    {"color_0", Color3}, {"color_1", Color3}, {"color_2", Color3}, {"color_3", Color3},
    {"opacity_0", Byte}, {"opacity_1", Byte}, {"opacity_2", Byte}, {"opacity_3", Byte}}};

// Menus and controls
const SceneClass CCMenu{"CCMenu", &CCLayer, {}};
const SceneClass CCMenuItemImage{"CCMenuItemImage", &CCNode, {
    {"block", Block}, {"isEnabled", Check}, {"normalSpriteFrame", SpriteFrame}, {"selectedSpriteFrame", SpriteFrame},
    {"disabledSpriteFrame", SpriteFrame}}};
const SceneClass AnyControl{"", &CCNode, {
    {"enabled", Check}, {"selected", Check}, {"ccControl", BlockControl}, {"zoomOnTouchDown", Check},
    {"preferedSize", Size}, {"scaleRatio", Float}}};
const SceneClass CCControlButton{"CCControlButton", &AnyControl, {
    {"title|1", String}, {"title|2", String}, {"title|3", String},
    {"titleTTF|1", FontTTF}, {"titleTTF|2", FontTTF}, {"titleTTF|3", FontTTF},
    {"titleTTFSize|1", FloatScale}, {"titleTTFSize|2", FloatScale}, {"titleTTFSize|3", FloatScale},
    {"titleColor|1", Color3}, {"titleColor|2", Color3}, {"titleColor|3", Color3},
    {"backgroundSpriteFrame|1", SpriteFrame}, {"backgroundSpriteFrame|2", SpriteFrame},
    {"backgroundSpriteFrame|3", SpriteFrame},
    {"labelAnchorPoint", Point}, {"localization", Localization}, {"localizationV2", LocalizationV2}}};
const SceneClass VORNNodeButton{"VORNNodeButton", &AnyControl, {
    {"touchMoveCancel", Check}, {"touchMoveCancelDistance", Float}, {"swallowTouches", Check},
    {"wiseOnTouchDown", Wise}, {"wiseOnTouchUpInside", Wise}}};

// Widgets
const SceneClass CCScrollView{"CCScrollView", &CCNode, {
    {"clipsToBounds", Check}, {"bounces", Check}, {"container", VornFile}, {"scale", Float},
    {"direction", IntegerLabeled, "horizontal vertical both"}}};
const SceneClass CCTableView{"CCTableView", &CCScrollView, {
    {"tableviewVornFile", TableviewVornFile}, {"vordering", IntegerLabeled, "top-down bottom-up"}}};
const SceneClass AnyWidget{"", &CCNode, {{"bright", IntegerLabeled, "no yes"}}};
const SceneClass UICheckBox{"UICheckBox", &AnyWidget, {
    {"isSelected", Check}, {"backgrounds", FrameSet}, {"frontCross", FrameSet}, {"clickEvent", Callbacks}}};
const SceneClass UISlider{"UISlider", &AnyWidget, {
    {"bar", FrameSet}, {"ball", FrameSet}, {"percent", Percent}, {"valueEvent", Callbacks}}};
const SceneClass UIEditBox{"UIEditBox", &AnyWidget, {
    {"placeHolder", String}, {"text", String}, {"inputMode", IntegerLabeled, "any digits"}, {"fontName", FontTTF},
    {"password", Check}, {"background", FrameSet}, {"fontColor", Color4}, {"fontSize", FloatScale},
    {"insetLeft", Float}, {"insetRight", Float}, {"insetTop", Float}, {"insetBottom", Float}, {"maxLength", Integer},
    {"textChangedEvent", Callbacks}, {"returnEvent", Callbacks}}};
const SceneClass CCVideoPlayer{"CCVideoPlayer", &CCNode, {
    {"keepAspectRatio", Check}, {"fullScreen", Check}, {"autoPlay", Check}, {"videoConfig", VideoConfig}}};

// Skeletons and particles
const SceneClass SkeletonAnimation{"SkeletonAnimation", &CCNode, {
    {"dataFile", SpineSkel}, {"atlasFile", SpineAtlas}, {"skin", SpineSkin}, {"frame", SkelFrame}}};
const SceneClass SkeletonAnimation4{"SkeletonAnimation4", &SkeletonAnimation, {}};
const SceneClass VornBakeNode{"VornBakeNode", &CCNode, {
    {"texture", Texture}, {"bakeDataFile", BakeDataFile}, {"bakeAnimation", BakeAnimation}}};
const SceneClass AnyParticles{"", &CCNode, {
    {"emitterMode", IntegerLabeled, "gravity radius"}, {"positionType", IntegerLabeled, "free relative grouped"},
    {"posVar", Point}, {"gravity", Point}, {"emissionRate", Float}, {"duration", Float}, {"totalParticles", Integer},
    {"life", FloatVar}, {"startSize", FloatVar}, {"endSize", FloatVar}, {"startSpin", FloatVar}, {"endSpin", FloatVar},
    {"angle", FloatVar}, {"speed", FloatVar}, {"tangentialAccel", FloatVar}, {"radialAccel", FloatVar},
    {"startRadius", FloatVar}, {"endRadius", FloatVar}, {"rotatePerSecond", FloatVar},
    {"startColor", Color4FVar}, {"endColor", Color4FVar}, {"emitFirstFrameEnabled", Check}, {"blendFunc", BlendFunc},
    {"texture", Texture}}};
const SceneClass CCParticleSystemQuad{"CCParticleSystemQuad", &AnyParticles, {}};
const SceneClass KVTParticleSystem{"KVTParticleSystem", &AnyParticles, {{"displayFrame", SpriteFrame}}};
constexpr std::string_view Shapes =
    "sphere sphere-shell half-sphere half-shell cone box none cone-rim cone-volume cone-wall arc";
const SceneClass RParticleSystem{"RParticleSystem", &CCNode, {
    {"displayFrame", SpriteFrame}, {"blendFunc", BlendFunc}, {"PositionZ", Float}, {"Rotation3D", FloatXYZ},
    {"LengthInSec", Float}, {"StartDelay", Float}, {"Speed", Float}, {"RandomSeed", Integer}, {"Looping", Check},
    {"Prewarm", Check}, {"ScalingMode", IntegerLabeled, "hierarchy local shape"}, {"PlayOnAwake", Check},
    {"UseLocalSpace", Check},
    {"InitialModuleLifetime", MinMaxCurveData}, {"InitialModuleSpeed", MinMaxCurveData},
    {"InitialModuleSize", MinMaxCurveData}, {"InitialModuleRotation", MinMaxCurveData},
    {"InitialModuleColor", MinMaxGradientData}, {"InitialModuleGravityModifier", Float},
    {"InitialModuleInheritVelocity", Float}, {"InitialModuleMaxNumParticles", Integer},
    {"EmissionModuleEnabled", Check}, {"EmissionModuleType", IntegerLabeled, "time distance"},
    {"EmissionModuleRate", MinMaxCurveData}, {"EmissionModuleBurst", EmissionData},
    {"ShapeModuleEnabled", Check}, {"ShapeModuleType", IntegerLabeled, Shapes}, {"ShapeModuleRadius", Float},
    {"ShapeModuleRadiusThickness", Float}, {"ShapeModuleBurstSpread", Check},
    {"ShapeModuleSpreadSpaceThickness", Float}, {"ShapeModuleAngle", Float}, {"ShapeModuleLength", Float},
    {"ShapeModuleArc", Float}, {"ShapeModuleBoxX", Float}, {"ShapeModuleBoxY", Float}, {"ShapeModuleBoxZ", Float},
    {"ShapeModuleRandomDirection", Check},
    {"VelocityModuleEnabled", Check}, {"VelocityModuleXCurve", MinMaxCurveData},
    {"VelocityModuleYCurve", MinMaxCurveData}, {"VelocityModuleZCurve", MinMaxCurveData},
    {"VelocityModuleInWorldSpace", Check},
    {"ClampVelocityModuleEnabled", Check}, {"ClampVelocityModuleXCurve", MinMaxCurveData},
    {"ClampVelocityModuleYCurve", MinMaxCurveData}, {"ClampVelocityModuleZCurve", MinMaxCurveData},
    {"ClampVelocityModuleMagnitude", MinMaxCurveData}, {"ClampVelocityModuleDrag", MinMaxCurveData},
    {"ClampVelocityModuleInWorldSpace", Check}, {"ClampVelocityModuleSeparateAxis", Check},
    {"ClampVelocityModuleMultiplyDragByParticleSize", Check},
    {"ClampVelocityModuleMultiplyDragByParticleVelocity", Check}, {"ClampVelocityModuleDampen", Float},
    {"ForceModuleEnabled", Check}, {"ForceModuleXCurve", MinMaxCurveData}, {"ForceModuleYCurve", MinMaxCurveData},
    {"ForceModuleZCurve", MinMaxCurveData}, {"ForceModuleInWorldSpace", Check}, {"ForceModuleRandomizePerFrame", Check},
    {"ColorModuleEnabled", Check}, {"ColorModuleGradient", MinMaxGradientData}, {"ColorBySpeedModuleEnabled", Check},
    {"ColorBySpeedModuleGradient", MinMaxGradientData}, {"ColorBySpeedModuleRange", FloatXY},
    {"SizeModuleEnabled", Check}, {"SizeModuleCurve", MinMaxCurveData}, {"SizeBySpeedModuleEnabled", Check},
    {"SizeBySpeedModuleCurve", MinMaxCurveData}, {"SizeBySpeedModuleRange", FloatXY},
    {"RotationModuleEnabled", Check}, {"RotationModuleRate", MinMaxCurveData}, {"RotationBySpeedModuleEnabled", Check},
    {"RotationBySpeedModuleCurve", MinMaxCurveData}, {"RotationBySpeedModuleRange", FloatXY},
    {"ExternalForcesModuleEnabled", Check}, {"ExternalForcesModuleMultiplier", Float},
    {"SubEmitterModuleEnabled", Check}, {"SubEmitterModuleSubEmitterType", IntegerLabeled, "birth collision death"},
    {"SubEmitterModuleInheritColor", Check}, {"SubEmitterModuleInheritSize", Check},
    {"SubEmitterModuleInheritRotation", Check}, {"SubEmitterModuleInheritLifetime", Check},
    {"SubEmitterModuleInheritDuration", Check},
    {"UVModuleEnabled", Check}, {"UVModuleCurve", MinMaxCurveData}, {"UVModuleTilesX", Integer},
    {"UVModuleTilesY", Integer}, {"UVModuleAnimationType", IntegerLabeled, "sheet row"}, {"UVModuleRowIndex", Integer},
    {"UVModuleCycles", Float}, {"UVModuleRandomRow", Check}, {"UVModuleMode", IntegerLabeled, "grid frames"},
    {"UVModuleFrameNamePrefix", String}, {"UVModuleFrameStartIndex", Integer}, {"UVModuleFrameEndIndex", Integer},
    {"UVModuleFrameCount", Integer},
    {"RendererOrthographic", Check}, {"RendererScale", Float},
    {"RendererRenderMode", IntegerLabeled, "billboard stretched horizontal vertical axis"},
    {"RendererSortMode", IntegerLabeled, "none distance young-first old-first"}, {"RendererMaxParticleSize", Float},
    {"RendererCameraVelocityScale", Float}, {"RendererVelocityScale", Float}, {"RendererLengthScale", Float},
    {"RendererSortingFudge", Float}, {"RendererNormalDirection", Float},
    {"useMaterialFile", Check}, {"MaterialFile", MaterialFile}}};

// Whoever opens a scene with these brings their loaders.
const SceneClass ScreenClasses[] = {
    {"QCoreLayer", &CCLayer, {}}, {"QCoreBtn", &CCLayer, {}}, {"QCoreNode", &CCNode, {}},
    {"CoreLayer", &CCNode, {}}, {"DrovikLoader", &CCNode, {}}, {"CoreNode", &CCNode, {}}, {"LoadingLayer", &CCNode, {}},
    {"IG_CatProgress", &CCLayer, {}}, {"IG_CatPicture", &CCLayer, {}}, {"IG_CatPicture2", &CCLayer, {}},
    {"LyDailyTask", &CCLayer, {}}, {"LyGetAward", &CCLayer, {}}, {"LyRewardBox", &CCLayer, {}},
    {"LySnapshots", &CCLayer, {}}, {"IGSnapshot", &CCLayer, {}}, {"EXControlButton", &AnyControl, {}}};
// clang-format on

const SceneClass* const Classes[] = {
    &CCNode,
    &CCLayer,
    &CCLayerColor,
    &CCLayerGradient,
    &CCSprite,
    &CCLabelBMFont,
    &CCLabelTTF,
    &CCScale9Sprite,
    &CCScrollView,
    &VORNFile,
    &CCMenu,
    &CCMenuItemImage,
    &CCControlButton,
    &CCParticleSystemQuad,
    &SkeletonAnimation,
    &SkeletonAnimation4,
    &WDFrameActionSprite,
    &KVTParticleSystem,
    &RParticleSystem,
    &VORNNodeButton,
    &CCProgressTimer,
    &UICheckBox,
    &UISlider,
    &UIEditBox,
    &CCTableView,
    &CCBlockTouchLayer,
    &TiledPolygonSprite,
    &VornBakeNode,
    &PolygonClipping,
    &PolygonClipping2,
    &MatteNode,
    &MatteRenderNode,
    &VornSafeAreaLayer,
    &CCVornLabel,
    &CCSpriteI18n,
    &CCVideoPlayer,
    &CCLabelPlus,
};

/// Nodes have no such properties; only timelines speak of them.
constexpr SceneProperty TimelineOnly[] = {{"animation", TimelineInteger},
                                          {"drovikTimelineEvent", TimelineInteger, "none play clear pause resume"}};

constexpr std::string_view Animated[] = {
    "color",       "opacity",       "visible",     "rotation",        "rotationX",       "rotationY", "displayFrame",
    "position",    "scale",         "skew",        "frame",           "frameIndex",      "posVar",    "gravity",
    "speed",       "life",          "startSize",   "endSize",         "startSpin",       "endSpin",   "angle",
    "startRadius", "endRadius",     "radialAccel", "tangentialAccel", "rotatePerSecond", "enabled",   "string",
    "useMaterial", "bakeAnimation", "skin",        "polygonVerts",    "videoConfig",
};

}  // namespace

std::span<const SceneClass* const> sceneClasses() {
    return Classes;
}

const SceneClass* findSceneClass(std::string_view name) {
    const auto usual = std::ranges::find(Classes, name, &SceneClass::name);
    if (usual != std::end(Classes)) return *usual;
    const auto screen = std::ranges::find(ScreenClasses, name, &SceneClass::name);
    return screen == std::end(ScreenClasses) ? nullptr : screen;
}

const SceneProperty* findSceneProperty(const SceneClass& type, std::string_view name) {
    for (const SceneClass* step = &type; step; step = step->base)
        for (const SceneProperty& property : step->properties)
            if (property.name == name) return &property;
    return nullptr;
}

const SceneProperty* findTimelineProperty(const SceneClass& type, std::string_view name) {
    for (const SceneProperty& property : TimelineOnly)
        if (property.name == name) return &property;
    const std::string_view stem = name.substr(0, name.find('_'));
    return std::ranges::count(Animated, stem) ? findSceneProperty(type, name) : nullptr;
}

}  // namespace scene_format
