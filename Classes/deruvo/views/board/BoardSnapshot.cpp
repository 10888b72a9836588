#include "deruvo/views/board/BoardSnapshot.h"

#include <glm/gtc/matrix_transform.hpp>

#include "deruvo/views/board/BoardLayoutHelper.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/nodes/Node.h"
#include "engine/stage/Director.h"
#include "reward_collection/BoardPictures.h"

namespace Vellora {

using engine::Image, engine::Mat4, engine::Node, engine::Rect, engine::Size;

namespace {

constexpr float SnapshotScale = 0.3f;
constexpr int FaintestAlpha = 2;  // what is no clearer counts as empty
constexpr int LowestLightZ = 200;

/// Puts out the lights that may run over the gems, for as long as it lives.
class Unlit {
public:
    explicit Unlit(const Node& content) {
        for (const auto& child : content.getChildren())
            if (child->getLocalZOrder() >= LowestLightZ && child->isVisible()) _lights.push_back(child);
        for (const auto& light : _lights) light->setVisible(false);
    }
    ~Unlit() {
        for (const auto& light : _lights) light->setVisible(true);
    }

private:
    std::vector<engine::RefPtr<Node>> _lights;
};

/// Around all that is visible below `node`, in the space that `toSpace` leads to.
Rect measure(const Node& node, const Mat4& toSpace, Rect bounds = {}) {
    const Size& size = node.getContentSize();
    if (size.width > 0 && size.height > 0) {
        const Rect area = transformed(Rect({}, size), toSpace);
        bounds = bounds.size.width > 0 ? bounds.united(area) : area;
    }
    for (const auto& child : node.getChildren())
        if (child->isVisible()) bounds = measure(*child, toSpace * child->getNodeToParentTransform(), bounds);
    return bounds;
}

/// The picture at its small size, whatever the camera does. What moves doesn't jump by the time that it takes.
Image drawSmall(Node& content, const Rect& area) {
    const auto pixels = [](float length) { return std::max(1, int(std::round(length * SnapshotScale))); };
    auto* texture = engine::RenderTexture::create(pixels(area.size.width), pixels(area.size.height));
    if (!texture) return {};
    engine::Director::get().setNextDeltaTimeZero();
    engine::Renderer& renderer = engine::Director::get().getRenderer();
    const Mat4 small = glm::scale(Mat4(1), {SnapshotScale, SnapshotScale, 1});
    texture->begin(renderer, {0, 0, 0, 0});
    content.visitAt(renderer, glm::translate(small, {-area.minX(), -area.minY(), 0}));
    texture->end(renderer);
    return texture->readImage();
}

/// Without its empty edges. All of it when nothing can be seen.
Image crop(const Image& image) {
    int left = image.getWidth(), right = 0, top = image.getHeight(), bottom = 0;
    for (int y = 0; y < image.getHeight(); ++y)
        for (int x = 0; x < image.getWidth(); ++x) {
            if (image.getPixel(x, y)[3] <= FaintestAlpha) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    if (left >= right) left = top = 0, right = image.getWidth(), bottom = image.getHeight();
    std::string pixels;
    for (int y = top; y < bottom; ++y)
        pixels.append(reinterpret_cast<const char*>(image.getPixel(left, y)), size_t(right - left) * 4);
    return Image::fromPixels(right - left, bottom - top, Image::Format::RGBA8888, std::move(pixels), true);
}

}  // namespace

std::string saveBoardSnapshotToWritablePath(Node* board, Node* content, int rows, int cols, int levelId) {
    if (!board || rows <= 0 || cols <= 0 || levelId <= 0) return {};
    if (!content) content = board;
    const Unlit unlit(*content);
    Rect area = measure(*content, Mat4(1));
    if (area.size.width <= 0 || area.size.height <= 0)
        area.size = Size(float(cols), float(rows)) * BoardLayout::CellSize;
    const Image image = drawSmall(*content, area);
    const std::string path = rc::rc_collectionLevelBoardSnapshotFullPath(levelId);
    return image && crop(image).savePng(path) ? path : std::string();
}

}  // namespace Vellora
