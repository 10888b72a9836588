#pragma once

#include "engine/nodes/Node.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// Keeps sprites of one texture next to each other, which is all that the renderer needs to draw them in one call.
class SpriteBatchNode : public Node {
public:
    /// Null without a texture. `capacity` is a hint: more sprites may be added.
    static SpriteBatchNode* createWithTexture(Texture* texture, size_t capacity) {
        auto* batch = texture ? engine::create<SpriteBatchNode>() : nullptr;
        if (!batch) return nullptr;
        batch->_texture = texture;
        batch->_children.reserve(capacity);
        return batch;
    }

    Texture* getTexture() const { return _texture.get(); }

private:
    RefPtr<Texture> _texture;
};

}  // namespace engine
