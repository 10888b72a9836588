#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the piggy bank needs of the game.
class PiggyBankDelegate : public virtual ALBaseDelegate {
public:
    /// So many coins have gone into the bank, and are to be shown flying in.
    virtual void rewardGot(const std::string& name, int coins) = 0;
};

}  // namespace actlib
