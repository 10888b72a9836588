#pragma once

#include <unordered_map>
#include <variant>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/BoundPrices.h"

namespace ad {

/// What a floor applies to: a format, a type or an id. Its kind is its `index`.
using AdBoundPriceTarget = std::variant<AdShowType, AdType, std::string>;
using AdBoundPriceTargetHash = std::hash<AdBoundPriceTarget>;

/// "BoundPrice": floors by target. Of two entries for one target the later one counts.
class AdBoundPriceAction {
public:
    explicit AdBoundPriceAction(const json::Value& config) { _calculateBoundPrice(config); }

    /// That of the id, else of the type, else of the format, else 0.
    float getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const;

private:
    using Method = std::shared_ptr<AdBoundPriceMethod>;

    void _calculateBoundPrice(const json::Value& entries);
    void _processTarget(const json::Value& target, const Method& method);
    void _processAdType(const std::string& name, const Method& method);
    void _processAdShowType(const std::string& name, const Method& method);

    std::unordered_map<AdBoundPriceTarget, Method, AdBoundPriceTargetHash> _methods;
};

}  // namespace ad
