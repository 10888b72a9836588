#pragma once

namespace Vellora {

class BoardModel;

/// Brings a gem of one colour onto one cell, whatever lies in the way.
class ForceInsertExecutor {
public:
    /// Takes the first gem of the colour, or makes one when there is none. A gem that lies on the target makes room;
    /// with no place for it, nothing changes. Neither does it when the target already holds the colour.
    static void execute(BoardModel* board, int color, int target);

    /// Board before strip; -1 when there is none.
    static int findGemIndex(const BoardModel* board, int color);

    /// Where the gem of an occupied cell can go: a free cell of its colour, any free cell, a free slot, or -1.
    static int findEjectTarget(const BoardModel* board, int occupied, int color);
};

}  // namespace Vellora
