#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/drawing/GlState.h"
#include "engine/drawing/Vertex.h"
#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

namespace engine {

class ProgramState;
class RenderQueue;
class Texture;

/// What neighbours must have in common to be drawn in one call.
struct Paint {
    Texture* texture = nullptr;       ///< None draws plain colours.
    BlendFunc blend;                  ///< Used as given.
    ProgramState* program = nullptr;  ///< None draws texture times colour.

    bool operator==(const Paint&) const = default;
};

/// Takes what the nodes want drawn, and draws it by global z; what is equal there comes in the order of the calls.
///
/// Vertices are read inside the call. They reach the shader with `transform` applied, so "u_mvMatrix" is the identity
/// for them. Textures and program states must live until the queue has run.
class Renderer {
public:
    Renderer();
    /// The graphics context must still be there. All programs of the cache go too.
    ~Renderer();

    // ---- What nodes call from `draw`

    void addQuads(float globalZ, const Mat4& transform, const Paint& paint, std::span<const Quad> quads);
    void addTriangles(float globalZ, const Mat4& transform, const Paint& paint, std::span<const Vertex> vertices,
                      std::span<const uint16_t> indices);

    /// Calls `draw` when its turn comes, with the same transform, to draw by hand. A function that holds no more than
    /// two pointers costs no memory.
    using Custom = std::function<void(const Mat4& transform)>;
    void addCustom(float globalZ, const Mat4& transform, Custom draw);
    /// Calls `change` when its turn comes. It draws nothing, but changes how the rest of its group is drawn, and
    /// another one undoes that before the group ends.
    void addChange(Custom change);

    /// All until `popGroup` is drawn together, at the place of this z; z values inside count only among themselves.
    void pushGroup(float globalZ);
    void popGroup();

    /// False when nothing of a rectangle from (0, 0) to `size` can be seen.
    bool isVisible(const Mat4& transform, const Size& size) const;

    /// Draws at once what was added so far, also in the middle of a walk. Inside a group it all waits for the end.
    void render();

    // ---- Frames and targets

    /// Where drawing goes.
    struct Target {
        uint32_t framebuffer = 0;
        gl::Viewport viewport;
        Mat4 projection{1};
        Size size;  ///< In scene units.
    };
    void beginFrame(const Target& screen, const Color4F& clearColor);
    void endFrame();

    /// Everything until `popTarget` is drawn there, and is there when `popTarget` returns. What waits for the target
    /// below goes on waiting.
    void pushTarget(const Target& target);
    void popTarget();
    const Target& getTarget() const;

    struct Statistics {
        size_t calls = 0, vertices = 0;
    };
    /// Since the frame began. Who draws by hand adds to it.
    const Statistics& getStatistics() const { return _statistics; }
    void count(size_t calls, size_t vertices);

private:
    RenderQueue& queue() const;

    std::vector<std::unique_ptr<RenderQueue>> _queues;
    size_t _depth = 0;
    Statistics _statistics;
};

}  // namespace engine
