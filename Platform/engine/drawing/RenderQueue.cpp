#include "engine/drawing/RenderQueue.h"

#include <algorithm>
#include <cstddef>

#include <GLES2/gl2.h>

#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/ProgramState.h"
#include "engine/drawing/Unseen.h"
#include "engine/pictures/Texture.h"

namespace engine {

namespace {

constexpr size_t LargestIndex = 0xFFFF;

/// How many commands are looked through for one that a piece can join, and how many pieces may lie between.
constexpr size_t Reach = 64;
constexpr int Patience = 100;

/// A single white pixel, which stands in for the texture of plain colours.
uint32_t makeWhiteTexture() {
    const uint8_t white[] = {255, 255, 255, 255};
    uint32_t name = 0;
    glGenTextures(1, &name);
    gl::bindForChange(name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    return name;
}

uint32_t makeBuffer() {
    uint32_t name = 0;
    glGenBuffers(1, &name);
    return name;
}

/// Makes room for `count` more; what was there stays.
template <class T>
void grow(std::vector<T>& list, size_t used, size_t count) {
    if (used + count > list.size()) list.resize(std::max(used + count, list.size() * 2));
}

}  // namespace

RenderQueue::~RenderQueue() {
    if (!_vertexBuffer) return;
    for (const uint32_t buffer : {_vertexBuffer, _indexBuffer}) {
        gl::forgetBuffer(buffer);
        glDeleteBuffers(1, &buffer);
    }
    const uint32_t white = _whiteTexture;
    gl::forgetTexture(white);
    glDeleteTextures(1, &white);
}

RenderQueue::Group& RenderQueue::currentGroup() {
    return _groups[_openGroups.back()];
}

RenderQueue::Room RenderQueue::reserve(size_t vertexCount, size_t indexCount) {
    if (_vertexCount + vertexCount - _firstVertex > LargestIndex) _firstVertex = uint32_t(_vertexCount);
    grow(_vertices, _vertexCount, vertexCount);
    grow(_indices, _indexCount, indexCount);
    _reservedVertices = vertexCount;
    _reservedIndices = indexCount;
    return {&_vertices[_vertexCount], &_indices[_indexCount], uint16_t(_vertexCount - _firstVertex)};
}

void RenderQueue::add(float z, const Paint& paint, const Extent& extent) {
    const auto piece = uint32_t(_pieces.size());
    Command& command = findCommand(z, paint, extent);
    (command.first == None ? command.first : _pieces[command.last].next) = piece;
    command.last = piece;
    command.extent.include(extent);
    currentGroup().extent.include(extent);
    _pieces.push_back({extent, uint32_t(_indexCount), uint32_t(_reservedIndices)});
    _vertexCount += _reservedVertices;
    _indexCount += _reservedIndices;
}

/// The earliest command in which something can be drawn and still lie above all that it overlaps. So it hinders the
/// least of what follows.
RenderQueue::Command& RenderQueue::findCommand(float z, const Paint& paint, const Extent& extent) {
    std::vector<Command>& commands = currentGroup().commands;
    const auto fits = [&](const Command& command) {
        return command.kind == Command::Draw && command.z == z && command.firstVertex == _firstVertex &&
               command.paint == paint;
    };
    const size_t border = commands.size() - std::min(commands.size(), Reach);
    size_t earliest = border, place = commands.size();
    while (earliest < commands.size() && !fits(commands[earliest])) ++earliest;
    Command* found = nullptr;
    int patience = Patience;
    for (size_t i = commands.size(); i-- > border;) {
        Command& command = commands[i];
        if (command.z != z) continue;
        if (command.kind == Command::Custom) break;
        if (fits(command)) found = &command;
        if (i == earliest || touches(command, extent, patience)) break;
        place = i;
    }
    if (found) return *found;

    Group& group = currentGroup();
    const bool follows = place == 0 || commands[place - 1].z <= z,
               leads = place == commands.size() || commands[place].z >= z;
    group.sorted &= follows && leads;
    return *commands.insert(
        commands.begin() + long(place),
        {.kind = Command::Draw, .z = z, .first = None, .firstVertex = _firstVertex, .paint = paint});
}

/// Whether it overlaps a piece of the command, or a group; also when there are too many to tell.
bool RenderQueue::touches(const Command& command, const Extent& extent, int& patience) const {
    if (command.kind == Command::Group) return _groups[command.first].extent.overlaps(extent);
    if (!command.extent.overlaps(extent)) return false;
    for (uint32_t piece = command.first; piece != None; piece = _pieces[piece].next)
        if (--patience < 0 || _pieces[piece].extent.overlaps(extent)) return true;
    return false;
}

void RenderQueue::addCommand(Command::Kind kind, float z, size_t first) {
    Group& group = currentGroup();
    group.sorted &= group.commands.empty() || group.commands.back().z <= z;
    group.commands.push_back({.kind = kind, .z = z, .first = uint32_t(first)});
}

void RenderQueue::addCustom(float z, const Mat4& transform, Renderer::Custom draw) {
    addCommand(Command::Custom, z, _functions.size());
    currentGroup().extent = Extent::everywhere();
    _functions.push_back({transform, std::move(draw)});
}

void RenderQueue::addChange(Renderer::Custom change) {
    addCommand(Command::Custom, 0, _functions.size());
    _functions.push_back({Mat4(1), std::move(change), true});
}

void RenderQueue::pushGroup(float z) {
    if (_groupCount == _groups.size()) _groups.emplace_back();
    addCommand(Command::Group, z, _groupCount);
    _openGroups.push_back(uint32_t(_groupCount++));
}

void RenderQueue::popGroup() {
    if (!isInGroup()) return;
    const Extent extent = currentGroup().extent;
    _openGroups.pop_back();
    currentGroup().extent.include(extent);
}

void RenderQueue::bindTarget() const {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    gl::setViewport(target.viewport);
    gl::setProjection(target.projection);
    gl::setScissor({});
}

bool RenderQueue::isUnseen() const {
    return isScreenUnseen && target.framebuffer == 0;
}

void RenderQueue::run(Renderer::Statistics& statistics) {
    if (_running) return;
    _running = true;
    for (size_t i = 0; i < _groupCount; ++i) {
        sort(_groups[i]);
        joinLaterOnes(_groups[i].commands);
        for (Command& command : _groups[i].commands)
            if (command.kind == Command::Draw) gatherIndices(command);
    }
    upload();
    statistics.vertices += _vertexCount;
    run(_groups[0], statistics);

    for (size_t i = 0; i < _groupCount; ++i) {
        _groups[i].commands.clear();
        _groups[i].sorted = true;
        _groups[i].extent = {};
    }
    _groupCount = 1;
    _functions.clear();
    _pieces.clear();
    _ordered.clear();
    _vertexCount = _indexCount = _firstVertex = 0;
    _running = false;
}

void RenderQueue::sort(Group& group) {
    if (group.sorted) return;
    std::vector<Command>& commands = group.commands;
    for (size_t i = 0; i < commands.size(); ++i) commands[i].order = uint32_t(i);
    std::ranges::sort(commands,
                      [](const Command& a, const Command& b) { return a.z != b.z ? a.z < b.z : a.order < b.order; });
}

/// Some commands came too early to find their like. They wait for it if nothing in between touches them.
void RenderQueue::joinLaterOnes(std::vector<Command>& commands) {
    for (size_t i = commands.size(); i-- > 0;) {
        const Command& command = commands[i];
        if (command.kind != Command::Draw) continue;
        for (size_t later = i + 1; later < std::min(commands.size(), i + Reach); ++later) {
            Command& next = commands[later];
            if (next.z != command.z || next.kind == Command::Custom) break;
            if (next.kind == Command::Draw && next.firstVertex == command.firstVertex && next.paint == command.paint) {
                _pieces[command.last].next = std::exchange(next.first, command.first);
                next.extent.include(command.extent);
                commands.erase(commands.begin() + long(i));
                break;
            }
            int patience = Patience;
            if (touches(next, command.extent, patience)) break;
        }
    }
}

void RenderQueue::gatherIndices(Command& command) {
    command.firstIndex = uint32_t(_ordered.size());
    for (uint32_t i = command.first; i != None;) {
        // Neighbours are copied at once.
        const uint32_t first = _pieces[i].first;
        uint32_t end = first;
        for (; i != None && _pieces[i].first == end; i = _pieces[i].next) end += _pieces[i].count;
        _ordered.insert(_ordered.end(), _indices.begin() + first, _indices.begin() + end);
    }
    command.indexCount = uint32_t(_ordered.size()) - command.firstIndex;
}

void RenderQueue::upload() {
    if (!_vertexBuffer) {
        _vertexBuffer = makeBuffer();
        _indexBuffer = makeBuffer();
        _whiteTexture = makeWhiteTexture();
    }
    if (_ordered.empty()) return;
    gl::bindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_vertexCount * sizeof(Vertex)), _vertices.data(), GL_STREAM_DRAW);
    gl::bindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(_ordered.size() * 2), _ordered.data(), GL_STREAM_DRAW);
    _described = false;
}

