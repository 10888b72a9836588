#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/drawing/Vertex.h"

namespace bake {

/// A place in a texture.
struct Tex2F {
    float u = 0, v = 0;
    bool operator==(const Tex2F&) const = default;
};
using UVList = std::vector<Tex2F>;

/// Points at vertices and indices that others own.
struct Triangles {
    engine::Vertex* verts = nullptr;
    const uint16_t* indices = nullptr;
    uint32_t vertCount = 0, indexCount = 0;

    std::span<engine::Vertex> getVertices() const { return {verts, vertCount}; }
    std::span<const uint16_t> getIndices() const { return {indices, indexCount}; }
};

/// A moment of an animation: `fraction` of the way from the frame before to `frame`. With 0 it is `frame` itself.
struct Moment {
    int frame = 1;
    float fraction = 0;
};

/// The box around baked positions. It always holds the origin.
struct Bounds {
    int32_t getMaxXPos() const { return _maxXPos; }
    int32_t getMaxYPos() const { return _maxYPos; }
    int32_t getMinXPos() const { return _minXPos; }
    int32_t getMinYPos() const { return _minYPos; }
    void setMaxXPos(int32_t x) { _maxXPos = x; }
    void setMaxYPos(int32_t y) { _maxYPos = y; }
    void setMinXPos(int32_t x) { _minXPos = x; }
    void setMinYPos(int32_t y) { _minYPos = y; }

protected:
    void include(int32_t x, int32_t y) {
        _maxXPos = std::max(_maxXPos, x);
        _maxYPos = std::max(_maxYPos, y);
        _minXPos = std::min(_minXPos, x);
        _minYPos = std::min(_minYPos, y);
    }

    int32_t _maxXPos = 0, _maxYPos = 0, _minXPos = 0, _minYPos = 0;
};

/// Cut toward zero. What is no number or too large gives 0.
inline int32_t toWhole(float value) {
    return std::abs(value) < 2147483648.0f ? int32_t(value) : 0;
}

/// From one colour to another; each byte is cut.
inline engine::Color4B blend(engine::Color4B from, engine::Color4B to, float weight) {
    const auto part = [weight](float a, float b) { return uint8_t(toWhole(a + (b - a) * weight)); };
    return {part(from.r, to.r), part(from.g, to.g), part(from.b, to.b), part(from.a, to.a)};
}

}  // namespace bake

/// A baked position, in whole points.
struct BAKE_POS_INT {
    int16_t x = 0, y = 0;
    bool operator==(const BAKE_POS_INT&) const = default;
};

/// What a node keeps for each slot that it plays.
struct BKAE_FRAME_PLAY {
    int16_t skippedFrames = 0;
    int32_t vertIndex = -1;      ///< Where this slot's begin in the node's vertices.
    bool hasAttachNode = false;  ///< Another node is drawn before this slot.
    bool uvReady = false;        ///< The vertices hold coordinates and colour already.
    std::string playSlotName;
    engine::Color4B playColor{255, 255, 255, 255};
    const bake::UVList* uvList = nullptr;
    bake::Triangles triangles;
    std::vector<engine::Vertex> ownVertices;  ///< Of a pose that was captured for a cross-fade.
};
