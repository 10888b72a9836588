#pragma once

#include "player/Player.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

/// Tells the account module how far the player is.
class AccountDelegateImpl : public IAccountDelegate {
public:
    int getLevelID() override { return WL::currentPlayer->getLevel(); }
};
