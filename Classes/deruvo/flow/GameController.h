#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "deruvo/controllers/MoveGeneration.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/flow/TimeAreas.h"

namespace engine {
class CustomListener;
}

namespace Vellora {

class BoardController;
class GameDebugController;
class GameDelegate;
class GameHUDController;
class IBoardView;
class ITickProvider;
class PausePopupController;
class SettlementPopupController;
class TutorialController;
struct BoardStateChangedEvent;

/// Runs a level: lets it in, watches the board, saves, and ends it.
///
/// A level is entered first, which only loads it, and then shown. From then on every change of the board comes here.
class GameController : public IGameController {
public:
    /// The provider may be null; time areas then stand still.
    explicit GameController(ITickProvider* tickProvider);
    ~GameController() override;

    void init(IGameView* view, IGameModel* game) override;
    /// May be null.
    void setDelegate(GameDelegate* delegate) { _delegate = delegate; }
    /// Numbered levels and daily challenges have a save file each; see `IStorageModel`.
    void setIsStoreLevelData1(bool isNormal);

    // ---- Into the level and out of it

    bool requestEnterLevel(int level) override;
    /// Costs nothing, and leaves the level before.
    bool forceEnterLevel(int level);
    /// A level that no list names, from its level-info file.
    bool enterLevelFromFile(const std::string& file, int level);
    void showView() override;
    void quitLevel();

    // ---- While it runs

    void requestRestartLevel() override;
    void requestAbortLevel() override;
    void requestNextLevel() override;
    void onLevelWin(const LevelIdentity& identity) override;
    void pauseGame() override;
    void resumeGame() override { _gamePaused = false; }
    /// Returns when all is on the disk that the player would find after waiting.
    void finishSaves();
    bool isGamePaused() const override { return _gamePaused; }
    bool isGameEnded() const override { return _gameEnded; }
    void update(float seconds);
    /// Only tell who listens; the level goes on.
    void notifyGameFinished() const { report(_onGameFinished); }
    void notifyGameFailed() const { report(_onGameFailed); }
    const LevelIdentity& getLevelIdentity() const { return _levelIdentity; }

    void notifyTutorialValidAction() override;
    void onGemSelected(int index) override;
    void onGemMovingToBuffer(int index) override;
    bool isTutorialBlockingAll() const override;
    bool isTutorialBlockingSlots() const override;

    void requestWatchAd(const std::string& placement, VideoAnswer done) override;
    void requestBuyItem(const std::string& item, VideoAnswer done) override;
    void refreshPropButtons();
    void handlePropButtonAction(int type, const std::string& name, int cost);
    void unlockBlock(int block, bool focuses);
    // Time areas, as `TimeAreas` describes them. Outside a level nothing happens.
    void tryStartChallenge(int index) { _timeAreas.tryStartChallenge(index); }
    void createChallengeView(int area) { _timeAreas.createChallengeView(area); }
    void updateTimeChallenges(float seconds) { _timeAreas.updateTimeChallenges(seconds); }
    void checkChallengeAreaCompletion() { _timeAreas.checkChallengeAreaCompletion(); }
    void onChallengeComplete(int area, bool success) { _timeAreas.onChallengeComplete(area, success); }
    // Entering a level has set up its rules already.
    void setupSequentialMode() {}
    void setupTimeChallenges() {}

    // ---- Who takes part

    IBoardController* getBoardController() const override;
    IGameHUDController* getGameHUDController() const override;
    ShopController* getShopController() const override { return _shopController.get(); }
    EnergyPopupController* getEnergyPopupController() const override { return _energyPopupController.get(); }
    IPausePopupController* getPausePopupController() const override;
    ISettlementPopupController* getSettlementPopupController() const override;
    IGameModel* getModel() const { return _game; }
    IGameView* getView() const { return _view; }

    // ---- Who hears of it

    void setOnGameStarted(Outcome callback) override { _onGameStarted = std::move(callback); }
    void setOnGameFinished(Outcome callback) override { _onGameFinished = std::move(callback); }
    void setOnGameFailed(Outcome callback) override { _onGameFailed = std::move(callback); }
    void setOnGameExited(Outcome callback) override { _onGameExited = std::move(callback); }
    void setOnGameQuit(Outcome callback) override { _onGameQuit = std::move(callback); }
    void setOnNextLevel(Outcome callback) override { _onNextLevel = std::move(callback); }
    void setOnGameRestart(Outcome callback) override { _onGameRestart = std::move(callback); }
    void setOnRequestRewardAd(std::function<void(const std::string& placement, VideoAnswer done)> callback) {
        _onRequestRewardAd = std::move(callback);
    }

private:
    void report(const Outcome& outcome) const { report(outcome, _levelIdentity); }
    static void report(const Outcome& outcome, LevelIdentity identity);
    IBoardView* getBoardView() const;
    /// Wraps a callback that means nothing once this level has been left.
    std::function<void()> whileInLevel(std::function<void()> callback) const;
    /// Replaces the job of the same key. Ends with the level.
    void runLater(const char* key, float delay, std::function<void()> job);

