#pragma once

#include <string>

namespace drovik {

/// Hears how the timelines of a scene end.
class VORNAnimationManagerDelegate {
public:
    virtual ~VORNAnimationManagerDelegate() = default;

    virtual void completedAnimationSequenceNamed(const std::string& name, int id, int tag) = 0;
    /// Comes first when another timeline is chained to this one.
    virtual void completedAnimationAndPlayNextSequenceNamed(const std::string& name, int id, int tag) {}
    /// Stopped before its end, also by another timeline.
    virtual void stopAnimationSequenceNamed(const std::string& name, int id, int tag) {}
    /// The player is gone.
    virtual void animManagerReleased() {}
};

}  // namespace drovik
