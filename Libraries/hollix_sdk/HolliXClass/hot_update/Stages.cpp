// A run, from stage to stage, and what is reported of it.

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Utf8.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/hot_update/Commit.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace HXHotUpdate {

namespace {

constexpr int MostSteps = 16;

bool isStopStage(HotUpdateStage stage) {
    return stage == Waiting || stage == HotUpdateComplete || stage == Error;
}

void reset(DownloadState& progress, HotUpdateStage stage) {
    progress.set_stage(stage);
    progress.clear_downloadedcount();
    progress.clear_downloadedbytes();
    progress.clear_spare3();
    progress.clear_spare6();
    progress.clear_lasterrormsg();
    progress.clear_patches();
    progress.clear_kvinfos();
}

}  // namespace

void HotUpdateController::_execHotUpdate(HotUpdateTiming timing) {
    _notifyObserversOnHotUpdateStart();
    _hasFailedCommit = false;
    for (int steps = 0; steps < MostSteps && !closing::hasBegun(); ++steps) {
        _step(timing);
        // What could be committed is in force by now.
        if (_hasFailedCommit && _progress->stage() == HotUpdateComplete) _progress->set_stage(Error);
        _onStateChanged();
        if (isStopStage(_progress->stage())) break;
    }
    if (_progress->stage() == Error) _sendHotUpdateFailedEvent(_progress->lasterrormsg());
    _notifyObserversOnHotUpdateEnd();
}

void HotUpdateController::_step(HotUpdateTiming timing) {
    const auto complete = [&] {
        _progress->set_stage(HotUpdateComplete);
        _sendHotUpdateCompleteEvent();
    };
    const struct {
        HotUpdateStage before, during;
        std::function<void()> step;
    } steps[] = {
        {Start, Syncing, [&] { _syncHotUpdatePatchs(); }},
        {SyncComplete, FetchingList, [&] { _fetchHotUpdateInstructions(timing); }},
        {FetchListComplete, DownloadingResources, [&] { _downloadResources(); }},
        {DownloadResourcesComplete, Commiting, [&] { _commitResources(); }},
        {CommitComplete, ApplingLocalPatch, [&] { _applyLocalPatch(); }},
        {ApplyLocalPatchComplete, ApplyLocalPatchComplete, complete},
    };
    for (const auto& row : steps)
        if (_progress->stage() == row.before || _progress->stage() == row.during) return row.step();
}

void HotUpdateController::_commitResources() {
    Commit commit({.root = _root,
                   .progress = *_progress,
                   .installed = *_local,
                   .lock = _stateLock,
                   .stateChanged = [this] { _onStateChanged(); },
                   .entryChanged = [this] { _onEntryChanged(); }});
    const std::string failure = commit.run();
    _hasFailedCommit = !failure.empty();
    if (_hasFailedCommit) _setErrorState(failure);
    _progress->set_stage(CommitComplete);
}

void HotUpdateController::_setErrorState(const std::string& text) {
    _progress->set_stage(Error);
    _progress->set_lasterrormsg(base::mendUtf8(text));
}

void HotUpdateController::_setToStartState(const std::string& request) {
    reset(*_progress, Start);
    _progress->set_requestbody(request);
    {
        const std::lock_guard guard(_stateLock);
        _local->set_lastlocalrequesttime(uint64_t(base::clock::wallSeconds()));
    }
    _onStateChanged();
}

void HotUpdateController::_setToWaitingState() {
    reset(*_progress, Waiting);
    _onStateChanged();
}

void HotUpdateController::_sendHotUpdateCompleteEvent() {
    _sendEvent("HotUpdateComplete", {});
}

void HotUpdateController::_sendHotUpdateFailedEvent(const std::string& text) {
    if (!closing::hasBegun()) base::log::error(Tag, "The run has failed: %s", text.c_str());
    _sendEvent("HotUpdateFail", {{"error_msg", text}});
}

void HotUpdateController::_sendEvent(const std::string& name, std::map<std::string, std::string> properties) {
    if (closing::hasBegun()) return;
    engine::Scheduler::get().runOnMainThread([this, name, properties]() mutable {
        properties["hotupdate_patch_info"] = getCurrentHotUpdatePatchInfo();
        properties["hotupdate_kv_info"] = getCurrentHotUpdateKVInfo();
        properties["crash_count"] = std::to_string(HollixFile::getCrashTimes());
        vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(name, properties);
    });
}

}  // namespace HXHotUpdate
