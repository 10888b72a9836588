#pragma once

#include "ActivityLib/Rewards/HandOut.h"

namespace actlib {

/// The usual hand-out: equal rewards are added up, and their icons pop into the slots of the page one by one.
///
///     auto* process = CtlRewardProcess::create();
///     process->setDelegate(delegate);
///     process->setCBWhileFinished(done);
///     process->initWith("events/rewards", items, nullptr);
class CtlRewardProcess : public HandOut {
public:
    struct NdReward {
        engine::Node* slot = nullptr;
        Page* icon = nullptr;  ///< Null until it is made.
    };

    /// Callers don't release it.
    static CtlRewardProcess* create() { return new CtlRewardProcess; }

    void initWith(const std::string& scene, std::vector<RewardItem> items, const SetUp& setUp);
    void mergeRewards();
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    /// One icon's flight. It pays nothing.
    void acceptItem(NdReward reward, engine::Node* target, float delay, const RewardItem& item, Arrival onArrive,
                    bool doubled);

private:
    void addNextIcon();

    engine::Node* iconOf(size_t item) override;
    void coinsLeft(size_t item) override { _ndRewards[item].icon->runBehaviacWhitFunName("开始领取"); }
    void send(size_t item, engine::Node* target, float delay) override {
        acceptItem(_ndRewards[item], target, delay, _items[item], nullptr, false);
    }

    std::vector<NdReward> _ndRewards;
    size_t _nextIcon = 0;
};

}  // namespace actlib
