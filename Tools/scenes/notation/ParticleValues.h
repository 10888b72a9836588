#pragma once

#include <string>

#include "scene_format/VornFile.pb.h"

/// The notations of particle effects. Each throws a mistake when the text is something else.
namespace scenes {

/// "2", or keys such as "0 0; 0.2 1 smooth; 1 0", or two of a kind with ".." between.
DrovikInfo::MinMaxCurveData readMinMaxCurve(const std::string& text);

/// "#F7A440", or keys such as "0 #FFFFFF00; 1 #F7A440", or two of a kind with ".." between.
DrovikInfo::MinMaxGradientData readMinMaxGradient(const std::string& text);

/// Seconds and count: "0 30; 0.21 10".
DrovikInfo::EmissionData readBursts(const std::string& text);

}  // namespace scenes
