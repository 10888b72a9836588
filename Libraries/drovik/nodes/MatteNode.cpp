#include "drovik/nodes/MatteNode.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/Renderer.h"

namespace drovik {
namespace {

constexpr const char* MatteVertexText = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat4 u_mvpMatrix;
varying vec4 v_color;
varying vec2 v_place;
void main() {
    gl_Position = u_mvpMatrix * a_position;
    v_color = a_color;
    v_place = a_texCoord;
})";

// The picture comes with its colours multiplied by its alpha, and leaves without that: the blend does it.
constexpr const char* MatteFragmentText = R"(
uniform sampler2D u_background;
uniform sampler2D u_mask;
uniform float u_alpha;
uniform float u_invert_alpha;
uniform float u_luma;
uniform float u_invert_luma;
varying vec4 v_color;
varying vec2 v_place;
void main() {
    vec4 picture = texture2D(u_background, v_place);
    vec4 mask = texture2D(u_mask, v_place);
    float luma = dot(mask.rgb, vec3(0.299, 0.587, 0.114));
    float through = u_alpha * mask.a + u_invert_alpha * (1.0 - mask.a) + u_luma * luma + u_invert_luma * (1.0 - luma);
    gl_FragColor = vec4(picture.rgb / max(picture.a, 0.004), picture.a * through) * v_color;
})";

/// A program of this name takes the place of the usual one.
engine::Program* matteProgram() {
    return engine::ProgramCache::get().getProgramFromTexts("matteshader", MatteVertexText, MatteFragmentText);
}

}  // namespace

MatteRenderNode* MatteRenderNode::create() {
    return engine::create<MatteRenderNode>();
}

engine::Texture* MatteRenderNode::renderTexture(engine::Renderer& renderer) {
    const engine::Size size(std::abs(getContentSize().width), std::abs(getContentSize().height));
    if (size.width < 1 || size.height < 1) return nullptr;
    if (!(size == _pictureSize)) {
        const auto pixels = [](float side) { return int(std::min(side, 1e9f)); };
        _picture = engine::RenderTexture::create(pixels(size.width), pixels(size.height));
        _pictureSize = size;
    }
    if (!_picture) return nullptr;
    _picture->begin(renderer, {0, 0, 0, 0});
    Node::visit(renderer, engine::Mat4(1), 0);
    _picture->end(renderer);
    return _picture->getTexture();
}

MatteNode* MatteNode::createFromDrovik() {
    return engine::create<MatteNode>();
}

MatteNode* MatteNode::create() {
    MatteNode* node = createFromDrovik();
    if (node) node->initMatteNodes();
    return node;
}

void MatteNode::initMatteNodes() {
    addChild(MatteRenderNode::create());
    addChild(MatteRenderNode::create());
}

void MatteNode::updateSubNode(MatteRenderNode* node, std::string_view name) {
    if (name == "Mask") _mask = node;
    if (name == "Background") _background = node;
}

bool MatteNode::init() {
    if (!Node::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    setContentSize({100, 100});
    return true;
}

void MatteNode::addBackgroundNode(engine::Node* node) {
    if (_background) _background->addChild(node);
}

void MatteNode::addMaskNode(engine::Node* node) {
    if (_mask) _mask->addChild(node);
}

/// The first is the picture, the next one the mask.
bool MatteNode::accepts(engine::Node* child) {
    if (!child) return false;
    child->setContentSize(getContentSize());
    auto* picture = dynamic_cast<MatteRenderNode*>(child);
    if (!picture || getChildrenCount() > 1) return false;
    (getChildrenCount() == 0 ? _background : _mask) = picture;
    return true;
}

void MatteNode::addChild(engine::Node* child, int localZ, int tag) {
    if (accepts(child)) Node::addChild(child, localZ, tag);
}

void MatteNode::addChild(engine::Node* child, int localZ, std::string_view name) {
    if (accepts(child)) Node::addChild(child, localZ, name);
}

void MatteNode::setContentSize(const engine::Size& size) {
    Node::setContentSize(size);
    for (const auto& child : getChildren()) child->setContentSize(size);
}

void MatteNode::draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t) {
    if (!_background || !_mask || _algorithm < Alpha || _algorithm > InvertLuma) return;
    if (!_program) _program = engine::ProgramState::create(matteProgram());
    engine::Texture* picture = _background->renderTexture(renderer);
    engine::Texture* mask = _mask->renderTexture(renderer);
    if (!_program || !picture || !mask) return;

    _program->setUniform("u_background", engine::RefPtr<engine::Texture>(picture));
    _program->setUniform("u_mask", engine::RefPtr<engine::Texture>(mask));
    constexpr const char* Weights[] = {"u_alpha", "u_invert_alpha", "u_luma", "u_invert_luma"};
    for (int type = Alpha; type <= InvertLuma; ++type)
        _program->setUniform(Weights[type], type == _algorithm ? 1.f : 0.f);

    const float right = getContentSize().width, top = getContentSize().height;
    const auto corner = [](float x, float y, float u, float v) {
        return engine::Vertex{{x, y, 0}, {255, 255, 255, 255}, u, v};
    };
    const engine::Quad quad{corner(0, top, 0, 1), corner(0, 0, 0, 0), corner(right, top, 1, 1), corner(right, 0, 1, 0)};
    renderer.addQuads(getGlobalZOrder(), transform, {nullptr, _blend, _program.get()}, {&quad, 1});
}

}  // namespace drovik
