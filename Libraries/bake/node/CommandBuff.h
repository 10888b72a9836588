#pragma once

#include <deque>

#include "bake/models/Records.h"
#include "engine/drawing/Renderer.h"
#include "engine/values/Ref.h"

namespace engine {
class CustomListener;
}

namespace bake {

/// What was handed to the renderer for one slot. The renderer has copied the vertices, with the transform applied.
struct TrianglesCommand {
    float globalZ = 0;
    uint32_t flags = 0;
    engine::Paint paint;
    Triangles triangles;
};

}  // namespace bake

/// The commands of all baked nodes in a frame. It rewinds after each drawn frame, so drawing asks for no memory.
class CommandBuff {
public:
    static CommandBuff* getInstance();
    static void destroyInstance();

    /// Fills the next command and queues its triangles. It stays as it is until the frame has been drawn.
    const bake::TrianglesCommand* addCommand(engine::Renderer& renderer, float globalZ, engine::Texture* texture,
                                             engine::ProgramState* program, engine::BlendFunc blend,
                                             const bake::Triangles& triangles, const engine::Mat4& transform,
                                             uint32_t flags);
    bake::TrianglesCommand* nextFreeCommand();
    size_t getCapacity() const { return _commands.size(); }

    void reset() { _nextFree = _commands.begin(); }
    void update(float) { reset(); }

private:
    CommandBuff();
    ~CommandBuff();
    void listen();

    std::deque<bake::TrianglesCommand> _commands;
    std::deque<bake::TrianglesCommand>::iterator _nextFree;
    engine::WeakPtr<engine::CustomListener> _listener;  ///< Gone when the director was reset.
};
