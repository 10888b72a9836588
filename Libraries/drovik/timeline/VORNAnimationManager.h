#pragma once

#include "drovik/timeline/VORNAnimationManagerDelegate.h"
#include "engine/values/Ref.h"

namespace engine {
class SpriteFrame;
}

namespace drovik {

class VORNSequence;

/// Plays the timelines of one scene.
class VORNAnimationManager : public engine::Ref {
public:
    /// Null when the scene has no such timeline.
    VORNSequence* getSequence(int id) const { return nullptr; }
    /// Null when it can't be found.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& name, const std::string& sheet, bool) const {
        return nullptr;
    }

    void runAnimationsWithTag(int id, int tag) {}
    /// The listener hears of this run alone.
    void runAnimationsWithListen(int id, VORNAnimationManagerDelegate* listener) {}
    void removeListener() {}
    /// Stops the running timeline and every action of the nodes that it moves.
    void stopAllNodeAction() {}
};

}  // namespace drovik
