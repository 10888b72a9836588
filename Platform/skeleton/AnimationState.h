#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/values/Ref.h"
#include "skeleton/SkeletonData.h"

namespace skeleton {

/// One animation that plays.
class TrackEntry : public engine::Ref {
public:
    using CompleteListener = std::function<void(TrackEntry* entry)>;

    /// `animation` is one of the skeleton's, which lives as long as this.
    TrackEntry(engine::RefPtr<SkeletonData> data, const Animation* animation, bool loop)
        : _data(std::move(data)), _animation(animation), _loop(loop) {}

    /// Null for an empty animation.
    const Animation* getAnimation() const { return _animation; }
    bool isLoop() const { return _loop; }

    /// Seconds since its start, with all loops.
    float getTrackTime() const { return _time; }
    void setTrackTime(float seconds) { _time = seconds; }

    /// The part that plays: all of the animation at first.
    float getAnimationStart() const { return _start; }
    float getAnimationEnd() const { return _end < 0 ? (_animation ? _animation->duration : 0) : _end; }
    void setAnimationRange(float start, float end) {
        _start = start;
        _end = end;
    }

    /// Called at the end, and of a loop at the end of each round. Playing backwards, that is the start.
    void setCompleteListener(CompleteListener listener) { _listener = std::move(listener); }

private:
    friend class AnimationState;

    /// Where in the animation the track time is.
    float getAnimationTime() const;
    /// Moves on, and tells whether an end was passed.
    bool advance(float seconds);

    engine::RefPtr<SkeletonData> _data;
    const Animation* _animation;
    bool _loop;
    float _time = 0, _start = 0, _end = -1;
    bool _completed = false;
    CompleteListener _listener;
};

/// Plays animations on tracks: a higher track changes what the lower ones leave.
class AnimationState {
public:
    explicit AnimationState(engine::RefPtr<SkeletonData> data) : _data(std::move(data)) {}

    /// Takes the place of what the track plays. Null, and no change, when there is no such animation. The entry lives
    /// until it is replaced; who keeps it longer retains it.
    TrackEntry* setAnimation(size_t track, std::string_view name, bool loop);
    /// Fades every track back to the set-up pose in so many seconds.
    void setEmptyAnimations(float mixSeconds);
    /// Stops a track, or all, and leaves the pose as it is.
    void clearTrack(size_t track);
    void clearTracks() { _tracks.clear(); }
    TrackEntry* getCurrent(size_t track) const;

    struct Signal {
        engine::RefPtr<TrackEntry> entry;
        const EventData* event;  ///< Null for a completion.
    };
    /// Moves all tracks on and gathers what happened on the way, in order.
    void advance(float seconds, std::vector<Signal>& signals);
    /// Calls the entry's own listener of a completion.
    static void complete(TrackEntry& entry);

    /// Works out the pose from the set-up pose on. With no track it stays as it is.
    void apply(Pose& pose);

private:
    struct Track {
        engine::RefPtr<TrackEntry> entry;
        Pose before;  ///< From which the entry fades in.
        float mixTime = 0, mixDuration = 0;
    };
    void start(size_t track, engine::RefPtr<TrackEntry> entry, float mixSeconds);

    engine::RefPtr<SkeletonData> _data;
    std::vector<Track> _tracks;
    Pose _last;     ///< What was worked out last.
    Pose _scratch;  ///< Kept for its memory.
};

}  // namespace skeleton
