/*
 * Answers conditions on whether events hold, were sent, or were sent too often. Other events are
 * reached by index through AdWorthEventUtils or by name through the settings, while the leaf's own
 * event comes in as the argument of getResult and may be null. The daily limit also writes to the
 * settings, to remember where its count began.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Events.h"

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad::event {

using worth::settings;

AWECOtherEvent::AWECOtherEvent(Parameters parameters) {
    for (const json::Value& index : listOf("value", parameters, Required)) _indexes.push_back(index.asInt());
}

bool AWECOtherEvent::getResult(const AdWorthEvent*) {
    return std::ranges::any_of(_indexes,
                               [](int index) { return AdWorthEventUtils::getInstance()->getEventResult(index); });
}

AWECHasBeenSent::AWECHasBeenSent(Parameters parameters)
    : _index(_initInt("idx", -1, parameters, Optional)),
      _name(_initString("name", "", parameters, Optional)),
      _expected(_initBool("value", false, parameters, Required)) {}

bool AWECHasBeenSent::wasSent(const AdWorthEvent* event) const {
    // An "idx" of -1 counts as not given. Without an event of its own the answer is "not sent", so
    // a leaf whose "value" is false then holds.
    if (_index != -1) return AdWorthEventUtils::getInstance()->getEventHasBeSent(_index);
    if (!_name.empty()) return settings().getInt(_name) > 0;
    return event && event->isEventHasBeenSent();
}

bool AWECOnlyOnceADay::getResult(const AdWorthEvent* event) {
    // Sent on day 4, the event may go again from day 5 on.
    return event && HollixTool::getIntervalDayForFirstLaunchUTC(event->lastSendTimeStamp) < getUserDays(TimeType::UTC);
}

AWECDaySendLimit::AWECDaySendLimit(Parameters parameters) {
    const json::Value* timeType = findMember(parameters, "timeType");
    if (!timeType) {
        report("【AWE】配置文件缺少字段", "timeType");
        return;
    }
    _timeType = _initTimeType(timeType->asText());

    const json::Value* limits = findMember(parameters, "daySendTimesLimit", Required);
    if (!limits) return;
    for (const auto& [name, limit] : limits->asObject()) {
        const std::optional<int> day = decimal(name);
        // One name that is no number spoils the whole table: _isSound stays false, and the
        // condition never holds.
        if (!day) return;
        if (!_limits.insert_or_assign(*day, limit.asInt()).second) report("【AWE】重复的日期", name);
    }
    // An empty table is reported but still sound, so no day has a limit.
    if (_limits.empty()) report("【AWE】AWECDaySendLimit 限制为空", "daySendTimesLimit");
    _isSound = true;
}

bool AWECDaySendLimit::getResult(const AdWorthEvent* event) {
    if (!_isSound || !event) return false;
    const auto limit = _limits.find(getUserDays(_timeType));
    if (limit == _limits.end()) return true;

    const std::string key = base::format("awe_event_%d_day_%d_first_send_idx", event->eventIndex, limit->first);
    // The first look of a day finds INT32_MAX and stores the present count; its negative
    // difference is raised to 0. If 12 was stored and the count is now 14, 2 were sent today,
    // which a limit of 3 allows; at 15 it no longer does. A limit of 0 never holds. Should the
    // count ever fall below the stored one, the start is lowered to it.
    const int countAtFirstLook = settings().getInt(key, INT32_MAX);
    if (countAtFirstLook > event->sendCount) settings().set(key, event->sendCount);
    return std::max<int64_t>(int64_t(event->sendCount) - countAtFirstLook, 0) < limit->second;
}

}  // namespace ad::event
