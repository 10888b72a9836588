/*
 * Chooses which layer entries of a pool are to be requested. `AdSetPieceAction` picks a method
 * from the config: all layers, those from a starting point on, or a high, middle and last one. The
 * last two turn a price into a layer index through `layers::findAffordable`, for which they need
 * the pool's units. Asked without units, every method returns its whole list with an empty layer
 * type.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdSetPieceAction.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Layers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"

namespace ad {

void AdSetPieceMethod::initValues(const json::Value& config, const char* reader) {
    mistakes::expect(config.isObject(), reader, "not object");
    mistakes::expect(config["value"].isList(), reader, "value is not array");
    _layers = layers::read(config["value"]);
    // Fewer layers than entries means that some entry could not be read. This is reported, and the
    // rest are used.
    mistakes::expect(_layers.size() == config["value"].asList().size(), reader, "invalid value type");
}

AdSetPieceDynamicMethod::AdSetPieceDynamicMethod(const json::Value& config)
    : AdSetPieceMethod(config, "AdSetPieceDynamicMethod"),
      _startLayerType(config["start_layer_type"].isText() ? config["start_layer_type"].asText() : "country_price") {}

// Everything before the start index is left out: with entries 1 to 5 and index 2, the entries 3, 4
// and 5 remain in their order.
AdSetPieceResult AdSetPieceDynamicMethod::getAdSetPieceResult(AdShowType showType, Units units) const {
    return {{_layers.begin() + findStartLayerIndex(showType, units), _layers.end()}, "", true};
}

// A price that is missing, zero or negative is replaced by 10.
float AdSetPieceDynamicMethod::getStartEcpm(AdShowType showType) const {
    const float price = layers::getSetPieceStartPrice(_startLayerType, showType).value_or(0);
    return price > 0 ? price : 10;
}

int AdSetPieceDynamicMethod::findStartLayerIndex(AdShowType showType, Units units) const {
    return layers::findAffordable(_layers, units, getStartEcpm(showType));
}

// The threshold is -1 when none is given, so a worth of 0 is not below it and still gets three
// layers. The place is kept because a wrong "ecpm_high" is noticed only when a result is asked
// for.
AdSetPieceHighMidLowMethod::AdSetPieceHighMidLowMethod(const json::Value& config)
    : AdSetPieceMethod(config, "AdSetPieceHighMidLowMethod"),
      _place(mistakes::Place::current()),
      _highMinThreshold(config["ecpm_high_min_threshold"].asInt(-1)),
      _highField(config["ecpm_high"].asText()) {}

AdSetPieceResult AdSetPieceHighMidLowMethod::getAdSetPieceResult(AdShowType showType, Units units) const {
    // With no field to judge by, all layers are returned. The check for empty layers also guards
    // the calls of `back()` below.
    if (_highField.empty() || _layers.empty()) return {_layers, kHighMidLow, true};
    const float worth = caculateEcpmHighValue(showType, _highField);
    if (worth < float(_highMinThreshold)) return {{_layers.back()}, kHighMidLow, true};

    const int high = findLayerIndex(showType, units, worth);
    // The middle layer lies at least one below the high one, even if 0.7 of the worth leads to the
    // same layer. With five layers and both searches at index 1, the result is entries 2, 3 and 5.
    const int belowHigh = std::max(high + 1, findLayerIndex(showType, units, float(worth * 0.7)));
    // If the high layer is already the last, the index would run off the end. It is held at the
    // last, which then appears three times.
    const int mid = std::min(belowHigh, int(_layers.size()) - 1);
    return {{_layers[high], _layers[mid], _layers.back()}, kHighMidLow, true};
}

float AdSetPieceHighMidLowMethod::caculateEcpmHighValue(AdShowType showType, const std::string& field) const {
    const HollixAdStatistics& shows = player::shows();
    // Leans towards the best of today's last three shows: a maximum of 10 and a mean of 5 give 7 +
    // 1.5 = 8.5.
    if (field == "mix_rolling3_max_mean_ecpm")
        return float(0.7 * shows.getMaxPriceOfTodayRecentAdShow(showType, 3) +
                     0.3 * shows.getAvgPriceOfTodayRecentAdShow(showType, 3));
    if (field == "prevday_first3_mean_ecpm") return shows.getAvgEcpmOfPreviousActiveDay(showType, 3);

    const mistakes::Place place(_place);
    // The worth is then 0, so a threshold above 0 leaves the last layer alone.
    mistakes::report("AdSetPieceHighMidLowMethod config error, invalid ecpm high value field");
    return 0;
}

int AdSetPieceHighMidLowMethod::findLayerIndex(AdShowType showType, Units units, float price) const {
    return layers::findAffordable(_layers, units, price);
}

// "layer_type" goes before "start_layer_type" when both are given. The standard method takes
// whatever is left, so `_method` is never null and the getters don't check it.
AdSetPieceAction::AdSetPieceAction(const json::Value& config) {
    if (config["layer_type"].asText() == kHighMidLow)
        _method = std::make_shared<AdSetPieceHighMidLowMethod>(config);
    else if (config["start_layer_type"].isText())
        _method = std::make_shared<AdSetPieceDynamicMethod>(config);
    else
        _method = std::make_shared<AdSetPieceStandardMethod>(config);
}

}  // namespace ad
