// Every type of leaf, by the name that the rules use for it.

#include <ranges>

#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Backups.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Days.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Events.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Figures.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Keys.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Player.h"

namespace ad::event {

namespace {

// The constructor is chosen at compile time. A leaf that can be constructed from the parameters
// receives them, and one that can't, such as AWECCostRecovery, is made without arguments. Either
// way the signature is the same, so each instantiation fits the pointer in `Type::build`.
template <class Leaf>
base::RefPtr<AWESingleCondition> build(Parameters parameters) {
    if constexpr (std::constructible_from<Leaf, Parameters>)
        return base::make<Leaf>(parameters);
    else
        return base::make<Leaf>();
}

// The builder is a plain function pointer and not a capturing object, which keeps a row a literal
// type and lets the whole table be constexpr.
struct Type {
    std::string_view name;
    base::RefPtr<AWESingleCondition> (*build)(Parameters);
};

/// A row of the table.
enum class ConditionClass : int { Default = 0 };

// "default" has to stay in row 0, because ConditionClass::Default is used as an index into this
// table. The other rows are found by name, so their order carries no meaning.
constexpr Type Types[] = {
    {"default", build<AWESingleCondition>},
    {"showInterstitialAd", build<AWECShowInterNum>},
    {"firstDayPlayTime", build<AWECFirstDayPlayTime>},
    {"firstDayPlayTimeOver20", build<AWECFirstDayPlayTimeOver20>},
    {"playTimeMins", build<AWECAllPlayTime>},
    {"userLevel", build<AWECUserLevel>},
    {"timeInterval", build<AWECTimeInterval>},
    {"worthInterval", build<AWECWorthInterval>},
    {"timeLimit", build<AWECTimeLimit>},
    {"showVideoAd", build<AWECShowVideoAd>},
    {"costRecovery", build<AWECCostRecovery>},
    {"loginAndPlayOnce", build<AWECLoginAndPlayOnce>},
    {"loginInRange", build<AWECLoginInDateRange>},
    {"todayInRange", build<AWECTodayInDateRange>},
    {"averageDailyTime", build<AWECAverageDailyPlayTime>},
    {"otherEvent", build<AWECOtherEvent>},
    {"hasBeenSent", build<AWECHasBeenSent>},
    {"userGroup", build<AWECUserGroup>},
    {"connectionRate", build<AWECConnectionRate>},
    {"totalLoginDay", build<AWECTotalLoginDay>},
    {"showAdInMins", build<AWECShowAdInMins>},
    {"weightWorth", build<AWECWeightWorth>},
    {"todayPlayTime", build<AWECTodayPlayTime>},
    {"onlyOnceADay", build<AWECOnlyOnceADay>},
    {"special0", build<AWECSpecialConditions_0>},
    {"anyDayPlayTime", build<AWECAnyDayPlayTime>},
    {"replenishWorth", build<AWECReplenishWorth>},
    {"custom", build<AWECCustom>},
    {"interPre20AvgEcpm", build<AWECInterPre20AvgEcpm>},
    {"maxAdRequestEcpm", build<AWECMaxAdRequestEcpm>},
    {"countrys", build<AWECCountry>},
    {"worthLevel", build<AWECWorthLevel>},
    {"maxLevel", build<AWECMaxLevel>},
    {"totalLevelPlayTime", build<AWECTotalLevelPlayTime>},
    {"specificDayMinPlayMinutes", build<AWECSpecificDayMinPlayMinutes>},
    {"playTimeRatioOfDay1", build<AWECDay1PlayTimeRatio>},
    {"channelName", build<AWECChannelName>},
    {"subChannelName", build<AWECSubChannelName>},
    {"daySendLimit", build<AWECDaySendLimit>},
    {"eventTotalWorthRange", build<AWECWorthTotalRange>},
    {"anyDayGTUseCount", build<AWECAnyDayGTUseCount>},
    {"avgInterEcpm", build<AWEAvgInterEcpm>},
    {"gtLoginCount", build<AWECGTLoginCount>},
    {"interShowRate", build<AWECInterShowRate>},
    {"loginDayRate", build<AWECLoginDayRate>},
    {"avgDailyFirstInterEcpm", build<AWECAvgDailyFirstInterEcpm>},
    {"appType", build<AWECAppType>},
    {"adShowNum", build<AWECAdShowNum>},
    {"totalOpenLevelNum", build<AWECTotalOpenLevelNum>},
    {"totalFinishDistinctNum", build<AWECTotalFinishDistinctNum>},
    {"customInt", build<AWECCustomIntCondition>},
};

}  // namespace

// An unknown type doesn't stop the loading of the rules: it is reported, and the caller gets the
// plain AWESingleCondition of row 0, the same leaf that the name "default" gives.
base::RefPtr<AWESingleCondition> AWESingleCondition::create(const std::string& type, Parameters parameters) {
    // The enum value stands for the position of the name, although only row 0 has an enumerator.
    // "userLevel", for example, is row 5 and comes back as ConditionClass(5), which is valid
    // because the enum has int as its fixed underlying type.
    const auto row = named<ConditionClass>(Types | std::views::transform(&Type::name), type, nullptr);
    if (!row) report("【AWE】无法识别的条件类型 " + type + "！");
    // `build` is the pointer in the row here, not the template above.
    return Types[int(row.value_or(ConditionClass::Default))].build(parameters);
}

}  // namespace ad::event
