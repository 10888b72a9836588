/*
 * Turns a list of steps into one plan that serves interstitials, videos and banners alike. Each
 * step reads only the fields of its own kind, and the finished plan is handed out by pointer from
 * the action that owns it.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdCombinationStrategyAction.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace ad {

SubStrategyConfig::SubStrategyConfig(const json::Value& config) : subStrategy(config["subStrategy"].asText()) {
    mistakes::expect(config.isObject(), "SubStrategyConfig config error, not object");
    mistakes::expect(config["subStrategy"].isText(), "SubStrategyConfig config error, subStrategy is not string");
    // Fields of the other kind keep their defaults. A step of an unknown kind stays in the plan
    // with nothing but its name.
    if (subStrategy == "reduce") {
        startLayer = config["start_layer"].asText();
        // `stepReduce` already holds its default of 1 here, and passes it on as the fallback.
        stepReduce = config["step_reduce"].asInt(stepReduce);
        const json::Value& adjustment = config["layer_adjustment"];
        // Without a text for the operation, "add" stays, and with the default value of 0 the two
        // change nothing.
        if (adjustment["operation"].isText()) layerAdjustment.operation = adjustment["operation"].asText();
        layerAdjustment.value = float(adjustment["value"].asNumber());
    } else if (subStrategy == "binary") {
        bottom = config["bottom"].asText();
        top = config["top"].asText();
    }
}

AdCombinationStrategyAction::AdCombinationStrategyAction(const json::Value& config) {
    parseSubStrategies(config.asList());
    _config.showTypes = {AdShowType::Interstitial, AdShowType::Video, AdShowType::Banner};
}

// The plan keeps the steps in the order of the file.
void AdCombinationStrategyAction::parseSubStrategies(const json::List& steps) {
    for (const json::Value& step : steps) _config.subStrategies.emplace_back(step);
}

bool AdCombinationStrategyAction::isSupported(AdShowType showType) const {
    return std::ranges::count(_config.showTypes, showType) > 0;
}

}  // namespace ad
