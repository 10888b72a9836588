#pragma once

#include <string>
#include <vector>

#include "engine/pictures/Image.h"
#include "engine/values/Geometry.h"

/// Small pictures as letters, so that a test shows what it draws and sees: R red, G green, B blue, Y yellow, M magenta,
/// C cyan, W white, and "." for black or nothing.
namespace tests {

using Letters = std::vector<std::string>;

/// Each letter becomes a square of so many pixels.
engine::Image paint(const Letters& rows, int side = 10);

/// The colours in the middle of each cell of a grid. The area counts from the lower left. Other colours read as "?".
Letters read(const engine::Image& image, const engine::Rect& area, int columns, int rows);

}  // namespace tests
