#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

struct RequestInfo;

/// Decides which of a pool's units is requested next, and when the run is over. Each kind's `create` answers it
/// autoreleased. Positions in the pool's list count from 0, and no strategy sorts it.
class PreloadStrategy : public base::Ref {
public:
    using AdKeys = std::vector<std::string>;

    ~PreloadStrategy() override;

    // ---- One run, in this order. Runs don't overlap.

    /// On the main thread, right before every `start`.
    virtual void saveDataBeforeStart() {}
    /// Whether `start` belongs on the scheduler's queue "other". Until it has returned there, nothing else is called.
    virtual bool isNeedSubThread() { return false; }
    /// The price is that of the best ad of this format that is loaded already.
    virtual void start(float price) = 0;
    /// Only while `_hasNext`, and once for each request.
    virtual std::string getCurrentAdKey() = 0;
    virtual void onAdPreloadSuccess(const std::string& adKey) = 0;
    virtual void onAdPreloadFailed(const std::string& adKey) = 0;
    virtual void makeRequestEndInfo(RequestInfo& info) {}

    /// The files of a newer model are there. At any time.
    virtual void reloadModel() {}

    bool _hasNext = false;
    /// The run stays open without a next key, until `_retryCallback` asks for a request.
    bool _isRetryPending = false;
    std::function<void()> _retryCallback;

protected:
    void setPool(AdShowType showType, const std::string& poolName);
    /// What this pool's mistakes are logged under.
    std::string getPlace() const;
    void reportMistake(const std::string& message) const;

    /// 2 s after the first failure, then twice as long each time, up to 64 s.
    static float _calculateRetryInterval(int retryCount);
    void _startRetry(float delay);
    void _executeRetry();
    void _cancelRetryTimer();
    void _resetRetryState();

    AdShowType _showType = AdShowType::Unknown;
    std::string _poolName;
    bool _retryEnabled = false;
    int _retryCount = 0;
    std::string _retryTimerKey;
};

}  // namespace ad
