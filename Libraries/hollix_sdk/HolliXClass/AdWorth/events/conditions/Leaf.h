#pragma once

#include <cstdint>

#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/AWECondition.h"

/// What the leaves are made of.
namespace ad::event {

using Parameters = const json::Object&;

/// A leaf's "relp" and the value on its right.
template <class Number>
struct Comparison {
    Comparison(Parameters parameters, Number missing, const char* key = "value") {
        if constexpr (std::floating_point<Number>)
            value = _initFloat(key, missing, parameters, Required);
        else
            value = _initInt(key, int(missing), parameters, Required);
        AWESingleCondition::_initOperator(relation, parameters);
    }

    bool holds(Number figure) const { return relation.holds(figure, value); }

    Number value;
    AWERelationalOperator relation;
};

/// Whole numbers are compared in 64 bits, so that minutes may become seconds.
using WholeComparison = Comparison<int64_t>;

/// A whole number that a leaf needs besides "value".
struct Key {
    char name[12];
    int missing = -1;
};

/// A leaf that compares one figure with "value", which is `Missing` when absent. `Figure` is given the `Keys`.
template <int Missing, auto Figure, Key... Keys>
class Compares : public AWESingleCondition {
    using Result = std::invoke_result_t<decltype(Figure), decltype(Keys.missing)...>;

public:
    explicit Compares(Parameters parameters)
        : _comparison(parameters, Missing), _keys{_initInt(Keys.name, Keys.missing, parameters, Required)...} {}

    bool getResult(const AdWorthEvent*) override { return _comparison.holds(std::apply(Figure, _keys)); }

protected:
    Comparison<std::conditional_t<std::floating_point<Result>, float, int64_t>> _comparison;

private:
    std::array<int, sizeof...(Keys)> _keys;
};

/// A leaf that never holds with a negative "value".
template <class Leaf>
struct NotNegative : Leaf {
    using Leaf::Leaf;
    bool getResult(const AdWorthEvent* event) override {
        return this->_comparison.value >= 0 && Leaf::getResult(event);
    }
};

}  // namespace ad::event
