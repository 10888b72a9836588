#pragma once

#include <map>
#include <optional>
#include <string>

#include "hollix_sdk/HolliXClass/AdWorth/events/Definitions.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"
#include "json/Value.h"

/// How the objects of "ad_worth_event.json" are read. Each mistake is reported.
namespace ad::event {

// ---- Members. One that is absent gives `missing`; one of another kind 0, "" or false.

inline constexpr bool Required = true, Optional = false;

/// Null when it is absent.
const json::Value* findMember(const json::Object& object, std::string_view key, bool required = Optional);
int _initInt(std::string_view key, int missing, const json::Object& object, bool required);
float _initFloat(std::string_view key, float missing, const json::Object& object, bool required);
std::string _initString(std::string_view key, const std::string& missing, const json::Object& object, bool required);
bool _initBool(std::string_view key, bool missing, const json::Object& object, bool required);
const json::List& listOf(std::string_view key, const json::Object& object, bool required);
const json::Object& objectOf(std::string_view key, const json::Object& object, bool required);
/// Reads "key", and registers it.
int takeKey(const json::Object& object, std::set<int>& registry);

// ---- Words

/// The place of a text among `names`, counted from `first`. One that isn't there is reported with `complaint`, if any.
template <class Enum>
std::optional<Enum> named(const auto& names, std::string_view text, const char* complaint, int first = 0) {
    for (int place = first; const auto& name : names) {
        if (text == name) return Enum(place);
        ++place;
    }
    if (complaint) report(complaint, text);
    return std::nullopt;
}

/// UTC for a text that names none.
TimeType _initTimeType(const std::string& text);
/// By "timeType", or else by "isUTC".
TimeType timeTypeOf(const json::Object& object);

// ---- Tables by number. A name that is no decimal number is skipped, and of two for one number the later holds.

std::optional<int> decimal(const std::string& name);
std::map<int, float> _jsonObject2IntFloatMap(const json::Object& object);
std::map<int, int> _jsonObject2IntIntMap(const json::Object& object);

}  // namespace ad::event
