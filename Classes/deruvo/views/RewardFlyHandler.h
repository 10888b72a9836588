#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"

namespace Vellora {

/// Icons that fly from one node to another, one after the other.
class RewardFlyHandler {
public:
    using Done = std::function<void()>;

    /// A picture in a sprite sheet.
    struct Icon {
        std::string atlas;
        std::string image;
    };

    /// `container` holds them in flight, and ends them with its actions. `done` comes after the last, at once when
    /// there is nothing to fly or nowhere to go.
    static void playMultipleRewardFly(engine::Node* from, engine::Node* to, const Icon& icon, int count,
                                      engine::Node* container, float delay, Done done);

private:
    static void _playSingleRewardFly(engine::Node* from, engine::Node* to, const Icon& icon, engine::Node* container,
                                     Done done);
};

}  // namespace Vellora
