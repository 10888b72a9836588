#pragma once

#include <array>

#include "ActivityLib/Rewards/HandOut.h"

namespace actlib {

/// A hand-out whose page has eight slots of its own, which show the items at once. It merges nothing and is silent.
class CtlRewardProcessV1 : public HandOut {
public:
    /// Any of them may be missing.
    struct NdReward {
        engine::Node *glow = nullptr, *item = nullptr, *number = nullptr;
    };

    /// Callers don't release it.
    static CtlRewardProcessV1* create() { return new CtlRewardProcessV1; }

    void initWith(const std::string& scene, std::vector<RewardItem> items, const SetUp& setUp);
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    /// One item's flight. It pays nothing.
    void acceptItem(NdReward slot, engine::Node* target, float delay, const RewardItem& item, Arrival onArrive,
                    bool doubled);

private:
    engine::Node* iconOf(size_t item) override { return item < _slots.size() ? _slots[item].item : nullptr; }
    void coinsLeft(size_t item) override;
    void send(size_t item, engine::Node* target, float delay) override {
        acceptItem(_slots[item], target, delay, _items[item], nullptr, false);
    }

    std::array<NdReward, 8> _slots;
};

}  // namespace actlib
