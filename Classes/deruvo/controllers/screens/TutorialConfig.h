#pragma once

#include <string>
#include <vector>

#include "deruvo/data/LevelData.h"

namespace Vellora {

class BoardModel;

/// What the player may touch in one step.
struct TutorialStepConfig {
    enum Type { Plain = 0, BoardGrid = 1, SlotStrip = 2 };

    int type = Plain;
    std::vector<BoardCell> clickCells;  ///< For `BoardGrid`.
    bool isColumnRowOrder = false;      ///< The file named columns first; `clickCells` doesn't.
};

/// A cell or slot of the step whose tap would do something on this board: take up a gem, or put down what the player
/// holds. -1 when there is none, and the step can't be done.
int findTap(const TutorialStepConfig& step, const BoardModel& board);

/// Whether a later step could be done at all, as the board lies when the first one begins: what is at home stays there.
bool isWithinReach(const TutorialStepConfig& step, const BoardModel& board);

/// The tutorial as its file describes it.
struct TutorialConfig {
    int triggerLevel = 1;
    std::vector<TutorialStepConfig> steps;

    /// False, and nothing changes, when the file is missing, broken or speaks of no tutorial.
    bool read(const std::string& file);
};

}  // namespace Vellora
