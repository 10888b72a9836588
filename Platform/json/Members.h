#pragma once

#include <string>
#include <vector>

#include <rapidjson/document.h>

namespace json {

/// Reads members of objects, for files whose order of members counts and that are therefore read with RapidJSON. A
/// missing member, one of another kind, or a value that is no object gives the default.
class Members {
public:
    /// False when the text is no strict JSON or its root is no object.
    static bool parse(const std::string& text, rapidjson::Document& document);
    /// False when the text is no strict JSON; its root may be of any kind.
    static bool parseAny(const std::string& text, rapidjson::Document& document);

    /// False when the file is missing or holds no object.
    static bool readFile(const std::string& path, rapidjson::Document& document);
    /// An old file that holds no object is kept, with ".bad" behind its name. A failure is logged.
    static bool replaceFile(const std::string& path, const std::string& text);

    static int getIntOrDefault(const rapidjson::Value& value, const char* key, int fallback);
    /// Takes whole numbers too.
    static float getFloatOrDefault(const rapidjson::Value& value, const char* key, float fallback);
    static bool getBoolOrDefault(const rapidjson::Value& value, const char* key, bool fallback);
    static std::string getStringOrDefault(const rapidjson::Value& value, const char* key, const std::string& fallback);

    /// Reads a member into a field, whose value is the default.
    static void take(const rapidjson::Value& value, const char* key, int& field);
    static void take(const rapidjson::Value& value, const char* key, float& field);
    static void take(const rapidjson::Value& value, const char* key, bool& field);
    static void take(const rapidjson::Value& value, const char* key, std::string& field);

    // The items of one kind in an array; others are skipped.
    static std::vector<int> integersOf(const rapidjson::Value& array);
    template <class Read>
    static auto objectsOf(const rapidjson::Value& array, Read read) {
        std::vector<decltype(read(array))> records;
        for (const auto& item : array.GetArray())
            if (item.IsObject()) records.push_back(read(item));
        return records;
    }

    /// The member itself, or null when it is missing or of another kind.
    static const rapidjson::Value* findInt(const rapidjson::Value& value, const char* key);
    static const rapidjson::Value* findArray(const rapidjson::Value& value, const char* key);
    static const rapidjson::Value* findObject(const rapidjson::Value& value, const char* key);
    static const rapidjson::Value* findText(const rapidjson::Value& value, const char* key);

    /// Without blanks or line breaks.
    static std::string toJsonString(const rapidjson::Value& value);
};

}  // namespace json
