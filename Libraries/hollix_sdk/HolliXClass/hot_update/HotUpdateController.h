#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "base/CallbackList.h"
#include "hollix_sdk/HolliXClass/hot_update/AsyncWorker.h"
#include "json/Value.h"

namespace HXHotUpdate {

// The messages of HotUpdateState.proto. Who looks into them includes StateFiles.h.
class AssetDownloadState;
class DownloadState;
class LocalState;
class PatchUpdateInfo;

/// The occasion of a run. Its name ends the request's path.
enum class HotUpdateTiming { Normal, OnStart };
extern const std::map<HotUpdateTiming, std::string> kHotUpdateTimingMap;

/// The server's request that the player fetch a newer game.
struct AskForUpdateConfig {
    bool isForce = false;
    std::string url;  ///< A package or a web address; empty for this game's own package.
    std::string title;
    std::string msg;
};

/// How a run has ended.
struct DownloadSummary {
    bool success = false;
    int32_t downloadedBytes = 0;
    int32_t downloadedCount = 0;
    std::vector<std::string> changedFiles;  ///< Added or deleted, by the names that the game asks for.
};

/// Keeps the game's files and stored settings up to date with the service. The first `getInstance` puts the installed
/// patches in force and queues a run, which begins with the next frame. Without a host it does nothing, ever.
class HotUpdateController {
public:
    static HotUpdateController* getInstance();
    /// At the application's end: breaks the run off and stores the state. Waits for no server.
    static void stop();

    // ---- Starting a run, on the main thread (HotUpdateController.cpp)

    /// Unless one is under way, or the last began less than 20 minutes ago.
    void onResume();
    /// False while one is under way. The fields go into the request.
    bool startHotUpdate(const json::Object& extraFields = {});
    /// After the one that is under way.
    void forceUpdate();

    // ---- Observers are called on the run's thread. What they post to the main thread finds the new files in force.

    base::CallbackList<DownloadState> changeObservers;
    base::CallbackList<DownloadSummary> hotUpdateEndObservers;
    base::CallbackList<> hotUpdateStartObservers;
    base::CallbackList<AskForUpdateConfig> askUpgradeTriggerObservers;

    // ---- What is installed (Queries.cpp). From any thread, and at once.

    LocalState getCurrentLocalState() const;
    /// As "base:3_ui:0".
    std::string getCurrentHotUpdatePatchInfo() const;
    /// As "a1_b2".
    std::string getCurrentHotUpdateKVInfo() const;
    json::Value getCurrentLocalStateDebugInfo() const;

    // ---- Putting a state in force, on the main thread (Apply.cpp)

    void applyLocalPatch(const LocalState& state);
    void updateSearchPaths(const LocalState& state);
    /// Writes the sets that aren't applied yet, and marks none.
    void applyKVInfos(const LocalState& state);

private:
    HotUpdateController();
    ~HotUpdateController();

    // ---- Storing and telling (HotUpdateController.cpp)

    void _addHotUpdateTask(HotUpdateTiming timing, const json::Object& extraFields = {});
    void _queueTask(std::function<void()> task);
    bool _isBusy() const;
    void _restoreState();
    void _storeState();
    void _asyncStoreState();
    void _writeStateFiles();
    void _onStateChanged();
    void _onEntryChanged();
    void _notifyObserversOnChange();
    void _notifyObserversOnHotUpdateStart();
    void _notifyObserversOnHotUpdateEnd();
    void _notifyObserversOnAskUpgradeTrigger(const AskForUpdateConfig& prompt);

    // ---- A run, from stage to stage (Stages.cpp)

    void _execHotUpdate(HotUpdateTiming timing);
    void _step(HotUpdateTiming timing);
    void _commitResources();
    void _setErrorState(const std::string& text);
    void _setToStartState(const std::string& request);
    void _setToWaitingState();
    void _sendHotUpdateCompleteEvent();
    void _sendHotUpdateFailedEvent(const std::string& text);
    void _sendEvent(const std::string& name, std::map<std::string, std::string> properties);

    // ---- One folder for each patch (Organize.cpp)

    void _syncHotUpdatePatchs();
    void _organizeLocalPatch();
    void _cleanPatch();

    // ---- What the service asks for (Instructions.cpp)

    void _fetchHotUpdateInstructions(HotUpdateTiming timing);
    void _processInstructions(const std::string& reply);
    void _processPatch(const json::Value& object);

    // ---- The files (Download.cpp)

    void _downloadResources();
    bool _downloadPatch(PatchUpdateInfo& patch);
    bool _downloadAndExtractProcess(AssetDownloadState& entry, const std::string& folder);

    // ---- Putting the installed state in force (Apply.cpp)

    bool _applyLocalPatchSync();
    bool _applyLocalPatch();
    void _putInForce();
    bool _finishApplying(bool hasNewSets);
    bool _takeNewSets();

    std::string _host, _root;  ///< Empty in an idle controller.

    /// Guards the installed state and the stored copy of the progress, and is held for nothing but their fields.
    mutable std::mutex _stateLock;
    const std::unique_ptr<LocalState> _local;
    const std::unique_ptr<DownloadState> _storedProgress;
    std::mutex _filesLock;  ///< Writers take the state when it is their turn, so none writes an older one.

    // The run's own.
    const std::unique_ptr<DownloadState> _progress;
    double _lastStoreTime = 0;
    int _setsTaken = 0;  ///< So many of the installed sets have been through an apply.
    bool _hasFailedCommit = false;

    // The main thread's own.
    bool _isBeforeFirstFrame = true;
    std::vector<std::function<void()>> _earlyTasks;

    AsyncWorker _storeWorker, _taskWorker;
};

}  // namespace HXHotUpdate
