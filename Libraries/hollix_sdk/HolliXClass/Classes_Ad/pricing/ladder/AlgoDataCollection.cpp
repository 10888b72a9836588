/*
 * Plans a ladder from price curves read out of the configuration. `init` loads floors and curves;
 * each plan then picks a curve by the highest filled position, limits the range of positions, and
 * lets `LadderCosts` choose among the candidates of an `ADSAIterator`. `_curveIdx` is set by the
 * plan and read by `_discreteFunction`, so it must be set before the costs are built.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoDataCollection.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/ADSAIterator.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/LadderCosts.h"

namespace ad {
namespace {

constexpr double CurveExtension = 2.5;
constexpr int WindowAboveBest = 5;

/// Twelve: the sum of the steps stays just below the end.
const std::vector<double>& getLevels() {
    static const auto* levels = new std::vector(arange(0.0, 1.1, 0.1));
    return *levels;
}

std::vector<double> readCurve(const json::Value& prices) {
    // Adds a price of 0 in front and an end beyond the highest price: 1, 2, 4 becomes 0, 1, 2, 4,
    // 10. Each entry belongs to the level at the same place in `getLevels`.
    std::vector<double> curve = {0};
    for (const json::Value& price : prices.asList()) curve.push_back(price.asNumber());
    curve.push_back(curve.back() * CurveExtension);
    return curve;
}

}  // namespace

void AlgoDataCollection::init(AdShowType showType, const std::string& poolName) {
    AlgoByCurve::init(showType, poolName);
    _updateParaValues();
    // Needs the floors, which the base's `init` has loaded.
    _xMax = _priceToFloor(_maxPrice);
}

void AlgoDataCollection::_updateParaValues() {
    const json::Value parameters = StrategyConfigUtils::getInstance()->getAlgoDCParas(_poolName, _showType);
    // Missing parameters raise nothing here; the flag makes each plan fail instead.
    _hasParameters = parameters["Max_layer"].isNumber() && parameters["Parameters"].isObject();
    _maxLayer = parameters["Max_layer"].asInt();
    _priceCurves.clear();
    for (const auto& [name, prices] : parameters["Parameters"].asObject()) _priceCurves.push_back(readCurve(prices));
}

int AlgoDataCollection::_priceToFloor(double price) const {
    if (_floors.empty() || price <= _floors.front()) return 0;
    const int last = int(_floors.size()) - 1;
    // Rounds up to a floor that covers the price: with floors 1, 2, 5, a price of 3 gives position
    // 2.
    return price >= _floors.back() ? last : int(std::ranges::lower_bound(_floors, price) - _floors.begin());
}

double AlgoDataCollection::_discreteFunction(int position) const {
    if (_priceCurves.empty() || size_t(position) >= _floors.size()) return 0;
    // The index comes from the player's history and can lie outside the list, so the nearest curve
    // is taken.
    const auto& curve = _priceCurves[std::clamp(_curveIdx, 0, int(_priceCurves.size()) - 1)];
    return interpolate<double>(_floors[position], curve, getLevels());
}

std::vector<int> AlgoDataCollection::plan(float startPrice, const PoolHistory& history) {
    _updateFeaturesVector(-1, history);
    requireFloors();
    require(_hasParameters, "missing Max_layer or Parameters");
    // Clamped before the cast, since a double beyond the range of `int` has no defined result. The
    // upper end leaves room for adding the window.
    _curveIdx = int(std::clamp<double>(history.highestFilled, INT32_MIN, INT32_MAX - WindowAboveBest));
    _startIdx = _priceToFloor(startPrice);

    // When the best loaded ad already lies above the highest filled position, that history sets no
    // limit. Otherwise a best of 8 ends the ladder at 13 at the latest.
    const int top = _startIdx > _curveIdx ? _xMax : std::min(_xMax, _curveIdx + WindowAboveBest);
    // A full binary tree of that many layers: 3 layers give 7 rungs. At 31 the result is the
    // largest `int`, and the shift itself needs 64 bits.
    const int count = int((int64_t(1) << std::clamp(_maxLayer, 0, 31)) - 1);
    std::vector<int> ladder;
    _calculatRequestPrices(ladder, _startIdx, top, count);
    return ladder;
}

void AlgoDataCollection::_calculatRequestPrices(std::vector<int>& out, int a, int b, int count) const {
    std::vector<double> curve;
    // The share of bids at or above a floor is 1 minus this share, so the negative differs from it
    // by a constant and falls by the same amounts.
    for (int position = 0; position < std::ssize(_floors); ++position) curve.push_back(-_discreteFunction(position));
    ADSAIterator candidates(a, b, count, MostCandidates, _moment.seed);
    out = LadderCosts(_floors, std::move(curve)).findCheapest(candidates, a, b);
}

}  // namespace ad
