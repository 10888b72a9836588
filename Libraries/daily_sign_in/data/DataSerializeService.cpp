#include "daily_sign_in/data/DataSerializeService.h"

#include "engine/files/Files.h"
#include "json/Members.h"

namespace dsi_activity {

using engine::Files;
using json::Members;
using rapidjson::Value;

void DataSerializeService::load(Records& records) const {
    parse(Files::get().readText(_getSaveFilePath()), records);
}

void DataSerializeService::parse(const std::string& text, Records& records) {
    rapidjson::Document root;
    if (!Members::parse(text, root)) return records.clear();
    const Value* activities = Members::findObject(root, "activities");
    if (!activities) return;
    records.clear();
    for (const auto& [name, value] : activities->GetObject()) {
        if (!value.IsObject()) continue;
        ActivityData& record = records[name.GetString()] = ActivityData::fromJsonValue(value);
        record.activityId = name.GetString();
    }
}

bool DataSerializeService::save(const Records& records) const {
    rapidjson::Document root(rapidjson::kObjectType);
    auto& allocator = root.GetAllocator();
    Value activities(rapidjson::kObjectType);
    for (const auto& [id, record] : records) {
        Value value;
        record.toJsonValue(value, allocator);
        activities.AddMember(Value(record.activityId.c_str(), allocator), value, allocator);
    }
    root.AddMember("activities", activities, allocator);
    return Members::replaceFile(_getSaveFilePath(), Members::toJsonString(root));
}

bool DataSerializeService::loadActivity(const std::string& id, ActivityData& data) const {
    Records records;
    load(records);
    const auto found = records.find(id);
    if (found != records.end()) data = found->second;
    return found != records.end();
}

bool DataSerializeService::saveActivity(const ActivityData& data) const {
    Records records;
    load(records);
    records[data.activityId] = data;
    return save(records);
}

std::string DataSerializeService::_getSaveFilePath() {
    return Files::get().getWritablePath() + "activity_data_daily_sign_in_version_1_0_0.json";
}

void DataSerializeService::_ensureDirectoryExists(const std::string& path) {
    const size_t end = path.find_last_of("/\\");
    if (end != path.npos) Files::get().makeFolder(path.substr(0, end));
}

void DataSerializeService::_parseJsonContent(const std::string& text, ActivityData& data) {
    data = ActivityData::fromJson(text);
    if (data.activityId.empty()) data = {};
}

}  // namespace dsi_activity
