#pragma once

#include <string>

#include "engine/sprites/Sprite.h"

namespace drovik {

/// A sprite that shows one of several numbered pictures: "gem_3.png" for the prefix "gem_" and the index 3.
class WDFrameActionSprite : public engine::Sprite {
public:
    static WDFrameActionSprite* create() { return engine::create<WDFrameActionSprite>(); }

    /// Shows with the next index.
    void setFrameNamePrefix(const std::string& prefix) { _frameNamePrefix = prefix; }
    /// A picture that no loaded sheet has keeps the present one.
    void setFrameIndex(int index);
    int getFrameIndex() const { return _frameIndex; }
    /// Shows the picture of the present prefix and index.
    void updateFramePrefixAndIndex();

private:
    std::string _frameNamePrefix;
    int _frameIndex = -1;
};

}  // namespace drovik
