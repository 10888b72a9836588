#pragma once

#include "json/Value.h"

/// What a request tells the service of this client.
namespace HXHotUpdate {

class LocalState;

inline constexpr char kRolloutIDKey[] = "hot_update_rollout_id";

/// From 0 to 100; drawn once and kept in the stored settings.
int getRolloutID();

/// All members of a request. On the main thread.
json::Object getHotUpdateDefaultClientInfo(const LocalState& installed);
/// The two of them that list patches and sets. On any thread.
json::Object describeInstalled(const LocalState& installed);

/// An extra member replaces a default one of the same key.
json::Value mergeJson(json::Object defaults, const json::Object& extra);

}  // namespace HXHotUpdate
