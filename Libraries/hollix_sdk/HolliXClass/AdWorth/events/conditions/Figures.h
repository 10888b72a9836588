/*
 * Declares the figures and turns most of them into leaves by alias alone. Compares reads "value",
 * "relp" and any extra keys when it is constructed, and its getResult passes those keys to the
 * figure and compares the outcome. The first template argument is the "value" to assume when the
 * rule has none. NotNegative makes a leaf with a negative "value" fail, so the -1 of an absent one
 * can't hold by chance. The three classes at the end cover the figures that need further
 * parameters or a memory.
 */
#pragma once

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Leaf.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

/// The leaves that compare one figure of the player with "value".
namespace ad::event {

namespace figures {

// The return type matters: Compares keeps a float figure and its "value" in float, and widens an
// int one to 64 bits.
int interstitials();
int videos();
int talliedShows();
int worthLevel();
float connectionRate();
float interShowRate();
float averageOfFirst20();
float highestRequest();
// The argument of a figure like this comes from the Key in its alias, here "count", read once at
// construction.
float averageOfFirst(int count);
float averageOfDailyFirst(int days);

int playSeconds();
int playSecondsPerLoginDay();
int firstDayMinutes();
int todayMinutes();
int loginDays();
float loginDayRate();
int loginsWithin(int hours);

int levelsPassed();
int levelsOpened();
int distinctLevelsWon();
int customInt(int pos);

}  // namespace figures

/// "value" is minutes, times "coef"; the figure is seconds.
template <int Missing, auto Figure>
struct ComparesMinutes : Compares<Missing, Figure> {
    // The base has read "value" by now, and this body rescales it in place. A "value" of 4 with a
    // "coef" of 1.5 becomes 6 minutes, then 360 seconds. The conversion to a whole number comes
    // before the factor 60, so the limit is a full number of minutes.
    explicit ComparesMinutes(Parameters parameters) : Compares<Missing, Figure>(parameters) {
        // `this->` is needed because the member belongs to a base that depends on the template
        // arguments.
        int64_t& value = this->_comparison.value;
        value = worth::truncated(_initFloat("coef", 1, parameters, Optional) * float(value)) * int64_t(60);
    }
};

using AWECShowInterNum = Compares<-999, figures::interstitials>;
using AWECShowVideoAd = Compares<-999, figures::videos>;
using AWECShowAdInMins = NotNegative<Compares<-1, figures::talliedShows>>;
using AWECUserLevel = Compares<-999, figures::worthLevel>;
using AWECConnectionRate = NotNegative<Compares<-1, figures::connectionRate>>;
using AWECInterShowRate = Compares<-1, figures::interShowRate>;
using AWECInterPre20AvgEcpm = Compares<999, figures::averageOfFirst20>;
using AWECMaxAdRequestEcpm = Compares<999, figures::highestRequest>;
using AWEAvgInterEcpm = Compares<999, figures::averageOfFirst, Key{"count", 999}>;
using AWECAvgDailyFirstInterEcpm = Compares<-1, figures::averageOfDailyFirst, Key{"day"}>;

using AWECAllPlayTime = ComparesMinutes<-999, figures::playSeconds>;
using AWECAverageDailyPlayTime = NotNegative<ComparesMinutes<-1, figures::playSecondsPerLoginDay>>;
using AWECFirstDayPlayTime = Compares<-999, figures::firstDayMinutes>;
using AWECTodayPlayTime = Compares<999, figures::todayMinutes>;
using AWECTotalLoginDay = NotNegative<Compares<-1, figures::loginDays>>;
using AWECLoginDayRate = Compares<-1, figures::loginDayRate>;
using AWECGTLoginCount = Compares<-1, figures::loginsWithin, Key{"hour"}>;

using AWECMaxLevel = Compares<-999, figures::levelsPassed>;
using AWECTotalOpenLevelNum = Compares<-1, figures::levelsOpened>;
using AWECTotalFinishDistinctNum = Compares<-1, figures::distinctLevelsWon>;
using AWECCustomIntCondition = Compares<-1, figures::customInt, Key{"pos"}>;

/// The shows of the formats in "adTypes".
class AWECAdShowNum : public AWESingleCondition {
public:
    explicit AWECAdShowNum(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    WholeComparison _comparison;
    // Filled by the constructor alone, and may hold the same format more than once.
    std::vector<AdShowType> _formats;
};

/// The minutes since the first launch, or since the install. With the "unit" "hour", "value" is hours.
class AWECTimeLimit : public AWESingleCondition {
public:
    explicit AWECTimeLimit(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    // In minutes once the constructor is done, whatever the "unit" was.
    WholeComparison _comparison;
    // UTC_INSTALL counts from the install, and every other type from the first launch.
    TimeType _timeType;
};

/// The seconds in the levels "startLevel" to "endLevel". Once the player is past them, the answer is kept.
class AWECTotalLevelPlayTime : public AWESingleCondition {
public:
    explicit AWECTotalLevelPlayTime(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    WholeComparison _comparison;
    // -1 marks a bound that the rule left out.
    int _startLevel, _endLevel;
    // Empty while the answer may still change. It lives only in this object, so a newly built leaf
    // works it out again.
    std::optional<bool> _result;
};

}  // namespace ad::event
