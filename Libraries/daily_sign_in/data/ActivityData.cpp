#include "daily_sign_in/data/ActivityData.h"

#include <algorithm>

#include "base/WholeNumber.h"
#include "json/Members.h"

namespace dsi_activity {

using json::Members;
using rapidjson::Value;

namespace {

using Allocator = rapidjson::Document::AllocatorType;

Value writeDays(const SignInDays& months, Allocator& allocator) {
    Value object(rapidjson::kObjectType);
    for (const auto& [month, days] : months) {
        Value list(rapidjson::kArrayType);
        for (const int day : days) list.PushBack(day, allocator);
        object.AddMember(Value(std::to_string(month).c_str(), allocator), list, allocator);
    }
    return object;
}

Value writeTrophies(const std::vector<TrophyData>& trophies, Allocator& allocator) {
    Value list(rapidjson::kArrayType);
    for (const TrophyData& trophy : trophies) {
        Value object(rapidjson::kObjectType);
        object.AddMember("year", trophy.year, allocator);
        object.AddMember("month", trophy.month, allocator);
        object.AddMember("trophyProgress", double(trophy.trophyProgress), allocator);
        object.AddMember("trophyImageName", Value(trophy.trophyImageName.c_str(), allocator), allocator);
        list.PushBack(object, allocator);
    }
    return list;
}

SignInDays readDays(const Value& object) {
    SignInDays months;
    for (const auto& [name, days] : object.GetObject()) {
        const auto month = base::wholeNumber<int>({name.GetString(), name.GetStringLength()});
        if (month && days.IsArray()) months[*month] = Members::integersOf(days);
    }
    return months;
}

TrophyData readStoredTrophy(const Value& object) {
    TrophyData trophy;
    Members::take(object, "year", trophy.year);
    Members::take(object, "month", trophy.month);
    Members::take(object, "trophyProgress", trophy.trophyProgress);
    Members::take(object, "trophyImageName", trophy.trophyImageName);
    return trophy;
}

}  // namespace

void TrophyData::takeLookOf(const TrophyData& other) {
    trophyImageName = other.trophyImageName;
    trophyPlistName = other.trophyPlistName;
    trophyUnfinishedImageName = other.trophyUnfinishedImageName;
    trophyImageHeight = other.trophyImageHeight;
}

TrophyData trophyOfMonth(const std::vector<TrophyData>& trophies, int year, int month) {
    if (trophies.empty()) return {};
    for (const TrophyData& trophy : trophies)
        if (trophy.isOf(year, month)) return trophy;
    const auto namesake = std::ranges::find(trophies, month, &TrophyData::month);
    TrophyData borrowed{year, month};
    borrowed.takeLookOf(namesake != trophies.end() ? *namesake : trophies.front());
    return borrowed;
}

std::string ActivityData::toJson() const {
    rapidjson::Document document;
    toJsonValue(document, document.GetAllocator());
    return Members::toJsonString(document);
}

void ActivityData::toJsonValue(Value& value, Allocator& allocator) const {
    value.SetObject();
    value.AddMember("activityId", Value(activityId.c_str(), allocator), allocator);
    value.AddMember("isStarted", isStarted, allocator);
    value.AddMember("dataRecordTime", dataRecordTime, allocator);
    value.AddMember("isClickedIconToday", isClickedIconToday, allocator);
    value.AddMember("challengeFailCount", challengeFailCount, allocator);
    value.AddMember("dailyRewardClaimed", dailyRewardClaimed, allocator);
    value.AddMember("signInDays", writeDays(signInDays, allocator), allocator);
    value.AddMember("allTrophy", writeTrophies(allTrophy, allocator), allocator);
}

ActivityData ActivityData::fromJson(const std::string& text) {
    rapidjson::Document document;
    return Members::parse(text, document) ? fromJsonValue(document) : ActivityData();
}

ActivityData ActivityData::fromJsonValue(const Value& value) {
    ActivityData data;
    Members::take(value, "activityId", data.activityId);
    Members::take(value, "isStarted", data.isStarted);
    Members::take(value, "dataRecordTime", data.dataRecordTime);
    Members::take(value, "isClickedIconToday", data.isClickedIconToday);
    Members::take(value, "challengeFailCount", data.challengeFailCount);
    Members::take(value, "dailyRewardClaimed", data.dailyRewardClaimed);
    if (const Value* days = Members::findObject(value, "signInDays")) data.signInDays = readDays(*days);
    if (const Value* trophies = Members::findArray(value, "allTrophy"))
        data.allTrophy = Members::objectsOf(*trophies, readStoredTrophy);
    return data;
}

}  // namespace dsi_activity
