#include "hollix_sdk/HolliXClass/cloud_log/VornLogEvent.h"

#include "base/Numbers.h"
#include "base/Texts.h"
#include "base/Utf8.h"
#include "hollix_sdk/HolliXClass/analytics/EventTime.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventStorage.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "json/Members.h"
#include "keyvalue/Store.h"

namespace vornlog {

namespace {

constexpr char CounterKey[] = "vorn_google_log_count";

/// What is the same in all records that don't come from the hub. Never destroyed: a thread may send to the last.
const struct Sender { std::string _userId, _appver, _userGroup, _packageName, _platform; }* sender = nullptr;

std::string textOf(const json::Value& value) {
    if (value.isBool()) return value.asBool() ? "1" : "0";
    if (!value.isNumber()) return value.asText();
    return value.asInt() == value.asNumber() ? std::to_string(value.asInt()) : base::format("%f", value.asNumber());
}

}  // namespace

void VornLogEvent::initInSingleThread() {
    sender = new Sender{HollixUserData::getRandomUUID(), std::to_string(HollixPlatform::getAppVersion()),
                        std::to_string(HollixSdk::getInstance()->getUserGroup()), HollixPlatform::getPackageName(),
                        "Android"};
    const std::lock_guard guard(_counterMutex);
    counter = uint32_t(VornEventStorage::store().get<int64_t>(CounterKey));
}

// ---- New records

std::shared_ptr<VornLogEvent> VornLogEvent::makeNumbered(Text name) {
    std::unique_lock guard(_counterMutex);
    const uint32_t id = ++counter;
    VornEventStorage::store().set(CounterKey, int64_t(id));
    guard.unlock();

    auto event = std::make_shared<VornLogEvent>(id);
    event->_document.SetObject();
    event->add("event_name", name);
    return event;
}

void VornLogEvent::add(std::string_view key, std::string_view text) {
    // For one broken character the cloud would refuse the whole batch.
    const auto copy = [this](std::string_view bytes) {
        const std::string whole = base::mendUtf8(bytes);
        return rapidjson::Value(whole.data(), rapidjson::SizeType(whole.size()), _memory);
    };
    _document.AddMember(copy(key), copy(text), _memory);
}

EventPtr VornLogEvent::makeEvent(Text name, const Texts& properties) {
    const auto event = makeNumbered(name);
    for (const auto& [key, value] : properties) event->add(key, value);
    event->add("local_time", vornAnalytics::localTimeText());
    event->add("vorn_idx", std::to_string(event->_id));
    event->add("time", std::to_string(HollixTool::getCurTimeSec()));
    event->add("user_id", sender->_userId);
    event->add("ver", sender->_appver);
    event->add("pkg_n", sender->_packageName);
    event->add("group", sender->_userGroup);
    event->add("plt", sender->_platform);
    return event;
}

EventPtr VornLogEvent::makeEventFromFirebase(Text name, const json::Object& properties) {
    const auto event = makeNumbered(name);
    event->add("vorn_idx", std::to_string(event->_id));
    for (const auto& [key, value] : properties) event->add(key, textOf(value));
    return event;
}

// ---- The stored form

std::string VornLogEvent::toString() const {
    return std::to_string(_id) + "|" + stringifyRapidJsonDoc(_document);
}

EventPtr VornLogEvent::makeEventFromString(Text text) {
    std::string number, document;
    splitString(text, number, document);
    const auto event = std::make_shared<VornLogEvent>(idOf(number));
    if (document == "null") return event;  // It was damaged before, and that has been said.

    event->_document.Parse<rapidjson::kParseValidateEncodingFlag | rapidjson::kParseIterativeFlag>(document.c_str());
    if (event->_document.HasParseError() || !event->_document.IsObject()) {
        base::log::warning("event log", "Record %u of the backlog is damaged.", event->_id);
        event->_document.SetNull();
    }
    return event;
}

void VornLogEvent::splitString(Text text, std::string& left, std::string& right) {
    const size_t bar = text.find('|');
    left = text.substr(0, bar);
    right = bar == text.npos ? text : text.substr(bar + 1);
}

uint32_t VornLogEvent::idOf(std::string_view text) {
    return uint32_t(base::leadingInteger(text));
}

std::string stringifyRapidJsonDoc(const rapidjson::Value& document) {
    return json::Members::toJsonString(document);
}

}  // namespace vornlog
