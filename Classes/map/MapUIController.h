#pragma once

#include <functional>
#include <set>
#include <vector>

#include "engine/values/Ref.h"
#include "map/MapUIModule.h"

namespace engine {
class Node;
}

/// Lets the map's modules act one after the other, and knows the places on the map that others need.
class MapUIController : public engine::Ref {
public:
    /// Null before one is set. Counts stay as they are.
    static MapUIController* getInstance() { return _instance; }
    static void setInstance(MapUIController* controller) { _instance = controller; }
    ~MapUIController() override;

    // ---- Modules, which aren't owned

    void registerModule(MapUIModule* module) { _modules.push_back(module); }
    /// Asks all modules, the highest priority first. What an earlier pass has started no longer counts.
    void checkAllMods();
    void checkNextMod();
    void allModsChecked();
    void skipAllMods();
    bool isAllChecked() const { return _allChecked; }
    bool isPassRunning() const { return _passRunning; }
    /// The player leaves the map. Work that doesn't block is skipped; all other waits for the next pass.
    void endPass();

    // ---- Where things fly to. Null for a map without it.

    virtual engine::Node* getNode4MetaGame() = 0;
    virtual engine::Node* getNode4LifeColl() = 0;
    virtual engine::Node* getNode4CoinColl() = 0;
    virtual engine::Node* getNode4StarColl() = 0;
    virtual engine::Node* getNode4CardColl() = 0;

    virtual void showEfxWhileCollMetaReward() = 0;
    virtual void showEfxWhileCollLifeReward() = 0;
    virtual void showEfxWhileCollCoinReward() = 0;
    virtual void showEfxWhileCollStarReward() = 0;
    virtual void showEfxWhileCollCardReward() = 0;

    // ---- Shows what has changed

    virtual void refreshLife() = 0;
    virtual void refreshCoin() = 0;
    virtual void refreshStar() = 0;
    virtual void refreshMeta() = 0;

    virtual void raiseUpLifeNode() = 0;
    virtual void restoreLifeNode() = 0;
    virtual void raiseUpCoinNode() = 0;
    virtual void restoreCoinNode() = 0;
    virtual engine::Node* getTopNode() = 0;

    // ---- While modules are at work

    virtual void doAfterAllModsChecked() = 0;
    virtual void enableBtnMask() = 0;
    virtual void disableBtnMask() = 0;

private:
    void forgetPass();
    void start(size_t index);
    void moduleDone(size_t index);

    static inline MapUIController* _instance = nullptr;

    std::vector<MapUIModule*> _modules;
    std::set<MapUIModule*> _blocking;  ///< At work, with the buttons masked for them.
    size_t _nextIndex = 0;
    int _pending = 0;
    int _pass = 0;
    bool _allChecked = false;
    bool _passRunning = false;
};
