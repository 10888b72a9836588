#pragma once

#include <string>
#include <vector>

#include "daily_sign_in/data/ActivityData.h"

namespace dsi_activity {

struct DailyRewardItem {
    std::string rewardName;
    std::string rewardCount;  ///< A whole number, as a text.
    std::string rewardImageName;
    std::string rewardPlistName;  ///< Empty when the picture is a file of its own.
};

/// The designer's settings of the calendar. What a file leaves out, or gives as another kind, keeps its default.
struct ActivityConfig {
    static constexpr char UsualIconScene[] = "每日挑战模块_活动入口.drovik";

    /// Null, with a line in the log, when the file is missing or empty.
    static ActivityConfig* parseFromFile(const std::string& file);
    /// Never null.
    static ActivityConfig* createFromJsonString(const std::string& text);
    void release() { delete this; }

    void _parseFromJson(const std::string& text);

    int openLevel = 0;
    int startYear = 2024, startMonth = 1, startDay = 1;
    bool isRewardPopupEnabled = false;
    bool isReturnHomeAfterWin = false;  ///< A win closes the calendar.
    std::vector<DailyRewardItem> dailyRewardItems;
    std::vector<int> dailyRewardRates;
    std::vector<TrophyData> trophyConfigs;

    // The scenes, for the whole program. Each configuration that names one replaces it.
    static inline std::string iconDrovikFile = UsualIconScene;
    static inline std::string mainPageDrovikFile = "每日挑战模块_签到页_主页.drovik";
    static inline std::string calendarDrovikFile = "每日挑战模块_签到页_日历.drovik";
    static inline std::string signInTrophyDrovikFile = "每日挑战模块_签到页_奖杯.drovik";
    static inline std::string trophyPageDrovikFile = "每日挑战模块_签到页_浮层_完成挑战浮层.drovik";
    static inline std::string trophyDrovikFile = "每日挑战模块_展示页_主页.drovik";
    static inline std::string trophyCellDrovikFile = "每日挑战模块_展示页_主页_奖杯行.drovik";
    static inline std::string yearCellDrovikFile = "每日挑战模块_展示页_主页_年份行.drovik";
    static inline std::string trophyShowPopupDrovikFile = "每日挑战模块_展示页_浮层_奖杯展示浮层.drovik";
};

}  // namespace dsi_activity
