#pragma once

#include <vector>

namespace engine {
class Node;
}

/// Creates the timed events and gives their icons a place on the map. This game has no events yet.
class ActivityManager {
public:
    static ActivityManager* getInstance() {
        static ActivityManager manager;
        return &manager;
    }

    void initWith(engine::Node* map, const std::vector<engine::Node*>& left, const std::vector<engine::Node*>& right) {}
    /// The same events on a new map.
    void rebindMainViewAnchors(engine::Node* map, const std::vector<engine::Node*>& left,
                               const std::vector<engine::Node*>& right) {}
};
