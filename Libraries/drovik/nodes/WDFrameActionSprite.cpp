#include "drovik/nodes/WDFrameActionSprite.h"

#include "engine/pictures/SpriteFrameCache.h"

namespace drovik {

void WDFrameActionSprite::setFrameIndex(int index) {
    _frameIndex = index;
    updateFramePrefixAndIndex();
}

void WDFrameActionSprite::updateFramePrefixAndIndex() {
    const std::string name = _frameNamePrefix + std::to_string(_frameIndex) + ".png";
    if (engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name)) setSpriteFrame(frame);
}

}  // namespace drovik
