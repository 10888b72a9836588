// Where the steps of a `PreloadStrategyCombination` begin and end.

#include <charconv>
#include <cmath>

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Layers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyCombination.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

namespace ad {
namespace {

// The first is used when there is no start price, the second when a bound can't be read as a
// number.
constexpr int UnknownStartLayer = 10, UnknownBound = 50;

// "12" gives 12, while "-1" and "1a" contain something other than digits and give 50.
int readDigits(const std::string& text) {
    int number = UnknownBound;  // It stays when the digits are too many.
    if (text.find_first_not_of("0123456789") == text.npos)
        std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}  // namespace

// Position i here belongs to _adKeys[i]. The prices are appended, so the list has to be empty
// before.
void PreloadStrategyCombination::_buildPriceLayer() {
    for (const std::string& adKey : _adKeys)
        _priceLayers.push_back(AdWorthUtils::getInstance()->getEcpmForAdKey(adKey));
}

// With prices 1, 2, 5 a price of 3 leads to position 2, and so does 9, because the search stops at
// the last position. A price that is NaN is passed over.
int PreloadStrategyCombination::_findLayerByEcpm(float price) const {
    int position = 0;
    while (position < lastPosition() && !(_priceLayers[position] >= price)) ++position;
    return position;
}

int PreloadStrategyCombination::_calculateStartLayer(const std::string& name, const LayerAdjustment& adjustment) const {
    const auto price = layers::getCombinationStartPrice(name, _showType);
    return _applyLayerAdjustment(price ? _findLayerByEcpm(*price) : UnknownStartLayer, adjustment);
}

// Layer 7 times 0.5 is 3.5 and rounds up to 4; layer 7 with -9 added is below 0 and becomes 0. The
// upper limit is compared as double because float can't hold INT32_MAX exactly. The length of the
// list is not considered here.
int PreloadStrategyCombination::_applyLayerAdjustment(int layer, const LayerAdjustment& adjustment) {
    float adjusted = float(layer);
    if (adjustment.operation == "multiply") adjusted = std::ceil(adjustment.value * adjusted);
    if (adjustment.operation == "fixed") adjusted = adjustment.value;
    if (adjustment.operation == "add") adjusted += adjustment.value;
    return adjusted > 0 ? int(std::min<double>(adjusted, INT32_MAX)) : 0;
}

int PreloadStrategyCombination::_calculateLayerValue(const std::string& text, int whenEmpty) const {
    if (text == "reduce_success_layer") return std::max(_reduceSuccessLayer, 1);
    // -1 means that no failed layer is set.
    if (text == "last_fail_reduce_layer") return _reduceFailedLayer == -1 ? lastPosition() : _reduceFailedLayer;
    if (text == "last_success_max_layer") {
        const float shown = player::shows().getMaxPriceOfAdShow(_showType, 1);
        const float loaded = HollixUserData::getLastAdPreloadSuccessEcpm(int(_showType));
        // The dearer of the last shown and last loaded prices decides, but never below the reduced
        // success layer.
        return std::max(_reduceSuccessLayer, _findLayerByEcpm(std::max(shown, loaded)));
    }
    return text.empty() ? whenEmpty : readDigits(text);
}

}  // namespace ad
