#pragma once

#include <string>
#include <vector>

#include "engine/pictures/Image.h"
#include "text/batching/sheets/PackImages.h"

namespace pkr {

/// A picture on its way from a sheet, or from a file of its own, to a page.
struct Sprite {
    std::string name;
    engine::Image pixels;        ///< As it was stored, with a border of one pixel.
    bool sourceRotated = false;  ///< It was stored turned.
    int offsetX = 0, offsetY = 0;
    int sourceWidth = 0, sourceHeight = 0;  ///< Before it was trimmed.
    float scale = 1;

    /// As stored, without the border.
    int getWidth() const { return pixels.getWidth() - 2; }
    int getHeight() const { return pixels.getHeight() - 2; }
};

/// Reads all pictures of a pack.
std::vector<Sprite> readSprites(const PackCfg& config);

// ---- Its steps

/// The pixels of a file; empty when it can't be read.
engine::Image getspritedata(const std::string& path);
/// Gives the sprite the pixels and measures of a single picture, trimmed if the pack says so. False when there is none.
bool deal_single_img_metrics(const PackCfg& config, const std::string& path, Sprite& sprite);
/// Gives it what is left of an RGBA picture without its transparent edges, and the offset of that.
void deal_trim_metrics(const engine::Image& picture, Sprite& sprite);

}  // namespace pkr
