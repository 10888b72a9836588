/*
 * Gives the piggy bank its turn on the map, first showing the coins that wait and then running the
 * bank's update if a step is pending.
 */
#include "events/PiggyBankDelegateImpl.h"

#include "ActivityLib/PiggyBank/PiggyBankSystem.h"

bool PiggyBankDelegateImpl::isFull() const {
    return bankSystem && bankSystem->needsPopup();
}

bool PiggyBankDelegateImpl::needDoWhileMapIsReady(bool& nonBlocking) const {
    // Only a full bank blocks the map; coins alone take a turn that doesn't.
    nonBlocking = !isFull();
    return isFull() || _coinsPending > 0;
}

void PiggyBankDelegateImpl::doWhileMapIsReady(std::function<void()> done) {
    if (!bankSystem) return done();
    // The count is reset before the effect starts, so the same coins aren't shown twice.
    bankSystem->showEfxWhileCollectingRes(std::exchange(_coinsPending, 0), [this, done] {
        if (!std::exchange(_stepPending, false)) return done();
        _nonBlocking = false;
        bankSystem->update(done);
    });
}

void PiggyBankDelegateImpl::skip() {
    if (bankSystem) bankSystem->skipCollectingRes();
    _coinsPending = 0;
}

void PiggyBankDelegateImpl::passEnded() {
    // `isFull` also rules out a null `bankSystem`.
    if (isFull()) bankSystem->skipCollectingRes();
}
