#pragma once

#include <optional>
#include <string>

#include "engine/values/Value.h"
#include "hot_update/HotUpdateState.pb.h"

/// Each of the two files is one encoded message and nothing else.
namespace HXHotUpdate {

/// Behind the patch root.
inline constexpr char ProgressFile[] = "/hx_hot_update_data.bin";
inline constexpr char LocalStateFile[] = "/hx_hot_update_local_state.bin";

/// Replaces the file in one step, unless it holds these bytes already. A failure is logged.
void serializeHotUpdateState(const google::protobuf::MessageLite& state, const std::string& path);

/// False, and an empty message, when the file can't be read or decoded.
bool deserializeHotUpdateState(google::protobuf::MessageLite& state, const std::string& path);

/// Null when no patch of that name is installed.
LocalPatchInfo* findPatch(LocalState& state, const std::string& name);

/// What a pair writes into the stored settings. Nothing when the text doesn't fit the type.
std::optional<engine::Value> valueOf(const LocalKeyValuePairs& pair);

/// Stored paths count by their last part, below today's root: the data folder may have been moved or copied.
void moveBelowRoot(LocalState& state, const std::string& root);
void moveBelowRoot(DownloadState& state, const std::string& root);

}  // namespace HXHotUpdate
