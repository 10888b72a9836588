#pragma once

#include <new>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

/// Plans the ladder of a "Dynamic" pool's run: a few rising positions of the pool. A place counts on that ladder.
class AlgoBase : public base::Ref {
public:
    /// The price of the best loaded ad, then the six numbers of a `PoolHistory`.
    using Inputs = std::vector<double>;

    /// It never fails; what is missing shows in each plan.
    virtual void init(AdShowType showType, const std::string& poolName) = 0;
    /// How many units the pool has.
    virtual void setFloorNum(int count) {}

    /// On the main thread before each plan: copies what that needs of the game.
    virtual void preparePlan() {}
    /// With `_needSubThread`, on the scheduler's queue "other".
    virtual std::vector<int> getPreloadFloors(const Inputs& inputs) { return {}; }
    /// What the last plan went by.
    virtual std::vector<float> getFeaturesVector() const { return {}; }

    /// -1 ends the run.
    virtual int getStartIndex(int length) = 0;
    virtual int getNextIndexWithSuccess(int place, int length) = 0;
    virtual int getNextIndexWithFailure(int place, int length) = 0;

    virtual void reloadModel() {}

    bool _needSubThread = false;
    int _runType = 1;

protected:
    /// Autoreleased; null without memory.
    template <class Algorithm>
    static Algorithm* createAs() {
        auto* algorithm = new (std::nothrow) Algorithm;
        if (algorithm) algorithm->autorelease();
        return algorithm;
    }

    /// What is tried when no plan can be made.
    static std::vector<int> getFallbackLadder() { return {4, 6, 8, 10, 15, 21, 27}; }
    /// Moves rungs apart until they rise, and stay within `max`. A range that is too narrow becomes the ladder.
    static void _genValidResult(std::vector<int>& ladder, int min, int max);

    std::string _country;
    AdShowType _showType = AdShowType::Unknown;
    std::string _poolName;
};

/// For the pool of house ads: its first unit, once.
class StrategyAlgorithmHollix : public AlgoBase {
public:
    static StrategyAlgorithmHollix* create() { return createAs<StrategyAlgorithmHollix>(); }

    void init(AdShowType showType, const std::string& poolName) override;
    std::vector<int> getPreloadFloors(const Inputs& inputs) override { return {0}; }
    int getStartIndex(int length) override { return 0; }
    int getNextIndexWithSuccess(int place, int length) override { return -1; }
    int getNextIndexWithFailure(int place, int length) override { return -1; }
};

}  // namespace ad
