#pragma once

#include <string>
#include <vector>

#include "bake/models/Records.h"
#include "bake/models/VornSkinInfo.h"

namespace engine {
class Texture;
}

/// Which entry of each of a slot's lists a frame uses.
struct BakeFrameInfo {
    uint32_t textureIndex = 0, blendIndex = 0, colorIndex = 0, alphaIndex = 0;
    uint32_t uvIndex = 0, indicesIndex = 0, posIndex = 0;
    uint32_t skipCount = 0;  ///< Skipped frames up to and with this one.
};

/// One slot of a baked animation: each of its states once, and for each frame a mask of the lists that move on.
/// Frames count from 1. Once complete it never changes, so all nodes share it.
class VornSlotBakeModel : public bake::Bounds {
public:
    using PosList = std::vector<BAKE_POS_INT>;
    using IndexList = std::vector<uint16_t>;

    /// The bits of a mask.
    enum Change : uint8_t {
        Skip = 0x01,
        NextTexture = 0x02,
        NextBlend = 0x04,
        NextColor = 0x08,
        NextAlpha = 0x10,
        NextUV = 0x20,
        NextIndices = 0x40,
        NextPos = 0x80,
    };

    VornSlotBakeModel(std::string name, int32_t index) : _slotName(std::move(name)), _slotIndex(index) {}

    const std::string& getSlotName() const { return _slotName; }
    void setSlotName(std::string name) { _slotName = std::move(name); }
    const std::string& getSlotTexName() const { return _slotTexName; }
    void setSlotTexName(std::string name) { _slotTexName = std::move(name); }
    int32_t getSlotIndex() const { return _slotIndex; }
    void setSlotIndex(int32_t index) { _slotIndex = index; }

    // ---- The lists, as files hold them

    const std::vector<PosList>& getPosArray() const { return _posArray; }
    const std::vector<engine::BlendFunc>& getBlendFuncArray() const { return _blendFuncArray; }
    const std::vector<engine::Color3B>& getColorArray() const { return _colorArray; }
    const std::vector<uint8_t>& getAlphaArray() const { return _alphaArray; }
    const std::vector<bake::UVList>& getUvArray() const { return _uvArray; }
    const std::vector<IndexList>& getIndicesArray() const { return _indicesArray; }
    const std::vector<uint8_t>& getFrameChangeArr() const { return _frameChangeArr; }
    /// Not retained. A slot from a file has none.
    const std::vector<engine::Texture*>& getTextureArray() const { return _textureArray; }

    void addPosArray(PosList list) { _posArray.push_back(std::move(list)); }
    void addBlendFuncToArray(engine::BlendFunc blend) { _blendFuncArray.push_back(blend); }
    void addColorToArray(engine::Color3B color) { _colorArray.push_back(color); }
    void addAlphaToArray(uint8_t alpha) { _alphaArray.push_back(alpha); }
    void addUvArray(bake::UVList list) { _uvArray.push_back(std::move(list)); }
    void addIndicesArray(IndexList list) { _indicesArray.push_back(std::move(list)); }
    void addFrameChangeToArr(uint8_t mask) { _frameChangeArr.push_back(mask); }
    void addTextureToArray(engine::Texture* texture) { _textureArray.push_back(texture); }

    /// Builds the table of frames, once the lists are complete.
    void initBakeFrameInfos();
    const std::vector<BakeFrameInfo>& getFrameInfos() const { return _frameInfos; }

    // ---- Playing. Triangles, texture and blend are only there for frames that aren't skipped.

    bool slotShoudBeDrawSlot() const { return _drawSlot; }
    /// Of the first pose, and of the largest.
    int32_t getVertCount() const { return _posArray.empty() ? 0 : int32_t(_posArray[0].size()); }
    size_t getMostVertices() const;

    void initBKAE_FRAME_PLAY(BKAE_FRAME_PLAY& play) const;
    /// A frame that the slot doesn't have counts as skipped.
    bool getFrameSkip(int frame) const { return !hasFrame(frame) || (_frameChangeArr[size_t(frame - 1)] & Skip); }
    void setFrameSkip(int frame, BKAE_FRAME_PLAY& play) const;
    engine::Texture* getTexture(int frame) const;
    const engine::BlendFunc& getBlendFunc(int frame) const;
    bool isUVChange(int frame) const;

    /// Writes a frame into `vertices`, which have room for the largest pose, and points the record at them. With a
    /// fraction and `interpolate`, the positions lie that far on the way from the frame before.
    void getTriangles(int frame, BKAE_FRAME_PLAY& play, engine::Vec2 offset, float fraction, engine::Vertex* vertices,
                      bool interpolate, const VornSkinInfo& skin) const;
    /// Captures a frame in the record's own vertices.
    void getTriangles(int frame, BKAE_FRAME_PLAY& play, float fraction = 0) const;

    // ---- Recording: for each frame `startBakeOneFrame`, then one of the next two

    void startBakeOneFrame() { _frameChangeArr.push_back(0); }
    void bakeFrameSkip() { mark(Skip); }
    /// Texture, coordinates and indices are only looked at when the image's name changes. Positions are cut.
    void bakeFrameInfo(const std::string& imageName, const std::string& textureName, engine::Texture* texture,
                       engine::BlendFunc blend, const bake::Triangles& triangles);
    void finishBake();
    bool isBakeFinish() const { return _bakeFinish; }

    void _setTexture(engine::Texture* texture);
    void _setBlendFunc(engine::BlendFunc blend);
    void _setTriangles(const bake::Triangles& triangles);
    static bool _vertVectIsEqual(const PosList& a, const PosList& b) { return a == b; }
    static bool _uvVectIsEqual(const bake::UVList& a, const bake::UVList& b) { return a == b; }
    static bool _indicesVectIsEqual(const uint16_t* indices, size_t count, const IndexList& list);

private:
    bool hasFrame(int frame) const { return frame >= 1 && size_t(frame) <= _frameChangeArr.size(); }
    const BakeFrameInfo& infoOf(int frame) const { return _frameInfos[size_t(frame - 1)]; }
    const PosList& positionsOf(int frame) const { return _posArray[infoOf(frame).posIndex]; }
    void writePositions(int frame, float fraction, engine::Vec2 offset, engine::Vertex* vertices) const;
    void writeCoordinates(int frame, BKAE_FRAME_PLAY& play, const VornSkinInfo& skin) const;

    void mark(Change change);
    template <class State>
    void store(std::vector<State>& list, State state, Change change);

    bool _drawSlot = true, _bakeFinish = false;
    std::vector<BakeFrameInfo> _frameInfos;
    std::string _slotName, _slotTexName;
    int32_t _slotIndex = -1;
    std::vector<PosList> _posArray;
    std::vector<engine::BlendFunc> _blendFuncArray;
    std::vector<engine::Color3B> _colorArray;
    std::vector<uint8_t> _alphaArray;
    std::vector<bake::UVList> _uvArray;
    std::vector<IndexList> _indicesArray;
    std::vector<uint8_t> _frameChangeArr;
    std::vector<engine::Texture*> _textureArray;
    std::string _lastImageName;
    bool _imageChanged = true;
};
