#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Results.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyByPosition.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/RunReport.h"

namespace ad {

/// "Combination": runs the reduce and binary steps that the rules plan, one after another in one run. After three runs
/// in a row in which nothing loaded, it requests nothing until the next launch. Its "layers" are positions, from 0.
class PreloadStrategyCombination : public PreloadStrategy {
public:
    static PreloadStrategyCombination* create(AdShowType showType, std::string poolName, const AdKeys& adKeys);

    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess(const std::string& adKey) override;
    void onAdPreloadFailed(const std::string& adKey) override;

private:
    static constexpr int _maxConsecutiveFailCount = 3;

    // PreloadStrategyCombination.cpp
    bool _init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys);
    void _createAndStartCurrentStrategy();
    PreloadStrategyByPosition* _createReduceStrategy(const SubStrategyConfig& step) const;
    /// Null for an empty interval.
    PreloadStrategyByPosition* _createBinaryStrategy(const SubStrategyConfig& step) const;
    void takeResult(bool success);
    void _onCurrentStrategyCompleted(bool success);
    void _collectCurrentStrategyData();
    void _sendAdRequestAnalyticsEvent(bool success);

    // CombinationLayers.cpp
    void _buildPriceLayer();
    int _findLayerByEcpm(float price) const;
    int _calculateStartLayer(const std::string& name, const LayerAdjustment& adjustment) const;
    static int _applyLayerAdjustment(int layer, const LayerAdjustment& adjustment);
    int _calculateLayerValue(const std::string& text, int whenEmpty) const;
    int lastPosition() const { return int(_adKeys.size()) - 1; }

    AdKeys _adKeys;
    std::vector<float> _priceLayers;  ///< Each unit's worth when the pool was made.
    int _consecutiveFailCount = 0;

    // Of this run.
    std::vector<SubStrategyConfig> _subStrategyConfigs;
    size_t _currentSubStrategyIdx = 0;
    base::RefPtr<PreloadStrategyByPosition> _currentStrategy;
    int _reduceSuccessLayer = -1, _reduceFailedLayer = -1;
    std::vector<int> _involvedLayers, _involvedLayerStatus;
    RunReport _report;
};

}  // namespace ad
