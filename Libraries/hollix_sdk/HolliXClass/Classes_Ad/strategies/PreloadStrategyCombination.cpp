/*
 * Plays a planned list of reduce and binary steps as one run, by passing the calls on to a child
 * strategy and taking over that child's _hasNext. start fetches the plan and opens the first step.
 * When the child has nothing more to request, its visited layers are collected, it is dropped and
 * the next step opens; a reduce step that failed without a single load cuts the rest of the plan
 * short. The report at the end also updates the count of failed runs, which start checks before it
 * plans anything.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyCombination.h"

#include "base/Numbers.h"
#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyBinary.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyReduce.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad {
namespace {

// The name under which start looks up a format's plan; a format other than these three gets an
// empty one.
const char* namespaceOf(AdShowType showType) {
    if (showType == AdShowType::Banner) return "combination_strategy_banner";
    if (showType == AdShowType::Interstitial) return "combination_strategy_interstitial";
    return showType == AdShowType::Video ? "combination_strategy_video" : "";
}

}  // namespace

PreloadStrategyCombination* PreloadStrategyCombination::create(AdShowType showType, std::string poolName,
                                                               const AdKeys& adKeys) {
    return engine::create<PreloadStrategyCombination>(&PreloadStrategyCombination::_init, showType, poolName, adKeys);
}

bool PreloadStrategyCombination::_init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys) {
    setPool(showType, poolName);
    _adKeys = adKeys;
    _buildPriceLayer();
    return true;
}

void PreloadStrategyCombination::start(float price) {
    _hasNext = false;
    _report.begin();
    AdRule& rules = *AdRule::getInstance();
    rules.updateGroup();
    // From 3 on this returns before the count can change again, since only the report at a run's
    // end resets it.
    if (_consecutiveFailCount >= _maxConsecutiveFailCount) return;
    const CombinationStrategyConfig* plan = rules.getCombinationStrategyConfig(_showType, namespaceOf(_showType));
    if (!plan || plan->subStrategies.empty()) return;

    _subStrategyConfigs = plan->subStrategies;
    _currentSubStrategyIdx = 0;
    _reduceSuccessLayer = _reduceFailedLayer = -1;
    _involvedLayers.clear();
    _involvedLayerStatus.clear();
    _createAndStartCurrentStrategy();
}

// The recursion with _onCurrentStrategyCompleted is bounded: each round either ends the run or
// raises the step index by one.
void PreloadStrategyCombination::_createAndStartCurrentStrategy() {
    const SubStrategyConfig& step = _subStrategyConfigs[_currentSubStrategyIdx];
    _currentStrategy.reset();
    if (step.subStrategy == "reduce")
        _currentStrategy = _createReduceStrategy(step);
    else if (step.subStrategy == "binary")
        _currentStrategy = _createBinaryStrategy(step);
    else
        return reportMistake("未知的策略类型: " + step.subStrategy);

    if (_currentStrategy) _currentStrategy->start(0);
    _hasNext = _currentStrategy && _currentStrategy->_hasNext;
    // A step with nothing to request hands over at once. Only a first one that finds no room in the pool ends the run.
    if (!_hasNext && (!_currentStrategy || _currentSubStrategyIdx > 0)) _onCurrentStrategyCompleted(true);
}

PreloadStrategyByPosition* PreloadStrategyCombination::_createReduceStrategy(const SubStrategyConfig& step) const {
    const int start = _calculateStartLayer(step.startLayer, step.layerAdjustment);
    return PreloadStrategyReduce::create(_showType, _poolName, _adKeys, step.stepReduce, start);
}

PreloadStrategyByPosition* PreloadStrategyCombination::_createBinaryStrategy(const SubStrategyConfig& step) const {
    const int bottom = _calculateLayerValue(step.bottom, 0), top = _calculateLayerValue(step.top, lastPosition());
    // An interval of a single layer counts as empty too: 3 to 3 gives null, and the run goes on to
    // the next step.
    if (bottom >= top) return nullptr;
    // The search leaves out its ends, which no step before the first has tried.
    const int margin = _currentSubStrategyIdx == 0 ? 1 : 0;
    // For layers 2 to 6, a first step passes 1 and 7, so that 2 and 6 can be tried themselves. A
    // later step passes 2 and 6 and searches 3 to 5.
    return PreloadStrategyBinary::create(_showType, _poolName, _adKeys, bottom - margin, base::addClamped(top, margin));
}

std::string PreloadStrategyCombination::getCurrentAdKey() {
    if (_currentStrategy) return _currentStrategy->getCurrentAdKey();
    reportMistake("PreloadStrategyCombination::getCurrentAdKey _currentStrategy is null");
    return "";
}

void PreloadStrategyCombination::onAdPreloadSuccess(const std::string& adKey) {
    // The child is gone once a run has come to its end, so a late answer is ignored.
    if (!_currentStrategy) return;
    _currentStrategy->onAdPreloadSuccess(adKey);
    takeResult(true);
}

void PreloadStrategyCombination::onAdPreloadFailed(const std::string& adKey) {
    if (!_currentStrategy) return;
    _currentStrategy->onAdPreloadFailed(adKey);
    takeResult(false);
}

void PreloadStrategyCombination::takeResult(bool success) {
    _hasNext = _currentStrategy->_hasNext;
    // This may open the next step, which sets _hasNext anew, so the value is final only after the
    // call.
    if (!_hasNext) _onCurrentStrategyCompleted(success);
}

void PreloadStrategyCombination::_onCurrentStrategyCompleted(bool success) {
    // This and the reading of the reduce layers must come before the reset below, which lets go of
    // the child they read from.
    _collectCurrentStrategyData();
    bool isHopeless = false;
    if (const auto* reduce = dynamic_cast<PreloadStrategyReduce*>(_currentStrategy.get())) {
        _reduceSuccessLayer = reduce->_lastSuccessIdx;
        _reduceFailedLayer = reduce->getLastFailedLayer();
        // A step skipped for want of requests arrives here as a success, so only a failed answer
        // without any load stops the plan.
        isHopeless = !success && _reduceSuccessLayer == -1;
    }
    _currentStrategy.reset();
    if (isHopeless || ++_currentSubStrategyIdx == _subStrategyConfigs.size())
        _sendAdRequestAnalyticsEvent(success);
    else
        _createAndStartCurrentStrategy();
}

void PreloadStrategyCombination::_collectCurrentStrategyData() {
    if (!_currentStrategy) return;
    std::ranges::copy(_currentStrategy->_accessedPositions, std::back_inserter(_involvedLayers));
    std::ranges::copy(_currentStrategy->_accessStatuses, std::back_inserter(_involvedLayerStatus));
}

void PreloadStrategyCombination::_sendAdRequestAnalyticsEvent(bool success) {
    const bool hasLoaded = std::ranges::count(_involvedLayerStatus, 1) > 0;
    _consecutiveFailCount = hasLoaded ? 0 : _consecutiveFailCount + 1;
    // The result needs both conditions. With statuses 0, 1, 0 and a failed last answer it reads
    // failed, although the count above went back to 0; a last step that was skipped as a success
    // reads failed if nothing loaded.
    const RunReport::Fields fields = {
        {"strategy_type", "combination"},
        {"final_request_result", RunReport::describe(success && hasLoaded)},
        {"involved_layers", joinNumbers(_involvedLayers)},
        {"involved_layer_status", joinNumbers(_involvedLayerStatus)},
        {"today_top_three_max_ecpm", std::to_string(player::shows().getMaxPriceOfTodayBeginAdShow(_showType, 3))},
        {"history_top_max_ecpm", std::to_string(player::shows().getMaxPriceOfBeginAdShow(_showType, 3))},
    };
    _report.send("Ad_Request_Analytics_Combination", _showType, _poolName, fields);
}

}  // namespace ad
