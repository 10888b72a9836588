#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/statistics/user/GTDataUser.h"
#include "hollix_sdk/HolliXClass/statistics/user/UnsentQueue.h"

namespace gtuser2 {

/// Counts what one player does into their record, stores it, and uploads it if they are sampled.
///
/// Days are local dates, and that of the first start is 0. Before `setup`, and outside the first 730 days, nothing is
/// counted or sent. A game is a launch, or a return after more than two minutes. No operation stores the record more
/// than once.
class GTUser : public base::Ref {
    using Text = const std::string&;

public:
    using Extras = std::map<std::string, json::Value>;
    using Counts = std::map<int, int>;

    static GTUser* getInstance();

    void setup(int userGroup);
    void onPause();
    void onResume();
    /// Stores and uploads now.
    void packToServer() { _sendDataToServer(); }

    /// A device that is listed at `setup` is no longer sampled.
    void addStatisticsBlacklist(Text deviceId) { _statisticsBlacklist.push_back(deviceId); }
    bool isInStatisticsBlacklist() const { return _inStatisticsBlacklist; }

    // ---- Levels and gems

    void addStartLevel(int level);
    void addWinLevel(int level, int moves, const Extras& extras) { endLevel(level, GTDataDay::Won, moves, extras); }
    void addFailLevel(int level, const Extras& extras) { endLevel(level, GTDataDay::Failed, 0, extras); }
    void addReplayLevel(int level, const Extras& extras) { endLevel(level, GTDataDay::Replayed, 0, extras); }
    void addQuitLevel(int level, const Extras& extras) { endLevel(level, GTDataDay::Quit, 0, extras); }
    void setMaxLv(int level);
    void userGotGem(int amount);
    void userCostGem(int amount);
    /// Got when positive, spent when negative.
    void userAlterGem(int amount);

    /// A text for developers, without its single quotes.
    void dbgInfo(Text text);
    void appendDbgInfo(Text text);

    // ---- Items and purchases. Their records are kept until the gateway has them.

    /// `source` says what gave or took it, and `parts` what a bundle held. The last two numbers are the caller's own.
    void updatePropNum(int source, int item, int count, int level, const Counts& parts, int first, int second);
    void purchase(int source, int product, float amount, int level, const Counts& items, int first, int second);
    /// The callback hears the gateway's answer, or that it has failed.
    void neworkIsOk(const std::function<void(Text)>& callback);

    // ---- Placements of ads. These go with the next upload.

    void shouldDisplayPlacement(Text name);
    void cancelDisplayPlacement(Text name);
    void hasDisplayPlacement(Text name, bool isHouseAd, Text adKey);
    void clickPlacement(Text name) { countPlacement(&GTDataDay::clickPlacement, name); }
    void hollixDisplayPlacement(Text name) { countPlacement(&GTDataDay::hollixDisplayPlacement, name); }
    /// Over all days: how often they should have shown, and how often with a network.
    std::pair<int, int> getInterShouldShowCount(const std::vector<std::string>& names);

    // ---- Numbers of the caller's choice, in the slots 1 to 75. The SDK keeps 20 to 40, and 1 and 2 aren't sent.

    void customInt(int number, int value);
    int getCustomInt(int number) const;
    // From slot 3 on
    void setCustomInt(int number, int value);
    void setCustomIntAndNoAtOnceSendToServer(int number, int value);
    void HXInternalsetCustomInt(int number, int value);
    void HXInternalAddCustomIntAndNoSent(int number, int amount);
    // The slots 3 and 4: all sets within a frame make one upload.
    void setCustomInt3(int value) { setSlotSoon(3, value); }
    void setCustomInt4(int value) { setSlotSoon(4, value); }
    void setCustomInt5(int value) { setCustomInt(5, value); }
    void customInt3add(int amount) { setCustomInt(3, slotPlus(3, amount)); }
    void customInt4add(int amount) { setCustomInt(4, slotPlus(4, amount)); }
    void customInt5add(int amount) { setCustomInt(5, slotPlus(5, amount)); }
    void timerCallback(float);

