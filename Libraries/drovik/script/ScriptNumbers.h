#pragma once

#include <string>

/// Numbers as scripts read and write them. All variables of scripts are texts.
namespace drovik {

/// The number at the start of a text; 0 when there is none or it is too large for a float.
float textToFloat(const std::string& text);

/// The whole number at the start of a text; -1, which no timeline has, when there is none or it is too large.
int textToTimelineId(const std::string& text);

/// With six decimals.
std::string floatToText(float number);

/// With so many decimals; the rest is cut off, not rounded.
std::string floatToText(float number, int decimals);

}  // namespace drovik
