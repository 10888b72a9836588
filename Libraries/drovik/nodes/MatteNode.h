#pragma once

#include "engine/drawing/ProgramState.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Textured.h"
#include "engine/nodes/Node.h"

namespace drovik {

/// Draws what stands below it into a texture, and never on the screen.
class MatteRenderNode : public engine::Node {
public:
    static MatteRenderNode* create();

    /// The picture of this moment, as large as the node, which moves and turns what is on it. Its lowest row comes
    /// first. Clear while the node is hidden; null for one without size.
    engine::Texture* renderTexture(engine::Renderer& renderer);

    void visit(engine::Renderer&, const engine::Mat4&, uint32_t) override {}

private:
    engine::RefPtr<engine::RenderTexture> _picture;
    engine::Size _pictureSize;
};

/// Shows one picture through another: the first of its two children through the second. Both are as large as this node.
class MatteNode : public engine::Node, public engine::Blended {
public:
    /// What of the mask lets the picture through.
    enum AlgorithmType { Alpha = 0, InvertAlpha = 1, Luma = 2, InvertLuma = 3 };

    /// With both children, for `addBackgroundNode` and `addMaskNode`.
    static MatteNode* create();
    /// Without; the scene brings them.
    static MatteNode* createFromDrovik();
    bool init() override;
    /// Adds both children.
    void initMatteNodes();
    /// Makes a node the "Mask" or the "Background"; other names do nothing. It is not owned.
    void updateSubNode(MatteRenderNode* node, std::string_view name);

    void addBackgroundNode(engine::Node* node);
    void addMaskNode(engine::Node* node);

    int getAlgorithmType() const { return _algorithm; }
    /// Other numbers show nothing.
    void setAlgorithmType(int type) { _algorithm = type; }
    engine::BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(engine::BlendFunc blend) override { _blend = blend; }

    /// Only two `MatteRenderNode`s are taken.
    using Node::addChild;
    void addChild(engine::Node* child, int localZ, int tag) override;
    void addChild(engine::Node* child, int localZ, std::string_view name) override;
    void setContentSize(const engine::Size& size) override;
    void draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    bool accepts(engine::Node* child);

    engine::WeakPtr<MatteRenderNode> _background, _mask;
    engine::RefPtr<engine::ProgramState> _program;
    engine::BlendFunc _blend = engine::BlendFunc::Straight;
    int _algorithm = Alpha;
};

}  // namespace drovik
