/*
 * Reads members out of parsed objects for the conditions. The readers of single members rest on
 * findMember, which reports a required member that is absent and returns null, so that each can
 * put its own fallback there. listOf and objectOf reach it through memberOf, and the two tables
 * share byNumber.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"

#include "base/WholeNumber.h"

namespace ad::event {

namespace {

const json::Value& memberOf(const json::Object& object, std::string_view key, bool required) {
    // Static, because listOf and objectOf return references got from this value after the call has
    // ended.
    static const json::Value none;
    const json::Value* member = findMember(object, key, required);
    return member ? *member : none;
}

// Callers name Number themselves: it can't be deduced from a lambda, which turns into the function
// pointer only once Number is known.
template <class Number>
std::map<int, Number> byNumber(const json::Object& object, Number (*read)(const json::Value&)) {
    std::map<int, Number> table;
    for (const auto& [name, value] : object)
        if (const std::optional<int> number = decimal(name)) table[*number] = read(value);
    return table;
}

}  // namespace

const json::Value* findMember(const json::Object& object, std::string_view key, bool required) {
    if (const auto found = object.find(key); found != object.end()) return &found->second;
    if (required) report(MissingKey, key);
    return nullptr;
}

int _initInt(std::string_view key, int missing, const json::Object& object, bool required) {
    const json::Value* member = findMember(object, key, required);
    return member ? member->asInt() : missing;
}

float _initFloat(std::string_view key, float missing, const json::Object& object, bool required) {
    const json::Value* member = findMember(object, key, required);
    return member ? float(member->asNumber()) : missing;
}

std::string _initString(std::string_view key, const std::string& missing, const json::Object& object, bool required) {
    const json::Value* member = findMember(object, key, required);
    return member ? member->asText() : missing;
}

bool _initBool(std::string_view key, bool missing, const json::Object& object, bool required) {
    const json::Value* member = findMember(object, key, required);
    return member ? member->asBool() : missing;
}

const json::List& listOf(std::string_view key, const json::Object& object, bool required) {
    return memberOf(object, key, required).asList();
}

const json::Object& objectOf(std::string_view key, const json::Object& object, bool required) {
    return memberOf(object, key, required).asObject();
}

int takeKey(const json::Object& object, std::set<int>& registry) {
    const int key = _initInt("key", -1, object, Required);
    // A missing key, read as -1, stays out of the registry; otherwise two objects without one
    // would count as sharing a key.
    if (key >= 0) _checkKeyisExist(registry, key);
    return key;
}

TimeType _initTimeType(const std::string& text) {
    // The place in this list becomes the value of the enumerator, so the order must follow that of
    // TimeType.
    constexpr const char* Names[] = {"UTC", "LOCAL", "UTC_INSTALL"};
    return named<TimeType>(Names, text, "【AWE】timeType设置错误！").value_or(TimeType::UTC);
}

TimeType timeTypeOf(const json::Object& object) {
    const std::string text = _initString("timeType", "", object, Optional);
    // An empty "timeType" counts as absent and isn't reported. With neither member the result is
    // UTC, while an "isUTC" of another kind reads as false and gives LOCAL.
    if (!text.empty()) return _initTimeType(text);
    return _initBool("isUTC", true, object, Optional) ? TimeType::UTC : TimeType::LOCAL;
}

std::optional<int> decimal(const std::string& name) {
    const auto number = base::wholeNumber<int>(name);
    if (!number) report("is no decimal number", name);
    return number;
}

std::map<int, float> _jsonObject2IntFloatMap(const json::Object& object) {
    return byNumber<float>(object, [](const json::Value& value) { return float(value.asNumber()); });
}

std::map<int, int> _jsonObject2IntIntMap(const json::Object& object) {
    return byNumber<int>(object, [](const json::Value& value) { return value.asInt(); });
}

}  // namespace ad::event
