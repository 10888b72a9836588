#pragma once

#include <algorithm>
#include <cmath>
#include <deque>
#include <vector>

#include "engine/drawing/Renderer.h"

namespace engine {

/// The upright rectangle around something. Nothing touches it at first.
struct Extent {
    Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};

    static Extent everywhere() { return {{-INFINITY, -INFINITY}, {INFINITY, INFINITY}}; }

    bool overlaps(const Extent& other) const {
        return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
    }
    void include(const Extent& other) {
        low = {std::min(low.x, other.low.x), std::min(low.y, other.low.y)};
        high = {std::max(high.x, other.high.x), std::max(high.y, other.high.y)};
    }
};

/// What waits to be drawn into one target: vertices in one buffer, and commands in groups that refer to them.
///
/// What has the same paint is drawn in one call even when others come in between, as long as they don't lie below it.
/// All lists keep their memory from frame to frame.
class RenderQueue {
public:
    ~RenderQueue();

    Renderer::Target target;

    /// Room for vertices, and for indices that count from `firstIndexValue`. Both are to be filled, and then added.
    struct Room {
        Vertex* vertices;
        uint16_t* indices;
        uint16_t firstIndexValue;
    };
    Room reserve(size_t vertexCount, size_t indexCount);
    /// What the room was filled with. It lies within `extent`.
    void add(float z, const Paint& paint, const Extent& extent);
    void addCustom(float z, const Mat4& transform, Renderer::Custom draw);
    void addChange(Renderer::Custom change);

    void pushGroup(float z);
    void popGroup();
    bool isInGroup() const { return _openGroups.size() > 1; }

    /// Makes the target current.
    void bindTarget() const;

    /// Draws everything and is empty afterwards. The target must be current.
    void run(Renderer::Statistics& statistics);

private:
    static constexpr uint32_t None = ~0u;

    /// What was added by one call: a range of indices.
    struct Piece {
        Extent extent;
        uint32_t first, count;
        uint32_t next = None;  ///< Of the same command.
    };
    struct Command {
        enum Kind { Draw, Custom, Group } kind;
        float z;
        uint32_t order;
        uint32_t first, last;                     ///< Pieces, or the place of function or group in their lists.
        uint32_t firstVertex = 0;                 ///< What the indices count from.
        uint32_t firstIndex = 0, indexCount = 0;  ///< Of all pieces, once the queue runs.
        Paint paint;
        Extent extent;
    };
    struct Group {
        std::vector<Command> commands;
        bool sorted = true;
        Extent extent;
    };
    struct Function {
        Mat4 transform;
        Renderer::Custom draw;
        bool drawsNothing = false;
    };

    Group& currentGroup();
    void addCommand(Command::Kind kind, float z, size_t first);
    Command& findCommand(float z, const Paint& paint, const Extent& extent);
    bool touches(const Command& command, const Extent& extent, int& patience) const;
    void sort(Group& group);
    void joinLaterOnes(std::vector<Command>& commands);
    void gatherIndices(Command& command);
    void upload();
    bool isUnseen() const;
    void run(const Group& group, Renderer::Statistics& statistics);
    void draw(const Command& command, Renderer::Statistics& statistics);

    std::vector<Vertex> _vertices;   ///< Used up to the count; what is beyond only keeps its place.
    std::vector<uint16_t> _indices;  ///< As they were added.
    std::vector<uint16_t> _ordered;  ///< As they are drawn.
    std::vector<Piece> _pieces;
    size_t _vertexCount = 0, _indexCount = 0;
    size_t _reservedVertices = 0, _reservedIndices = 0;
    uint32_t _firstVertex = 0;

    std::deque<Group> _groups{1};  ///< The first holds what stands in no group.
    size_t _groupCount = 1;
    std::vector<uint32_t> _openGroups{0};
    std::vector<Function> _functions;

    gl::Name _vertexBuffer, _indexBuffer, _whiteTexture;
    uint32_t _describedVertex = 0;  ///< Where the vertex attributes start.
    bool _described = false;
    bool _running = false;
};

}  // namespace engine
