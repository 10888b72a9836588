#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoByCurve.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/FloorModel.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/LadderCosts.h"

namespace ad {

/// Plans seven rungs by a model, which it asks about each floor. Run types 1 and 2 try candidates, with and without
/// gaps; all others halve the range three times. After `init`, model and curve belong to the worker.
class AlgoReleaseCandidate : public AlgoByCurve {
public:
    static AlgoReleaseCandidate* create() { return createAs<AlgoReleaseCandidate>(); }
    AlgoReleaseCandidate() : AlgoByCurve("Algorithm_Error_RC") {}

    void init(AdShowType showType, const std::string& poolName) override;
    /// On the worker, between two plans. The parameters stay as they are.
    void reloadModel() override;

    /// Where a price lies among the floors, rounded down or by `_around`.
    int _priceToFloor_floor(float price) const { return int(findPosition(price)); }
    int _priceToFloor_round(float price) const { return _around(findPosition(price)); }
    /// What lies within 0.1 of a half becomes even, so 3.45 is 2.
    static int _around(double value);

    /// The share of bids below this position's floor, on the curve of the last plan.
    double _discreteFunction(int position) const { return 1 - getChance(position); }
    /// Each value becomes the sum up to it.
    static void _cumsum(std::vector<double>& values);

private:
    std::vector<int> plan(float startPrice, const PoolHistory& history) override;
    void _readParas();
    std::string getModelName() const;
    void _loadModel();
    float findPosition(float price) const;
    void _predict(const PoolHistory& history);
    void _pdfTransform();
    double getChance(int position) const;
    LadderCosts getCosts() const;
    void _calculatRequestPrices(std::vector<int>& out, int a, int b, int count, int limit) const;

    FloorModel _model;
    bool _modelReady = true;  ///< Of the latest load.
    bool _hasParameters = false;
    float _ecpmAvg = 0;
    int _countryIndex = 0;
    int _xMin = 0;
    std::vector<double> _curveIndexes, _curveValues;
};

}  // namespace ad
