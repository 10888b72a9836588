/*
 * Plays back one slot by turning its per-frame masks into a table of list indices and writing the
 * chosen entries into vertices. initBakeFrameInfos must run after the lists are filled, since the
 * lookups for frames read its table. The record passed in carries state from frame to frame:
 * getTriangles leaves in place what a list with a single entry has already put there, so the same
 * vertices and record belong together across calls.
 */
#include "bake/models/VornSlotBakeModel.h"

#include <cstring>

using engine::Vec2;
using engine::Vertex;

namespace {

/// The x and y of two vertices, which the processor works on at once.
using TwoPlaces [[gnu::vector_size(16)]] = float;

template <size_t Count>
TwoPlaces placesAt(const BAKE_POS_INT* positions) {
    using Shorts [[gnu::vector_size(16)]] = int16_t;
    using Ints [[gnu::vector_size(16)]] = int32_t;
    using Longs [[gnu::vector_size(16)]] = int64_t;
    // A single position fills only half of this, and the rest stays 0, so nothing is read past the
    // end of an odd list.
    int64_t bytes = 0;
    std::memcpy(&bytes, positions, Count * sizeof *positions);
    const auto stored = Shorts(Longs{bytes, 0});
    // Each number goes into both halves of an int, so that the shift widens it with its sign.
    const auto doubled = Ints(__builtin_shufflevector(stored, stored, 0, 0, 1, 1, 2, 2, 3, 3));
    // A stored -3 is 0xFFFD, doubled 0xFFFDFFFD, and the shift leaves -3.
    return __builtin_convertvector(doubled >> 16, TwoPlaces);
}

template <size_t Count>
void blend(const BAKE_POS_INT* from, const BAKE_POS_INT* to, float fraction, Vec2 offset, Vertex* vertices) {
    const TwoPlaces start = placesAt<Count>(from), shift{offset.x, offset.y, offset.x, offset.y};
    const TwoPlaces places = shift + (start + (placesAt<Count>(to) - start) * fraction);
    for (size_t i = 0; i < Count; ++i) {
        vertices[i].position.x = places[2 * i];
        vertices[i].position.y = places[2 * i + 1];
    }
}

}  // namespace

void VornSlotBakeModel::initBakeFrameInfos() {
    _frameInfos.clear();
    _frameInfos.reserve(_frameChangeArr.size());
    BakeFrameInfo info;
    for (const uint8_t mask : _frameChangeArr) {
        // The indices move before the entry is stored, so masks of 0, NextPos and Skip give the
        // position indices 0, 1, 1 and the skip counts 0, 0, 1.
        info.skipCount += bool(mask & Skip);
        info.textureIndex += bool(mask & NextTexture);
        info.blendIndex += bool(mask & NextBlend);
        info.colorIndex += bool(mask & NextColor);
        info.alphaIndex += bool(mask & NextAlpha);
        info.uvIndex += bool(mask & NextUV);
        info.indicesIndex += bool(mask & NextIndices);
        info.posIndex += bool(mask & NextPos);
        _frameInfos.push_back(info);
    }
}

size_t VornSlotBakeModel::getMostVertices() const {
    size_t most = 0;
    for (const PosList& list : _posArray) most = std::max(most, list.size());
    return most;
}

void VornSlotBakeModel::initBKAE_FRAME_PLAY(BKAE_FRAME_PLAY& play) const {
    play = {};
    play.playSlotName = _slotName;
    if (!_colorArray.empty()) play.playColor = engine::Color4B(_colorArray[0], 255);
    if (!_alphaArray.empty()) play.playColor.a = _alphaArray[0];
    if (!_uvArray.empty()) play.uvList = &_uvArray[0];
    if (!_indicesArray.empty())
        play.triangles = {nullptr, _indicesArray[0].data(), 0, uint32_t(_indicesArray[0].size())};
}

void VornSlotBakeModel::setFrameSkip(int frame, BKAE_FRAME_PLAY& play) const {
    // getFrameSkip also holds for frames the slot doesn't have, which must not be counted here.
    if (!hasFrame(frame) || !getFrameSkip(frame)) return;
    play.skippedFrames = int16_t(std::min({play.skippedFrames + 1, int(_frameChangeArr.size()) - 1, INT16_MAX}));
}