    /// A dictionary beside the slots. The keys 18 to 41 are overwritten with figures of ads.
    int getCustomIntDic(int key, int missing);
    void updateCustomIntDic(int key, int value, bool send);
    /// Values of 0 are passed over.
    void updateCustomIntDic(const Counts& values);

    // ---- Questions. Times are seconds.

    int getUserGroup() const { return _record->userGroup; }
    /// -1 outside the 730 days.
    int getTodayIndex() { return _loadCurrentDayIndex() ? _dayIndex : -1; }
    int getTodayGameTime() { return getSomeDayGameTime(getTodayIndex()); }
    int getTotalGameTime() { return _loadCurrentDayIndex() ? _record->totalMin : 0; }
    int getSomeDayGameTime(int day) const { return dayUpToToday(day) ? dayUpToToday(day)->gameTime : 0; }
    int getSomeDayUseCount(int day) const { return dayUpToToday(day) ? dayUpToToday(day)->useCount : 0; }
    /// Whether more than one thing happened to levels.
    bool isOneDayUserLoginAndPlay(int day) const;
    int getUserTotalUseCount() const { return _record->totalUseCount; }
    int getUserTotalUseDays() const;
    float getUserTotalPaySum() const { return _record->totalPay; }
    int getUserTotalPayCount() const { return _record->totalPayCount; }
    int getUserTotalCostGems() const { return _record->totalCostGem; }
    int getUserTotalGotGems() const;

private:
    /// The foreground time of the running level.
    struct LevelTimer {
        std::optional<base::clock::Moment> start = {}, pause = {};
        double paused = 0;
    };
    struct Origin;

    // Counting.cpp
    bool _loadCurrentDayIndex();
    /// Today's record, marked as played; null when nothing is counted.
    GTDataDay* playToday();
    const GTDataDay* dayUpToToday(int day) const { return day <= _record->todayIndex ? _record->day(day) : nullptr; }
    void _saveToFile();
    void _checkOnResumeTimeCount();
    void _addGameCount();
    void _checkUserTimeAndCount();
    void endLevel(int level, GTDataDay::FinishState result, int moves, const Extras& extras);
    int _getLevelSeconds();
    void _saveLastLevelInfo() const;
    void changeGems(int gained, int spent);
    void countPlacement(void (GTDataDay::*count)(Text), Text name);

    // Upload.cpp
    static bool _isGTStatisticsUser();
    void _sendDataToServer();
    void mirrorTotals() const;
    void upload();
    json::Object makePayload(const std::vector<int>& days);
    std::vector<int> _takeSendDayIndex() const;
    json::Object _makeSendDaysData(const std::vector<int>& days);
    void _addSubmitCount(int sentOn, const std::vector<int>& days);
    void _initTodaySendCount();
    void _saveTodaySendCount() const;
    void _checkIsUpdatedOldUserSubmitCount();

    // CustomInts.cpp
    bool setSlot(int number, int value, int lowest = 3);
    void setSlotSoon(int number, int value);
    int slotPlus(int number, int amount) const;
    void _testSendCustomIntForGameCount();

    // Items.cpp
    template <class Amount>
    json::Value makeRecord(const Origin& origin, int id, Amount amount, const json::List& parts) const;
    json::List makeItemRecords(const Origin& origin, const Counts& items) const;

    base::RefPtr<GTDataUser> _record = base::make<GTDataUser>();
    bool _isSetUp = false, _isPaused = false;
    int _dayIndex = 0;
    std::optional<base::clock::Moment> _lastPause;
    base::clock::Moment _gameTimeStart = base::clock::Moment::now();
    int _gameTimeCounted = 0;  ///< Seconds since then that are booked.
    int _lastStartLevel = -1, _lastStartLevelFinishState = GTDataDay::Unfinished;
    LevelTimer _timer;

    std::string _pendingPayload, _lastSentPayload;
    int _lastSendTime = 0, _todaySendCount = 0;
    std::vector<std::string> _statisticsBlacklist;
    bool _inStatisticsBlacklist = false;
    UnsentQueue _unsentProps{"user_data_gt_unsendList_prop_202", NET_ACT_ITEM_CHANGES};
    UnsentQueue _unsentPurchases{"user_data_gt_unsendList_purchase_203", NET_ACT_PURCHASES};
};

}  // namespace gtuser2
