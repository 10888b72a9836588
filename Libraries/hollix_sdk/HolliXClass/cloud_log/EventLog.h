#pragma once

#include <map>
#include <string>

/// Stand-in: the log of events in the cloud. It is closed.
namespace vornlog {

/// Starts it, and answers whether it is open.
inline bool confirmLoggingState() {
    return false;
}
inline void onPause() {}
inline void onResume() {}

/// From any thread.
inline void sendEvent(const std::string& name, const std::map<std::string, std::string>& properties = {}) {}

}  // namespace vornlog
