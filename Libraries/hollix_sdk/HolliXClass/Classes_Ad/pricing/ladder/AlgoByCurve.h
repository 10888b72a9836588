#pragma once

#include <cstdint>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoBase.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/FloorFeatures.h"

namespace ad {

/// An algorithm that finds, on the worker, the chance of a bid for each floor, and then the ladder that earns most. A
/// plan that fails sends an event and answers the fallback ladder.
class AlgoByCurve : public AlgoBase {
public:
    void init(AdShowType showType, const std::string& poolName) override;
    void setFloorNum(int count) override;

    void preparePlan() override;
    std::vector<int> getPreloadFloors(const Inputs& inputs) final;
    std::vector<float> getFeaturesVector() const override { return _featureVector; }

    /// From the middle, in steps of two, and back by one where that went too far.
    int getStartIndex(int length) override { return length / 2; }
    int getNextIndexWithSuccess(int place, int length) override;
    int getNextIndexWithFailure(int place, int length) override;

protected:
    static constexpr float HighestPrice = 100;
    static constexpr int MostCandidates = 1000;

    /// The game as it was before this plan, which is all that the worker sees of it.
    struct Moment {
        int hoursSinceFirstLaunch = 0, session = 0, userGroup = 0;
        bool allowsTracking = true;
        uint32_t seed = 0;
    };

    explicit AlgoByCurve(const char* errorEvent) : _errorEvent(errorEvent) {}

    /// Fails by throwing.
    virtual std::vector<int> plan(float startPrice, const PoolHistory& history) = 0;
    static void require(bool holds, const char* error);
    void requireFloors() const { require(_floors.size() >= 2, "fewer than two floors"); }
    void _updateFeaturesVector(float logMeanWorth, const PoolHistory& history);

    std::vector<float> _floors;  ///< The price of each position.
    int _xMax = 0;               ///< The highest position that a ladder may have.
    Moment _moment;
    std::vector<float> _featureVector = std::vector<float>(FeatureRow().size());

private:
    void reportError(const std::string& error, double startPrice) const;

    const char* _errorEvent;
};

}  // namespace ad
