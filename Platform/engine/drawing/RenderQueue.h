#pragma once

#include <deque>
#include <vector>

#include "engine/drawing/Renderer.h"

namespace engine {

/// What waits to be drawn into one target: vertices in one buffer, and commands in groups that refer to them.
///
/// All lists keep their memory from frame to frame.
class RenderQueue {
public:
    ~RenderQueue();

    Renderer::Target target;

    /// Room for vertices, and for indices that count from `firstIndexValue`. Both are to be filled at once.
    struct Room {
        Vertex* vertices;
        uint16_t* indices;
        uint16_t firstIndexValue;
    };
    Room add(float z, const Paint& paint, size_t vertexCount, size_t indexCount);
    void addCustom(float z, const Mat4& transform, Renderer::Custom draw);

    void pushGroup(float z);
    void popGroup();
    bool isInGroup() const { return _openGroups.size() > 1; }

    /// Makes the target current.
    void bindTarget() const;

    /// Draws everything and is empty afterwards. The target must be current.
    void run(Renderer::Statistics& statistics);

private:
    struct Command {
        enum Kind { Draw, Custom, Group } kind;
        float z;
        uint32_t order;
        uint32_t first, count;  ///< Indices, or the place of function or group in their lists.
        uint32_t firstVertex;   ///< What the indices count from.
        Paint paint;

        bool joins(const Command& next) const {
            return kind == Draw && next.kind == Draw && firstVertex == next.firstVertex && paint == next.paint;
        }
    };
    struct Group {
        std::vector<Command> commands;
        bool sorted = true;
    };
    struct Function {
        Mat4 transform;
        Renderer::Custom draw;
    };

    Group& currentGroup();
    Command& addCommand(Command::Kind kind, float z);
    void sort(Group& group);
    void join(Command& command, const Command& next);
    void reserveIndices(size_t count);
    void upload();
    void run(const Group& group, Renderer::Statistics& statistics);
    void draw(const Command& command, Renderer::Statistics& statistics);

    std::vector<Vertex> _vertices;  ///< Used up to the count; what is beyond only keeps its place.
    std::vector<uint16_t> _indices;
    size_t _vertexCount = 0, _indexCount = 0;
    uint32_t _firstVertex = 0;

    std::deque<Group> _groups{1};  ///< The first holds what stands in no group.
    size_t _groupCount = 1;
    std::vector<uint32_t> _openGroups{0};
    std::vector<Function> _functions;

    uint32_t _vertexBuffer = 0, _indexBuffer = 0, _whiteTexture = 0;
    uint32_t _describedVertex = 0;  ///< Where the vertex attributes start.
    bool _described = false;
    bool _running = false;
};

}  // namespace engine
