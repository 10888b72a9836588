#pragma once

#include <functional>

#include "engine/nodes/Node.h"

/// Flights for maps that show none: nothing happens, and `done` never comes. Coins fly by `MapView::flyCoins`.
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
