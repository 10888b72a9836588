/*
 * Parses JSON text after a check of its nesting depth, and reads members by key without ever
 * failing on a wrong type. The lookups go through one find function and then test the type, so an
 * absent member and one of another type lead to the same result: the fallback or a null pointer.
 * Pointers that are returned lead into the caller's document and are valid only while it stays
 * alive and unchanged.
 */
#include "deruvo/data/JsonHelpers.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace Vellora {

namespace {

const rapidjson::Value* find(const rapidjson::Value& value, const char* key) {
    // RapidJSON allows FindMember on objects only, so this test lets callers pass any value, such
    // as an array entry of unknown type.
    if (!value.IsObject()) return nullptr;
    const auto member = value.FindMember(key);
    return member == value.MemberEnd() ? nullptr : &member->value;
}

// The parser and the writer go one call deeper for each level, and a damaged file may hold any number of them.
bool isNestedTooDeeply(const std::string& text) {
    // A hundred open levels pass; the hundred and first is refused.
    constexpr int limit = 100;
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        // A backslash inside a string takes the next character with it, so an escaped quote
        // doesn't end the string and brackets after it still count as text.
        if (quoted && c == '\\')
            ++i;
        else if (c == '"')
            quoted = !quoted;
        else if (quoted)
            continue;
        else if (c == '[' || c == '{') {
            if (++depth > limit) return true;
        } else if (c == ']' || c == '}')
            --depth;
    }
    return false;
}

}  // namespace

bool JsonHelpers::parse(const std::string& text, rapidjson::Document& document) {
    // The type is looked at only after a successful parse; a file whose root is an array fails
    // here but passes parseAny.
    return parseAny(text, document) && document.IsObject();
}

bool JsonHelpers::parseAny(const std::string& text, rapidjson::Document& document) {
    // This has to come before Parse, because the recursion that could exhaust the stack happens
    // inside it.
    if (isNestedTooDeeply(text)) return false;
    document.Parse(text.data(), text.size());
    return !document.HasParseError();
}

int JsonHelpers::getIntOrDefault(const rapidjson::Value& value, const char* key, int fallback) {
    // Only whole numbers in the range of int count: 3 is read, while 3.0 and 3000000000 give the
    // fallback.
    const auto* member = findInt(value, key);
    return member ? member->GetInt() : fallback;
}

float JsonHelpers::getFloatOrDefault(const rapidjson::Value& value, const char* key, float fallback) {
    const auto* member = find(value, key);
    if (!member) return fallback;
    // A whole number such as 2 isn't a double to RapidJSON, so it needs its own branch to be read
    // as 2.0.
    if (member->IsInt()) return float(member->GetInt());
    return member->IsDouble() ? float(member->GetDouble()) : fallback;
}

bool JsonHelpers::getBoolOrDefault(const rapidjson::Value& value, const char* key, bool fallback) {
    const auto* member = find(value, key);
    // The numbers 0 and 1 aren't taken as false and true; they give the fallback.
    return member && member->IsBool() ? member->GetBool() : fallback;
}

std::string JsonHelpers::getStringOrDefault(const rapidjson::Value& value, const char* key,
                                            const std::string& fallback) {
    const auto* member = findText(value, key);
    return member ? member->GetString() : fallback;
}

const rapidjson::Value* JsonHelpers::findInt(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsInt() ? member : nullptr;
}

const rapidjson::Value* JsonHelpers::findArray(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsArray() ? member : nullptr;
}

const rapidjson::Value* JsonHelpers::findObject(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsObject() ? member : nullptr;
}

const rapidjson::Value* JsonHelpers::findText(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsString() ? member : nullptr;
}

std::string JsonHelpers::toJsonString(const rapidjson::Value& value) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
    // The writer sends the value's parts into the buffer as compact JSON, without added spaces or
    // line breaks.
    value.Accept(writer);
    return buffer.GetString();
}

int JsonHelpers::parseDifficulty(const std::string& text) {
    // The comparison is exact, so "xl" in small letters gives 0.
    if (text == "L" || text == "XL") return 1;
    return text == "XXL" ? 2 : 0;
}

}  // namespace Vellora
