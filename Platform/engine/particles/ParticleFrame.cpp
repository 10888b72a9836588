/*
 * Turns a trimmed, perhaps rotated rectangle of a texture into reaches and texture corners, which
 * `place` scales for each particle.
 */
#include "engine/particles/ParticleFrame.h"

#include "engine/pictures/TextureArea.h"

namespace engine {

ParticleFrame ParticleFrame::create(const Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                    const Size& originalSize) {
    const Size whole = texture ? texture->getContentSize() : rect.size;
    // Returns the default frame, all of the texture, before an empty original size could divide by
    // zero.
    if (whole.width <= 0 || whole.height <= 0 || originalSize.width <= 0 || originalSize.height <= 0) return {};
    const TextureArea area(whole, rect, rotated);
    // A side of 60 shifted by 10 in an untrimmed 100 reaches 0.8 to the right and 0.4 to the left.
    const auto reach = [](double side, double shift, double untrimmed) {
        return float((side + 2 * shift) / untrimmed);
    };
    return {.left = reach(rect.size.width, -offset.x, originalSize.width),
            .right = reach(rect.size.width, offset.x, originalSize.width),
            .bottom = reach(rect.size.height, -offset.y, originalSize.height),
            .top = reach(rect.size.height, offset.y, originalSize.height),
            .bottomLeft = area.at(0, 1),
            .bottomRight = area.at(1, 1),
            .topLeft = area.at(0, 0),
            .topRight = area.at(1, 0)};
}

}  // namespace engine
