#pragma once

#include "map/MapUIController.h"

namespace WL {

/// The controller of this game's map, which has a level button and coins and nothing else to refresh.
class AppUIModController : public MapUIController {
public:
    /// The caller holds one reference.
    static AppUIModController* create();
    void init() {}

    engine::Node* getNode4MetaGame() override;
    engine::Node* getNode4LifeColl() override { return nullptr; }
    engine::Node* getNode4CoinColl() override;
    engine::Node* getNode4StarColl() override { return nullptr; }
    engine::Node* getNode4CardColl() override { return nullptr; }

    void showEfxWhileCollMetaReward() override {}
    void showEfxWhileCollLifeReward() override {}
    void showEfxWhileCollCoinReward() override {}
    void showEfxWhileCollStarReward() override {}
    void showEfxWhileCollCardReward() override {}

    void refreshLife() override {}
    void refreshCoin() override;
    void refreshStar() override {}
    void refreshMeta() override;

    void raiseUpLifeNode() override {}
    void restoreLifeNode() override {}
    void raiseUpCoinNode() override;
    void restoreCoinNode() override;
    engine::Node* getTopNode() override { return nullptr; }

    void doAfterAllModsChecked() override {}
    void enableBtnMask() override;
    void disableBtnMask() override;
};

}  // namespace WL
