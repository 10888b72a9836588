#pragma once

#include <set>
#include <string>
#include <unordered_map>

#include "json/Value.h"

/// What "sdk_event.json" says of the hub's events. It is read on first use. Without it every event is switched off,
/// and the phone reports that it is missing.
class VornSdkEventConfig {
public:
    static bool isSendEvent(const std::string& name);
    /// When the event has a list of properties, removes all that neither that nor "base_properties" names.
    static void checkBaseEventProperties(const std::string& name, json::Object& properties);
    /// Adds the base properties that "base_properties" names, or all when it names none. What the caller has set stays.
    static void addBaseEventProperties(json::Object& properties, int index);

private:
    using Names = std::set<std::string>;

    static void _checkInitState();
    static json::Object _makeBaseEventProperties(int index);

    static inline bool _isInitCompleted = false;
    static inline Names _baseProperties, _activatedEvents;
    static inline std::unordered_map<std::string, Names> _activatedEventsProperties;
};
