#pragma once

#include <vector>

#include "deruvo/model/boosters/SkillCommand.h"

namespace Vellora {

class BoardModel;

/// The magnet solves rings of misplaced gems, in which each gem belongs on the next one's cell.
class MagnetSkill {
public:
    /// Teleports for whole rings, up to 12 gems in all; empty without a ring. An occupied slot of the strip counts as a
    /// cell that wants colour 0.
    static std::vector<SkillCommand> calculate(const BoardModel& board);
};

}  // namespace Vellora
