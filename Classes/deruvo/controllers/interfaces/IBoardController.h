#pragma once

#include <functional>
#include <vector>

#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/LevelIdentity.h"
#include "deruvo/model/boosters/SkillCommand.h"

namespace engine {
class Scheduler;
}

namespace Vellora {

class IBoardView;
class IGameController;
class IGameModel;

/// Turns taps into moves, and runs the boosters.
class IBoardController {
public:
    virtual ~IBoardController() = default;

    /// All but the model may be null: without a view nothing is drawn, without a scheduler the engine's own is used.
    virtual void init(IGameController* gameController, IGameModel* game, IBoardView* view,
                      engine::Scheduler* scheduler) = 0;
    /// For a new level. Nothing that was started before has any effect afterwards.
    virtual void reset() = 0;
    virtual void setCurrentLevelIdentity(const LevelIdentity& identity) = 0;

    /// A tap, as the cells or slots that it may mean, the most likely first.
    virtual void handleGemInteraction(const std::vector<int>& candidates) = 0;
    virtual void handleBlankClick() = 0;
    /// Sends the selected group, of which `from` is part, to a cell or a slot.
    virtual void requestGemMove(int from, int to) = 0;
    virtual void requestForceInsert(int color, int index) = 0;
    virtual void executeSkillCommands(const std::vector<SkillCommand>& commands) = 0;

    /// 1 magic wand, 2 broom, 3 magnet. Broom and magnet act at once, the wand waits for its target. Refused while gems
    /// fly or another booster is at work.
    virtual void enterPropMode(int type) = 0;
    virtual void cancelPropMode() = 0;
    virtual void updatePropTarget(int index) = 0;

    // The game flow runs blocks and time areas; these do nothing.
    virtual void unlockBlock(int block) = 0;
    virtual void startChallengeTimer(int area, int seconds) = 0;

    virtual void onBoardStateChanged(const BoardStateChangedEvent& event) = 0;
    virtual void refreshGemVisuals() = 0;
    virtual bool isSkillExecuting() const = 0;
    virtual bool hasInFlightGems() const = 0;
    /// `done` comes when the effect ends, at once without a view.
    virtual void playWandEffect(std::function<void()> done) = 0;
};

}  // namespace Vellora
