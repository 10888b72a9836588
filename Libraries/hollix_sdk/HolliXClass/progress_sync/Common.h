#pragma once

#include "base/Log.h"
#include "local_storage/spaces/DataSave.h"

/// What the files of the progress sync share.
namespace HollixSDK {

/// Of the last sync, and of the snapshot that waits for its commit.
inline constexpr char SyncTimeKey[] = "SyncTime", WaitingTimeKey[] = "SyncTimeTemp";

/// Asked for once: while a payload is copied, `DataSave` lets everybody wait who asks for a space.
inline DataSaveSpace& deviceSpace() {
    static DataSaveSpace& space = *DataSave::getInstance()->InsyncSpace();
    return space;
}

/// Whether the work answers true. What it throws is a failure, and a line in the log.
bool succeeds(const auto& work) {
    try {
        return work();
    } catch (const std::exception& problem) {
        base::log::error("ProgressSync", "%s", problem.what());
    } catch (...) {
        base::log::error("ProgressSync", "an unknown exception");
    }
    return false;
}

}  // namespace HollixSDK
