/*
 * Loads the units of one pool one at a time, in the order that its strategy picks. start clears
 * the data of the last run and has the strategy plan; _preloadCurrentAd then requests one unit and
 * waits for its report. takeResult checks that report against the open request before the strategy
 * hears the outcome and the next step begins. Once the strategy has no next unit and no retry
 * pending, _finish closes the run and hands over the adapters loaded in it.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPoolPreloader.h"

#include <utility>

#include "base/Texts.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"

namespace ad {

using engine::Scheduler;

namespace {

constexpr float FinishDelay = 0.1f;

}  // namespace

AdPoolPreloader* AdPoolPreloader::create(AdShowType format, Text poolName, PreloadStrategy* strategy, Text timing) {
    return engine::create<AdPoolPreloader>(&AdPoolPreloader::init, format, poolName, strategy, timing);
}

AdPoolPreloader::AdPoolPreloader() = default;

AdPoolPreloader::~AdPoolPreloader() {
    // The scheduled finish and the retry callback both hold a bare pointer to this object, so
    // neither may remain after it.
    Scheduler::get().unscheduleAll(this);
    if (_strategy) _strategy->_retryCallback = nullptr;
}

bool AdPoolPreloader::init(AdShowType format, Text poolName, PreloadStrategy* strategy, Text timing) {
    if (!strategy) return false;
    _showType = format;
    _poolName = poolName;
    _preloadTiming = timing == "Manual" ? Manual : timing == "ADMOB_SPECIAL_BIND" ? AdmobSpecialBind : Auto;
    _strategy = strategy;
    _strategy->_retryCallback = [this] { _preloadCurrentAd(); };
    return true;
}

// ---- A run

void AdPoolPreloader::start(float price, const Finished& finished, const std::function<void()>& loaded) {
    if (std::exchange(_isPreloading, true)) return;
    _onPreloadFinished = finished;
    _onAdLoaded = loaded;
    _requestResults.clear();
    _loadedAdapters.clear();
    _calculatePreloadArray(price);
}

void AdPoolPreloader::_calculatePreloadArray(float price) {
    _strategy->saveDataBeforeStart();
    const auto plan = [strategy = _strategy.get(), price] { strategy->start(price); };
    // The reference keeps this object alive until the plan is done, and with it the strategy,
    // which plan holds only by a bare pointer.
    const auto begin = [self = engine::RefPtr(this)] { self->_preloadCurrentAd(); };
    if (_strategy->isNeedSubThread()) return Scheduler::get().runAsync("other", plan, begin);
    plan();
    begin();
}

void AdPoolPreloader::_preloadCurrentAd() {
    if (!_strategy->_hasNext) {
        // The run stays open here; the strategy's retry callback enters this method again.
        if (_strategy->_isRetryPending) return;
        const std::string key =
            base::format("on_pool_preload_finished_%lld", (long long)AdCommonUtils::millisecondNow());
        return Scheduler::get().scheduleOnce([this](float) { _finish(); }, this, key, FinishDelay);
    }

    _currentAdKey = _strategy->getCurrentAdKey();
    // Set before the checks below, as fail and onAlreadySuccess may be called right here and
    // takeResult refuses a result that is not owed.
    _isResultOwed = true;
    AdAdapter* adapter = AdAdapterFactory::getInstance()->getOrCreateAdapter(_showType, _currentAdKey, _poolName);
    if (!adapter->isCanLoad())
        fail(adapter, 0);
    else if (adapter->isReady())
        onAlreadySuccess(adapter);
    else
        adapter->preload(this);
}

void AdPoolPreloader::_finish() {
    // Cleared before the callback: AdPreloader asks there whether any pool is still running, and
    // this one must no longer count.
    _isPreloading = false;
    RequestInfo record;
    record.requestResults = _requestResults;
    _strategy->makeRequestEndInfo(record);
    AdFlowLogHandle::share(_showType)->addAdPoolRequestStrategy(_poolName, record);
    // Copies, as the next run may begin in there.
    if (const Finished finished = _onPreloadFinished) finished(engine::Vector<AdAdapter>(_loadedAdapters));
}

// ---- Results

void AdPoolPreloader::onLoadSuccess(AdAdapter* adapter) {
    if (!takeResult(adapter, true)) return;
    logRequest(adapter, adapter->getRequestTime(), true);
    // Only units loaded by this run are collected; one that was ready beforehand goes through
    // onAlreadySuccess, without a log entry.
    _loadedAdapters.push_back(adapter);
    goOnAfterSuccess();
}

void AdPoolPreloader::onAlreadySuccess(AdAdapter* adapter) {
    if (takeResult(adapter, true)) goOnAfterSuccess();
}

void AdPoolPreloader::goOnAfterSuccess() {
    if (_onAdLoaded) _onAdLoaded();
    _strategy->onAdPreloadSuccess(_currentAdKey);
    _preloadCurrentAd();
}

void AdPoolPreloader::fail(const AdAdapter* adapter, int seconds) {
    if (!takeResult(adapter, false)) return;
    logRequest(adapter, seconds, false);
    _strategy->onAdPreloadFailed(_currentAdKey);
    _preloadCurrentAd();
}

// A report counts once, and only for the current unit. After a timeout has been taken, a late
// success of that unit is dropped unless it has been requested again. Two failures and then a
// success leave "001" in the results.
bool AdPoolPreloader::takeResult(const AdAdapter* adapter, bool success) {
    if (!_isResultOwed || adapter->_adKey != _currentAdKey) return false;
    _isResultOwed = false;
    _requestResults += success ? '1' : '0';
    return true;
}

void AdPoolPreloader::logRequest(const AdAdapter* adapter, int seconds, bool success) const {
    AdFlowLogHandle::share(_showType)->addPoolRequestTime(adapter->_platform, adapter->_adKey, seconds, success);
}

}  // namespace ad
