#include "engine/pictures/SpriteFrame.h"

#include "engine/pictures/TextureCache.h"

namespace engine {

SpriteFrame* SpriteFrame::create(Texture* texture) {
    return texture ? create(texture, Rect({}, texture->getContentSize())) : nullptr;
}

SpriteFrame* SpriteFrame::create(std::string_view file) {
    return create(TextureCache::get().addImage(file));
}

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect) {
    return create(texture, rect, false, {}, rect.size);
}

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                 const Size& originalSize) {
    auto* frame = new SpriteFrame;
    frame->_texture = texture;
    frame->_rect = rect;
    frame->_rotated = rotated;
    frame->_offset = offset;
    frame->_originalSize = originalSize;
    frame->autorelease();
    return frame;
}

}  // namespace engine
