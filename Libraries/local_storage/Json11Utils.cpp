#include "local_storage/Json11Utils.h"

#include <cmath>
#include <cstdio>
#include <limits>

#include "base/Numbers.h"
#include "base/Packing.h"
#include "local_storage/JsonLists.h"

namespace ririr {

namespace {

constexpr std::string_view Digits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz-_";

int keyOf(const std::string& name) {
    return int(base::leadingInteger(name));
}

template <class Map>
json::Object toObject(const Map& map) {
    json::Object members;
    for (const auto& [key, value] : map) members.emplace(std::to_string(key), json::Value(value));
    return members;
}

}  // namespace

bool Json11Utils::initWithString(std::string_view text, std::string_view) {
    std::string error;
    const json::Value value = json::parse(text, &error);
    if (error.empty()) _store = value.asObject();
    return error.empty();
}

bool Json11Utils::initWithJson(const json::Value& value) {
    if (value.isObject()) _store = value.asObject();
    return value.isObject();
}

void Json11Utils::setJsonForKey(const std::string& key, json::Value value) {
    _store[key] = std::move(value);
    _changed = true;
}

std::string Json11Utils::getStringForKey(const std::string& key, const std::string& otherwise) {
    const json::Value& value = _store[key];
    return value.isText() ? value.asText() : otherwise;
}

std::string Json11Utils::getDataForKey(const std::string& key, const std::string& otherwise) {
    const json::Value& value = _store[key];
    return value.isText() ? base::fromBase64(value.asText().c_str()).value_or(otherwise) : otherwise;
}

void Json11Utils::setDataForKey(const std::string& key, std::string_view bytes) {
    setJsonForKey(key, base::toBase64(bytes));
}

std::vector<int> Json11Utils::getIntArrayForKey(const std::string& key) {
    return jsonToIntArray(_store[key]);
}

void Json11Utils::getIntArrayForKey(const std::string& key, std::vector<int>& result) {
    if (_store[key].isList()) result = jsonToIntArray(_store[key]);
}

void Json11Utils::getMultIntArrayForKey(const std::string& key, std::vector<std::vector<int>>& result) {
    for (std::vector<int>& numbers : jsonToIntArray2(_store[key])) result.push_back(std::move(numbers));
}

std::vector<std::string> Json11Utils::getStringArrayForKey(const std::string& key) {
    return jsonToStrArray(_store[key]);
}

void Json11Utils::getStringArrayForKey(const std::string& key, std::vector<std::string>& result) {
    if (_store[key].isList()) result = jsonToStrArray(_store[key]);
}

void Json11Utils::getArrayForKey(const std::string& key, json::List& result) {
    if (_store[key].isList()) result = _store[key].asList();
}

void Json11Utils::getIntSetForKey(const std::string& key, std::set<int>& result) {
    for (const json::Value& item : _store[key].asList()) {
        if (item.isNumber()) result.insert(item.asInt());
    }
}

void Json11Utils::getVec2ListForKey(const std::string& key, std::vector<engine::Vec2>& result) {
    const json::List& numbers = _store[key].asList();
    if (numbers.size() % 2 != 0) return;
    for (size_t i = 0; i < numbers.size(); i += 2) {
        result.emplace_back(float(numbers[i].asNumber()), float(numbers[i + 1].asNumber()));
    }
}

void Json11Utils::setIntArrayForKey(const std::string& key, const std::vector<int>& values) {
    setJsonForKey(key, json::Value(values));
}

void Json11Utils::setMultIntArrayForKey(const std::string& key, const std::vector<std::vector<int>>& values) {
    json::List lists;
    for (const std::vector<int>& numbers : values) lists.emplace_back(numbers);
    setJsonForKey(key, std::move(lists));
}

void Json11Utils::setStringArrayForKey(const std::string& key, const std::vector<std::string>& values) {
    setJsonForKey(key, json::Value(values));
}

void Json11Utils::setArrayForKey(const std::string& key, const json::List& values) {
    setJsonForKey(key, values);
}

void Json11Utils::setIntSetForKey(const std::string& key, const std::set<int>& values) {
    setJsonForKey(key, json::Value(values));
}

void Json11Utils::setVec2ListForKey(const std::string& key, const std::vector<engine::Vec2>& points, bool asInteger) {
    json::List numbers;
    for (const engine::Vec2 point : points) {
        for (const float number : {point.x, point.y}) numbers.emplace_back(asInteger ? std::trunc(number) : number);
    }
    setJsonForKey(key, std::move(numbers));
}

void Json11Utils::getMapForKey(const std::string& key, json::Object& result) {
    if (_store[key].isObject()) result = _store[key].asObject();
}

void Json11Utils::getMap_IntIntForKey(const std::string& key, std::map<int, int>& result) {
    for (const auto& [number, value] : jsonToMapII(_store[key])) result[number] = value;
}

void Json11Utils::getMap_IntStrForKey(const std::string& key, std::map<int, std::string>& result) {
    for (const auto& [name, value] : _store[key].asObject()) result[keyOf(name)] = value.asText();
}

void Json11Utils::getMap_IntArrForKey(const std::string& key, std::map<int, std::vector<int>>& result) {
    for (const auto& [name, value] : _store[key].asObject()) {
        if (value.isList()) result[keyOf(name)] = jsonToIntArray(value);
    }
}

void Json11Utils::getMap_StrStrForKey(const std::string& key, std::map<std::string, std::string>& result) {
    for (const auto& [name, value] : _store[key].asObject()) result[name] = value.asText();
}

void Json11Utils::setMapForKey(const std::string& key, const json::Object& members) {
    setJsonForKey(key, members);
}

void Json11Utils::setMap_IntIntForKey(const std::string& key, const std::map<int, int>& values) {
    setMapForKey(key, toObject(values));
}

void Json11Utils::setMap_IntStrForKey(const std::string& key, const std::map<int, std::string>& values) {
    setMapForKey(key, toObject(values));
}

void Json11Utils::setMap_IntArrForKey(const std::string& key, const std::map<int, std::vector<int>>& values) {
    setMapForKey(key, toObject(values));
}

void Json11Utils::setMap_StrStrForKey(const std::string& key, const std::map<std::string, std::string>& values) {
    setMapForKey(key, json::Object(values.begin(), values.end()));
}

void Json11Utils::getInt64ListForKey(const std::string& key, std::vector<int>& result, int width) {
    std::string_view digits = _store[key].asText();
    if (width <= 0 || digits.size() % size_t(width) != 0) return;
    for (; !digits.empty(); digits.remove_prefix(size_t(width))) {
        result.push_back(to64Int(digits.substr(0, size_t(width))));
    }
}

void Json11Utils::setInt64ListForKey(const std::string& key, const std::vector<int>& values, int width) {
    std::string digits;
    for (const int value : values) digits += to64Str(value, width);
    setJsonForKey(key, std::move(digits));
}

char Json11Utils::to64Char(int digit) {
    if (digit >= 0 && digit < 64) return Digits[size_t(digit)];
    printf("============error======{num = %d}====\n", digit);
    return digit < 0 ? ',' : '.';
}

int Json11Utils::to64Int(char digit) {
    if (digit == '+') return 62;
    if (digit == '/') return 63;
    const size_t place = Digits.find(digit);
    return place == Digits.npos ? 0 : int(place);
}

std::string Json11Utils::to64Str(int value, int width) {
    std::string digits;
    for (int place = width - 1; place >= 0; --place) {
        const int worth = place < 6 ? 1 << (place * 6) : std::numeric_limits<int>::max();
        const int digit = value / worth;
        digits += to64Char(digit);
        value -= digit * worth;
    }
    return digits;
}

int Json11Utils::to64Int(std::string_view digits) {
    constexpr double lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    int value = 0;
    for (size_t i = 0; i < digits.size(); ++i) {
        const int digit = to64Int(digits[i]);
        if (digit > 0) value = int(std::clamp(value + digit * std::pow(64, digits.size() - 1 - i), lowest, highest));
    }
    return value;
}

}  // namespace ririr
