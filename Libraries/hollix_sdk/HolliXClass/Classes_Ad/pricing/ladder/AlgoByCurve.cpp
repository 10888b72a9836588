/*
 * Wraps the planning of the derived classes, so that whatever they throw becomes a reported event
 * and the fallback ladder. `init` copies the floors, and `preparePlan` must run on the main thread
 * before each `getPreloadFloors`, which works from those copies on a worker. Once a ladder is
 * there, the index methods walk it from its middle according to what loaded.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoByCurve.h"

#include <stdexcept>

#include "base/Chance.h"
#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"

namespace ad {

void AlgoByCurve::init(AdShowType showType, const std::string& poolName) {
    _showType = showType;
    _poolName = poolName;
    _country = player::country();
    _needSubThread = true;
    _floors = StrategyConfigUtils::getInstance()->getPriceVector(poolName);
}

void AlgoByCurve::setFloorNum(int count) {
    // Only compares, so `init` has to come first: it fills `_floors`.
    mistakes::expect(count == std::ssize(_floors), "config is wrong.");
}

void AlgoByCurve::preparePlan() {
    // The values stand in the order of the fields of `Moment`. The seed is drawn here too, so that
    // the worker needn't touch the shared source of chance.
    _moment = {event::AdWorthEventDataUtils::getInstance()->hoursSinceFirstLaunch, StrategyConfigUtils::_sessionNum,
               gtuser2::GTUser::getInstance()->getUserGroup(), StrategyConfigUtils::getInstance()->isUserAllowATT(),
               base::chance::bits()};
}

std::vector<int> AlgoByCurve::getPreloadFloors(const Inputs& inputs) {
    // Read outside the `try`, so that the report has a price even when the inputs are empty.
    const double startPrice = inputs.empty() ? 0 : inputs.front();
    try {
        // `at` throws for a missing number, so fewer than seven inputs end in the fallback ladder
        // too.
        const auto input = [&](size_t index) { return float(inputs.at(index)); };
        return plan(input(0), {input(1), input(2), input(3), input(4), input(5), input(6)});
    } catch (const std::exception& error) {
        reportError(error.what(), startPrice);
    } catch (...) {
        reportError("unexpected error", startPrice);
    }
    return getFallbackLadder();
}

void AlgoByCurve::require(bool holds, const char* error) {
    if (!holds) throw std::runtime_error(error);
}

void AlgoByCurve::_updateFeaturesVector(float logMeanWorth, const PoolHistory& history) {
    const FeatureRow row = makeFeatureRow(logMeanWorth, _moment.hoursSinceFirstLaunch, _moment.session, history);
    _featureVector.assign(row.begin(), row.end());
}

void AlgoByCurve::reportError(const std::string& error, double startPrice) const {
    const std::map<std::string, std::string> properties = {
        {"error", error},
        {"platform", _poolName},
        {"ad_showtype", std::to_string(int(_showType))},
        {"country", _country},
        {"input_price", rt_num2string(startPrice, 0)},
        {"user_group", std::to_string(_moment.userGroup)},
    };
    base::log::warning("ad models", "No plan for pool \"%s\": %s", _poolName.c_str(), error.c_str());
    // The task owns copies of the event's name pointer and the properties, and doesn't hold
    // `this`, so it may run after the algorithm is gone.
    engine::Scheduler::get().runOnMainThread([event = _errorEvent, properties] {
        vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(event, properties);
    });
}

// With 7 rungs the middle is 3. Success there leads to 5, then to 6, the last, and then ends the
// run. Below the middle it climbs by one, and ends at 2, because the next rung would be the
// middle, where the run began.
int AlgoByCurve::getNextIndexWithSuccess(int place, int length) {
    const int middle = length / 2, last = length - 1;
    if (place < middle) return place + 1 == middle ? -1 : place + 1;
    return place > middle && place == last ? -1 : std::min(place + 2, last);
}

// With 7 rungs, a failure at 3 leads to 1 and then to 0, while one at 5 steps back to 4.
int AlgoByCurve::getNextIndexWithFailure(int place, int length) {
    const int middle = length / 2;
    if (place > middle) return place == middle + 1 ? 0 : place - 1;
    return std::max(place - 2, 0);
}

}  // namespace ad
