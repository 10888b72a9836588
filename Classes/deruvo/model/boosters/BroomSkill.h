#pragma once

#include <vector>

#include "deruvo/model/boosters/SkillCommand.h"

namespace Vellora {

class BoardModel;

/// The broom sends every parked gem to a cell of its colour.
class BroomSkill {
public:
    /// What is to be done, in this order; first the gems that must make room. Empty unless the whole strip can be
    /// cleared.
    static std::vector<SkillCommand> calculate(const BoardModel& board);
};

}  // namespace Vellora
