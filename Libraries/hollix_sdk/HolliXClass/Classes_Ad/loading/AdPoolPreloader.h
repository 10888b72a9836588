#pragma once

#include <functional>
#include <string>

#include "engine/values/Containers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

namespace ad {

class PreloadStrategy;

/// Runs through one pool: asks the strategy for a unit, loads it, tells the strategy how that went, and so on. Each
/// request takes one result; whatever else its unit reports changes only the unit.
class AdPoolPreloader : public AdPreloadListener, public engine::Ref {
    using Text = const std::string&;

public:
    /// Which cycles start the pool: all, none, or those with the special bind.
    enum Timing : int { Auto, Manual, AdmobSpecialBind };
    using Finished = std::function<void(const engine::Vector<AdAdapter>& loaded)>;

    /// Null without a strategy.
    static AdPoolPreloader* create(AdShowType format, Text poolName, PreloadStrategy* strategy, Text timing);
    AdPoolPreloader();
    ~AdPoolPreloader() override;
    bool init(AdShowType format, Text poolName, PreloadStrategy* strategy, Text timing);

    /// Ignored during a run. `price` is the best that the format has already; `finished` comes 0.1 s after the last
    /// result, and `loaded` after each success.
    void start(float price, const Finished& finished, const std::function<void()>& loaded);
    bool isPreloading() const { return _isPreloading; }
    Timing getPreloadTiming() const { return _preloadTiming; }
    PreloadStrategy* getStrategy() const { return _strategy.get(); }

    void onLoadSuccess(AdAdapter* adapter) override;
    void onLoadFail(AdAdapter* adapter) override { fail(adapter, adapter->getRequestTime()); }
    void onLoadTimeout(AdAdapter* adapter) override { onLoadFail(adapter); }
    void onAlreadySuccess(AdAdapter* adapter);

private:
    void _calculatePreloadArray(float price);
    void _preloadCurrentAd();
    void _finish();
    bool takeResult(const AdAdapter* adapter, bool success);
    void logRequest(const AdAdapter* adapter, int seconds, bool success) const;
    void goOnAfterSuccess();
    void fail(const AdAdapter* adapter, int seconds);

    bool _isPreloading = false;
    bool _isResultOwed = false;
    Timing _preloadTiming = Auto;
    AdShowType _showType = AdShowType::Unknown;
    std::string _poolName, _currentAdKey, _requestResults;
    engine::RefPtr<PreloadStrategy> _strategy;
    engine::Vector<AdAdapter> _loadedAdapters;
    Finished _onPreloadFinished;
    std::function<void()> _onAdLoaded;
};

}  // namespace ad
