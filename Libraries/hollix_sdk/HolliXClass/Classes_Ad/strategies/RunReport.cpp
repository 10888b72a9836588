/*
 * Times a run and sends its closing event, adding common fields to those the strategy gives.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/RunReport.h"

#include <cmath>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"

namespace ad {

void RunReport::begin() {
    // Without this call the duration would count from the making of the object, and the start time
    // would be 0.
    _strategyStartTime = AdCommonUtils::millisecondNow();
    _start = base::clock::Moment::now();
}

void RunReport::send(const std::string& event, AdShowType showType, const std::string& poolName, Fields fields) const {
    // insert keeps a field that the caller has already set under the same name. The duration is
    // taken from _start and rounded to whole milliseconds, so 1.2346 s is sent as 1235.
    fields.insert({
        {"platform", poolName},
        {"ad_show_type", kAdShowTypeStringMap.at(showType)},
        {"country", player::country()},
        {"show_count", std::to_string(player::shows().queryAdShowCount(showType))},
        {"strategy_start_time", std::to_string(_strategyStartTime)},
        {"strategy_end_time", std::to_string(AdCommonUtils::millisecondNow())},
        {"strategy_duration_ms", std::to_string(std::llround(_start.seconds() * 1000))},
    });
    vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(event, fields);
}

}  // namespace ad
