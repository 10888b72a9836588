#pragma once

#include "drovik/script/waiters/Waiters.h"

namespace drovik {

/// Waits until an ad is over. Where nobody can show one, it is over at once.
class AdWaiter : public WaitableStateBase {
public:
    AdWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, std::string placement)
        : WaitableStateBase(manager, fatherTree), _placement(std::move(placement)) {}
    /// Forgets an ad that still shows.
    ~AdWaiter() override;
    void run(QuiverErrorInfo& error) override;

protected:
    virtual void show(const std::string& placement) = 0;
    void onClosed();

private:
    std::string _placement;
    bool _showing = false;
};

class InterstitialAdWaiter : public AdWaiter {
public:
    static InterstitialAdWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                                        const std::string& placement) {
        return createWaiter<InterstitialAdWaiter>(manager, fatherTree, placement);
    }
    using AdWaiter::AdWaiter;

protected:
    void show(const std::string& placement) override;
};

class RewardedAdWaiter : public AdWaiter {
public:
    static RewardedAdWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                                    const std::string& placement) {
        return createWaiter<RewardedAdWaiter>(manager, fatherTree, placement);
    }
    using AdWaiter::AdWaiter;
    /// To its reward.
    bool wasWatched() const { return _watched; }

protected:
    void show(const std::string& placement) override;

private:
    bool _watched = false;
};

}  // namespace drovik
