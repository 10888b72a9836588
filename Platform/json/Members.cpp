/*
 * Parses JSON text and files, and reads members by key whether or not they are there and of the
 * right type. Parsing measures the nesting first and hands the text to RapidJSON only if it is
 * shallow enough. The getters go through `find`, which answers null for a missing key, and give
 * the fallback when the type doesn't fit. `replaceFile` reads the old file through the same parser
 * before it writes the new one.
 */
#include "json/Members.h"

#include <filesystem>

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/Log.h"
#include "base/SafeFile.h"

namespace json {

namespace {

// `FindMember` may only be asked of an object, so other values end here as if the key were
// missing. The pointer leads into the document and lasts no longer than it.
const rapidjson::Value* find(const rapidjson::Value& value, const char* key) {
    if (!value.IsObject()) return nullptr;
    const auto member = value.FindMember(key);
    return member == value.MemberEnd() ? nullptr : &member->value;
}

// The parser and the writer go one call deeper for each level, and a damaged file may hold any number of them.
bool isNestedTooDeeply(const std::string& text) {
    // A hundred open levels pass, the 101st is refused.
    constexpr int limit = 100;
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        // Skips the escaped character, so that the inner quote in "a\"[" doesn't end the string
        // and the bracket after it isn't counted.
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

bool Members::parse(const std::string& text, rapidjson::Document& document) {
    return parseAny(text, document) && document.IsObject();
}

bool Members::parseAny(const std::string& text, rapidjson::Document& document) {
    if (isNestedTooDeeply(text)) return false;
    document.Parse(text.data(), text.size());
    return !document.HasParseError();
}

bool Members::readFile(const std::string& path, rapidjson::Document& document) {
    const auto text = base::readFile(path);
    return text && parse(*text, document);
}

bool Members::replaceFile(const std::string& path, const std::string& text) {
    std::error_code error;
    rapidjson::Document old;
    // A file that can't be read or holds no object is moved to its name with ".bad" added.
    // Failures to check or move it are passed over, and the new text is written all the same.
    if (std::filesystem::exists(path, error) && !readFile(path, old)) {
        base::log::warning("json", "%s is damaged and set aside", path.c_str());
        std::filesystem::rename(path, path + ".bad", error);
    }
    if (base::replaceFile(path, text)) return true;
    base::log::error("json", "Can't write %s", path.c_str());
    return false;
}

int Members::getIntOrDefault(const rapidjson::Value& value, const char* key, int fallback) {
    // 3.0 and 3000000000 aren't ints to RapidJSON, so both give the fallback.
    const auto* member = findInt(value, key);
    return member ? member->GetInt() : fallback;
}

float Members::getFloatOrDefault(const rapidjson::Value& value, const char* key, float fallback) {
    const auto* member = find(value, key);
    if (!member) return fallback;
    // A number written as 2 is an int and not a double to RapidJSON, so it needs a case of its
    // own.
    if (member->IsInt()) return float(member->GetInt());
    return member->IsDouble() ? float(member->GetDouble()) : fallback;
}

bool Members::getBoolOrDefault(const rapidjson::Value& value, const char* key, bool fallback) {
    const auto* member = find(value, key);
    return member && member->IsBool() ? member->GetBool() : fallback;
}

std::string Members::getStringOrDefault(const rapidjson::Value& value, const char* key, const std::string& fallback) {
    const auto* member = findText(value, key);
    return member ? member->GetString() : fallback;
}

// The field's present value is the fallback, so a missing or unfit member leaves it as it was.
void Members::take(const rapidjson::Value& value, const char* key, int& field) {
    field = getIntOrDefault(value, key, field);
}

void Members::take(const rapidjson::Value& value, const char* key, float& field) {
    field = getFloatOrDefault(value, key, field);
}

void Members::take(const rapidjson::Value& value, const char* key, bool& field) {
    field = getBoolOrDefault(value, key, field);
}

void Members::take(const rapidjson::Value& value, const char* key, std::string& field) {
    field = getStringOrDefault(value, key, field);
}

// The value has to be an array, as from `findArray`. Items that aren't ints are left out, so [1,
// "a", 3] gives two numbers and positions can shift.
std::vector<int> Members::integersOf(const rapidjson::Value& array) {
    std::vector<int> numbers;
    for (const auto& item : array.GetArray())
        if (item.IsInt()) numbers.push_back(item.GetInt());
    return numbers;
}

const rapidjson::Value* Members::findInt(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsInt() ? member : nullptr;
}

const rapidjson::Value* Members::findArray(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsArray() ? member : nullptr;
}

const rapidjson::Value* Members::findObject(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsObject() ? member : nullptr;
}

const rapidjson::Value* Members::findText(const rapidjson::Value& value, const char* key) {
    const auto* member = find(value, key);
    return member && member->IsString() ? member : nullptr;
}

// The text comes out compact, without spaces or line breaks between the members.
std::string Members::toJsonString(const rapidjson::Value& value) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
    value.Accept(writer);
    return buffer.GetString();
}

}  // namespace json
