#pragma once

#include <memory>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Results.h"
#include "json/Value.h"

namespace ad {

/// Chooses among the layer entries of its "value". Without the pool's units the answer is all of them.
class AdSetPieceMethod {
public:
    using Units = const std::vector<std::string>*;

    virtual ~AdSetPieceMethod() = default;
    virtual AdSetPieceResult getAdSetPieceResult(AdShowType showType) const { return {_layers, "", true}; }
    virtual AdSetPieceResult getAdSetPieceResult(AdShowType showType, Units units) const {
        return getAdSetPieceResult(showType);
    }

protected:
    /// `reader` begins its messages.
    AdSetPieceMethod(const json::Value& config, const char* reader) { initValues(config, reader); }
    void initValues(const json::Value& config, const char* reader);

    std::vector<std::string> _layers;
};

/// All layers, always.
class AdSetPieceStandardMethod : public AdSetPieceMethod {
public:
    explicit AdSetPieceStandardMethod(const json::Value& config)
        : AdSetPieceMethod(config, "AdSetPieceStandardMethod") {}
};

/// The layers from the first that a start price pays for.
class AdSetPieceDynamicMethod : public AdSetPieceMethod {
public:
    explicit AdSetPieceDynamicMethod(const json::Value& config);

    using AdSetPieceMethod::getAdSetPieceResult;
    AdSetPieceResult getAdSetPieceResult(AdShowType showType, Units units) const override;
    /// 10 while there is nothing to go by.
    float getStartEcpm(AdShowType showType) const;
    int findStartLayerIndex(AdShowType showType, Units units) const;

private:
    std::string _startLayerType;
};

/// Three layers: one that the player's recent worth pays for, one for 0.7 of that, and the last.
class AdSetPieceHighMidLowMethod : public AdSetPieceMethod {
public:
    explicit AdSetPieceHighMidLowMethod(const json::Value& config);

    using AdSetPieceMethod::getAdSetPieceResult;
    AdSetPieceResult getAdSetPieceResult(AdShowType showType, Units units) const override;
    float caculateEcpmHighValue(AdShowType showType, const std::string& field) const;
    int findLayerIndex(AdShowType showType, Units units, float price) const;

private:
    std::string _place;
    int _highMinThreshold;  ///< A player who is worth less gets the last layer alone.
    std::string _highField;
};

/// "SetPiece": the layers that a "Grouping" pool requests.
class AdSetPieceAction {
public:
    explicit AdSetPieceAction(const json::Value& config);

    AdSetPieceResult getSetPieceResult(AdShowType showType) const { return _method->getAdSetPieceResult(showType); }
    AdSetPieceResult getSetPieceResult(AdShowType showType, AdSetPieceMethod::Units units) const {
        return _method->getAdSetPieceResult(showType, units);
    }
    std::vector<std::string> getAdIdList(AdShowType showType) const { return getSetPieceResult(showType).adIdList; }

private:
    std::shared_ptr<AdSetPieceMethod> _method;
};

}  // namespace ad
