#pragma once

#include <string>

#include "engine/sprites/Sprite.h"

namespace vornutils {

/// The light that falls on particles with normals. Its position is taken as one in their system's parent.
class ClightSprite : public engine::Sprite {
public:
    using Sprite::init;
    /// A light shines also without its picture.
    bool init(const std::string& file) {
        if (engine::SpriteFrame* frame = engine::SpriteFrame::create(file)) setSpriteFrame(frame);
        return true;
    }

    engine::Vec4 lightDiffuse{1}, lightAmbient{1};
    float lightHeight = 0;  ///< Above the screen.
};

}  // namespace vornutils
