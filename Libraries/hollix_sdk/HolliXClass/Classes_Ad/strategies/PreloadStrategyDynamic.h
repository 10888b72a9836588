#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoBase.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"

namespace ad {

/// "Dynamic": for each run an algorithm plans a short ladder of positions, from how this pool has fared over all
/// launches. The run tries three of its places at most.
class PreloadStrategyDynamic : public PreloadStrategy {
public:
    /// The list must outlive the strategy.
    static PreloadStrategyDynamic* create(AdShowType showType, std::string poolName, const AdKeys& adKeys);

    void saveDataBeforeStart() override;
    bool isNeedSubThread() override { return _algorithm->_needSubThread; }
    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess(const std::string& adKey) override;
    void onAdPreloadFailed(const std::string& adKey) override;
    void makeRequestEndInfo(RequestInfo& info) override;
    void reloadModel() override { _algorithm->reloadModel(); }

private:
    bool _init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys);
    AlgoBase* createAlgorithm() const;
    std::vector<int> fitToPool(std::vector<int> ladder) const;
    void moveTo(int place);
    void advance(int (AlgoBase::*next)(int place, int length));

    std::string getStoredKey(const char* name) const;
    int _getUserDefaultInt(const char* name, int missing) const;
    void _setUserDefaultInt(const char* name, int value) const;
    void countUp(const char* name, int& count) const;
    void raiseToCurrent(const char* name, int& highest) const;

    const AdKeys* _adKeys = nullptr;
    base::RefPtr<AlgoBase> _algorithm;
    int _runCount = 0;

    // Stored.
    int _preloadCount = 0, _preloadSuccessCount = 0, _preloadFailCount = 0, _maxPreloadSuccessIdx = 0;
    int _lastMaxFilledIdx = -1, _lastMinUnfilledIdx = -1;

    // Of this run.
    float _startPrice = 0;
    std::vector<int> _preloadFloors, _requestedIndices;
    int _floorPosition = 0;  ///< The place on the ladder.
    int _currentIdx = -1;    ///< The position in the pool that stands there.
    int _attemptCount = 0;
};

}  // namespace ad
