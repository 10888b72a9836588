/*
 * Plays a skeleton's animations on numbered tracks and works out the pose they make together.
 * `advance` moves the times and gathers events and completions as signals, calling no listener
 * itself; `complete` does that for one entry. `apply` builds the pose from the set-up pose, track
 * by track, and remembers it. A new entry fades in from that remembered pose, so a fade needs an
 * earlier `apply`.
 */
#include "skeleton/AnimationState.h"

#include <algorithm>
#include <cmath>

namespace skeleton {

float TrackEntry::getAnimationTime() const {
    const float length = getAnimationEnd() - _start;
    if (length <= 0) return _start;
    if (!_loop) return _start + std::clamp(_time, 0.0f, length);
    // Rounding down works for negative times too. With start 1 and length 2, a time of 5 gives 2,
    // and -0.5 gives 2.5.
    return _start + _time - length * std::floor(_time / length);
}

bool TrackEntry::advance(float seconds) {
    const float length = getAnimationEnd() - _start;
    const float before = _time;
    _time += seconds;
    // The time has moved already, but an empty animation never completes.
    if (!_animation || seconds == 0) return false;
    if (!_loop) {
        const bool atEnd = seconds > 0 ? _time >= length : _time <= 0;
        // Held at its end, the entry would tell this at each step; the flag lets it through once.
        return atEnd && !std::exchange(_completed, true);
    }
    // Each step is a round of its own here, and the divisions below would be by zero.
    if (length <= 0) return true;
    // With length 2, a step from 1.9 to 2.1 goes from round 0 to round 1. Several rounds in one
    // step still tell once.
    if (seconds > 0) return std::floor(_time / length) > std::floor(before / length);
    // Rounded up, so that reaching the start exactly counts: from 0.1 to 0 goes from 1 to 0.
    return std::ceil(_time / length) < std::ceil(before / length);
}

TrackEntry* AnimationState::setAnimation(size_t track, std::string_view name, bool loop) {
    const Animation* animation = _data->findAnimation(name);
    if (!animation) return nullptr;
    const auto entry = engine::make<TrackEntry>(_data, animation, loop);
    start(track, entry, _data->mix);
    return entry.get();
}

void AnimationState::setEmptyAnimations(float mixSeconds) {
    for (size_t i = 0; i < _tracks.size(); ++i)
        if (_tracks[i].entry) start(i, engine::make<TrackEntry>(_data, nullptr, false), mixSeconds);
}

void AnimationState::start(size_t index, engine::RefPtr<TrackEntry> entry, float mixSeconds) {
    if (index >= _tracks.size()) _tracks.resize(index + 1);
    Track& track = _tracks[index];
    // Nothing was shown yet, so there is nothing to fade from.
    const bool fades = mixSeconds > 0 && track.entry && !_last.bones.empty();
    // The whole pose as last shown, so a fade that is broken off goes on from where it was.
    if (fades) track.before = _last;
    track.mixTime = 0;
    track.mixDuration = fades ? mixSeconds : 0;
    track.entry = std::move(entry);
}

void AnimationState::clearTrack(size_t track) {
    // The place stays, so the other tracks keep their numbers.
    if (track < _tracks.size()) _tracks[track].entry.reset();
}

TrackEntry* AnimationState::getCurrent(size_t track) const {
    return track < _tracks.size() ? _tracks[track].entry.get() : nullptr;
}

void AnimationState::advance(float seconds, std::vector<Signal>& signals) {
    for (auto& track : _tracks) {
        if (!track.entry) continue;
        // Fades run forward even when the animation plays backwards.
        track.mixTime += std::abs(seconds);
        TrackEntry& entry = *track.entry;
        // An event right at the beginning is told only now. Later steps leave out their first
        // moment, which the step before included.
        const bool isNew = entry._time == 0;
        const float before = entry.getAnimationTime();
        const bool completed = entry.advance(seconds);
        const float after = entry.getAnimationTime();

        if (entry._animation && seconds > 0) {
            const bool wrapped = entry._loop && completed;
            const auto tell = [&](float from, float to, bool fromIncluded) {
                for (const auto& event : entry._animation->events)
                    if ((event.time > from || (fromIncluded && event.time == from)) && event.time <= to)
                        signals.push_back({track.entry, event.data});
            };
            // In a loop of one second, a step from 0.9 to 1.1 tells the events after 0.9 up to 1,
            // then the completion, then those from 0 to 0.1.
            tell(before, wrapped ? entry.getAnimationEnd() : after, isNew);
            if (completed) signals.push_back({track.entry, nullptr});
            if (wrapped) tell(entry._start, after, true);
        } else if (completed) {
            signals.push_back({track.entry, nullptr});
        }
    }
}

void AnimationState::complete(TrackEntry& entry) {
    // A copy, because the listener may set another one while it runs.
    const auto listener = entry._listener;
    if (listener) listener(&entry);
}

void AnimationState::apply(Pose& pose) {
    if (std::none_of(_tracks.begin(), _tracks.end(), [](const Track& track) { return track.entry; })) return;
    pose = _data->setupPose;
    for (auto& track : _tracks) {
        if (!track.entry) continue;
        const bool fades = track.mixTime < track.mixDuration;
        Pose& changed = fades ? _scratch : pose;
        // The entry plays on a copy that has the lower tracks' changes. The pose then starts again
        // from the old one and is blended with that copy: 0.05 of 0.2 seconds passes 0.25.
        if (fades) changed = pose;
        if (const Animation* animation = track.entry->_animation)
            animation->apply(changed, track.entry->getAnimationTime());
        if (!fades) continue;
        pose = track.before;
        pose.blend(changed, track.mixTime / track.mixDuration);
    }
    _last = pose;
}

}  // namespace skeleton
