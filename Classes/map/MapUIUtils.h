#pragma once

#include <functional>

#include "engine/nodes/Node.h"

/// Lets rewards fly over the map. This map shows none, so nothing happens and `done` never comes.
class MapUIUtils {
public:
    static MapUIUtils* getInstance() {
        static MapUIUtils utils;
        return &utils;
    }

    void flyStar(int count, const std::function<void()>& done) {}
    void flyCoins(engine::Node* from, engine::Vec2 place, int count, bool flag, const std::function<void()>& done) {}
    void flyCoinsToActivity() {}
    void cancelCoinAndStarFlying() {}
};
