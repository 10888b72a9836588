/*
 * Works out price floors from config entries. generateBoundPriceMethod chooses the class by the
 * type text, and the constructor reads the entry and reports its mistakes. The floor is computed
 * at each getBoundPrice call, from the player's recorded shows, a number stepped by active days,
 * or both. The stepped number is not looked up at the call: a scheduled job refreshes it, so it
 * can lag behind the day count between two runs.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/BoundPrices.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"

namespace ad {
namespace {

constexpr float LookEvery = 30;

std::optional<AdShowType> showTypeOf(const json::Value& entry) {
    return findNamed(kStringAdShowTypeMap, entry["ad_show_type"].asText());
}

/// It is made in any case, so that all its mistakes are heard.
template <class Method>
std::shared_ptr<AdBoundPriceMethod> makeOverShows(const json::Value& entry) {
    const auto method = std::make_shared<Method>(entry);
    // For an unknown format the finished method is dropped here. If it holds steps, their
    // destructor takes the job off the scheduler again.
    return showTypeOf(entry) ? method : nullptr;
}

}  // namespace

std::shared_ptr<AdBoundPriceMethod> generateBoundPriceMethod(const std::string& type, const json::Value& entry) {
    if (type == "ActiveDayFix") return std::make_shared<AdActiveDayFixBoundPrice>(entry);
    if (type == "first_max_ratio") return makeOverShows<AdPreMaxShowPriceFixBoundPrice>(entry);
    if (type == "active_day_ratio") return makeOverShows<AdActiveDayRatioBoundPrice>(entry);
    mistakes::report("AdBoundPriceAction config error, invalid type");
    return nullptr;
}

ActiveDaySteps::ActiveDaySteps(const json::Value& entry, const char* reader, const std::string& key) {
    for (const json::Value& step : entry["value"].asList()) {
        mistakes::expect(step["activeDay"].isNumber(), reader, "activeDay is not number");
        mistakes::expect(step[key].isNumber(), reader, key + " is not number");
        // The map sorts the steps by day, whatever their order in the config, as the search in
        // _updateBoundPrice needs. A repeated day keeps its last value.
        _steps[step["activeDay"].asInt()] = float(step[key].asNumber());
    }
    // Sets the number at once, or it would stay 0 until the job first ran.
    _updateBoundPrice();
    engine::Scheduler::get().schedule([this](float) { _updateBoundPrice(); }, this, reader, LookEvery);
}

ActiveDaySteps::~ActiveDaySteps() {
    // The job holds a bare this, so it must not outlast the object.
    engine::Scheduler::get().unscheduleAll(this);
}

void ActiveDaySteps::_updateBoundPrice() {
    // Finds the first step still ahead, and the one before it is the step in force. With steps at
    // days 1, 3 and 7, day 4 finds 7 and takes the value of 3. If even the first step is ahead
    // there is none before it, and _current stays as it was.
    const auto next = _steps.upper_bound(GameTimeDataMonitor::getInstance()->getActiveLoginDays(false));
    if (next != _steps.begin()) _current = std::prev(next)->second;
}

CountedShows::CountedShows(const json::Value& entry, const char* reader)
    : showType(showTypeOf(entry).value_or(AdShowType::Unknown)), showCount(entry["show_count"].asInt()) {
    // The name is checked against the table only if it is a text, so a wrong entry gives one
    // message and not two.
    if (mistakes::expect(entry["ad_show_type"].isText(), reader, "ad_show_type is not string"))
        mistakes::expect(showTypeOf(entry).has_value(), reader, "invalid ad_show_type");
    mistakes::expect(entry["show_count"].isNumber(), reader, "show_count is not number");
}

AdPreMaxShowPriceFixBoundPrice::AdPreMaxShowPriceFixBoundPrice(const json::Value& entry)
    : _shows(entry, "AdPreMaxShowPriceFixBoundPrice"), _ratio(float(entry["ratio"].asNumber())) {
    mistakes::expect(entry["ratio"].isNumber(), "AdPreMaxShowPriceFixBoundPrice config error, ratio is not number");
}

float AdPreMaxShowPriceFixBoundPrice::getBoundPrice() const {
    return player::shows().getMaxPriceOfBeginAdShow(_shows.showType, _shows.showCount) * _ratio;
}

AdActiveDayRatioBoundPrice::AdActiveDayRatioBoundPrice(const json::Value& entry)
    : _shows(entry, "AdActiveDayRatioBoundPrice"), _ratio(entry, "AdActiveDayRatioBoundPrice", "ratio") {}

float AdActiveDayRatioBoundPrice::getBoundPrice() const {
    return player::shows().getAvgPriceOfTodayBeginAdSHow(_shows.showType, _shows.showCount) * _ratio.getCurrent();
}

}  // namespace ad
