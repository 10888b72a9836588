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

/// A single white pixel, which stands in for the texture of plain colours.
uint32_t makeWhiteTexture() {
    const uint8_t white[] = {255, 255, 255, 255};
    uint32_t name = 0;
    glGenTextures(1, &name);
    gl::bindTexture(name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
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
    gl::forgetTexture(_whiteTexture);
    glDeleteTextures(1, &_whiteTexture);
}

RenderQueue::Group& RenderQueue::currentGroup() {
    return _groups[_openGroups.back()];
}

RenderQueue::Command& RenderQueue::addCommand(Command::Kind kind, float z) {
    Group& group = currentGroup();
    if (!group.commands.empty() && group.commands.back().z > z) group.sorted = false;
    Command& command = group.commands.emplace_back();
    command.kind = kind;
    command.z = z;
    command.order = uint32_t(group.commands.size());
    return command;
}

RenderQueue::Room RenderQueue::add(float z, const Paint& paint, size_t vertexCount, size_t indexCount) {
    if (_vertexCount + vertexCount - _firstVertex > LargestIndex) _firstVertex = uint32_t(_vertexCount);
    grow(_vertices, _vertexCount, vertexCount);
    grow(_indices, _indexCount, indexCount);
    const Room room{&_vertices[_vertexCount], &_indices[_indexCount], uint16_t(_vertexCount - _firstVertex)};

    const std::vector<Command>& before = currentGroup().commands;
    const bool joins = !before.empty() && before.back().kind == Command::Draw && before.back().z == z &&
                       before.back().firstVertex == _firstVertex && before.back().paint == paint &&
                       before.back().first + before.back().count == _indexCount;
    if (joins) {
        currentGroup().commands.back().count += uint32_t(indexCount);
    } else {
        Command& command = addCommand(Command::Draw, z);
        command.first = uint32_t(_indexCount);
        command.count = uint32_t(indexCount);
        command.firstVertex = _firstVertex;
        command.paint = paint;
    }
    _vertexCount += vertexCount;
    _indexCount += indexCount;
    return room;
}

void RenderQueue::addCustom(float z, const Mat4& transform, Renderer::Custom draw) {
    addCommand(Command::Custom, z).first = uint32_t(_functions.size());
    _functions.push_back({transform, std::move(draw)});
}

void RenderQueue::pushGroup(float z) {
    if (_groupCount == _groups.size()) _groups.emplace_back();
    addCommand(Command::Group, z).first = uint32_t(_groupCount);
    _openGroups.push_back(uint32_t(_groupCount++));
}

void RenderQueue::popGroup() {
    if (isInGroup()) _openGroups.pop_back();
}

void RenderQueue::bindTarget() const {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    gl::setViewport(target.viewport);
    gl::setProjection(target.projection);
    gl::setScissor({});
}

void RenderQueue::run(Renderer::Statistics& statistics) {
    if (_running) return;
    _running = true;
    for (size_t i = 0; i < _groupCount; ++i) sort(_groups[i]);
    upload();
    statistics.vertices += _vertexCount;
    run(_groups[0], statistics);

    for (size_t i = 0; i < _groupCount; ++i) {
        _groups[i].commands.clear();
        _groups[i].sorted = true;
    }
    _groupCount = 1;
    _functions.clear();
    _vertexCount = _indexCount = _firstVertex = 0;
    _running = false;
}

/// Afterwards neighbours that can be drawn together are one command.
void RenderQueue::sort(Group& group) {
    if (group.sorted) return;
    std::vector<Command>& commands = group.commands;
    std::ranges::sort(commands,
                      [](const Command& a, const Command& b) { return a.z != b.z ? a.z < b.z : a.order < b.order; });
    size_t kept = 0;
    for (size_t i = 1; i < commands.size(); ++i) {
        if (commands[kept].joins(commands[i]))
            join(commands[kept], commands[i]);
        else
            commands[++kept] = commands[i];
    }
    commands.resize(kept + 1);
}

/// Copies both ranges of indices to the end, one after the other, unless they lie like that already.
void RenderQueue::join(Command& command, const Command& next) {
    const auto append = [this](const Command& range) {
        grow(_indices, _indexCount, range.count);
        std::copy_n(_indices.begin() + range.first, range.count, _indices.begin() + long(_indexCount));
        _indexCount += range.count;
    };
    if (command.first + command.count != next.first) {
        if (command.first + command.count != _indexCount) {
            const uint32_t first = uint32_t(_indexCount);
            append(command);
            command.first = first;
        }
        append(next);
    }
    command.count += next.count;
}

void RenderQueue::upload() {
    if (!_vertexBuffer) {
        glGenBuffers(1, &_vertexBuffer);
        glGenBuffers(1, &_indexBuffer);
        _whiteTexture = makeWhiteTexture();
    }
    if (!_indexCount) return;
    gl::bindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_vertexCount * sizeof(Vertex)), _vertices.data(), GL_STREAM_DRAW);
    gl::bindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(_indexCount * 2), _indices.data(), GL_STREAM_DRAW);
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
    if (isScreenUnseen && target.framebuffer == 0) return;

    const Paint& paint = command.paint;
    gl::bindTexture(paint.texture ? paint.texture->getName() : _whiteTexture);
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
    glDrawElements(GL_TRIANGLES, GLsizei(command.count), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(size_t(command.first) * 2));
}

}  // namespace engine
