// Script actions that play sounds and show ads.
#include "drovik/script/actions/ActionStep.h"
#include "drovik/script/waiters/AdWaiters.h"

namespace vorn {

void VornBehaviacTree::playWiseSound(Text block, Text bank, Text event) {
    Step step(*this, block);
    const auto [bankName, eventName] = getLocalTreeStrings(bank, event);
    step.scene().playWiseSound(bankName, eventName, step.error);
}

/// A waiter that is replaced cancels what is showing, so it must be gone before the next ad shows: none is left to the
/// pool.
void VornBehaviacTree::showInterstitialAds(Text block, Text placement) {
    Step step(*this, block);
    await(engine::make<drovik::InterstitialAdWaiter>(&step.scene(), this, placement).get(), step.error);
}

void VornBehaviacTree::showRewardVideoAds(Text block, Text placement) {
    Step step(*this, block);
    await(engine::make<drovik::RewardedAdWaiter>(&step.scene(), this, placement).get(), step.error);
}

/// Unlike other polls it doesn't ask to be woken: the tree sees the end of a video at its next tick.
VornBehaviacTree::Status VornBehaviacTree::getRewardVideoAdsState(Text) {
    const engine::RefPtr<drovik::WaitableStateBase> waiter = _waitableState;
    const bool wakes = _resumeOnWaiterEnd;
    const Status state = getWaitableState();
    _resumeOnWaiterEnd = wakes;
    if (state == Status::Success) {
        const auto* video = dynamic_cast<drovik::RewardedAdWaiter*>(waiter.get());
        videoIsSuccess = video && video->wasWatched();
    }
    return state;
}

bool VornBehaviacTree::rewardVideoIsLoad(Text placement) {
    return Step(*this).scene().rewardVideoIsLoad(placement);
}

}  // namespace vorn
