#pragma once

#include <optional>
#include <string>
#include <vector>

namespace pkr {

/// A picture's place on a sheet.
struct Frame {
    std::string name;
    int x = 0, y = 0;                 ///< Top left corner on the sheet.
    int width = 0, height = 0;        ///< What is left of the upright picture.
    bool turned = false;              ///< Lies there turned clockwise by a quarter.
    double offsetX = 0, offsetY = 0;  ///< From the middle of the whole picture to that of the rest, y upwards.
    int fullWidth = 0, fullHeight = 0;
    double scale = 1;  ///< Only told to whoever asks.
};

/// A sheet's description as a property list. `texture` is the picture's name below the assets, "demo/ui.png"; the two
/// files lie side by side. With `mipmaps` the game prepares the picture to be shown much smaller than it is. With
/// `scale` the sheet tells that one for all, in place of one for each frame.
std::string toPropertyList(const std::vector<Frame>& frames, int width, int height, const std::string& texture,
                           bool mipmaps = false, std::optional<double> scale = {});

}  // namespace pkr
