#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/RunReport.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"

namespace ad {

void RunReport::begin() {
    _strategyStartTime = AdCommonUtils::millisecondNow();
}

void RunReport::send(const std::string& event, AdShowType showType, const std::string& poolName, Fields fields) const {
    const int64_t strategyEndTime = AdCommonUtils::millisecondNow();
    fields.insert({
        {"platform", poolName},
        {"ad_show_type", kAdShowTypeStringMap.at(showType)},
        {"country", player::country()},
        {"show_count", std::to_string(player::shows().queryAdShowCount(showType))},
        {"strategy_start_time", std::to_string(_strategyStartTime)},
        {"strategy_end_time", std::to_string(strategyEndTime)},
        {"strategy_duration_ms", std::to_string(strategyEndTime - _strategyStartTime)},
    });
    vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(event, fields);
}

}  // namespace ad
