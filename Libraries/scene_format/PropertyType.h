#pragma once

#include <cstdint>

namespace drovik::VORNNodeProperty {

/// The kind of a property in a scene file: it selects the member of the stored value and what becomes of it.
enum PropertyType : int32_t {
    Position = 0,
    Size = 1,
    Point = 2,
    PointLock = 3,
    ScaleLock = 4,
    Degrees = 5,
    Integer = 6,
    Float = 7,
    FloatVar = 8,  ///< Value and variance.
    Check = 9,
    SpriteFrame = 10,
    Texture = 11,
    Byte = 12,
    Color3 = 13,
    Color4FVar = 14,
    Flip = 15,
    BlendFunc = 16,
    FntFile = 17,
    Text = 18,
    FontTTF = 19,
    IntegerLabeled = 20,
    Block = 21,
    Integer2 = 22,
    VornFile = 23,
    String = 24,
    BlockControl = 25,
    FloatScale = 26,
    FloatXY = 27,
    SkelFrame = 28,
    SpineSkel = 29,
    SpineAtlas = 30,
    FrameSet = 31,
    Percent = 32,
    Color4 = 33,
    Callbacks = 34,
    Localization = 35,
    TableviewVornFile = 36,
    PbVertsFile = 37,
    SeparatorCheck = 38,
    MinMaxGradientData = 39,
    MinMaxCurveData = 40,
    EmissionData = 41,
    FloatXYZ = 42,
    MaterialFile = 43,
    MaterialBall = 44,
    BakeDataFile = 45,
    BakeAnimation = 46,
    PolygonFile = 47,
    Wise = 48,
    TimelineInteger = 49,  ///< Only timelines know it; as a node's property it is an error.
    SpineSkin = 50,
    PolygonVerts = 51,
    LocalizationV2 = 52,
    SpriteFrameI18n = 53,
    FontI18n = 54,
    Ignored55 = 55,
    Ignored56 = 56,
    FontOptConfig = 57,
    ToggleGroup = 58,
    Ignored59 = 59,
    LabelConfig = 60,
    VideoConfig = 61,

    VideoFile = 62,  ///< For loaders; no scene file stores it.
};

}  // namespace drovik::VORNNodeProperty
