#pragma once

#include <functional>
#include <map>
#include <string>

namespace drovik {
class QuiverVornManager;
}

namespace engine {
class Node;
}

namespace Vellora {

/// What a booster's button offers.
enum class PropState {
    Locked = 0,     ///< Shows the level that brings it.
    Empty = 1,      ///< Offers one for a video.
    Available = 2,  ///< Starts it.
    Aiming = 3,     ///< Puts it back.
};

/// The nodes of the buffer strip that gems lie on, by slot from 0. Rows that are closed have none.
using SlotAnchors = std::map<int, engine::Node*>;

/// The game's main scene: lives and booster buttons, and the places in it that belong to the board, the strip and the
/// effects.
class IGameHUDView {
public:
    using Callback = std::function<void()>;

    struct PropConfig {
        bool isUnlocked = true;
        int unlockLevel = 1;
        int price = 100;
    };

    struct Data {
        int reserved = 1;
        int coins = 0;
        int wandCount = 0;
        int broomCount = 0;
        int magnetCount = 0;
        PropConfig wandConfig;
        PropConfig broomConfig;
        PropConfig magnetConfig;
        int bufferRows = 1;
        int slotUnlockPrice = 200;
        int lives = 0;
        int maxLives = 5;
    };

    virtual ~IGameHUDView() = default;

    /// Loads the scene, or refreshes the one that is there.
    virtual void show(const Data& data) = 0;
    virtual void removeUI() = 0;
    virtual void hideAllUI() = 0;

    virtual void updateCoins(int newCoins, int oldCoins) = 0;
    virtual void updateLives(int lives) = 0;
    virtual void updateProp(const std::string& propId, int count) = 0;
    virtual void updatePropState(const std::string& propId, PropState state) = 0;

    virtual void setCallbackClickPause(Callback callback) = 0;
    virtual void setCallbackClickShop(Callback callback) = 0;
    virtual void setCallbackClickProp(std::function<void(const std::string& propId)> callback) = 0;
    virtual void setCallbackClickSlotUnlock(Callback callback) = 0;

    // ---- Places in the scene. Null, or empty, while the scene has none; the board's parent is then the view's own.

    virtual engine::Node* getBoardParentNode() = 0;
    virtual engine::Node* getPropUseLayer() = 0;
    virtual engine::Node* getElementFlyLayer() = 0;
    virtual engine::Node* getPropNode(const std::string& name) = 0;
    virtual engine::Node* getBufferZoneNode() = 0;
    virtual drovik::QuiverVornManager* getCacheAreaQuiver() = 0;
    virtual drovik::QuiverVornManager* getBroomAnimQuiver() = 0;

    virtual SlotAnchors getSlotAnchors() = 0;
    /// After the strip has changed: the next question looks again.
    virtual void clearSlotAnchorCache() = 0;

    // ---- The same for who may not change the view. Asking changes only what it remembers of the scene.

    engine::Node* getBoardParentNode() const { return asked().getBoardParentNode(); }
    engine::Node* getPropUseLayer() const { return asked().getPropUseLayer(); }
    engine::Node* getElementFlyLayer() const { return asked().getElementFlyLayer(); }
    engine::Node* getBufferZoneNode() const { return asked().getBufferZoneNode(); }
    drovik::QuiverVornManager* getCacheAreaQuiver() const { return asked().getCacheAreaQuiver(); }
    drovik::QuiverVornManager* getBroomAnimQuiver() const { return asked().getBroomAnimQuiver(); }
    SlotAnchors getSlotAnchors() const { return asked().getSlotAnchors(); }
    engine::Node* getPropNode(const std::string& name) const { return asked().getPropNode(name); }

private:
    IGameHUDView& asked() const { return const_cast<IGameHUDView&>(*this); }
};

}  // namespace Vellora
