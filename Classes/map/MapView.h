#pragma once

#include <functional>

#include "engine/values/Geometry.h"

namespace engine {
class Node;
}

/// What the features that stand on the map may ask of its screen.
class MapView {
public:
    /// Null while there is no map.
    static MapView* current() { return _current; }
    static void setCurrent(MapView* view) { _current = view; }

    virtual void enableAllBtns(bool enabled) = 0;
    /// While disabled, the level button does nothing.
    virtual void setTouchDisabled(bool disabled) = 0;
    virtual void onClickBtnLv() = 0;
    /// Whether the player looks at the map alone: no piece is on its way to the jigsaw, and no page, whoever has opened
    /// it, keeps fingers from the map. Who wants to show something unasked waits for this.
    virtual bool isFree() const = 0;
    /// Shows coins that the player has got already: the counter rises as they land. `done` comes once.
    virtual void flyCoins(engine::Vec2 from, int amount, std::function<void()> done) = 0;

    // ---- Places. They belong to the map's scene and may be missing.

    virtual engine::Node* getFavoritesEntry() const = 0;
    virtual engine::Node* getDailyEntry() const = 0;
    virtual engine::Node* getPopupNode() const = 0;
    virtual engine::Node* getDailyTaskNode() const = 0;
    virtual engine::Node* getStarBarNode() const = 0;

protected:
    ~MapView() = default;

private:
    static inline MapView* _current = nullptr;
};
