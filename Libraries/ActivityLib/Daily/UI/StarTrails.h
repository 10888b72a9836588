#pragma once

#include <string>

namespace vornutils {
class QCoreLayer;
}

/// A flying star is a scene with its picture, "xingXing", and a place for its trails, "tuoWei".
namespace actlib {

/// The first parts of the names of three effects each.
constexpr char HomeTrails[] = "efx_IyWinxing_home_tuowei_", BoxTrails[] = "efx_xingXing_tuowei_";

/// Particles of the home trails stay where they were born. For the box's, their files say what they do.
void addStarTrails(vornutils::QCoreLayer* star, const std::string& effects);
/// Hides the picture, and lets the trails die away.
void putOutStar(vornutils::QCoreLayer* star);

}  // namespace actlib
