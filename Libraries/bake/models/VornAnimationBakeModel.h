#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "bake/models/VornSlotBakeModel.h"
#include "engine/values/Ref.h"

namespace engine {
class Node;
}

/// A change of the draw order, which holds for the frames after `frame`.
struct DrawOrderMD {
    int32_t frame = 0, orderindex = 0;
    bool operator==(const DrawOrderMD&) const = default;
};

/// The events of one frame.
struct EventMD {
    int32_t frame = 0;
    std::vector<std::string> eventName;
    bool operator==(const EventMD&) const = default;
};

/// One baked animation: its slots, their orders, its events, and where its bones are in each frame. The manager and
/// all nodes that show it share it.
class VornAnimationBakeModel : public engine::Ref, public bake::Bounds {
public:
    using Slots = std::map<int32_t, std::unique_ptr<VornSlotBakeModel>>;
    using BonePoints = std::map<std::string, std::vector<engine::Vec2>>;
    using DrawOrder = std::vector<int32_t>;
    using EventCallback = std::function<void(std::string name)>;

    /// Slot indices lie below this.
    static constexpr int32_t MostSlots = 65536;

    VornAnimationBakeModel() = default;
    VornAnimationBakeModel(std::string fileName, std::string animationName)
        : _fileName(std::move(fileName)), _animationName(std::move(animationName)) {}

    virtual bool isMixAnimation() const { return false; }

    const std::string& getFileName() const { return _fileName; }
    void setFileName(std::string name) { _fileName = std::move(name); }
    const std::string& getAimationName() const { return _animationName; }
    void setAimationName(std::string name) { _animationName = std::move(name); }

    // ---- Time

    int32_t getTotalBakeFrame() const { return _totalBakeFrame; }
    void setTotalBakeFrame(int32_t frames) { _totalBakeFrame = frames; }
    int32_t getCurrentFrameRate() const { return _currentFrameRate; }
    void setCurrentFrameRate(int32_t rate) { _currentFrameRate = rate; }
    /// For how many frames the last one stays before the animation ends.
    float getLastDrawOverTime() const { return _lastDrawOverTime; }
    void setLastDrawOverTime(float frames) { _lastDrawOverTime = frames; }

    // ---- Slots and their order

    const Slots& getSlotArr() const { return _slotArr; }
    void setSlotArr(Slots slots);
    virtual int32_t getSlotCount() const { return _slotCount; }
    /// The first draw order.
    const DrawOrder& getAllSlotKey() const;
    /// Null when there is none.
    VornSlotBakeModel* getSlotFromKey(int32_t key) const;
    VornSlotBakeModel* findSlotFromKey(int32_t key) const { return getSlotFromKey(key); }

    const std::vector<DrawOrder>& getDrawOrderArr() const { return _drawOrderArr; }
    void setDrawOrderArr(std::vector<DrawOrder> orders) { _drawOrderArr = std::move(orders); }
    const std::vector<DrawOrderMD>& getDrawOrderArrIndex() const { return _drawOrderArrIndex; }
    void setDrawOrderArrIndex(std::vector<DrawOrderMD> changes) { _drawOrderArrIndex = std::move(changes); }
    /// The slot at a place of the frame's order. The cursor is the caller's: it starts at 0, and each call moves it on
    /// by one change at most, never back.
    VornSlotBakeModel* getSlotByDrawOrder(int32_t place, int32_t frame, int32_t& cursor) const;
    /// The order at which such a cursor stands, and the slot behind one of its indices.
    const DrawOrder& getDrawOrderAt(int32_t cursor) const {
        return _drawOrderArr[size_t(_drawOrderArrIndex[size_t(cursor)].orderindex)];
    }
    VornSlotBakeModel* getSlotByIndex(int32_t index) const { return _slotsByIndex[size_t(index)]; }

    // ---- Events

    const std::vector<EventMD>& getEventArr() const { return _eventArr; }
    void setEventArr(std::vector<EventMD> events) { _eventArr = std::move(events); }
    /// Schedules each event once on the node, by the time from now.
    void handleEventByFrame(engine::Node* node, const EventCallback& callback) const;

