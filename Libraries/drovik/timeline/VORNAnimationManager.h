#pragma once

#include "drovik/timeline/VORNAnimationManagerDelegate.h"
#include "engine/values/Ref.h"

namespace drovik {

/// Plays the timelines of one scene.
class VORNAnimationManager : public engine::Ref {
public:
    void runAnimationsWithTag(int id, int tag) {}
    /// The listener hears of this run alone.
    void runAnimationsWithListen(int id, VORNAnimationManagerDelegate* listener) {}
    void removeListener() {}
    /// Stops the running timeline and every action of the nodes that it moves.
    void stopAllNodeAction() {}
};

}  // namespace drovik
