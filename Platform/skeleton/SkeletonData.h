#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/pictures/SpriteFrame.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"
#include "skeleton/Pose.h"
#include "skeleton/Timelines.h"

namespace skeleton {

class Atlas;

/// A joint. Parents stand before their children.
struct Bone {
    std::string name;
    int parent = -1;
};

/// A place in the drawing order that shows one attachment at a time.
struct Slot {
    std::string name;
    int bone = 0;
    bool isAdditive = false;  ///< Adds its light to what is behind.
};

/// A picture, as triangles in the space of its slot's bone.
struct Attachment {
    std::string name, picture;
    engine::RefPtr<engine::SpriteFrame> frame;  ///< Null when the atlas lacks the picture; nothing is drawn then.
    std::vector<engine::Vec2> vertices;
    std::vector<engine::Vec2> coordinates;  ///< In the texture.
    std::vector<uint16_t> triangles;
    bool isMesh = false;  ///< Otherwise its corners are top left, bottom left, top right, bottom right.
};

/// One look: attachments by slot and name.
struct Skin {
    std::string name;
    std::map<std::pair<int, int>, Attachment> attachments;
};

struct EventData {
    std::string name;
    std::string audioPath;
};

struct Animation {
    struct Event {
        float time;
        const EventData* data;
    };

    std::string name;
    float duration = 0;
    std::vector<CurveTimeline> curves;
    std::vector<AttachmentTimeline> attachments;
    std::vector<OrderTimeline> orders;
    std::vector<Event> events;  ///< By time.

    void apply(Pose& pose, float time) const;
};

/// A skeleton with its looks and animations. Never changes, so any number of nodes share it.
class SkeletonData : public engine::Ref {
public:
    /// Reads a skeleton, as JSON or in binary. Pictures come from the atlas, which may be null; lengths are multiplied
    /// by the scale. Null when the file can't be read; the log then names it and the reason.
    static engine::RefPtr<SkeletonData> read(std::string_view file, const Atlas* atlas, float scale = 1);
    /// From the file's content. `name` is what the log line says.
    static engine::RefPtr<SkeletonData> parse(std::string_view bytes, std::string_view name, const Atlas* atlas,
                                              float scale = 1);

    // In the order of the file. Null when there is none of that name.
    const std::vector<Animation>& getAnimations() const { return animations; }
    const Animation* findAnimation(std::string_view name) const;
    const std::vector<Skin>& getSkins() const { return skins; }
    const Skin* findSkin(std::string_view name) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Skin> skins;  ///< The first is shown where the chosen one has nothing.
    std::vector<EventData> events;
    std::vector<Animation> animations;
    Pose setupPose;
    float mix = 0;  ///< Seconds in which an animation fades into the next.
};

}  // namespace skeleton
