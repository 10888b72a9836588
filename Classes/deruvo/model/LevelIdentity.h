#pragma once

namespace Vellora {

class BoardModel;
class IGameModel;

/// Names the level being played.
struct LevelIdentity {
    int stageId = 0;
    int levelId = 0;  ///< Negative for a daily challenge, 0 when not set.
    friend bool operator==(const LevelIdentity&, const LevelIdentity&) = default;
};

class LevelIdentityResolver {
public:
    /// `known` when it names a numbered level. Otherwise the first level whose board has the size of this one, which
    /// goes into `known` too. Each argument may be null.
    static LevelIdentity resolve(IGameModel* game, BoardModel* board, LevelIdentity* known);
};

}  // namespace Vellora
