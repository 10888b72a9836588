#pragma once

#include <string>
#include <vector>

#include "engine/values/Geometry.h"
#include "engine/values/Value.h"

namespace pkr {

/// Where a picture that is to be packed lies: on a sheet, or in a file of its own.
struct Image_st {
    std::string texturePath, frameName;
    bool fromSheet = false;
    bool sourceRotated = false;
    engine::Rect rect;  ///< On the sheet, as it is stored there.
    engine::Vec2 offset;
    engine::Size sourceSize;
    float scale = 1;

    /// Adds the frames of these names, or all without any. What is missing adds nothing.
    static void CreateImages(const std::string& plist, const std::vector<std::string>& frameNames, float scale,
                             std::vector<Image_st>& images);
    /// `format` is the sheet's, and decides the keys of `frame`. The frame's own scale comes before `scale`.
    static Image_st createImageSt(const engine::Value& frame, const std::string& texturePath,
                                  const std::string& frameName, int format, float scale);
    static Image_st CreateOneImage(const std::string& path, const std::string& name) { return {path, name}; }
};

}  // namespace pkr
