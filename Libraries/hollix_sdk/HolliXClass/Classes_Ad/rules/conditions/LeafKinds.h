#pragma once

#include <optional>
#include <string_view>

namespace ad {

class LeafCondition;

/// One row of the table of leaves.
struct LeafKind {
    /// What its "value" is. Only the first two have an "operator".
    enum Operand { Whole, Worth, Flag, Groups };
    /// `ShowTypeFirst` is read before the operator, and must name a real format.
    enum FurtherKey { None, ShowCount, AdShowTypeKey, ShowType, ShowTypeFirst };
    /// Nothing when there is nothing to measure yet: then no operator holds.
    using Measured = std::optional<double>;

    std::string_view type;
    std::string_view prefix;  ///< Of its messages.
    Measured (*measure)(const LeafCondition& leaf);
    FurtherKey further = None;
    Operand operand = Whole;
};

}  // namespace ad
