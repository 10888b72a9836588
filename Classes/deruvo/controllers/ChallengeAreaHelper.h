#pragma once

namespace Vellora {

class BoardModel;
class IBoardView;
class IGameModel;
struct LevelIdentity;

/// Knows which cells belong to a level's time areas.
class ChallengeAreaHelper {
public:
    static bool isInChallengeArea(const IGameModel* game, const BoardModel* board, int index,
                                  const LevelIdentity& identity);

    /// A tap there means nothing of its own: areas start with the first move.
    static void handleClick(const IGameModel*, const BoardModel*, IBoardView*, int, const LevelIdentity&) {}
};

}  // namespace Vellora
