#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyByPosition.h"

namespace ad {

/// Steps down from a position until a unit loads, and tries position 0 last. In the "admob" pool of banners, a run
/// whose first request loads steps up instead, until one fails. No name in the ad file chooses it: combinations do.
class PreloadStrategyReduce : public PreloadStrategyByPosition {
public:
    /// A step below 1 is 1.
    static PreloadStrategyReduce* create(AdShowType showType, std::string poolName, const AdKeys& adKeys, int step,
                                         int startIdx);

    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess(const std::string& adKey) override;
    void onAdPreloadFailed(const std::string& adKey) override;

    // The positions of the run's latest failure and of its latest load; -1 without one.
    int getLastFailedLayer() const { return _lastFailedIdx; }
    int _lastSuccessIdx = -1;

private:
    bool _init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys, int step, int startIdx);
    bool canStepUp() const { return _poolName == "admob" && _showType == AdShowType::Banner; }

    int _step = 1, _startIdx = 0;
    bool _firstRequestLoaded = false, _hasFailed = false;
    int _lastFailedIdx = -1;
};

}  // namespace ad
