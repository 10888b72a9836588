// How `AdWorthEventUtils` reads its rules.

#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"

namespace ad::event {

namespace {

// An old or absent version is only reported; loading goes on.
void _checkVersion(const json::Value& rules) {
    if (!rules.has("version"))
        report("【AWE】当前ad_worth_event.json版本没有verison字段");
    else if (!AdUtils::compareWithMinVersion(rules["version"].asText(), "9.2.2"))
        report("【AWE】当前ad_worth_event.json版本低于最小版本，请更新配置文件后运行！");
}

void _initWeightWorth(const json::Object& types) {
    for (const auto& [name, type] : types) data().createWorthRightType(name, type.asObject());
}

void _initWorthLevel(const json::List& levels) {
    for (const json::Value& level : levels) data().worthLevelThresholds.push_back(float(level.asNumber()));
}

void _initSpecificDayMinPlayMinutes(const json::Object& tables) {
    for (const auto& [name, table] : tables)
        data().addSpecificDayMinPlayMinutesConfigs(name, _jsonObject2IntIntMap(table.asObject()));
}

void _initPlayTimeRatioOfDay1(const json::Object& tables) {
    for (const auto& [name, table] : tables)
        data().addPlayTimeRatioOfDay1Configs(name, _jsonObject2IntFloatMap(table.asObject()));
}

void _initConditionConfig(const json::Value& config) {
    _initWeightWorth(config["weightWorth"].asObject());
    _initWorthLevel(config["worthLevels"].asList());
    _initSpecificDayMinPlayMinutes(config["specificDayMinPlayMinutes"].asObject());
    _initPlayTimeRatioOfDay1(config["playTimeRatioOfDay1"].asObject());
}

// The outer member is tested before the inner one, so each gap has its own report. In either case
// the events are still read, without weights, levels and tables.
void _initExtras(const json::Value& rules) {
    if (!rules.has("extras"))
        report("【AWE】没有Extras字段!将配置文件升级至9.2.2版本以上");
    else if (!rules["extras"].has("condition_config"))
        report("【AWE】extras没有condition_config字段!将配置文件升级至9.2.2版本以上");
    else
        _initConditionConfig(rules["extras"]["condition_config"]);
}

}  // namespace

void AdWorthEventUtils::_read() {
    forgetReports();
    // _initWorthLevel appends, so without this a reload would turn the levels 1, 5 into 1, 5, 1,
    // 5.
    data().worthLevelThresholds.clear();
    std::string error;
    const json::Value rules = json::parse(engine::Files::get().readText(RulesFile), &error);
    // Leaves before any event is built. After a reload the map is then empty until the rules are
    // read again.
    if (!error.empty()) return report("【AWE】配置文件解析出错，请检查配置文件", RulesFile);
    _checkVersion(rules);
    // The extras come before the events, because an event can test its "init" and "trigger" while
    // it is built, and the weights and tables that rules refer to by name must be there by then.
    _initExtras(rules);
    _initEvents(rules["events"].asObject());
    _initAdJust();
}

void AdWorthEventUtils::_initEvents(const json::Object& events) {
    for (const auto& [key, entry] : events) {
        // A key that isn't a number is passed over, and its entry is never built.
        const std::optional<int> index = decimal(key);
        if (!index) continue;
        // An event enters the map only once it is complete. An "init" that asks for another event
        // therefore finds just those stored before it, and gets false for the rest. A null, from a
        // repeated index or a failed "init", is not stored.
        if (auto event = AdWorthEvent::create(entry.asObject(), *index)) eventMap[*index] = std::move(event);
    }
    // Done once, after the last event: loading empties the registries, and doing so in between
    // would let a key repeated by a later event go unnoticed.
    loadRegisteredKeys();
}

}  // namespace ad::event
