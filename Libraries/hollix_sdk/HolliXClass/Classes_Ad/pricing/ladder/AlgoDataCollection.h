#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoByCurve.h"

namespace ad {

/// Plans by the curves of "config_dc.json": the prices that a tenth of the bids stay below, two tenths, and so on. The
/// highest position that ever loaded chooses the curve, and the ladder ends five above it.
class AlgoDataCollection : public AlgoByCurve {
public:
    static AlgoDataCollection* create() { return createAs<AlgoDataCollection>(); }
    AlgoDataCollection() : AlgoByCurve("Algorithm_Error_DC") {}

    void init(AdShowType showType, const std::string& poolName) override;

    /// The first position that costs as much, or else the last.
    int _priceToFloor(double price) const;
    /// The share of bids below this position's floor, on the curve of the last plan.
    double _discreteFunction(int position) const;

private:
    std::vector<int> plan(float startPrice, const PoolHistory& history) override;
    void _updateParaValues();
    void _calculatRequestPrices(std::vector<int>& out, int a, int b, int count) const;

    bool _hasParameters = false;
    int _maxLayer = 0;
    double _maxPrice = HighestPrice;
    std::vector<std::vector<double>> _priceCurves;
    int _startIdx = 0, _curveIdx = 0;
};

}  // namespace ad
