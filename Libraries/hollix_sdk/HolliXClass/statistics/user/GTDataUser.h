#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>

#include "hollix_sdk/HolliXClass/statistics/user/GTDataDay.h"

namespace gtuser2 {

/// All that is counted of one player: totals, numbers of the game's own choice, and the first 730 days.
class GTDataUser : public base::Ref {
public:
    static constexpr char Key[] = "user_data_gt_214_201";
    static constexpr int DayCount = 730, CustomIntCount = 75;

    /// Once. Asks the phone, and reads what is stored under `Key`.
    bool init();
    /// What the hub stores there. Like the next one, it first renews the ad figures of the dictionary.
    std::string toJsonString();
    /// Such as "3:5|4:1".
    std::string getCustomIntsString();
    std::string getPropsString() const;

    /// Null when there is none, whatever the index.
    const GTDataDay* day(int index) const;
    /// Made when there is none. The answer mustn't be kept: only this call has the day's line written anew.
    GTDataDay& changeDay(int index);
    /// Empty for a day that wasn't played.
    const std::string& lineOf(int index);

    // ---- Not stored

    std::string languageCode, packageName, deviceName, deviceResolution, androidVersion;
    int firstAppVersion = 0, appVersion = 0, maxLevel = 0;
    int todayIndex = 0, userGroup = 0;
    bool sendTimerPending = false;

    // ---- Stored

    int firstLoginTime = 0;  ///< Its local date is day 0.
    std::string deviceId, randomUUID, dbg;
    int totalMin = 0;  ///< Seconds, despite its name.
    int totalUseCount = 0, totalAdShow = 0, firstPayLv = 0, totalPayCount = 0, totalCostGem = 0, gemCount = 0;
    float totalPay = 0;
    std::array<int, CustomIntCount + 1> customIntSlots{};  ///< From 1.
    std::map<int, int> props;                              ///< Items that were bought.
    std::map<int, int> customIntDic;
    std::array<int, DayCount> submitCounts{};  ///< On how many later days each was delivered.

private:
    struct Slot {
        base::RefPtr<GTDataDay> day;
        std::optional<std::string> line;
    };

    void loadAllLocalData();
    void _fillCustomIntDicWithAdWorthDatas();

    std::array<Slot, DayCount> _days;
};

}  // namespace gtuser2
