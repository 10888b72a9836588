/*
 * Turns one entry of the rules into an event that tells whether it is due and sends itself.
 * Building reads the name and the stored count, tests "init", applies a change whose trigger
 * already holds, and fills what is still unset from the entry. Afterwards the caller asks for the
 * sending time and for checkEventSend, and only then calls sendMsgToPlatform, which checks no
 * conditions itself. The count is stored under the event's name and the time under its index, so
 * both outlast a reload of the rules.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEvent.h"

#include "engine/files/StoredTogether.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad::event {

using namespace worth;

base::RefPtr<AdWorthEvent> AdWorthEvent::create(const json::Object& entry, int index) {
    const AtEvent at(index);
    // The index stays taken even when "init" then fails, so a later entry with the same index is
    // refused in the same load.
    if (_checkKeyisExist(kEventNumSet, index)) return nullptr;
    const auto event = base::make<AdWorthEvent>();
    return event->_init(entry, index) ? event : nullptr;
}

// ---- Building

bool AdWorthEvent::_init(const json::Object& entry, int index) {
    eventIndex = index;
    _setEventNameAndEventValue(entry);
    if (_isEventCanNotBeInit(entry)) return false;

    // What a change brings at once is not read from the event itself.
    _checkEventChange(entry);
    // These three steps fill only what the change has left unset. Were they to run regardless,
    // they would put the entry's own members back over those of the change.
    if (!conditions) _initConditon(entry);
    if (!sendPlatform) _initSendPlatform(entry);
    if (sendingTimes.empty()) _setSendingTime(entry);

    _initLastSendTimeStamp();
    minContinuousSendingInterval = _initInt("minContinuousSendingInterval", 0, entry, Optional);
    return true;
}

void AdWorthEvent::_setEventNameAndEventValue(const json::Object& entry) {
    // Without a name the index serves as one: event 7 keeps its count under "7".
    eventName = _initString("eventName", std::to_string(eventIndex), entry, Optional);
    sendCount = settings().getInt(eventName);
}

// True means that the event is to be dropped. An entry without "init" is kept. The test is handed
// this event, so its name and count are read first.
bool AdWorthEvent::_isEventCanNotBeInit(const json::Object& entry) const {
    const auto test = AWECombinedCondition::ofMember("init", entry);
    return test && !test->getResult(this);
}

void AdWorthEvent::_initConditon(const json::Object& entry) {
    conditions = AWECombinedCondition::ofMember("conditions", entry);
    if (!conditions) report("【AWE】没有条件！", "conditions");
}

void AdWorthEvent::_initSendPlatform(const json::Object& entry) {
    const json::Value* kinds = findMember(entry, "sendPlatform");
    if (!kinds) return report("【AWE】没有发送平台！", "sendPlatform");
    sendPlatform = AWESendPlatform::create(kinds->asObject());
    for (const auto& [name, kind] : kinds->asObject()) sendPlatformNames.insert(name);
}

void AdWorthEvent::_setSendingTime(const json::Object& entry) {
    constexpr const char* Names[] = {"update", "dayFirstLogin", "gameStart", "interShow", "interShouldShow", "adShow"};
    const json::Value* texts = findMember(entry, "sendingTime");
    if (!texts) {
        sendingTimes.insert(AWESendingTime::update);
        return;
    }
    // A change calls this on an event that may have times already, and its list replaces them.
    // Names that aren't known are left out.
    sendingTimes.clear();
    for (const json::Value& text : texts->asList())
        if (const auto time = named<AWESendingTime>(Names, text.asText(), "is no sendingTime"))
            sendingTimes.insert(*time);
}

void AdWorthEvent::_initLastSendTimeStamp() {
    lastSendTimeStamp = HollixPlatform::getIntForKey(getLastSendTimeStampKey(), 0);
}

// ---- Changing

void AdWorthEvent::_checkEventChange(const json::Object& entry) {
    // A change needs both members. With one missing, pendingChange stays empty, and that keeps
    // _updateEvent from calling tryChange without a trigger.
    if (!entry.contains("changed") || !entry.contains("trigger")) return;
    changeTrigger = AWECombinedCondition::ofMember("trigger", entry);
    pendingChange = objectOf("changed", entry, Optional);
    tryChange();
}

bool AdWorthEvent::tryChange() {
    if (!changeTrigger->getResult(this)) return false;
    changeTrigger = nullptr;
    // Taking the change out makes it happen once per load, as _updateEvent tries again only while
    // pendingChange holds something. Conditions or platforms that the change doesn't name stay as
    // they were.
    const json::Object change = std::exchange(pendingChange, {});
    if (const auto changed = AWECombinedCondition::ofMember("conditions", change)) conditions = changed;
    if (const json::Value* kinds = findMember(change, "sendPlatform"))
        sendPlatform = AWESendPlatform::create(kinds->asObject());
    _setSendingTime(change);
    return true;
}

// ---- Sending

bool AdWorthEvent::checkEventSend(bool ignoreInterval) const {
    if (!conditions) return false;
    // With an interval of 60 and a last send at 1000, the event is held back at 1059 and may go at
    // 1060.
    if (!ignoreInterval && int32_t(HollixTool::getCurTimeSec() - lastSendTimeStamp) < minContinuousSendingInterval)
        return false;
    const AtEvent at(eventIndex);
    // Conditions can ask for other events, and so come round to this one. The inner call finds the
    // flag set and answers false, which ends the recursion; the outer call alone resets the flag.
    if (std::exchange(_isBeingChecked, true)) {
        report("leads back to this event", "otherEvent");
        return false;
    }
    const bool holds = conditions->getResult(this);
    _isBeingChecked = false;
    return holds;
}

void AdWorthEvent::sendMsgToPlatform() {
    if (!sendPlatform) return;
    const AtEvent at(eventIndex);
    // What is queued, the worth that this takes and the count: a kill finds all of them or none.
    const engine::StoredTogether together;
    sendPlatform->sendMsgToPlatform();
    // This comes after the sending, because a change may replace sendPlatform, and the message at
    // hand belongs to the old one.
    _updateEvent();
}

void AdWorthEvent::_updateEvent() {
    _updateEventStatus();
    _updateLastSendTimeStamp();
    // The change is tried last, so a trigger that looks at this event finds the new count and
    // time. The load is over by now, so the keys that the new members have taken must be loaded
    // here.
    if (!pendingChange.empty() && tryChange()) loadRegisteredKeys();
}

void AdWorthEvent::_updateEventStatus() {
    if (eventName.empty()) return;
    increase(sendCount);
    settings().set(eventName, sendCount);
}

void AdWorthEvent::_updateLastSendTimeStamp() {
    lastSendTimeStamp = int32_t(HollixTool::getCurTimeSec());
    HollixPlatform::setIntForKey(getLastSendTimeStampKey(), lastSendTimeStamp);
}

}  // namespace ad::event
