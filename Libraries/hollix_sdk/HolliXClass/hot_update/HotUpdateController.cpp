// The controller's life, its triggers, and the storing of its state.

#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/hot_update/ClientInfo.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/Transfer.h"
#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace HXHotUpdate {

namespace {

constexpr int64_t SecondsBetweenRuns = 1200;
constexpr double SecondsBetweenStores = 0.1;
constexpr double PatienceAtTheEnd = 0.2;

/// Null before it is made, and when it is idle.
HotUpdateController* active = nullptr;

std::string trustedHost() {
    std::string host = HollixAppConfig::getInstance()->getHotUpdateHost();
    if (host.ends_with('/')) host.pop_back();
    if (host.empty() || isTrustedHost(host)) return host;
    base::log::warning(Tag, "The host is ignored: it must be \"https://\", a name and perhaps a port.");
    return "";
}

}  // namespace

HotUpdateController* HotUpdateController::getInstance() {
    static HotUpdateController* const instance = new HotUpdateController;
    return instance;
}

HotUpdateController::HotUpdateController()
    : _host(trustedHost()), _local(new LocalState), _storedProgress(new DownloadState), _progress(new DownloadState) {
    if (_host.empty()) return;
    active = this;
    _root = engine::Files::get().getInsyncPath() + "hx_hot_update";
    makeFolder(_root);
    _restoreState();
    _local->set_loadedmark(1);
    _organizeLocalPatch();  // before anything is read from those folders; the run tries again what fails here
    // Sets that the last run brought too late are in force now, and the rest of that run only says so.
    if (_applyLocalPatchSync()) _queueTask([this] { _execHotUpdate(HotUpdateTiming::OnStart); });
    _addHotUpdateTask(HotUpdateTiming::OnStart);
    engine::Scheduler::get().runOnMainThread([this] {
        _isBeforeFirstFrame = false;
        for (auto& task : std::exchange(_earlyTasks, {})) _taskWorker.submitTask(std::move(task));
    });
}

HotUpdateController::~HotUpdateController() = default;

void HotUpdateController::stop() {
    if (!active) return;
    closing::begin();
    active->_taskWorker.cancelPendingTasks(PatienceAtTheEnd);
    active->_storeWorker.cancelPendingTasks();
    std::exchange(active, nullptr)->_writeStateFiles();
}

// ---- Triggers

void HotUpdateController::onResume() {
    const auto last = int64_t(getCurrentLocalState().lastlocalrequesttime());
    if (int64_t(base::clock::wallSeconds()) - last >= SecondsBetweenRuns) startHotUpdate();
}

bool HotUpdateController::startHotUpdate(const json::Object& extraFields) {
    if (_host.empty() || _isBusy()) return false;
    _addHotUpdateTask(HotUpdateTiming::Normal, extraFields);
    return true;
}

void HotUpdateController::forceUpdate() {
    if (!_host.empty()) _addHotUpdateTask(HotUpdateTiming::Normal);
}

bool HotUpdateController::_isBusy() const {
    return !_earlyTasks.empty() || _taskWorker.isBusy();
}

void HotUpdateController::_addHotUpdateTask(HotUpdateTiming timing, const json::Object& extraFields) {
    _queueTask([this, timing, extraFields, facts = getHotUpdateDefaultClientInfo(getCurrentLocalState())] {
        // A run before this one may have installed more.
        const json::Value defaults = mergeJson(facts, describeInstalled(getCurrentLocalState()));
        _setToStartState(mergeJson(defaults.asObject(), extraFields).toText(json::Spacing::Blanks));
        _execHotUpdate(timing);
    });
}

void HotUpdateController::_queueTask(std::function<void()> task) {
    if (_isBeforeFirstFrame)
        _earlyTasks.push_back(std::move(task));
    else
        _taskWorker.submitTask(std::move(task));
}

// ---- Storing

void HotUpdateController::_restoreState() {
    if (_isBusy()) return;
    if (isFile(_root + ProgressFile)) deserializeHotUpdateState(*_progress, _root + ProgressFile);
    if (isFile(_root + LocalStateFile)) deserializeHotUpdateState(*_local, _root + LocalStateFile);
    moveBelowRoot(*_progress, _root);
    moveBelowRoot(*_local, _root);
}

void HotUpdateController::_storeState() {
    if (closing::hasBegun()) return;
    DownloadState copy = *_progress;
    {
        const std::lock_guard guard(_stateLock);
        _storedProgress->Swap(&copy);
    }
    _writeStateFiles();
    _lastStoreTime = base::clock::monotonicSeconds();
}

void HotUpdateController::_asyncStoreState() {
    _storeWorker.submitTask([this] { _writeStateFiles(); });
}

void HotUpdateController::_writeStateFiles() {
    const std::lock_guard turn(_filesLock);
    std::unique_lock guard(_stateLock);
    const DownloadState progress = *_storedProgress;
    const LocalState local = *_local;
    guard.unlock();
    serializeHotUpdateState(progress, _root + ProgressFile);
    serializeHotUpdateState(local, _root + LocalStateFile);
}

void HotUpdateController::_onStateChanged() {
    _storeState();
    _notifyObserversOnChange();
}

void HotUpdateController::_onEntryChanged() {
    if (base::clock::monotonicSeconds() - _lastStoreTime >= SecondsBetweenStores) _storeState();
    _notifyObserversOnChange();
}

// ---- Observers. Once the application closes they may be gone.

void HotUpdateController::_notifyObserversOnChange() {
    if (!closing::hasBegun()) changeObservers(*_progress);
}

void HotUpdateController::_notifyObserversOnHotUpdateStart() {
    if (!closing::hasBegun()) hotUpdateStartObservers();
}

void HotUpdateController::_notifyObserversOnHotUpdateEnd() {
    DownloadSummary summary{.success = _progress->stage() == HotUpdateComplete,
                            .downloadedBytes = int32_t(_progress->downloadedbytes()),
                            .downloadedCount = _progress->downloadedcount()};
    for (const PatchUpdateInfo& patch : _progress->patches()) {
        for (const AssetCommitState& entry : patch.commitlist()) {
            const std::string& path = entry.assetrelativepath();
            summary.changedFiles.push_back(path.substr(path.starts_with('/') ? 1 : 0));
        }
    }
    if (!closing::hasBegun()) hotUpdateEndObservers(summary);
}

void HotUpdateController::_notifyObserversOnAskUpgradeTrigger(const AskForUpdateConfig& prompt) {
    if (!closing::hasBegun()) askUpgradeTriggerObservers(prompt);
}

}  // namespace HXHotUpdate
