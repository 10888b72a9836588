#include "engine/drawing/Mesh.h"

#include <utility>

#include <GLES2/gl2.h>

namespace engine {

namespace {

/// Makes the buffer first, unless it is there.
template <class T>
void bind(uint32_t kind, gl::Name& buffer, const std::vector<T>& content) {
    if (buffer) return gl::bindBuffer(kind, buffer);
    uint32_t name = 0;
    glGenBuffers(1, &name);
    gl::bindBuffer(kind, name);
    glBufferData(kind, GLsizeiptr(content.size() * sizeof(T)), content.data(), GL_STATIC_DRAW);
    buffer = name;
}

void drop(gl::Name& buffer) {
    const uint32_t name = std::exchange(buffer, 0);
    if (!name) return;
    gl::forgetBuffer(name);
    glDeleteBuffers(1, &name);
}

}  // namespace

Mesh::Mesh(std::initializer_list<Attribute> attributes, size_t stride) : _attributes(attributes), _stride(stride) {}

Mesh::~Mesh() {
    drop(_vertexBuffer);
    drop(_indexBuffer);
}

void Mesh::setVertices(const void* data, size_t count) {
    const auto* bytes = static_cast<const uint8_t*>(data);
    _vertices.assign(bytes, bytes + count * _stride);
    _vertexCount = count;
    drop(_vertexBuffer);
}

void Mesh::setIndices(std::span<const uint16_t> indices) {
    _indices.assign(indices.begin(), indices.end());
    drop(_indexBuffer);
}

void Mesh::draw() const {
    if (!_vertexCount) return;
    uint32_t mask = 0;
    bind(GL_ARRAY_BUFFER, _vertexBuffer, _vertices);
    for (const Attribute& attribute : _attributes) {
        const bool bytes = attribute.type == Attribute::Bytes;
        glVertexAttribPointer(attribute.slot, attribute.count, bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, bytes,
                              GLsizei(_stride), reinterpret_cast<const void*>(attribute.offset));
        mask |= 1u << attribute.slot;
    }
    gl::enableAttributes(mask);
    if (_indices.empty()) {
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(_vertexCount));
        return;
    }
    bind(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer, _indices);
    glDrawElements(GL_TRIANGLES, GLsizei(_indices.size()), GL_UNSIGNED_SHORT, nullptr);
}

}  // namespace engine