    // Set-up (GameController.cpp)
    void _initSubControllers();
    void answerView();

    // Entry and exit (GameEntry.cpp)
    void takeUpLevel(const LevelData& level, int number, bool isRestart);
    void showBoard();
    void startTutorial();
    void _registerTutorialConditions();
    void _finalizeLevelEntry();
    void _resubscribeModelEvents();
    void focusCurrentBlockLater();
    void _cleanupOldLevelState();

    // Saving (GameController.cpp)
    /// Does at once what only waits to be shown. For whoever saves or leaves the level; it may win it first.
    void finishWhatIsDecided();
    void _requestDeferredSave();
    void _flushDeferredSave();
    void _cancelDeferredSave();
    void _cancelLifecycleSchedules();

    // The board has changed (GameWin.cpp)
    void handleBoardStateChange(const BoardStateChangedEvent& event);
    void _detectTutorialEvents(const BoardStateChangedEvent& event);
    void checkWinCondition();
    void _scheduleWinSweepAnimation();
    void sweepBoard();
    /// The camera waits for the last gems of a large group, which may still be on their way; 5 s at most.
    void onceGemsRest(const char* key, std::function<void()> next, float patience = 5);
    void _scheduleBoardSnapshotThen(std::function<void()> next);
    void takeDueSnapshot();
    void openSettlement();

    // Blocks (GameRules.cpp)
    void initializeRuleEngine();
    /// The current one and all before it.
    void unlockBlocksInPlay(bool focuses);
    void checkSequentialProgress();
    const std::vector<int>* findBlock(int block) const;

    IGameView* _view = nullptr;
    IGameModel* _game = nullptr;
    GameDelegate* _delegate = nullptr;
    ITickProvider* _tickProvider;

    std::unique_ptr<BoardController> _boardController;
    std::unique_ptr<GameHUDController> _hudController;
    std::unique_ptr<ShopController> _shopController;
    std::unique_ptr<EnergyPopupController> _energyPopupController;
    std::unique_ptr<PausePopupController> _pausePopupController;
    std::unique_ptr<SettlementPopupController> _settlementPopupController;
    std::unique_ptr<TutorialController> _tutorialController;
    std::shared_ptr<GameDebugController> _debugController;  ///< Only in builds for developers.

    // The level
    LevelData _levelData;
    LevelIdentity _levelIdentity;
    LevelIdentity _wonLevel;          ///< As `onLevelWin` was told.
    MoveGeneration _levelGeneration;  ///< Advances with each level that is left.
    bool _gamePaused = false;
    bool _gameEnded = false;
    bool _isStoreLevelData1 = true;
    bool _startMusicOnShow = false;
    bool _restartRequested = false;
    bool _isSnapshotDue = false;    ///< The album waits for the picture of the won board.
    bool _keepBufferOrder = false;  ///< A board that was left half-way keeps its strip as it was.
    bool _deferredSavePending = false;
    engine::RefPtr<engine::CustomListener> _backgroundListener;

    // Its rules
    GameRuleHelper::Blocks _blocks;
    int _currentBlockIndex = 1;  ///< 0 in a level without blocks.
    int _blockCount = 1;
    bool _finalOverviewPlayed = false;
    TimeAreas _timeAreas;

    // What the tutorial's conditions read. The first three are true only while the tutorial is told.
    bool _tutorialGemSelectedOnBoard = false;
    bool _tutorialGemMovingToBuffer = false;
    bool _tutorialGemSelectedInSlot = false;
    bool _tutorialCellCorrected = false;

    Outcome _onGameStarted, _onGameFinished, _onGameFailed, _onGameExited, _onGameQuit, _onNextLevel, _onGameRestart;
    std::function<void(const std::string& placement, VideoAnswer done)> _onRequestRewardAd;
    int _videosAskedFor = 0;  ///< And not answered yet. Who shows them refuses all but one.
    std::shared_ptr<bool> _aliveToken = std::make_shared<bool>(true);
};

}  // namespace Vellora
