#pragma once

#include <functional>

/// Starts the SDK's transfers for the account module. False when the SDK refuses; then no outcome follows.
class ProgressSyncService {
public:
    /// Leaves a cloud save alone that this phone doesn't know: that is a conflict.
    static bool saveDataTrial(int level);
    /// Over whatever the cloud holds.
    static bool saveDataToRemote(int level);
    /// What comes waits for the next launch.
    static bool loadDataFromRemote();
    static bool syncByChoice(bool isRemoteChosen, int level);

    static bool isRemoteLevelBigger(int remoteLevel, int localLevel) { return remoteLevel > localLevel; }

    /// False when a download waited and could not be made live. `lastStep` belongs to a good commit: after a kill it
    /// runs again with the rest.
    static bool commitWaitingDownload(const std::function<void()>& lastStep);
};