    // ---- Bones. Here frames count from 0. An unknown bone is at (0, 0), and beyond its points at its last one.

    const BonePoints& getBoneAttachs() const { return _boneAttachs; }
    void setBoneAttachs(BonePoints points);
    /// Ascending, so that a name's place is its bone's index.
    std::vector<std::string> getAllgetBoneAttachs() const;
    /// -1 when there is none.
    int32_t getBoneAttachsSearchIndex(const std::string& name) const;
    virtual const engine::Vec2* getABakeModePoint(const std::string& name, int32_t frameIndex) const;
    const engine::Vec2* getABakeModePoint(int32_t bone, int32_t frameIndex) const;

    /// Where a bone, given by name or index, is at a moment.
    template <class Bone>
    engine::Vec2 getPointAt(const Bone& bone, bake::Moment moment) const {
        const engine::Vec2 to = *getABakeModePoint(bone, moment.frame - 1);
        if (moment.fraction == 0 || moment.frame < 2) return to;
        const engine::Vec2 from = *getABakeModePoint(bone, moment.frame - 2);
        return from + (to - from) * moment.fraction;
    }

    // ---- Corners of the bounds. Files hold them, but they aren't read back.

    const engine::Vec2& getLeftBottom() const { return _leftBottom; }
    void setLeftBottom(engine::Vec2 point) { _leftBottom = point; }
    const engine::Vec2& getRightTopPos() const { return _rightTopPos; }
    void setRightTopPos(engine::Vec2 point) { _rightTopPos = point; }
    const engine::Vec2& getLeftBottomSubSizePos() const { return _leftBottomSubSizePos; }
    void setLeftBottomSubSizePos(engine::Vec2 point) { _leftBottomSubSizePos = point; }
    const engine::Vec2& getRightTopSubSizePos() const { return _rightTopSubSizePos; }
    void setRightTopSubSizePos(engine::Vec2 point) { _rightTopSubSizePos = point; }

    // ---- Recording. What is recorded carries the number of frames begun so far. To play it, save it and load it.

    /// Unless its index is taken.
    void addSlotByName(std::unique_ptr<VornSlotBakeModel> slot);
    void addboneAttachNames(const std::string& name);
    const std::vector<std::string>& getAllboneAttachNames() const { return _allBoneAttachNames; }
    /// What the bone's points are counted from.
    void bakeAModePointBeginPos(const std::string& name, engine::Vec2 position) { _boneBeginPos[name] = position; }

    /// Begins a frame, also in every slot.
    void drawOneFrame();
    /// The indices of the live skeleton's slots, from back to front.
    void updateDrawOrder(const DrawOrder& order);
    void addEventData(const std::string& name);
    void bakeAModePoint(const std::string& name, engine::Vec2 position);
    void setBeginLastDraw() { _beginLastDraw = true; }
    bool isBeginLastDraw() const { return _beginLastDraw; }

    /// Drops the slots that never showed anything, and hands the model to the manager.
    void setBakeFinish(float lastDrawOverTime);
    bool isBakeFinish() const { return _bakeFinish; }

private:
    void listBones();

    bool _bakeFinish = false, _beginLastDraw = false;
    std::vector<std::string> _allBoneAttachNames;
    std::map<std::string, engine::Vec2> _boneBeginPos;
    std::vector<VornSlotBakeModel*> _slotsByIndex;
    int32_t _slotCount = 0;
    std::vector<const std::vector<engine::Vec2>*> _boneAttachList;  ///< Into `_boneAttachs`, by index.
    std::string _fileName, _animationName;
    BonePoints _boneAttachs;
    Slots _slotArr;
    std::vector<DrawOrder> _drawOrderArr;
    std::vector<DrawOrderMD> _drawOrderArrIndex;
    std::vector<EventMD> _eventArr;
    int32_t _totalBakeFrame = 0;
    float _lastDrawOverTime = 0;
    engine::Vec2 _leftBottom, _rightTopPos, _leftBottomSubSizePos, _rightTopSubSizePos;
    int32_t _currentFrameRate = 30;
};
