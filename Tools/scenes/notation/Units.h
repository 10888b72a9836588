#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "scene_format/VornFile.pb.h"

/// The small notations of values: lengths with units, colours, words for numbers.
namespace scenes {

/// "20" points, "20s" scaled points, "20%" of the parent, "full-20" and "full-20s" the parent's size less so much.
struct Measure {
    float value = 0;
    int unit = 0;  ///< 0 points, 1 scaled points, 2 percent.
    bool inset = false;
};
Measure readMeasure(std::string_view text);

/// "#RRGGBB", "#RRGGBBAA", or the components as numbers.
DrovikInfo::Color3 readColor3(std::string_view text);
DrovikInfo::Color4 readColor4(std::string_view text);

/// "#RRGGBBAA", perhaps followed by "~" and the variance in the same form.
DrovikInfo::Color4FVar readColorWithVariance(std::string_view text);

/// "normal", "straight", "add", or the two factors.
DrovikInfo::Blendmode readBlend(std::string_view text);

/// "x", "y", "xy" or "none".
DrovikInfo::Flip readFlip(std::string_view text);

/// One of the words, whose place is the number, or the number itself.
int readLabeled(std::string_view text, std::string_view words);

/// "owner:name" is a click, "owner:name:down+up-outside" names the events.
int readControlEvents(std::string_view text);

/// "key=value"
std::pair<std::string, std::string> splitEntry(std::string_view text, char sign = '=');

}  // namespace scenes
