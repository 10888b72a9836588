#pragma once

#include <string>

namespace engine {
class Node;
}

namespace drovik {
class NotifyDevelopmentWaiter;
class QuiverVornManager;
}  // namespace drovik

namespace vornutils {

/// What a scene's script tells the game. Lives as long as the call; nothing but the texts is owned.
struct QuiverNotifyData {
    drovik::QuiverVornManager* manager = nullptr;  ///< Of the scene or inner scene whose script speaks.
    drovik::NotifyDevelopmentWaiter* waiter = nullptr;
    std::string name;
    std::string param;
    bool isWait = false;           ///< The script goes on once the receiver ends the waiter, now or later.
    engine::Node* node = nullptr;  ///< Null when the script sends none.
};

}  // namespace vornutils
