#pragma once

#include <string>
#include <vector>

#include "sheets/Picture.h"

namespace sheets {

struct Options {
    bool trim = true;  ///< Leaves out transparent edges.
    bool turn = true;  ///< May store a picture turned clockwise by a quarter.
};

struct NamedPicture {
    std::string name;
    Picture picture;
};

/// A picture's place on a sheet.
struct Frame {
    std::string name;
    int x = 0, y = 0;           ///< Top left corner on the sheet.
    int width = 0, height = 0;  ///< What is left of the upright picture.
    bool turned = false;
    double offsetX = 0, offsetY = 0;  ///< From the middle of the whole picture to that of the rest, y upwards.
    int fullWidth = 0, fullHeight = 0;
};

struct Sheet {
    Picture picture;
    std::vector<Frame> frames;
};

/// Packs the pictures as tightly as they go. A copy of its edge surrounds each, so that no neighbour shines through.
/// The picture is empty when they don't fit on one sheet.
Sheet pack(const std::vector<NamedPicture>& pictures, const Options& options);

/// The sheet's description as a property list. `texture` is the picture's name below the assets, "demo/ui.png"; the two
/// files lie side by side.
std::string toPropertyList(const Sheet& sheet, const std::string& texture);

}  // namespace sheets
