// How `GTUser` uploads its record. Each upload is a whole picture, so one that fails is simply forgotten.

#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/gateway/ServerSendController.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"
#include "hollix_sdk/HolliXClass/statistics/tools/AdFigures.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/DeviceIdUtils.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

constexpr char TodayKey[] = "user_date_gt_today_index", SendCountKey[] = "user_date_gt_today_send_to_server_count";
constexpr char MigratedKey[] = "user_date_gt_is_updated_hasSubmit";
constexpr auto Throttle = ServerSendController::SERVER_TYPE_GT_USER;

constexpr int Version = 203;
constexpr int ShortestGap = 120;        ///< Seconds between uploads, from the second day on.
constexpr int Deliveries = 3;           ///< A past day goes out on so many later days,
constexpr int UploadsWithPastDays = 6;  ///< and there with so many uploads.

}  // namespace

bool GTUser::_isGTStatisticsUser() {
    return HollixFile::getInstance()->getGTStatisticsUserState() > 0;
}

void GTUser::_sendDataToServer() {
    _checkUserTimeAndCount();
    _saveToFile();
    if (!_loadCurrentDayIndex() || !ServerSendController::getInstance()->isSendCheckOk(Throttle)) return;
    mirrorTotals();
    adsource::AdSourceUtils::getInstance()->requestAllSource();
    HollixRetained::getInstance()->resetSendDay();
    HollixRetained::getInstance()->handSendRequest();
    if (_isGTStatisticsUser()) upload();
}

void GTUser::mirrorTotals() const {
    settings().set("gtu2128919_r_1", getUserTotalUseCount());
    settings().set("gtu2128919_r_2", getUserTotalUseDays());
    settings().set("gtu2128919_r_3", float(thousandths(getUserTotalPaySum())) / 1000);
    settings().set("gtu2128919_r_4", getUserTotalPayCount());
    settings().set("gtu2128919_r_5", getUserTotalCostGems());
    settings().set("gtu2128919_r_6", getUserTotalGotGems());
}

void GTUser::upload() {
    const std::vector<int> days = _takeSendDayIndex();
    _pendingPayload = json::Value(makePayload(days)).toText();
    if (_pendingPayload == _lastSentPayload || (_dayIndex >= 1 && !base::clock::isOver(_lastSendTime, ShortestGap)))
        return _pendingPayload.clear();

    const auto answered = [this, sentOn = _dayIndex, days](const std::string& answer) {
        if (!isAccepted(answer)) return _pendingPayload.clear();
        _addSubmitCount(sentOn, days);
        _lastSentPayload = _pendingPayload;
        _lastSendTime = getTime();
        _saveToFile();
        ServerSendController::getInstance()->onSendSuccess(Throttle);
    };
    GameToolNet::getInstance()->sendHttp(NET_ACT_USER_RECORD, GameToolNet::encrypt(_pendingPayload), answered, 0);
}

json::Object GTUser::makePayload(const std::vector<int>& days) {
    GTDataUser& user = *_record;
    auto& source = *adsource::AdSourceUtils::getInstance();
    json::Object payload{
        {"v", Version},
        {"days", _makeSendDaysData(days)},
        {"pps", user.getPropsString()},
        {"dcl", user.getCustomIntsString()},
        {"flt", user.firstLoginTime},
        {"llt", getTime()},
        {"di", DeviceIdUtils::getDeviceId()},
        {"ruid", user.randomUUID},
        {"lg", user.languageCode},
        {"cnt", adWorthCountry()},
        {"lv", user.maxLevel},
        {"up", user.userGroup},
        {"pck", user.packageName},
        {"fst", user.firstAppVersion},
        {"lst", user.appVersion},
        {"device", user.deviceName},
        {"screen", user.deviceResolution},
        {"osVersion", user.androidVersion},
        {"channel", source.getCurrentChannel()},
        {"sc", source.getCurrentSubChannelFrom()},
        {"md", user.todayIndex},
        {"tm", user.totalMin / 60.0},
        {"tuc", user.totalUseCount},
        {"tas", user.totalAdShow},
        {"tp", user.totalPay},
        {"tpc", user.totalPayCount},
        {"fpl", user.firstPayLv},
        {"gc", user.gemCount},
        {"tcg", user.totalCostGem},
        {"ci1", thousandths(ad::event::AdWorthEventDataUtils::getInstance()->getSumOfTheDailyValue())},
        {"ci2", thousandths(ad::AdWorthDataUtils::getInstance()->getUserTotalAdWorth())},
        {"dbg", user.dbg},
    };
    for (int number = 3; number <= GTDataUser::CustomIntCount; ++number)
        payload["ci" + int2String(number)] = user.customIntSlots[number];
    return payload;
}

// ---- Which days go

std::vector<int> GTUser::_takeSendDayIndex() const {
    if (_todaySendCount >= UploadsWithPastDays) return {_dayIndex};
    std::vector<int> days;
    for (int day = 0; day <= _dayIndex; ++day)
        if (_record->submitCounts[day] < Deliveries) days.push_back(day);
    return days;
}

json::Object GTUser::_makeSendDaysData(const std::vector<int>& days) {
    json::Object lines;
    for (int day : days)
        if (const std::string& line = _record->lineOf(day); !line.empty()) lines[int2String(day)] = line;
    return lines;
}

void GTUser::_addSubmitCount(int sentOn, const std::vector<int>& days) {
    if (sentOn != _dayIndex) return;
    for (int day : days)
        if (_todaySendCount == 0 && day != _dayIndex) increase(_record->submitCounts[day]);
    increase(_todaySendCount);
    _saveTodaySendCount();
}

void GTUser::_initTodaySendCount() {
    _todaySendCount = settings().getInt(TodayKey) == _dayIndex ? settings().getInt(SendCountKey) : 0;
    _saveTodaySendCount();
}

void GTUser::_saveTodaySendCount() const {
    settings().set(TodayKey, _dayIndex);
    settings().set(SendCountKey, _todaySendCount);
}

/// Older versions marked a delivered day with 1.
void GTUser::_checkIsUpdatedOldUserSubmitCount() {
    if (!_loadCurrentDayIndex() || settings().getBool(MigratedKey)) return;
    for (int day = 0; day < _dayIndex; ++day)
        if (_record->submitCounts[day] == 1) _record->submitCounts[day] = Deliveries;
    settings().set(MigratedKey, true);
}

}  // namespace gtuser2
