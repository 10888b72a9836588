#include "engine/drawing/Mesh.h"

#include <GLES2/gl2.h>

#include "engine/drawing/GlState.h"

namespace engine {

namespace {

void upload(uint32_t kind, uint32_t& buffer, const void* data, size_t bytes, uint32_t usage) {
    if (!buffer) glGenBuffers(1, &buffer);
    gl::bindBuffer(kind, buffer);
    glBufferData(kind, GLsizeiptr(bytes), data, usage);
}

void drop(uint32_t& buffer) {
    if (!buffer) return;
    gl::forgetBuffer(buffer);
    glDeleteBuffers(1, &buffer);
    buffer = 0;
}

}  // namespace

Mesh::Mesh(std::initializer_list<Attribute> attributes, size_t stride) : _attributes(attributes), _stride(stride) {}

Mesh::~Mesh() {
    drop(_vertices);
    drop(_indices);
}

void Mesh::setVertices(const void* data, size_t count, Usage usage) {
    upload(GL_ARRAY_BUFFER, _vertices, data, count * _stride, usage == Usage::Static ? GL_STATIC_DRAW : GL_STREAM_DRAW);
    _vertexCount = count;
}

void Mesh::setIndices(std::span<const uint16_t> indices) {
    upload(GL_ELEMENT_ARRAY_BUFFER, _indices, indices.data(), indices.size_bytes(), GL_STATIC_DRAW);
    _indexCount = indices.size();
}

void Mesh::draw() const {
    if (!_vertexCount) return;
    uint32_t mask = 0;
    gl::bindBuffer(GL_ARRAY_BUFFER, _vertices);
    for (const Attribute& attribute : _attributes) {
        const bool bytes = attribute.type == Attribute::Bytes;
        glVertexAttribPointer(attribute.slot, attribute.count, bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, bytes,
                              GLsizei(_stride), reinterpret_cast<const void*>(attribute.offset));
        mask |= 1u << attribute.slot;
    }
    gl::enableAttributes(mask);
    if (!_indices) {
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(_vertexCount));
        return;
    }
    gl::bindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    glDrawElements(GL_TRIANGLES, GLsizei(_indexCount), GL_UNSIGNED_SHORT, nullptr);
}

}  // namespace engine