engine::Texture* VornSlotBakeModel::getTexture(int frame) const {
    if (_textureArray.empty()) return nullptr;
    return _textureArray[_textureArray.size() == 1 ? 0 : infoOf(frame).textureIndex];
}

const engine::BlendFunc& VornSlotBakeModel::getBlendFunc(int frame) const {
    return _blendFuncArray[_blendFuncArray.size() == 1 ? 0 : infoOf(frame).blendIndex];
}

bool VornSlotBakeModel::isUVChange(int frame) const {
    return frame >= 2 && hasFrame(frame) && _uvArray.size() != 1 && infoOf(frame - 1).uvIndex != infoOf(frame).uvIndex;
}

void VornSlotBakeModel::getTriangles(int frame, BKAE_FRAME_PLAY& play, Vec2 offset, float fraction, Vertex* vertices,
                                     bool interpolate, const VornSkinInfo& skin) const {
    const BakeFrameInfo& info = infoOf(frame);
    const auto count = uint32_t(positionsOf(frame).size());
    // A changed vertex count means the vertices hold another pose's layout, so coordinates,
    // indices and colours are all written again. Clearing uvReady from outside has the same
    // effect.
    const bool isNew = !play.uvReady || count != play.triangles.vertCount;
    // writeCoordinates and the colour loop find the vertices through the record, so it's set up
    // first.
    play.triangles.verts = vertices;
    play.triangles.vertCount = count;
    play.uvReady = true;

    writePositions(frame, interpolate ? fraction : 0, offset, vertices);
    if (isNew || _uvArray.size() > 1) writeCoordinates(frame, play, skin);
    if (isNew || _indicesArray.size() > 1) {
        play.triangles.indices = _indicesArray[info.indicesIndex].data();
        play.triangles.indexCount = uint32_t(_indicesArray[info.indicesIndex].size());
    }
    if (isNew || _alphaArray.size() > 1 || _colorArray.size() > 1) {
        play.playColor = engine::Color4B(_colorArray[info.colorIndex], _alphaArray[info.alphaIndex]);
        for (Vertex& vertex : play.triangles.getVertices()) vertex.color = play.playColor;
    }
}

void VornSlotBakeModel::getTriangles(int frame, BKAE_FRAME_PLAY& play, float fraction) const {
    play.ownVertices.resize(positionsOf(frame).size());
    getTriangles(frame, play, {}, fraction, play.ownVertices.data(), true, {});
}

void VornSlotBakeModel::writePositions(int frame, float fraction, Vec2 offset, Vertex* vertices) const {
    const PosList& to = positionsOf(frame);
    // Fraction 0 stands for the frame itself, while 0.25 lies a quarter of the way from the one
    // before. Frame 0 counts as skipped, and testing that first keeps positionsOf from looking up
    // a frame before the table. Without a fitting earlier pose, both ends are the same and the
    // fraction has no effect.
    const bool blends = fraction != 0 && !getFrameSkip(frame - 1) && positionsOf(frame - 1).size() == to.size();
    const PosList& from = blends ? positionsOf(frame - 1) : to;
    const std::span starts(from), ends(to);
    size_t i = 0;
    // Five vertices go as 0 and 1, 2 and 3, and then 4 alone.
    for (; i + 1 < ends.size(); i += 2) blend<2>(&starts[i], &ends[i], fraction, offset, vertices + i);
    if (i < ends.size()) blend<1>(&starts[i], &ends[i], fraction, offset, vertices + i);
}

void VornSlotBakeModel::writeCoordinates(int frame, BKAE_FRAME_PLAY& play, const VornSkinInfo& skin) const {
    const auto write = [vertices = play.triangles.getVertices()](const auto& list) {
        for (size_t i = 0; i < vertices.size(); ++i) {
            const bake::Tex2F point = list[i];
            vertices[i].u = point.u;
            vertices[i].v = point.v;
        }
    };
    play.uvList = &_uvArray[infoOf(frame).uvIndex];
    // A skin always starts from the first list, whatever the frame's own is, and an empty one
    // would break SkinnedList's rule.
    if (skin.frameName.empty() || _uvArray[0].empty())
        write(*play.uvList);
    else
        write(bake::SkinnedList(_uvArray[0], skin));
}
