#pragma once

#include "deruvo/flow/GameRuleHelper.h"
#include "engine/values/Ref.h"

namespace Vellora {

class IBoardView;
class TimeChallengeView;

/// The areas of a level that are to be filled in time, and the countdowns below them.
class TimeAreas {
public:
    TimeAreas();
    ~TimeAreas();

    /// Both must outlive the level.
    void enter(IGameModel& game, const LevelData& level, GameRuleHelper::Challenges states);
    /// Puts the countdowns onto the board. Null leaves them out; the areas count all the same.
    void show(IBoardView* board);
    /// All areas begin with the first move.
    void start();
    /// Starts the area of a cell ahead of the others, with its countdown.
    void tryStartChallenge(int index);
    /// Pays for each area that has been filled.
    void checkChallengeAreaCompletion();
    void updateTimeChallenges(float seconds);
    /// Ends an area that isn't over yet. A success pays; its countdown vanishes.
    void onChallengeComplete(int area, bool success);
    /// The countdown of an area that isn't over yet, unless it has one.
    void createChallengeView(int area);
    /// The level is won: nothing counts any more.
    void finish();
    void leave();

private:
    void _positionChallengeViewInArea(TimeChallengeView& view, const TimeChallengeArea& area) const;
    void removeView(int area);
    void removeViews();

    IGameModel* _game = nullptr;
    const LevelData* _level = nullptr;
    IBoardView* _board = nullptr;
    GameRuleHelper::Challenges _challengeStates;
    std::map<int, engine::RefPtr<TimeChallengeView>> _challengeViews;  ///< By area.
};

}  // namespace Vellora
