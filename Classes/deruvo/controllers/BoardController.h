#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>

#include "deruvo/controllers/MoveGeneration.h"
#include "deruvo/controllers/interfaces/IBoardController.h"

namespace Vellora {

class BoardModel;
class IBoardModel;

class BoardController : public IBoardController {
public:
    BoardController() = default;
    ~BoardController() override;

    void init(IGameController* gameController, IGameModel* game, IBoardView* view,
              engine::Scheduler* scheduler) override;
    void reset() override;
    void setCurrentLevelIdentity(const LevelIdentity& identity) override { _currentLevelIdentity = identity; }
    const LevelIdentity& getCurrentLevelIdentity() const { return _currentLevelIdentity; }

    void handleGemInteraction(const std::vector<int>& candidates) override;
    void handleBlankClick() override;
    void requestGemMove(int from, int to) override;
    /// Its two moves, without its tests. They act on the game's own board, whichever is named.
    void handleMoveToBoard(int target, BoardModel*, IBoardModel*);
    void handleMoveToSlot(BoardModel*, IBoardModel*);
    void requestForceInsert(int color, int index) override;
    void executeSkillCommands(const std::vector<SkillCommand>& commands) override;

    void enterPropMode(int type) override;
    void cancelPropMode() override;
    void updatePropTarget(int index) override;
    void unlockBlock(int) override {}
    void startChallengeTimer(int, int) override {}

    void onBoardStateChanged(const BoardStateChangedEvent& event) override;
    /// Does at once, and without flights, all that a booster has yet to do. For whoever saves, or leaves the level.
    void finishPlan();
    /// Places of the strip that belong to finished colours, and have yet to open.
    int countPlacesToOpen() const;
    void refreshGemVisuals() override;
    bool isSkillExecuting() const override { return _isSkillExecuting; }
    bool hasInFlightGems() const override { return !_inFlightGems.empty(); }
    void playWandEffect(std::function<void()> done) override;

    BoardModel* getBoardModelImpl() const;
    bool isInChallengeArea(int index) const;

    // The smaller steps of taps, moves and boosters. Each is harmless without a board or a view.
    /// A tap into a time area. It means nothing of its own: areas start with the first move.
    void handleChallengeAreaClick(int index);
    /// Whether colours and places allow it; `to` may still be taken. Never when `allowed` is false.
    bool isMoveIntentValid(int from, int to, bool allowed) const;
    /// On screen only.
    void updateViewSelection(const std::set<int>& indices, bool selected);
    /// Lets the selected gems move on the spot.
    void showFailureFeedback();
    /// Closes the gaps in the strip. A booster at work does that itself when it is done.
    void compactBufferZone();
    /// Tells the tutorial that the player has acted.
    void notifyTutorialValidAction();
    /// Offers a video for a further row of the strip, if there may be one.
    void handleSlotUnlockRequest();

private:
    enum PropMode { None, Wand, Broom, Magnet };

    // Set-up (BoardController.cpp)
    void installViewCallbacks();
    void installResolvers();
    /// A job of this controller that a reset or the controller's end makes void. Replaces the one under its key.
    void runLater(const std::string& key, float delay, std::function<void()> job);

    // Taps (BoardTaps.cpp)
    void _handleInteraction_WithoutSelection(const std::vector<int>& candidates);
    void _handleInteraction_WithSelection(const std::vector<int>& candidates);
    bool _tryBufferShortcut(int source, const std::vector<int>& candidates);
    bool _tryPlaceGem(int source, const std::vector<int>& candidates);
    bool _trySwitchSelection(const std::vector<int>& candidates);
    void _handleNoPlacementTarget(const std::vector<int>& candidates);
    bool selectNearest(int index);
    void selectByTap(int index);
    void performSelectionUpdate(int index);
    void _clearSelection();
    void moveByTap(int source, int target);
    int findNearestSelectableCell(int index, float radius) const;

    // Boosters (BoardBoosters.cpp)
    void executeWandProp();
    void executeBroomProp();
    void executeMagnetProp();
    void _executeBroomDelayed(const std::vector<SkillCommand>& commands);
    void _handleWandTarget(int index);
    void _executeWandCommands(const std::vector<SkillCommand>& commands);
    void useUp(const std::string& prop);
    /// One step of the booster at work. They come in this order, each after its delay or when the plan is finished.
    void plan(const std::string& key, float delay, std::function<void()> step);
    void takeNextStep();
    void _finishSkillExecution();
    void exitAimingState();

    // Finished colours and the growth of the strip (BoardUnlocks.cpp)
    /// A colour all of whose gems are home, until it has flashed.
    struct FinishedColor {
        int lastCell = -1;
        int places = 0;      ///< Of the strip. They are the player's from the start, and open with the flash.
        bool isDue = false;  ///< Its second has passed; it flashes as soon as its gems have landed.
    };
    void noteFinishedColor(int color, int lastCell);
    int earnPlaces();
    void _schedulePartialCompleteCheck();
    void _processCompletedColors();
    void flashLandedColors();
    void _handleColorMatchUnlock(const FinishedColor& color);
    void _onSlotUnlockAdResult(bool success);

    IGameController* _gameController = nullptr;
    IGameModel* _game = nullptr;
    IBoardView* _view = nullptr;
    engine::Scheduler* _scheduler = nullptr;
    std::set<int> _selectedGroup;
    int _anchor = -1;  ///< The gem that was tapped to select the group.
    LevelIdentity _currentLevelIdentity;
    std::map<int, FinishedColor> _finishedColors;
    std::set<int> _inFlightGems;
    MoveGeneration _moveGeneration;
    int _propMode = None;
    bool _isSkillExecuting = false;
    std::deque<std::pair<std::string, std::function<void()>>> _plan;  ///< Steps, with the keys of their jobs.
    bool _isRowOpening = false;
};

}  // namespace Vellora
