#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/analytics/EventTypes.h"
#include "json/Value.h"

/// The log of events in the cloud. While "app.txt" keeps it closed, it makes no file and opens no socket.
namespace vornlog {

using Texts = std::map<std::string, std::string>;

// ---- From any thread

/// The first call starts it, as each of the others would. Answers whether it is open.
bool confirmLoggingState();
inline bool isLoggingOpen() {
    return confirmLoggingState();
}

/// An event that doesn't come from the hub. It gets the time, the player and the version added.
void sendEvent(const std::string& name, const Texts& properties = {});
/// One of the hub's. A registration and a new country don't wait for a batch to fill.
void sendFirebaseEvent(const std::string& name, vornAnalytics::ANA_LOG_EVENT_TYPE type, const json::Object& properties);

/// Now in UTC, as "2027-01-15T08:00:00Z".
std::string generateZuluTimeStamp();

// ---- On the main thread

/// When it returns, all that waits is stored, and on its way if it can be.
void onPause();
void onResume();

/// Now in UTC and five digits by chance, as "20270115T080000-48213".
std::string generateEventId();

}  // namespace vornlog
