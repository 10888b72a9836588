/*
 * Gives players quick access to a loaded animation: the slot to draw at a place, the events to
 * fire and the position of a bone. The setters take over the loaded containers and build tables of
 * raw pointers into them, so that lookups in each frame need no map search. These tables hold only
 * as long as the containers do, so whoever replaces slots or bones must go through the setters.
 */
#include "bake/models/VornAnimationBakeModel.h"

#include "base/Texts.h"
#include "engine/nodes/Node.h"

using engine::Vec2;

namespace {

const Vec2* pointOf(const std::vector<Vec2>* points, int32_t frameIndex) {
    static const Vec2 origin;
    if (!points || points->empty()) return &origin;
    // With five points, index -1 gives the first and index 9 the last.
    return &(*points)[size_t(std::clamp(frameIndex, 0, int32_t(points->size()) - 1))];
}

}  // namespace

// ---- Slots and their order

void VornAnimationBakeModel::setSlotArr(Slots slots) {
    _slotArr = std::move(slots);
    _slotCount = int32_t(_slotArr.size());
    _slotsByIndex.assign(2, nullptr);
    for (const auto& [key, slot] : _slotArr) {
        const int32_t index = slot->getSlotIndex();
        // The limit keeps a damaged index from blowing up the table. Such a slot stays in
        // `_slotArr`, but `getSlotByIndex` can't reach it.
        if (index < 0 || index >= MostSlots) continue;
        if (size_t(index) >= _slotsByIndex.size()) _slotsByIndex.resize(size_t(index) + 1);
        _slotsByIndex[size_t(index)] = slot.get();
    }
}

const VornAnimationBakeModel::DrawOrder& VornAnimationBakeModel::getAllSlotKey() const {
    static const DrawOrder none;
    return _drawOrderArr.empty() ? none : _drawOrderArr[0];
}

VornSlotBakeModel* VornAnimationBakeModel::getSlotFromKey(int32_t key) const {
    const auto found = _slotArr.find(key);
    return found == _slotArr.end() ? nullptr : found->second.get();
}

VornSlotBakeModel* VornAnimationBakeModel::getSlotByDrawOrder(int32_t place, int32_t frame, int32_t& cursor) const {
    const int32_t last = int32_t(_drawOrderArrIndex.size()) - 1;
    // There must be at least one change. With changes at frames 0, 10 and 20, a cursor at 0 stays
    // there in frame 10 and moves to 1 in frame 11; a jump to frame 25 takes two calls.
    if (cursor >= last)
        cursor = last;
    else if (_drawOrderArrIndex[size_t(cursor) + 1].frame < frame)
        ++cursor;
    return getSlotByIndex(getDrawOrderAt(cursor)[size_t(place)]);
}

// ---- Events

void VornAnimationBakeModel::handleEventByFrame(engine::Node* node, const EventCallback& callback) const {
    if (!node || _currentFrameRate <= 0) return;
    for (const EventMD& event : _eventArr) {
        // Names and callback are copied, so the timer doesn't depend on this model. At 30 frames a
        // second, frame 45 fires after 1.5 seconds.
        const auto tell = [names = event.eventName, callback](float) {
            if (!callback) return;
            for (const std::string& name : names) callback(name);
        };
        node->scheduleOnce(tell, base::format("spine-wwise:%d", event.frame),
                           float(event.frame) / float(_currentFrameRate));
    }
}

// ---- Bones

void VornAnimationBakeModel::setBoneAttachs(BonePoints points) {
    _boneAttachs = std::move(points);
    listBones();
}

void VornAnimationBakeModel::listBones() {
    _boneAttachList.clear();
    // Map order makes a place here equal to the result of `getBoneAttachsSearchIndex`. Map entries
    // don't move, so adding bones leaves these pointers good.
    for (const auto& [name, points] : _boneAttachs) _boneAttachList.push_back(&points);
}

std::vector<std::string> VornAnimationBakeModel::getAllgetBoneAttachs() const {
    std::vector<std::string> names;
    for (const auto& [name, points] : _boneAttachs) names.push_back(name);
    return names;
}

int32_t VornAnimationBakeModel::getBoneAttachsSearchIndex(const std::string& name) const {
    const auto found = _boneAttachs.find(name);
    return found == _boneAttachs.end() ? -1 : int32_t(std::distance(_boneAttachs.begin(), found));
}

const Vec2* VornAnimationBakeModel::getABakeModePoint(const std::string& name, int32_t frameIndex) const {
    const auto found = _boneAttachs.find(name);
    return pointOf(found == _boneAttachs.end() ? nullptr : &found->second, frameIndex);
}

const Vec2* VornAnimationBakeModel::getABakeModePoint(int32_t bone, int32_t frameIndex) const {
    // The cast turns -1 into a huge number, so an unknown bone fails the check and gets the
    // origin.
    return pointOf(size_t(bone) < _boneAttachList.size() ? _boneAttachList[size_t(bone)] : nullptr, frameIndex);
}
