#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include <rapidjson/fwd.h>

namespace dsi_activity {

/// The trophy of one month. Year, month, progress and the first picture are saved; the rest is configured.
struct TrophyData {
    static constexpr char NoPicture[] = "trophy.png";

    int year = 0, month = 0;
    float trophyProgress = 0;
    std::string trophyImageName = NoPicture;
    std::string trophyPlistName;  ///< Empty when the pictures are files of their own.
    std::string trophyUnfinishedImageName = NoPicture;
    int trophyImageHeight = 800;  ///< The y of the trophy's top.

    bool isOf(int otherYear, int otherMonth) const { return year == otherYear && month == otherMonth; }
    bool isWon() const { return trophyProgress >= 1; }
    /// Takes all that is to be seen of another trophy.
    void takeLookOf(const TrophyData& other);

    bool operator==(const TrophyData&) const = default;
};

/// The month's own entry. Without one, an unfinished trophy that looks like that of the same month in another year, or
/// else like the first. The default record when the list is empty.
TrophyData trophyOfMonth(const std::vector<TrophyData>& trophies, int year, int month);

/// From year × 100 + month to the days that were won, in the order of the wins.
using SignInDays = std::unordered_map<int, std::vector<int>>;

/// All that is saved of one calendar.
struct ActivityData {
    std::string activityId = "DailySignIn_test";
    bool isStarted = false;
    int dataRecordTime = 0;  ///< Of the last daily reset, in seconds since 1970.
    bool isClickedIconToday = false;
    int challengeFailCount = 0;  ///< In a row.
    bool dailyRewardClaimed = false;
    SignInDays signInDays;
    std::vector<TrophyData> allTrophy;

    std::string toJson() const;
    void toJsonValue(rapidjson::Value& value, rapidjson::MemoryPoolAllocator<rapidjson::CrtAllocator>& allocator) const;

    // What is missing, damaged or of another kind keeps its default.
    static ActivityData fromJson(const std::string& text);
    static ActivityData fromJsonValue(const rapidjson::Value& value);

    bool operator==(const ActivityData&) const = default;
};

}  // namespace dsi_activity
