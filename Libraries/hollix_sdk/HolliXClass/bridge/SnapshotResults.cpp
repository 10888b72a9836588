/*
 * Flattens the results of cloud saves into text, as a map of properties for a save and as one line
 * for a load.
 */
#include "hollix_sdk/HolliXClass/bridge/SnapshotResults.h"

namespace HollixSDK {

using std::to_string;

std::map<std::string, std::string> SaveSnapshotResult::toLogData() const {
    // std::to_string has no form for bool, so the flags go out as numbers: true becomes "1" and
    // false "0".
    return {
        {"success", to_string(success)},
        {"message", message},
        {"savedTime", to_string(savedTime)},
        {"onConflict", to_string(onConflict)},
        {"onConflictDescription", onConflictDescription},
        {"onConflictLastModified", to_string(onConflictLastModified)},
        {"onConflictPlayedTime", to_string(onConflictPlayedTime)},
    };
}

std::string LoadSnapshotResult::toDebugString() const {
    // Without data the line ends at "data=", while 5 bytes give "data=5".
    return "LoadSnapshotResult: success=" + to_string(success) + ", message=" + message +
           ", snapshotName=" + snapshotName + ", snapshotDescription=" + snapshotDescription +
           ", progress=" + to_string(progress) + ", lastModifiedTime=" + to_string(lastModifiedTime) +
           ", data=" + (data.empty() ? "" : to_string(data.size()));
}

}  // namespace HollixSDK
