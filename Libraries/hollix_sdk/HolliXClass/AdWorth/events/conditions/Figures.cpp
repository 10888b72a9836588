/*
 * Reads the figures that the aliases in Figures.h compare, and implements the three leaves that
 * need more than one function and one value. The figures are free functions without state, so they
 * can serve as template arguments, and they ask the shared singletons anew at each call. The three
 * leaves read their parameters once, in the constructor, and fetch the counts and times in
 * getResult.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Figures.h"

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LocalEventLogDB.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad::event {

// clang-format off
namespace {

constexpr AdShowType Interstitial = AdShowType::Interstitial;

HollixFile& file() { return *HollixFile::getInstance(); }
const HollixAdStatistics& shows() { return *HollixAdStatistics::getInstance(); }
const LevelActionStatistics& levels() { return *LevelActionStatistics::getInstance(); }

}  // namespace

namespace figures {

// The counters in data() are as fresh as the last updateCommonValue, which copies them from the ad
// statistics.
int interstitials() { return data().interShowNum; }
int videos() { return data().videoShowNum; }
int talliedShows() { return data().adShowNumInMins; }
int worthLevel() { return data().getUserWorthLevel(); }
float connectionRate() { return data().getUserNetworkingRate(); }
float interShowRate() { return data().getInterShowRate(); }
// This average stops moving after the 20th interstitial, unlike the ones below, which are asked of
// the statistics with a count or a number of days.
float averageOfFirst20() { return data().interAvgEcpmPre20; }
float highestRequest() { return data().getMaxAdRequestEcpm(int(Interstitial)); }
float averageOfFirst(int count) { return shows().getAvgPriceOfAdShowAfterRegister(Interstitial, count); }
float averageOfDailyFirst(int days) { return shows().getAvgPriceOfAdShowAfterRegisterInDays(Interstitial, 1, days); }

int playSeconds() { return data().totalGameTimeSec; }
// With no login day the result is 0, which avoids a division by zero. The division is in whole
// seconds: 1000 seconds over 3 days give 333.
int playSecondsPerLoginDay() { return loginDays() == 0 ? 0 : playSeconds() / loginDays(); }
// Whole minutes, so 119 seconds count as 1.
int firstDayMinutes() { return GameTimeDataMonitor::getInstance()->getPlayTimeInDaySec(0, false) / 60; }
int todayMinutes() { return todayPlayMinutes(TimeType::UTC); }
int loginDays() { return totalLogInDays(TimeType::UTC); }

// One less than the stored maximum level, so a maximum of 8 gives 7.
int levelsPassed() { return base::addClamped(file().getMaxLevel(), -1); }
int levelsOpened() { return levels().getTotalLevelOpenNum(0, HollixTool::getCurTimeSec()); }
int distinctLevelsWon() { return levels().getTotalLevelFinishDistinctNum(0, HollixTool::getCurTimeSec()); }
int customInt(int pos) { return gtuser2::GTUser::getInstance()->getCustomInt(pos); }
// clang-format on

float loginDayRate() {
    // Both counts use local days, while loginDays above uses UTC. A player with 0 days gets the
    // full rate of 1 instead of a division by zero.
    const int days = getUserDays(TimeType::LOCAL);
    return days == 0 ? 1 : float(totalLogInDays(TimeType::LOCAL)) / float(days);
}

int loginsWithin(int hours) {
    // 3600.0 makes the product a double. As an int it would overflow from 596524 hours on.
    return db::LocalEventLogDB::getInstance()->countGTLogin(
        worth::truncated(file().getFirstLaunchSec() + hours * 3600.0));
}

}  // namespace figures

// Each name becomes the AdShowType at its position, so Names must follow the order of that enum,
// as must `counts` in getResult. A name that isn't among the three is left out, and one that is
// listed twice is counted twice.
AWECAdShowNum::AWECAdShowNum(Parameters parameters) : _comparison(parameters, -999) {
    constexpr const char* Names[] = {"banner", "interstitial", "video"};
    for (const json::Value& name : listOf("adTypes", parameters, Optional))
        if (const auto format = named<AdShowType>(Names, name.asText(), nullptr)) _formats.push_back(*format);
}

bool AWECAdShowNum::getResult(const AdWorthEvent*) {
    const int counts[] = {data().bannerShowNum, data().interShowNum, data().videoShowNum};
    // The sum has 64 bits, so adding several int counts can't overflow. Without formats it stays
    // 0, and that 0 is still compared.
    int64_t sum = 0;
    for (const AdShowType format : _formats) sum += counts[int(format)];
    return _comparison.holds(sum);
}

// "hour" is converted here, so that getResult can work in minutes alone: a "value" of 2 becomes
// 120. If "unit" has another text, it is reported and "value" stays in minutes.
AWECTimeLimit::AWECTimeLimit(Parameters parameters) : _comparison(parameters, -1), _timeType(timeTypeOf(parameters)) {
    const json::Value* unit = findMember(parameters, "unit");
    if (unit && unit->asText() == "hour")
        _comparison.value *= 60;
    else if (unit)
        report("【AWE】无法识别的单位", "unit");
}

bool AWECTimeLimit::getResult(const AdWorthEvent*) {
    const int64_t start =
        _timeType == TimeType::UTC_INSTALL ? file().getFirstInstallTime() : file().getFirstLaunchSec();
    // The division drops the started minute: 3599 seconds are 59.
    return _comparison.holds((HollixTool::getCurTimeSec() - start) / 60);
}

AWECTotalLevelPlayTime::AWECTotalLevelPlayTime(Parameters parameters)
    : _comparison(parameters, -999),
      _startLevel(_initInt("startLevel", -1, parameters, Required)),
      _endLevel(_initInt("endLevel", -1, parameters, Required)) {
    if (_startLevel == -1 || _endLevel == -1) report("参数非法! 开始等级和结束等级未设置.", "totalLevelPlayTime");
}

bool AWECTotalLevelPlayTime::getResult(const AdWorthEvent*) {
    if (_result) return *_result;
    const bool holds = _comparison.holds(levels().getTotalLevelPlayTime(_startLevel, _endLevel));
    // Until the maximum level is beyond `_endLevel`, the play time can still grow, so the answer
    // is worked out at each call. With an end of 10 it is fixed once the maximum is 11, and the
    // statistics aren't asked again.
    if (_endLevel < file().getMaxLevel()) _result = holds;
    return holds;
}

}  // namespace ad::event
