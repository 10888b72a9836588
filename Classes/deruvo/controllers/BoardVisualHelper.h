#pragma once

#include <set>
#include <string>

namespace Vellora {

class BoardModel;
class IBoardView;
class IGameModel;

/// Brings the drawn gems in line with the board. Nothing happens when one of the three is missing.
class BoardVisualHelper {
public:
    /// Every gem; those that are gone are removed.
    static void refreshGemVisuals(const IGameModel* game, const BoardModel* board, IBoardView* view);

    /// The gems on these cells of the board. Slots and empty cells are left alone.
    static void refreshGemVisualsIncremental(const IGameModel* game, const BoardModel* board, IBoardView* view,
                                             const std::set<int>& indices);

    /// The picture that the gem there should show: one kind at home, another elsewhere. Empty without a gem or picture.
    static std::string getGemPicture(const IGameModel& game, const BoardModel& board, int index);

    /// "Gem_3_Normal" or "Gem_3_Wrong".
    static std::string makeGemKey(int color, bool isWrong);
};

}  // namespace Vellora
