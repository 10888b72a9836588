/*
 * Keeps a growing pool of draw commands that is filled from the front and used again after each
 * drawn frame. addCommand takes the next free one, records what is drawn and passes the same data
 * to the renderer. An event listener rewinds the pool after drawing, and nextFreeCommand registers
 * it anew if it has gone.
 */
#include "bake/node/CommandBuff.h"

#include "engine/events/EventDispatcher.h"

using engine::EventDispatcher;

namespace {

constexpr size_t FirstCapacity = 10'000;

CommandBuff* instance = nullptr;

}  // namespace

CommandBuff* CommandBuff::getInstance() {
    if (!instance) instance = new CommandBuff;
    return instance;
}

void CommandBuff::destroyInstance() {
    delete std::exchange(instance, nullptr);
}

CommandBuff::CommandBuff() : _commands(FirstCapacity) {
    listen();
}

CommandBuff::~CommandBuff() {
    if (_listener) EventDispatcher::get().removeListener(_listener.get());
}

void CommandBuff::listen() {
    reset();
    _listener = EventDispatcher::get().addCustomListener(EventDispatcher::AfterDraw, [this](auto&&) { reset(); });
}

bake::TrianglesCommand* CommandBuff::nextFreeCommand() {
    if (!_listener) listen();
    if (_nextFree == _commands.end()) {
        const size_t used = _commands.size();
        // Resizing a deque invalidates its iterators but not references to its elements, so
        // commands already handed out stay valid while _nextFree is found again by count. 10000
        // commands become 20001.
        _commands.resize(2 * used + 1);
        _nextFree = _commands.begin() + long(used);
    }
    return &*_nextFree++;
}

const bake::TrianglesCommand* CommandBuff::addCommand(engine::Renderer& renderer, float globalZ,
                                                      engine::Texture* texture, engine::ProgramState* program,
                                                      engine::BlendFunc blend, const bake::Triangles& triangles,
                                                      const engine::Mat4& transform, uint32_t flags) {
    bake::TrianglesCommand* command = nextFreeCommand();
    *command = {globalZ, flags, {texture, blend, program}, triangles};
    renderer.addTriangles(globalZ, transform, command->paint, triangles.getVertices(), triangles.getIndices());
    return command;
}
