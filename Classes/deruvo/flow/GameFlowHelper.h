#pragma once

namespace Vellora {

class IGameController;
class IGameModel;
class IGameView;
struct LevelData;

/// Finds the level that a number means, and lays its board.
class GameFlowHelper {
public:
    /// Costs the level's lives; false when there are too few, or no such level. `resolvedId`, which may be null, hears
    /// which level of the configuration it is.
    static bool requestEnterLevel(IGameModel* game, IGameView* view, IGameController* controller, int level,
                                  int* resolvedId);
    /// As `requestEnterLevel`, free of charge.
    static bool forceEnterLevel(IGameModel* game, IGameView* view, IGameController* controller, int level,
                                int* resolvedId);

    /// Pays and records a win, unless `isWon` says that it was; it is true afterwards.
    static void onLevelWin(IGameModel* game, int level, bool& isWon);

    /// The level behind a number, with its layout, or null. A number beyond the last level means one of those that are
    /// played again; a negative one is a date, -20260101 the first daily challenge. When there is none, all
    /// levels are read anew before it gives up: records that were handed out earlier are gone then.
    static LevelData* resolveLevelData(IGameModel& game, int level, int* resolvedId);
};

}  // namespace Vellora
