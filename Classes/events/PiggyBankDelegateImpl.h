#pragma once

#include "ActivityLib/PiggyBank/PiggyBankDelegate.h"
#include "events/EventDelegates.h"

namespace actlib {
class PiggyBankSystem;
}

/// The piggy bank's delegate. Its one step lets the last level's coins fly in, and then shows a bank that is full.
class PiggyBankDelegateImpl : public EventDelegate<PiggyBankDelegateImpl, actlib::PiggyBankDelegate> {
public:
    actlib::PiggyBankSystem* bankSystem = nullptr;

    void rewardGot(const std::string&, int coins) override { _coinsPending = coins; }

    bool needDoWhileMapIsReady(bool& nonBlocking) const override;
    void doWhileMapIsReady(std::function<void()> done) override;
    void skip() override;
    /// Coins that fly are skipped before a full bank's page too; the page stays owed.
    void passEnded() override;
    int getPriority() override { return isFull() ? 1000 : QuietPriority; }
    bool isOtherExcluded() override { return isFull(); }

private:
    bool isFull() const;

    int _coinsPending = 0;
};
