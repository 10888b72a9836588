#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <vector>

#include "engine/drawing/GlState.h"

namespace engine {

/// Vertices of any layout in the graphics memory, for nodes that draw by themselves in a custom command.
class Mesh {
public:
    struct Attribute {
        enum Type { Floats, Bytes };  ///< Bytes reach the shader as 0 to 1.

        uint32_t slot;
        int count;
        Type type;
        size_t offset;
    };

    Mesh(std::initializer_list<Attribute> attributes, size_t stride);
    ~Mesh();
    Mesh(const Mesh&) = delete;
    Mesh& operator=(const Mesh&) = delete;

    void setVertices(const void* data, size_t count);
    void setIndices(std::span<const uint16_t> indices);
    size_t getVertexCount() const { return _vertexCount; }

    /// Triangles by the indices, or by the vertices in order when there are none. Program, textures and blend are
    /// those that the caller has set.
    void draw() const;

private:
    std::vector<Attribute> _attributes;
    size_t _stride, _vertexCount = 0;
    std::vector<uint8_t> _vertices;
    std::vector<uint16_t> _indices;
    mutable gl::Name _vertexBuffer, _indexBuffer;
};

}  // namespace engine
