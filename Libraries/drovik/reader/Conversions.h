#pragma once

#include "drovik/reader/PropertyValues.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/values/Value.h"
#include "scene_format/LocalizationRecords.h"
#include "scene_format/ParticleRecords.h"
#include "scene_format/VornFile.pb.h"

namespace drovik {

class VORNReader;

/// What the values of a scene file mean to nodes. None of these fails: what is missing reads as 0, empty or null.

engine::Vec2 parsePropTypePosition(const DrovikInfo::Position& position, const engine::Size& container);
engine::Size parsePropTypeSize(const DrovikInfo::Size& size, const engine::Size& container);
engine::Color3B parsePropTypeColor3(const DrovikInfo::Color3& color);
engine::Color4B parsePropTypeColor4(const DrovikInfo::Color4& color);
ColorWithVariance parsePropTypeColor4FVar(const DrovikInfo::Color4FVar& color);
std::vector<engine::Vec2> parsePropTypePolygonVerts(const DrovikInfo::PolygonVerts& polygon);

/// The stand-in picture for a missing one; null for an empty name.
engine::SpriteFrame* parsePropTypeSpriteFrame(VORNReader& reader, const DrovikInfo::SpriteFrame& frame);
/// Loads the sheets that it names.
std::vector<FramePath> parsePropTypeFrameSet(VORNReader& reader, const DrovikInfo::FrameSet& frames);
MaterialBall parsePropTypeMaterialBall(const DrovikInfo::MaterialBall& material);
WiseEventData parsePropTypeWise(const DrovikInfo::Wise& event);
VideoConfigData parsePropTypeVideoConfig(const VORNReader& reader, const DrovikInfo::VideoConfig& config);

// Callbacks. The target is asked for a handler first, then whoever the reader was given.

BlockData parsePropTypeBlock(const VORNReader& reader, const DrovikInfo::Block& callback);
BlockControlData parsePropTypeBlockControl(const VORNReader& reader, const DrovikInfo::BlockControl& callback);
CallbacksData parsePropTypeCallbacks(const VORNReader& reader, const DrovikInfo::Callbacks& callback);

// Texts and fonts by language

LocalizationModel parsePropTypeLocalization(const DrovikInfo::LocalizationModel& model);
LocalizationModelV2 parsePropTypeLocalizationV2(const DrovikInfo::LocalizationModelV2& model);
/// By language: a list of sheet and frame.
engine::Value::Map parsePropTypeSpriteFrameI18n(const VORNReader& reader, const DrovikInfo::SpriteFrameI18n& frames);
LocalizationFonts parsePropTypeFontI18n(const VORNReader& reader, const DrovikInfo::FontI18n& fonts);
FontOptConfig parsePropTypeFontOptConfig(const DrovikInfo::FontOptConfig& config);
std::vector<STLabelConfig> parsePropTypeLabelConfig(const VORNReader& reader, const DrovikInfo::LabelConfig& config);

// Particles

PXS::MinMaxCurveData parsePropTypeMinMaxCurveData(const DrovikInfo::MinMaxCurveData& curve);
PXS::MinMaxGradientData parsePropTypeMinMaxGradientData(const DrovikInfo::MinMaxGradientData& gradient);
PXS::EmissionData parsePropTypeEmissionData(const DrovikInfo::EmissionData& emission);

}  // namespace drovik
