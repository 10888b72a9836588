// The side of both models that a baking tool calls.
#include "bake/files/VornSpineBakeManage.h"
#include "bake/models/VornAnimationBakeModel.h"

using engine::Vec2;

// ---- A slot

void VornSlotBakeModel::mark(Change change) {
    if (!_frameChangeArr.empty()) _frameChangeArr.back() |= change;
}

/// The first state needs no bit, since frames begin with it.
template <class State>
void VornSlotBakeModel::store(std::vector<State>& list, State state, Change change) {
    // Only the last state is compared: images A, A, B leave two entries and one bit, on the third
    // frame, while A, B, A leave three entries.
    if (!list.empty() && list.back() == state) return;
    if (!list.empty()) mark(change);
    list.push_back(std::move(state));
}

void VornSlotBakeModel::bakeFrameInfo(const std::string& imageName, const std::string& textureName,
                                      engine::Texture* texture, engine::BlendFunc blend,
                                      const bake::Triangles& triangles) {
    if (triangles.vertCount == 0) return bakeFrameSkip();
    _slotTexName = textureName;
    // `_setTriangles` reads this, so it is settled first. A skipped frame keeps the last name, so
    // the same image after a gap is no change.
    _imageChanged = imageName != _lastImageName;
    if (_imageChanged) {
        _lastImageName = imageName;
        _setTexture(texture);
    }
    _setBlendFunc(blend);
    _setTriangles(triangles);
}

void VornSlotBakeModel::_setTexture(engine::Texture* texture) {
    store(_textureArray, texture, NextTexture);
}

void VornSlotBakeModel::_setBlendFunc(engine::BlendFunc blend) {
    store(_blendFuncArray, blend, NextBlend);
}

void VornSlotBakeModel::_setTriangles(const bake::Triangles& triangles) {
    if (triangles.vertCount == 0) return;
    PosList positions;
    bake::UVList coordinates;
    for (const engine::Vertex& vertex : triangles.getVertices()) {
        // 12.9 becomes 12 and -12.9 becomes -12; the bounds grow by these cut values.
        const int32_t x = bake::toWhole(vertex.position.x), y = bake::toWhole(vertex.position.y);
        include(x, y);
        positions.push_back({int16_t(x), int16_t(y)});
        coordinates.push_back({vertex.u, vertex.v});
    }
    // The first vertex's colour stands for the whole slot.
    const engine::Color4B color = triangles.verts[0].color;
    store(_posArray, std::move(positions), NextPos);
    store(_colorArray, engine::Color3B{color.r, color.g, color.b}, NextColor);
    store(_alphaArray, color.a, NextAlpha);
    // While the image stays, its coordinates and indices count as unchanged and aren't compared.
    if (!_imageChanged) return;
    store(_uvArray, std::move(coordinates), NextUV);
    store(_indicesArray, IndexList(triangles.indices, triangles.indices + triangles.indexCount), NextIndices);
}

bool VornSlotBakeModel::_indicesVectIsEqual(const uint16_t* indices, size_t count, const IndexList& list) {
    return std::ranges::equal(std::span(indices, count), list);
}

void VornSlotBakeModel::finishBake() {
    _bakeFinish = true;
    // The first image stores a texture, so a slot that only skipped frames has none.
    _drawSlot = !_textureArray.empty();
    initBakeFrameInfos();
}

// ---- An animation

void VornAnimationBakeModel::addSlotByName(std::unique_ptr<VornSlotBakeModel> slot) {
    // `try_emplace` moves the slot only if the index is free; otherwise it is destroyed here. The
    // table by index is left to `setSlotArr`.
    if (slot) _slotArr.try_emplace(slot->getSlotIndex(), std::move(slot));
}

void VornAnimationBakeModel::addboneAttachNames(const std::string& name) {
    _allBoneAttachNames.push_back(name);
    _boneAttachs.try_emplace(name);
    // Names are sorted, so a new one can shift the index of others: adding "a" after "b" moves "b"
    // from 0 to 1.
    listBones();
}

void VornAnimationBakeModel::drawOneFrame() {
    ++_totalBakeFrame;
    for (const auto& [index, slot] : _slotArr) slot->startBakeOneFrame();
}

void VornAnimationBakeModel::updateDrawOrder(const DrawOrder& order) {
    // Orders A, B, A give two stored orders and three changes, with the indices 0, 1, 0. When a
    // change is played it holds after its frame, so the order for frame 6 must come while the
    // count is still 5, before `drawOneFrame`.
    const auto index = int32_t(std::ranges::find(_drawOrderArr, order) - _drawOrderArr.begin());
    if (size_t(index) == _drawOrderArr.size()) _drawOrderArr.push_back(order);
    if (_drawOrderArrIndex.empty() || _drawOrderArrIndex.back().orderindex != index)
        _drawOrderArrIndex.push_back({_totalBakeFrame, index});
}

void VornAnimationBakeModel::addEventData(const std::string& name) {
    const auto found = std::ranges::find(_eventArr, _totalBakeFrame, &EventMD::frame);
    if (found == _eventArr.end())
        _eventArr.push_back({_totalBakeFrame, {name}});
    else
        found->eventName.push_back(name);
}

void VornAnimationBakeModel::bakeAModePoint(const std::string& name, Vec2 position) {
    // With a beginning at (10, 20), the position (13, 18) is kept as (3, -2). Points carry no
    // frame number, so each frame needs exactly one.
    _boneAttachs[name].push_back(position - _boneBeginPos[name]);
}

void VornAnimationBakeModel::setBakeFinish(float lastDrawOverTime) {
    _bakeFinish = true;
    _lastDrawOverTime = lastDrawOverTime;
    for (const auto& [index, slot] : _slotArr) {
        slot->finishBake();
        if (slot->slotShoudBeDrawSlot()) {
            include(slot->getMinXPos(), slot->getMinYPos());
            include(slot->getMaxXPos(), slot->getMaxYPos());
        } else {
            // Only entries within an order go. The orders themselves stay, even if two become
            // equal, so every `orderindex` remains right.
            for (DrawOrder& order : _drawOrderArr) std::erase(order, index);
        }
    }
    // This waits until the loop is over, since erasing inside it would break the iteration.
    std::erase_if(_slotArr, [](const auto& entry) { return !entry.second->slotShoudBeDrawSlot(); });
    _leftBottom = _rightTopSubSizePos = Vec2(float(_minXPos), float(_minYPos));
    _rightTopPos = _leftBottomSubSizePos = Vec2(float(_maxXPos), float(_maxYPos));

    auto* manager = VornSpineBakeManage::getInstance();
    // The check uses this model's file name, but the manager collects under the key from
    // `startBake`, so both should match.
    if (!manager->getAnimateByName(_fileName, _animationName))
        manager->setCurrentAnimationBakeModel(_animationName, this);
}
