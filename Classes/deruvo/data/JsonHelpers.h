#pragma once

#include <string>

#include <rapidjson/document.h>

namespace Vellora {

/// Reads members of JSON objects. A missing member, one of another kind, or a value that is no object gives the
/// default.
class JsonHelpers {
public:
    /// False when the text is no strict JSON or its root is no object.
    static bool parse(const std::string& text, rapidjson::Document& document);
    /// The same for a root of any kind.
    static bool parseAny(const std::string& text, rapidjson::Document& document);

    static int getIntOrDefault(const rapidjson::Value& value, const char* key, int fallback);
    /// Takes whole numbers too.
    static float getFloatOrDefault(const rapidjson::Value& value, const char* key, float fallback);
    static bool getBoolOrDefault(const rapidjson::Value& value, const char* key, bool fallback);
    static std::string getStringOrDefault(const rapidjson::Value& value, const char* key, const std::string& fallback);

    /// The member itself, or null when it is missing or of another kind.
    static const rapidjson::Value* findInt(const rapidjson::Value& value, const char* key);
    static const rapidjson::Value* findArray(const rapidjson::Value& value, const char* key);
    static const rapidjson::Value* findObject(const rapidjson::Value& value, const char* key);
    static const rapidjson::Value* findText(const rapidjson::Value& value, const char* key);

    /// Without blanks or line breaks.
    static std::string toJsonString(const rapidjson::Value& value);

    /// 1 for "L" and "XL", 2 for "XXL", else 0.
    static int parseDifficulty(const std::string& text);
};

}  // namespace Vellora
