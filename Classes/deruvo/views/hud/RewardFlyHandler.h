#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"

namespace Vellora {

/// Icons that fly from one node to another, one after the other.
class RewardFlyHandler : public engine::Ref {
public:
    using Done = std::function<void()>;

    static RewardFlyHandler* create() { return engine::create<RewardFlyHandler>(); }
    virtual bool init() { return true; }

    /// `container` holds them in flight, and ends them with its actions. `done` comes after the last, at once when
    /// there is nothing to fly or nowhere to go.
    void playMultipleRewardFly(engine::Node* from, engine::Node* to, const std::string& atlas, const std::string& image,
                               int count, engine::Node* container, float delay, Done done);

private:
    /// A picture in a sprite sheet.
    struct Icon {
        std::string atlas;
        std::string image;
    };

    static void _playSingleRewardFly(engine::Node* from, engine::Node* to, const Icon& icon, engine::Node* container,
                                     Done done);
};

}  // namespace Vellora
