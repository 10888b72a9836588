#include "local_storage/JsonLists.h"

#include "base/Numbers.h"
#include "engine/files/Files.h"

namespace ririr {

json::Value readJsonFile(const std::string& path) {
    return json::parse(engine::Files::get().readText(path));
}

json::Object readJsonFile2Object(const std::string& path) {
    return readJsonFile(path).asObject();
}

std::vector<int> jsonToIntArray(const json::Value& value) {
    std::vector<int> numbers;
    for (const json::Value& item : value.asList()) numbers.push_back(item.asInt());
    return numbers;
}

std::vector<std::vector<int>> jsonToIntArray2(const json::Value& value) {
    std::vector<std::vector<int>> lists;
    for (const json::Value& item : value.asList()) lists.push_back(jsonToIntArray(item));
    return lists;
}

std::vector<std::string> jsonToStrArray(const json::Value& value) {
    std::vector<std::string> texts;
    for (const json::Value& item : value.asList()) texts.push_back(item.asText());
    return texts;
}

std::vector<std::vector<std::string>> jsonToStrArray2(const json::Value& value) {
    std::vector<std::vector<std::string>> lists;
    for (const json::Value& item : value.asList()) {
        if (item.isList()) lists.push_back(jsonToStrArray(item));
    }
    return lists;
}

json::Value mapIIToJson(const std::map<int, int>& map) {
    json::Object members;
    for (const auto& [key, value] : map) members[std::to_string(key)] = value;
    return members;
}

std::map<int, int> jsonToMapII(const json::Value& value) {
    std::map<int, int> map;
    for (const auto& [name, member] : value.asObject()) map[int(base::leadingInteger(name))] = member.asInt();
    return map;
}

}  // namespace ririr
