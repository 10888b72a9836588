#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"
#include "skeleton/AnimationState.h"
#include "skeleton/Atlas.h"
#include "skeleton/SkeletonData.h"

namespace skeleton {

/// Draws an animated skeleton. Empty, it does nothing and draws nothing.
class SkeletonNode : public engine::Node {
public:
    using EventListener = std::function<void(TrackEntry* entry, const EventData& event)>;

    SkeletonNode();
    ~SkeletonNode() override;

    // ---- Skeleton. Changing it drops all that plays; listeners of the node stay.

    /// Each keeps its path; with both, the skeleton is built at scale 1.
    void setDataFile(std::string_view file);
    void setAtlasFile(std::string_view file);
    /// False, and an empty node, when a file is missing or broken.
    bool changeSkeleton(std::string_view dataFile, std::string_view atlasFile, float scale = 1);
    /// Null empties the node.
    void setSkeletonData(engine::RefPtr<SkeletonData> data);
    const SkeletonData* getSkeletonData() const { return _data.get(); }

    // ---- Pose

    /// Unknown names, and any before the skeleton is there, are ignored.
    void setSkin(std::string_view name);
    void setToSetupPose();
    void setSlotsToSetupPose();

    // ---- Animation. All are harmless without a skeleton.

    /// Null when there is no such animation.
    TrackEntry* setAnimation(size_t track, std::string_view name, bool loop);
    TrackEntry* getCurrent(size_t track = 0) const;
    void setEmptyAnimations(float mixSeconds);
    void clearTrack(size_t track = 0);
    void clearTracks();

    /// How fast all tracks run; below 0 backwards.
    float getTimeScale() const { return _timeScale; }
    void setTimeScale(float scale) { _timeScale = scale; }
    /// Whether it moves on while it is hidden, as it does at first.
    void setMovesHidden(bool moves) { _movesHidden = moves; }

    /// Hears the events of all animations, and the end of each. Both may do what they like with the node.
    void setEventListener(EventListener listener) { _eventListener = std::move(listener); }
    void setCompleteListener(TrackEntry::CompleteListener listener) { _completeListener = std::move(listener); }

    /// Moves the animations on and works out the pose, as each frame on stage does.
    void update(float seconds) override;

    // ---- What it shows now, in its own space

    struct ShownSlot {
        int slot;
        const Attachment& attachment;  ///< Has the triangles.
        engine::Texture* texture;
        std::span<const engine::Vertex> vertices;  ///< Good during the call.
    };
    /// From back to front, without the slots that show nothing.
    void forEachShownSlot(const std::function<void(const ShownSlot& shown)>& visitor);
    /// All slots, from back to front.
    const std::vector<int>& getDrawOrder() const { return _pose.order; }
    engine::Vec2 getBonePosition(size_t bone) const { return _places[bone].origin; }

    void onEnter() override;
    void draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags) override;

protected:
    /// Called when a skeleton was built.
    virtual void initialize() {}

private:
    /// A bone's place in the node's space: where its axes and its origin lie.
    struct Place {
        engine::Vec2 x{1, 0}, y{0, 1}, origin;
        engine::Vec2 at(engine::Vec2 point) const { return origin + x * point.x + y * point.y; }
    };
    void placeBones();
    const Attachment* findAttachment(int slot) const;
    engine::Color4B colorOf(int slot) const;

    std::string _dataFile, _atlasFile;
    engine::RefPtr<SkeletonData> _data;
    const Skin* _skin = nullptr;
    std::unique_ptr<AnimationState> _state;
    Pose _pose;
    std::vector<Place> _places;  ///< Of the bones.
    float _timeScale = 1;
    bool _movesHidden = true;
    EventListener _eventListener;
    TrackEntry::CompleteListener _completeListener;

    // Kept for their memory.
    std::vector<AnimationState::Signal> _signals;
    std::vector<engine::Vertex> _vertices;
};

/// The two kinds that scenes name, told apart by type alone.
template <int Generation>
class SkeletonNodeOf : public SkeletonNode {
public:
    static SkeletonNodeOf* create() { return engine::create<SkeletonNodeOf>(); }
    /// Null when a file is missing or broken.
    static SkeletonNodeOf* create(std::string_view dataFile, std::string_view atlasFile, float scale = 1) {
        SkeletonNodeOf* node = create();
        return node->changeSkeleton(dataFile, atlasFile, scale) ? node : nullptr;
    }
};
using SkeletonAnimation = SkeletonNodeOf<3>;
using SkeletonAnimation4 = SkeletonNodeOf<4>;

}  // namespace skeleton
