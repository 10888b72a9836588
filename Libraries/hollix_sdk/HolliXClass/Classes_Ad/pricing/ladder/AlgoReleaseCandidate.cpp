/*
 * Plans a ladder from a tree model that scores every floor for the player's current features.
 * `init` reads the parameters and the model; a failure in either is kept as a flag and thrown only
 * by `plan`, which the base class turns into the fallback ladder. `plan` fixes the range, then
 * `_predict` fills the curve that `getChance` and `getCosts` read, and last the run type chooses
 * the search. That order matters, as the curve is shared state of the object.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoReleaseCandidate.h"

#include <cmath>
#include <numeric>

#include "base/Texts.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/ADSAIterator.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace ad {
namespace {

constexpr int Rungs = 7, Halvings = 3;

}  // namespace

void AlgoReleaseCandidate::init(AdShowType showType, const std::string& poolName) {
    AlgoByCurve::init(showType, poolName);
    _readParas();
    _runType = AdConfig::_dyPricingAlgoRunType;
    _loadModel();
}

void AlgoReleaseCandidate::_readParas() {
    const AlgoRCParas parameters = StrategyConfigUtils::getInstance()->getAlgoRCParas(_poolName, _showType);
    // A missing entry arrives as NaN. `plan` checks this flag before it uses `_xMin`.
    _hasParameters = !std::isnan(parameters.ecpmUnset);
    _ecpmAvg = parameters.ecpmAvg;
    _countryIndex = parameters.countryIndex;
    _xMin = _priceToFloor_floor(parameters.ecpmUnset);
    _xMax = _priceToFloor_round(HighestPrice);
}

std::string AlgoReleaseCandidate::getModelName() const {
    return base::format("xgb_%s_%s.txt", getAdshowTypeString(_showType).c_str(), _poolName.c_str());
}

// Catches standard exceptions, because `init` must not fail. Until a later load succeeds, each
// plan then throws "Init Failed.".
void AlgoReleaseCandidate::_loadModel() {
    const std::string name = getModelName();
    const mistakes::Place place(name);
    try {
        _model.load(engine::Files::get().readText(StrategyConfigUtils::getInstance()->getConfigPath(name)));
        _modelReady = true;
    } catch (const std::exception&) {
        _modelReady = false;
    }
}

void AlgoReleaseCandidate::reloadModel() {
    // The `RefPtr` keeps the algorithm alive until the job has run, even if its pool lets go of it
    // meanwhile.
    engine::Scheduler::get().runAsync("other", [self = base::RefPtr(this)] { self->_loadModel(); });
}

// ---- Prices and positions

float AlgoReleaseCandidate::findPosition(float price) const {
    // Prices are the x values and positions the y values, so a price between two floors gets a
    // fractional position.
    return interpolate(price, _floors, arange(0.f, float(_floors.size()), 1.f));
}

// Rounds the size and then puts the sign back, so that -2.5 mirrors 2.5. Near a half an odd result
// is replaced: 2.5 first gives 3 and ends as 2, while 3.5 gives 4 and stays.
int AlgoReleaseCandidate::_around(double value) {
    const double size = std::abs(value);
    const bool isNearHalf = std::abs(size - std::trunc(size) - 0.5) < 0.1;
    int rounded = isNearHalf ? int(size + 0.5) : int(std::lround(size));
    if (isNearHalf && rounded % 2 == 1) rounded = int(size - 0.5);
    return value < 0 ? -rounded : rounded;
}

void AlgoReleaseCandidate::_cumsum(std::vector<double>& values) {
    std::partial_sum(values.begin(), values.end(), values.begin());
}

// ---- A plan

std::vector<int> AlgoReleaseCandidate::plan(float startPrice, const PoolHistory& history) {
    require(_modelReady, "Init Failed.");
    requireFloors();
    require(_hasParameters, "missing ecpm_unset");
    // A loaded ad lifts the lowest rung to about its own price, but a cheap one can't pull it
    // below `_xMin`.
    const int bottom = std::max(_xMin, _priceToFloor_round(startPrice));
    require(bottom <= _xMax, "xMax less than xMin!");
    _predict(history);

    std::vector<int> ladder;
    // These two types compare whole ladders of seven rungs. The other types build theirs by
    // halving, and the result is then forced to rise within the range.
    if (_runType == 1 || _runType == 2) {
        _calculatRequestPrices(ladder, bottom, _xMax, Rungs, MostCandidates);
    } else {
        getCosts()._calculatRequestPricesIterative(ladder, bottom, _xMax, Halvings, 1);
        _genValidResult(ladder, bottom, _xMax);
    }
    require(!ladder.empty(), "calculate wrong!");
    return ladder;
}

void AlgoReleaseCandidate::_predict(const PoolHistory& history) {
    // Refills the whole vector, so the value pushed next doesn't pile up from plan to plan.
    _updateFeaturesVector(std::log(_ecpmAvg), history);
    _featureVector.push_back(_moment.allowsTracking);  // Reported, and no column of the model.
    _curveValues.clear();
    for (size_t position = 0; position < _floors.size(); ++position) {
        // Only this column changes between predictions; the rest of the row is the same for each
        // floor.
        _featureVector[kFloorColumn] = float(position);
        _curveValues.push_back(_model.predict(_featureVector));
    }
    // Reads a second floor, so `requireFloors` has to come before `_predict`.
    _curveValues[0] = _curveValues[1];  // The model takes position 0 for a missing value.
    _pdfTransform();
}

/// Drops each point that rises above the one before it.
void AlgoReleaseCandidate::_pdfTransform() {
    const std::vector<double> raw = std::exchange(_curveValues, {});
    _curveIndexes.clear();
    for (size_t position = 0; position < raw.size(); ++position) {
        // The comparison is with the raw neighbour, even one that was dropped: of 0.9, 0.5, 0.7,
        // 0.6 only 0.7 goes. Positions 0 and 1 were made equal, so both stay.
        if (position > 0 && raw[position] > raw[position - 1]) continue;
        _curveIndexes.push_back(double(position));
        _curveValues.push_back(raw[position]);
    }
}

double AlgoReleaseCandidate::getChance(int position) const {
    // Positions that were dropped get a value from the points that are left.
    return interpolate<double>(position, _curveIndexes, _curveValues);
}

LadderCosts AlgoReleaseCandidate::getCosts() const {
    std::vector<double> curve;
    for (int position = 0; position < std::ssize(_floors); ++position) curve.push_back(getChance(position));
    return {_floors, std::move(curve)};
}

void AlgoReleaseCandidate::_calculatRequestPrices(std::vector<int>& out, int a, int b, int count, int limit) const {
    const auto search = [&](ADSAIterator&& candidates) { return getCosts().findCheapest(candidates, a, b); };
    // Type 1 leaves gaps between rungs where there is room; the other search allows neighbours.
    // Both take the seed stored by `preparePlan`, so the same moment and inputs give the same
    // candidates.
    out = _runType == 1 ? search(ADSAIterator(a, b, count, limit, _moment.seed))
                        : search(ADSAIterator_1(a, b, count, limit, _moment.seed));
}

}  // namespace ad
