#pragma once

#include <string>
#include <vector>

#include "text/batching/sheets/PackedSprite.h"

/// The pixels, descriptions and files of pages that were laid out. For any thread.
namespace pkr {

/// `sprites` are those of the whole pack; the page names its own by index.
engine::Image create_png_data(const std::vector<Sprite>& sprites, const Result& page, float scale);

/// The page's property list. Without `perFrameScaleRatio` it tells one scale for all frames: that of the last.
std::string create_plist_data(const std::vector<Sprite>& sprites, const Result& page, const std::string& imageName,
                              float scale, bool perFrameScaleRatio);

/// Writes each page's picture, and its property list from `plists`. False when one could not be written.
bool saveParamsFiles(const CallBackParam& pages, const std::vector<std::string>& plists, bool useWebp);

/// Writes RGBA pixels as they are. False when that fails.
bool save2WebpFile(const engine::Image& image, const std::string& path);

}  // namespace pkr
