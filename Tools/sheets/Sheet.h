#pragma once

#include <string>
#include <vector>

#include "sheets/Picture.h"
#include "text/packing/SheetFile.h"

namespace sheets {

struct Options {
    bool trim = true;  ///< Leaves out transparent edges.
    bool turn = true;  ///< May store a picture turned clockwise by a quarter.
    int edge = 1;      ///< How far the copy of its edge reaches that surrounds each picture.
};

struct NamedPicture {
    std::string name;
    Picture picture;
};

using Frame = pkr::Frame;

struct Sheet {
    Picture picture;
    std::vector<Frame> frames;
};

/// Packs the pictures as tightly as they go. A copy of its edge surrounds each, so that no neighbour shines through.
/// The picture is empty when they don't fit on one sheet.
Sheet pack(const std::vector<NamedPicture>& pictures, const Options& options);

}  // namespace sheets
