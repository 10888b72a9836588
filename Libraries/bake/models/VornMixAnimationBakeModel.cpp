/*
 * Blends a captured pose into the first frame of the next animation. `setMixInfo` must succeed
 * first: it fixes the length of the fade, notes both ends for each bone and lets `addSlot` prepare
 * both ends for each slot. After that, vertices and bone points are worked out on request, with a
 * weight that grows from 0 at the start to 1 at the last frame. Results land in buffers that the
 * model owns and overwrites.
 */
#include "bake/models/VornMixAnimationBakeModel.h"

#include "bake/files/VornSpineBakeManage.h"

using engine::Vec2;

bool VornMixAnimationBakeModel::animationCanbeMix(const std::string& a, const std::string& b,
                                                  const std::string& fileKey) {
    const auto* from = VornSpineBakeManage::getInstance()->getAnimateByName(fileKey, a);
    const auto* to = VornSpineBakeManage::getInstance()->getAnimateByName(fileKey, b);
    if (!from || !to || from->getSlotCount() != to->getSlotCount()) return false;
    if (!stringVectorEquals(from->getAllgetBoneAttachs(), to->getAllgetBoneAttachs())) return false;
    // The counts are equal and keys are unique, so finding a partner for each slot of one side
    // proves that neither has extra slots.
    return std::ranges::all_of(to->getSlotArr(), [from](const auto& entry) {
        const VornSlotBakeModel* partner = from->findSlotFromKey(entry.first);
        return partner && partner->getSlotName() == entry.second->getSlotName();
    });
}

bool VornMixAnimationBakeModel::setMixInfo(int32_t frame, float duration,
                                           const std::map<int32_t, BKAE_FRAME_PLAY>& plays, const std::string& nextName,
                                           const std::string& currentName, const std::string& fileKey, Vec2 offset,
                                           float fraction) {
    _offset = offset;
    _nextAnimation = VornSpineBakeManage::getInstance()->getAnimateByName(fileKey, nextName);
    const auto* from = VornSpineBakeManage::getInstance()->getAnimateByName(fileKey, currentName);
    // `getSlotCount` asks the next animation, which must therefore be set by now.
    if (!_nextAnimation || !from || plays.size() != size_t(getSlotCount())) return false;
    if (!stringVectorEquals(from->getAllgetBoneAttachs(), _nextAnimation->getAllgetBoneAttachs())) return false;

    setCurrentFrameRate(_nextAnimation->getCurrentFrameRate());
    // A part of a frame counts as a whole one: 0.25 seconds at 30 frames a second are 7.5, so 8
    // frames.
    setTotalBakeFrame(bake::toWhole(std::ceil(float(getCurrentFrameRate()) * duration)));
    setLastDrawOverTime(1);
    // This also keeps the later divisions by the number of frames from dividing by zero.
    if (duration <= 0 || getTotalBakeFrame() < 1) return false;
    setLeftBottomSubSizePos(_nextAnimation->getLeftBottomSubSizePos());
    setRightTopSubSizePos(_nextAnimation->getRightTopSubSizePos());

    _bonePoints.clear();
    for (const auto& [name, points] : _nextAnimation->getBoneAttachs())
        _bonePoints[name] = {*_nextAnimation->getABakeModePoint(name, 0), from->getPointAt(name, {frame, fraction})};

    _mixSlots.clear();
    // Stops at the first slot that doesn't fit, so after a false result `_mixSlots` may be only
    // partly filled.
    return std::ranges::all_of(_nextAnimation->getSlotArr(), [&](const auto& entry) {
        const auto shown = plays.find(entry.first);
        return shown != plays.end() && addSlot(*entry.second, shown->second);
    });
}

bool VornMixAnimationBakeModel::addSlot(const VornSlotBakeModel& slot, const BKAE_FRAME_PLAY& shown) {
    if (shown.playSlotName != slot.getSlotName()) return false;
    // A slot that the next animation doesn't show at first is no misfit. It gets no entry, and so
    // its key isn't listed.
    if (slot.getFrameSkip(1)) return true;

    // Kept in a member because `toTriangles` copies only pointers from it, which are still read
    // after this call.
    BKAE_FRAME_PLAY& first = _nextFirstPlays[slot.getSlotIndex()];
    slot.initBKAE_FRAME_PLAY(first);
    slot.getTriangles(1, first);
    const bool fadesIn = shown.triangles.vertCount == 0;
    // Vertices are blended in pairs by their index, so both sides need the same number.
    if (!fadesIn && shown.triangles.vertCount != first.triangles.vertCount) return false;

    MixSlotInfo& info = _mixSlots[slot.getSlotIndex()];
    info.texture = slot.getTexture(1);
    info.blendFunc = slot.getBlendFunc(1);
    info.fromVertices = info.mixVertices = first.ownVertices;
    // The positions are already those of the next frame, so the slot appears in place and only its
    // colour rises from zero.
    if (fadesIn)
        for (engine::Vertex& vertex : info.fromVertices) vertex.color = {0, 0, 0, 0};
    else
        std::ranges::copy(shown.triangles.getVertices(), info.fromVertices.begin());
    info.fromTriangles = info.toTriangles = info.mixTriangles = first.triangles;
    // The copied triangles still point at the next frame's vertices. Two of them are turned to
    // buffers of their own, so that blending never overwrites its target.
    info.fromTriangles.verts = info.fromVertices.data();
    info.mixTriangles.verts = info.mixVertices.data();
    return true;
}

std::vector<int32_t> VornMixAnimationBakeModel::getMixBakeFrameArrAllKey() const {
    std::vector<int32_t> keys;
    for (const auto& [key, info] : _mixSlots) keys.push_back(key);
    return keys;
}

const bake::Triangles& VornMixAnimationBakeModel::getTriangles(int32_t key, float position) {
    MixSlotInfo& info = _mixSlots.at(key);
    const float weight = position / float(getTotalBakeFrame());
    for (size_t i = 0; i < info.mixVertices.size(); ++i) {
        const engine::Vertex &from = info.fromTriangles.verts[i], &to = info.toTriangles.verts[i];
        // At position 2 of 8 the weight is 0.25, so x goes from 100 towards 140 and stands at 110.
        // Texture coordinates aren't blended and stay as copied in `addSlot`.
        info.mixVertices[i].position = from.position + (to.position - from.position) * weight;
        info.mixVertices[i].color = bake::blend(from.color, to.color, weight);
    }
    return info.mixTriangles;
}

const Vec2* VornMixAnimationBakeModel::getABakeModePoint(const std::string& name, int32_t frameIndex) const {
    _pointResult = {};
    if (const auto found = _bonePoints.find(name); found != _bonePoints.end()) {
        const auto [next, from] = found->second;
        const float weight = float(frameIndex) / float(getTotalBakeFrame());
        // With the same numbers and an offset of 8, x is 110 + 6 = 116. At weight 1 the offset is
        // gone and the bone is at its next point.
        _pointResult = from + (next - from) * weight + _offset * (1 - weight);
    }
    return &_pointResult;
}
