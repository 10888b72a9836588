#include "bake/models/VornSlotBakeModel.h"

#include <cstring>

using engine::Vec2;
using engine::Vertex;

namespace {

/// An x and a y that the processor works on at once.
using FloatPair [[gnu::vector_size(8)]] = float;

FloatPair pairOf(BAKE_POS_INT position) {
    using IntPair [[gnu::vector_size(8)]] = int32_t;
    return __builtin_convertvector((IntPair{position.x, position.y}), FloatPair);
}

}  // namespace

void VornSlotBakeModel::initBakeFrameInfos() {
    _frameInfos.clear();
    _frameInfos.reserve(_frameChangeArr.size());
    BakeFrameInfo info;
    for (const uint8_t mask : _frameChangeArr) {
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
    const bool isNew = !play.uvReady || count != play.triangles.vertCount;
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
    const bool blends = fraction != 0 && !getFrameSkip(frame - 1) && positionsOf(frame - 1).size() == to.size();
    const PosList& from = blends ? positionsOf(frame - 1) : to;
    const FloatPair shift{offset.x, offset.y};
    const std::span starts(from), ends(to);
    for (size_t i = 0; i < ends.size(); ++i) {
        const FloatPair start = pairOf(starts[i]);
        const FloatPair place = shift + (start + (pairOf(ends[i]) - start) * fraction);
        std::memcpy(&vertices[i].position.x, &place, sizeof place);
    }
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
    if (skin.frameName.empty() || _uvArray[0].empty())
        write(*play.uvList);
    else
        write(bake::SkinnedList(_uvArray[0], skin));
}
