/*
 * Decides from one JSON file which events may go out and which properties they carry. The file is
 * read once, on the first question asked, into static sets that stay unchanged afterwards. For
 * each event the hub asks about the switch if it has to, then has the properties pruned, and last
 * has the base properties added. An event that bypasses the switch is still pruned and filled up
 * by the same sets.
 */
#include "hollix_sdk/HolliXClass/analytics/VornSdkEventConfig.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/analytics/EventTime.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

constexpr char FileName[] = "sdk_event.json";

std::set<std::string> namesIn(const json::Value& list) {
    std::set<std::string> names;
    for (const json::Value& name : list.asList()) names.insert(name.asText());
    return names;
}

}  // namespace

void VornSdkEventConfig::_checkInitState() {
    // The flag is raised before the file is read, so a missing or broken file isn't tried again
    // and its events stay off until the program restarts.
    if (std::exchange(_isInitCompleted, true)) return;
    const std::optional<std::string> text = engine::Files::get().readBytes(FileName);
    HXASSERT(text.has_value(), "BigQuery事件配置文件sdk_event.json不存在", AssertDialog);
    // The assertion alone doesn't end the method, and the text is needed below.
    if (!text) return;

    const json::Value file = json::parse(*text);
    if (!file.isObject()) return base::log::error("analytics", "%s is broken: every event is off.", FileName);
    _baseProperties = namesIn(file["base_properties"]);
    // The key alone switches an event on. If "A" has the list ["x"] and "B" has the value 1, both
    // are sent, but only "A" is pruned. An empty list counts as a list and leaves just the base
    // properties.
    for (const auto& [name, properties] : file["activated"].asObject()) {
        _activatedEvents.insert(name);
        if (properties.isList()) _activatedEventsProperties[name] = namesIn(properties);
    }
}

bool VornSdkEventConfig::isSendEvent(const std::string& name) {
    _checkInitState();
    return _activatedEvents.contains(name);
}

void VornSdkEventConfig::checkBaseEventProperties(const std::string& name, json::Object& properties) {
    _checkInitState();
    const auto listed = _activatedEventsProperties.find(name);
    // An event without a list keeps all its properties.
    if (listed == _activatedEventsProperties.end()) return;
    std::erase_if(properties, [&](const auto& property) {
        return !listed->second.contains(property.first) && !_baseProperties.contains(property.first);
    });
}

void VornSdkEventConfig::addBaseEventProperties(json::Object& properties, int index) {
    _checkInitState();
    json::Object base = _makeBaseEventProperties(index);
    // If the file names only "idx" and "ver", the other entries are dropped here. The check for an
    // empty set keeps a file without such names from removing everything.
    if (!_baseProperties.empty())
        std::erase_if(base, [](const auto& property) { return !_baseProperties.contains(property.first); });
    // Merging takes over only keys that are not there yet. An object that has been through here
    // keeps its first "idx" and "time" if it is sent again, so each event needs a fresh one.
    properties.merge(base);
}

// Built anew for each event, since the number, the times and the groups can differ from one to the
// next.
json::Object VornSdkEventConfig::_makeBaseEventProperties(int index) {
    return {
        {"idx", index},
        {"mediation", ad::AdConfig::_mediation},
        {"user_id", HollixFile::getInstance()->getRandomUUID()},
        {"time", int32_t(HollixTool::getCurTimeSec())},
        {"local_time", vornAnalytics::localTimeText()},
        {"ver", HollixPlatform::getAppVersion()},
        {"group", HollixSdk::getInstance()->getUserGroup()},
        {"adGroup", HollixSdk::getInstance()->getAdTestGroup()},
        {"group_dynamic", ad::AdConfig::_nowAdStrategyStr},
        {"use_special_bind", ad::AdConfig::_useSpecialBind},
    };
}
