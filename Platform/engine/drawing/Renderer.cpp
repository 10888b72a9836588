#include "engine/drawing/Renderer.h"

#include <cstring>

#include <GLES2/gl2.h>

#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Unseen.h"

namespace engine {

namespace {

/// Moves points by a matrix, four numbers at a time, and notes how far they reach.
class Mover {
public:
    explicit Mover(const Mat4& matrix) { std::memcpy(_columns, &matrix, sizeof _columns); }

    void move(Vertex& to, const Vertex& from) {
        const Numbers place =
            _columns[0] * from.position.x + _columns[1] * from.position.y + _columns[2] * from.position.z + _columns[3];
        // The fourth number lands on the colour, which follows.
        std::memcpy(static_cast<void*>(&to), &place, sizeof place);
        to.color = from.color;
        to.u = from.u;
        to.v = from.v;
        _low = place < _low ? place : _low;
        _high = place > _high ? place : _high;
    }

    /// Where all that was moved is seen. That isn't known of what stands out of the plane or has a program of its own.
    Extent getExtent(const Paint& paint) const {
        if (paint.program || _low[2] != 0 || _high[2] != 0) return Extent::everywhere();
        return {{_low[0], _low[1]}, {_high[0], _high[1]}};
    }

private:
    typedef float Numbers __attribute__((vector_size(16)));
    Numbers _columns[4];
    Numbers _low = Numbers{} + INFINITY, _high = Numbers{} - INFINITY;
};

}  // namespace

Renderer::Renderer() {
    _queues.push_back(std::make_unique<RenderQueue>());
}

Renderer::~Renderer() {
    ProgramCache::get().removeAllPrograms();
}

RenderQueue& Renderer::queue() const {
    return *_queues[_depth];
}

void Renderer::addQuads(float globalZ, const Mat4& transform, const Paint& paint, std::span<const Quad> quads) {
    constexpr size_t Most = 16383;  // so many corners can be told apart by an index
    for (; quads.size() > Most; quads = quads.subspan(Most)) addQuads(globalZ, transform, paint, quads.first(Most));
    if (quads.empty()) return;

    auto [vertices, indices, corner] = queue().reserve(quads.size() * 4, quads.size() * 6);
    Mover mover(transform);
    for (const Quad& quad : quads) {
        mover.move(vertices[0], quad.topLeft);
        mover.move(vertices[1], quad.bottomLeft);
        mover.move(vertices[2], quad.topRight);
        mover.move(vertices[3], quad.bottomRight);
        for (const int index : {0, 1, 2, 3, 2, 1}) *indices++ = uint16_t(corner + index);
        vertices += 4;
        corner = uint16_t(corner + 4);
    }
    queue().add(globalZ, paint, mover.getExtent(paint));
}

void Renderer::addTriangles(float globalZ, const Mat4& transform, const Paint& paint, std::span<const Vertex> vertices,
                            std::span<const uint16_t> indices) {
    if (vertices.empty() || indices.empty()) return;
    const RenderQueue::Room room = queue().reserve(vertices.size(), indices.size());
    Mover mover(transform);
    for (size_t i = 0; i < vertices.size(); ++i) mover.move(room.vertices[i], vertices[i]);
    for (size_t i = 0; i < indices.size(); ++i) room.indices[i] = uint16_t(indices[i] + room.firstIndexValue);
    queue().add(globalZ, paint, mover.getExtent(paint));
}

void Renderer::addCustom(float globalZ, const Mat4& transform, Custom draw) {
    if (draw) queue().addCustom(globalZ, transform, std::move(draw));
}

void Renderer::addChange(Custom change) {
    if (change) queue().addChange(std::move(change));
}

void Renderer::pushGroup(float globalZ) {
    queue().pushGroup(globalZ);
}

void Renderer::popGroup() {
    queue().popGroup();
}

bool Renderer::isVisible(const Mat4& transform, const Size& size) const {
    // What stands out of the plane may be seen elsewhere than its x and y say.
    if (transform[0][2] != 0 || transform[1][2] != 0 || transform[3][2] != 0) return true;
    const Size& screen = getTarget().size;
    for (int axis = 0; axis < 2; ++axis) {
        const float alongX = transform[0][axis] * size.width / 2, alongY = transform[1][axis] * size.height / 2;
        const float middle = transform[3][axis] + alongX + alongY, reach = std::abs(alongX) + std::abs(alongY);
        const bool isSqueezed = reach == 0;  // as long as a timeline holds it at a scale of 0
        if (isSqueezed || middle + reach < 0 || middle - reach > (axis == 0 ? screen.width : screen.height))
            return false;
    }
    return true;
}

void Renderer::render() {
    if (queue().isInGroup()) return;
    queue().run(_statistics);
}

void Renderer::beginFrame(const Target& screen, const Color4F& clearColor) {
    _statistics = {};
    queue().target = screen;
    queue().bindTarget();
    if (isScreenUnseen) return;
    glClearColor(clearColor.r, clearColor.g, clearColor.b, clearColor.a);
    glStencilMask(~0u);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::endFrame() {
    while (queue().isInGroup()) popGroup();
    render();
}

void Renderer::pushTarget(const Target& target) {
    if (++_depth == _queues.size()) _queues.push_back(std::make_unique<RenderQueue>());
    queue().target = target;
    queue().bindTarget();
}

void Renderer::popTarget() {
    if (!_depth) return;
    queue().run(_statistics);
    --_depth;
    queue().bindTarget();
}

const Renderer::Target& Renderer::getTarget() const {
    return queue().target;
}

void Renderer::count(size_t calls, size_t vertices) {
    _statistics.calls += calls;
    _statistics.vertices += vertices;
}

}  // namespace engine
