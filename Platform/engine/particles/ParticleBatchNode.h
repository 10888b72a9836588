#pragma once

#include <vector>

#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"

namespace engine {

/// Draws the particle systems among its children as one list of quads, with one texture and one blend.
///
/// A system joins when it is added and leaves when it is removed. Inside, only its position counts, not its turn or
/// scale. One that shows another texture stays an ordinary child.
class ParticleBatchNode : public Node, public Blended {
public:
    /// Null without a texture.
    static ParticleBatchNode* createWithTexture(Texture* texture);
    bool initWithTexture(Texture* texture);

    Texture* getTexture() const { return _texture.get(); }
    /// The first system to join brings its own.
    BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(BlendFunc blend) override { _blend = blend; }

    using Node::addChild;
    void addChild(Node* child, int localZ, int tag) override;
    void addChild(Node* child, int localZ, std::string_view name) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

private:
    void join(Node* child);
    void letGo(Node* child);

    RefPtr<Texture> _texture;
    BlendFunc _blend;
    std::vector<Quad> _quads;
};

}  // namespace engine
