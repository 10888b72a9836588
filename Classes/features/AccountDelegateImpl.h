#pragma once

#include "map/MapView.h"
#include "player/Player.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

/// Tells the account module how far the player is, and when its conflict page doesn't get in the way.
class AccountDelegateImpl : public IAccountDelegate {
public:
    int getLevelID() override { return WL::currentPlayer->getLevel(); }
    bool isScreenFree() override { return MapView::current() && MapView::current()->isFree(); }
};
