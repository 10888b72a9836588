// What upload and download share: their start, their watchdog, and how they are told of.

#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/progress_sync/BaseDataSaver.h"
#include "hollix_sdk/HolliXClass/progress_sync/Common.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using engine::Scheduler;

namespace HollixSDK {

namespace {

constexpr char WatchdogJob[] = "ProgressSyncWatchdog";
constexpr float Patience = 30;

}  // namespace

ProgressSyncManager* ProgressSyncManager::getInstance() {
    static auto* only = new ProgressSyncManager;
    return only;
}

void ProgressSyncManager::setEnable(bool enable) {
    _enabled = enable;
    _lastSyncTime = deviceSpace().getInt64ForKey(SyncTimeKey);
    BaseDataSaver::getInstance();
    if (getWaitCommitMode() == int(SyncDownloadCommitType::Wait)) _handleDownloadCommit();
}

void ProgressSyncManager::registerProgressSyncDelegate(Text key, std::unique_ptr<ProgressSyncDelegate>&& delegate) {
    if (!delegate) return HXASSERT(false, "【进度同步】Delegate不能为空");
    if (_delegates.contains(key)) return HXASSERT(false, "【进度同步】不能注册相同Key的Delegate");
    _delegates[key] = std::move(delegate);
}

bool ProgressSyncManager::_becomeBusy() {
    return _enabled && HollixTool::isMemorySafe() && !_busy.exchange(true);
}

void ProgressSyncManager::_updateLastSyncTime(int64_t time) {
    if (time == 0) return;
    deviceSpace().setInt64ForKey(SyncTimeKey, time);
    _lastSyncTime = time;
}

// ---- The watchdog

/// The job keeps the flag alive, and then what `_claim` posts: until the frame that delivers the outcome. Whoever waits
/// for the host holds it weakly.
ProgressSyncManager::Outcome ProgressSyncManager::_startWatchdog(std::function<void()> timeOut) {
    const auto outcome = std::make_shared<std::atomic<bool>>(false);
    const auto bark = [outcome, timeOut = std::move(timeOut)](float) {
        if (_claim(outcome)) timeOut();
    };
    Scheduler::get().runOnMainThread([=] {
        if (!*outcome) Scheduler::get().scheduleOnce(bark, outcome.get(), WatchdogJob, Patience);
    });
    return outcome;
}

bool ProgressSyncManager::_claim(const Outcome& outcome) {
    if (!outcome || outcome->exchange(true)) return false;
    Scheduler::get().runOnMainThread([outcome] { Scheduler::get().unschedule(outcome.get(), WatchdogJob); });
    return true;
}

// ---- Delegates

/// One of them may remove itself or others.
void ProgressSyncManager::_tell(const std::function<void(ProgressSyncDelegate&)>& news) {
    for (const auto& [key, delegate] : std::map(_delegates))
        if (_delegates.contains(key)) news(*delegate);
}

void ProgressSyncManager::_post(std::function<void(ProgressSyncDelegate&)> news) {
    Scheduler::get().runOnMainThread([this, news = std::move(news)] { _tell(news); });
}

}  // namespace HollixSDK