void RenderQueue::run(const Group& group, Renderer::Statistics& statistics) {
    for (const Command& command : group.commands) {
        switch (command.kind) {
            case Command::Draw:
                draw(command, statistics);
                break;
            case Command::Custom: {
                const Function& function = _functions[command.first];
                if (function.drawsNothing && isUnseen()) break;
                function.draw(function.transform);
                _described = false;
                break;
            }
            case Command::Group:
                run(_groups[command.first], statistics);
                break;
        }
    }
}

void RenderQueue::draw(const Command& command, Renderer::Statistics& statistics) {
    ++statistics.calls;
    if (isUnseen()) return;

    const Paint& paint = command.paint;
    gl::bindTexture(paint.texture ? paint.texture->getName() : uint32_t(_whiteTexture));
    if (paint.program)
        paint.program->apply(Mat4(1));
    else
        ProgramCache::get().getSpriteProgram()->use(Mat4(1));
    gl::setBlend(paint.blend);

    gl::bindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    gl::bindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    gl::enableAttributes(1 << Program::Position | 1 << Program::Color | 1 << Program::TexCoord);
    if (!_described || _describedVertex != command.firstVertex) {
        const auto place = [&](size_t offset) {
            return reinterpret_cast<const void*>(command.firstVertex * sizeof(Vertex) + offset);
        };
        glVertexAttribPointer(Program::Position, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(0));
        glVertexAttribPointer(Program::Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                              place(offsetof(Vertex, color)));
        glVertexAttribPointer(Program::TexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, u)));
        _described = true;
        _describedVertex = command.firstVertex;
    }
    glDrawElements(GL_TRIANGLES, GLsizei(command.indexCount), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(size_t(command.firstIndex) * 2));
}

}  // namespace engine
