#pragma once

#include <string_view>

#include "engine/actions/Action.h"

/// Curves by the names that scripts use.
class BTCurveActionFactory {
public:
    /// Wraps the action in the curve of this name; an unknown one, and "EasingLinear", answer the action itself.
    /// `rate` is the exponent or the period of the curves that have one; 0 is their usual one. Null without an action.
    static engine::IntervalAction* createEaseAction(engine::IntervalAction* action, std::string_view name,
                                                    float rate = 0);
};
