#pragma once

#include <vector>

#include "deruvo/model/boosters/SkillCommand.h"

namespace Vellora {

class BoardModel;

/// The magic wand brings the right gems to the cells around its target, by exchange. It leaves nothing to chance.
class WandSkill {
public:
    /// The cells that it reaches: 6 x 6, cut off at the board's edges, in row-major order.
    static std::vector<int> getRange(const BoardModel& board, int target);

    /// Swaps, in this order; empty when there is nothing to mend.
    static std::vector<SkillCommand> calculate(const BoardModel& board, int target);
};

}  // namespace Vellora
