#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/Geometry.h"
#include "json/Value.h"

namespace ririr {

/// Typed values by key, in one JSON object. What is missing or of another kind reads as the default, or adds nothing to
/// a given list or map. A key that was asked for stays in the text, as null.
class Json11Utils {
public:
    virtual ~Json11Utils() = default;

    // ---- The whole object

    /// False, with everything as it was, when the text is no JSON. What is no object is an empty one.
    bool initWithString(std::string_view text, std::string_view key = "");
    /// False, with everything as it was, when the value is no object.
    bool initWithJson(const json::Value& value);
    std::string dumpString() const { return json::Value(_store).toText(); }
    /// As `dumpString`: nothing is enciphered.
    std::string dumpStringOfPW(std::string_view) const { return dumpString(); }

    // ---- Single values

    bool getBoolForKey(const std::string& key, bool otherwise) { return _store[key].asBool(otherwise); }
    int getIntegerForKey(const std::string& key, int otherwise) { return _store[key].asInt(otherwise); }
    float getFloatForKey(const std::string& key, float otherwise) { return float(_store[key].asNumber(otherwise)); }
    double getDoubleForKey(const std::string& key, double otherwise) { return _store[key].asNumber(otherwise); }
    std::string getStringForKey(const std::string& key, const std::string& otherwise);
    /// Bytes, which are kept as base 64.
    virtual std::string getDataForKey(const std::string& key, const std::string& otherwise);
    const json::Value& getJsonForKey(const std::string& key) { return _store[key]; }
    json::Value& getRefJsonForKey(const std::string& key) { return _store[key]; }

    void setBoolForKey(const std::string& key, bool value) { setJsonForKey(key, value); }
    void setIntegerForKey(const std::string& key, int value) { setJsonForKey(key, value); }
    void setFloatForKey(const std::string& key, float value) { setJsonForKey(key, value); }
    void setDoubleForKey(const std::string& key, double value) { setJsonForKey(key, value); }
    void setStringForKey(const std::string& key, const std::string& value) { setJsonForKey(key, value); }
    void setDataForKey(const std::string& key, std::string_view bytes);
    void setJsonForKey(const std::string& key, json::Value value);

    // ---- Lists and sets. Items of another kind read as 0 or ""; a set leaves them out. A given list takes the stored
    // one's place; lists of lists, points and sets are added to.

    std::vector<int> getIntArrayForKey(const std::string& key);
    void getIntArrayForKey(const std::string& key, std::vector<int>& result);
    void getMultIntArrayForKey(const std::string& key, std::vector<std::vector<int>>& result);
    std::vector<std::string> getStringArrayForKey(const std::string& key);
    void getStringArrayForKey(const std::string& key, std::vector<std::string>& result);
    void getArrayForKey(const std::string& key, json::List& result);
    void getIntSetForKey(const std::string& key, std::set<int>& result);
    void getVec2ListForKey(const std::string& key, std::vector<engine::Vec2>& result);

    void setIntArrayForKey(const std::string& key, const std::vector<int>& values);
    void setMultIntArrayForKey(const std::string& key, const std::vector<std::vector<int>>& values);
    void setStringArrayForKey(const std::string& key, const std::vector<std::string>& values);
    void setArrayForKey(const std::string& key, const json::List& values);
    void setIntSetForKey(const std::string& key, const std::set<int>& values);
    /// x and y in turn, without their fractions when asked.
    void setVec2ListForKey(const std::string& key, const std::vector<engine::Vec2>& points, bool asInteger);

    // ---- Maps. Stored entries are added to the given map, whose other ones stay; `getMapForKey` replaces it.

    void getMapForKey(const std::string& key, json::Object& result);
    void getMap_IntIntForKey(const std::string& key, std::map<int, int>& result);
    void getMap_IntStrForKey(const std::string& key, std::map<int, std::string>& result);
    void getMap_IntArrForKey(const std::string& key, std::map<int, std::vector<int>>& result);
    void getMap_StrStrForKey(const std::string& key, std::map<std::string, std::string>& result);

    void setMapForKey(const std::string& key, const json::Object& members);
    void setMap_IntIntForKey(const std::string& key, const std::map<int, int>& values);
    void setMap_IntStrForKey(const std::string& key, const std::map<int, std::string>& values);
    void setMap_IntArrForKey(const std::string& key, const std::map<int, std::vector<int>>& values);
    void setMap_StrStrForKey(const std::string& key, const std::map<std::string, std::string>& values);

    // ---- Numbers as one short text: each takes `width` digits of 64

    void getInt64ListForKey(const std::string& key, std::vector<int>& result, int width);
    void setInt64ListForKey(const std::string& key, const std::vector<int>& values, int width);

    static char to64Char(int digit);
    static int to64Int(char digit);
    static std::string to64Str(int value, int width);
    static int to64Int(std::string_view digits);

protected:
    json::Object _store;
    bool _encrypt = true;   ///< Asked for; whoever saves the text may look at it.
    bool _changed = false;  ///< Set by every setter, cleared by whoever saves the text.
};

}  // namespace ririr
