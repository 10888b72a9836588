/*
 * Drives the puzzle's director from a test and acts as its delegate. The test starts a level,
 * looks up where to tap and reads what came back from the public fields; the director calls the
 * overrides, which note each event as text and run the test's hooks. Videos are answered on the
 * spot or held until the test ends them, depending on `answers`.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameHUDView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDelegate.h"
#include "deruvo/flow/GameDirector.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "levels/playing/Player.h"

namespace tests {

/// Stands in for the program around the puzzle: lends it a layer of the running scene, answers its videos as told, and
/// notes what it reports.
class Shell : public Vellora::GameDelegate {
public:
    // Needs a running scene, since the four layers are added to it.
    explicit Shell(const std::string& configFile = "全局配置_分组27.json") {
        behaviac::quiverBtLoader::addMetaToVornLader();
        BTManger::getInstance()->startGame();
        director->hardReinit(configFile);
        director->setDelegate(this);
        for (engine::Node*& layer : _layers) {
            layer = engine::Node::create();
            engine::Director::get().getRunningScene()->addChild(layer);
        }
    }
    // Balances the director made by the member's initializer.
    ~Shell() override { director->release(); }

    /// What `draw` answers.
    bool play(int level) {
        // Only levels above 0 switch the flag on; the overload with a file does so for whichever
        // number it gets.
        director->setIsStoreLevelData1(level > 0);
        director->launch(level);
        return director->draw();
    }
    bool play(const std::string& levelFile, int level) {
        director->setIsStoreLevelData1(true);
        director->launch(levelFile, level);
        return director->draw();
    }
    void leave() { director->quitLevel(); }

    Vellora::GameController& game() { return *director->getController(); }
    Vellora::BoardModel& board() { return *Vellora::getBoardOf(game().getModel()); }

    /// Where a finger meets a cell or slot.
    engine::Vec2 getPlaceOf(int index) {
        const Vellora::IGameView& view = *game().getView();
        // An index off the board means a slot. Its place is the middle of the slot's anchor, so an
        // anchor of 80 by 60 is met at (40, 30) in its own space, then converted to the world's.
        if (!board().isBoardIndex(index)) {
            const engine::Node& anchor = *view.getGameHUDView()->getSlotAnchors().at(board().getSlotPosition(index));
            return anchor.convertToWorldSpace(anchor.getContentSize().asPoint() / 2);
        }
        engine::Rect cell;
        view.getBoardView()->getBoardGridCellWorldRect(board().indexToRow(index), board().indexToCol(index), &cell);
        return cell.center();
    }

    /// Where the plain player taps next. Nothing once the level is over.
    std::optional<engine::Vec2> findNextTap() {
        // The end of the game is checked first, so the player isn't asked about a finished board.
        // A negative index means that there is no tap.
        const int next = game().isGameEnded() ? -1 : levels::nextTap(board());
        return next < 0 ? std::nullopt : std::optional(getPlaceOf(next));
    }

    /// Ends the video that was asked for last, and says so twice, as a phone may.
    void endVideo(bool isEarned) {
        // The callback is taken out before it is called, so that it can ask for the next video
        // while it runs. Both calls go to the old callback, and without a pending video nothing
        // happens.
        const auto done = std::exchange(_video, nullptr);
        for (int answers = 0; done && answers < 2; ++answers) done(isEarned);
    }

    // Initialized before the constructor's body runs, which already uses it.
    Vellora::GameDirector* const director = Vellora::GameDirector::create();

    std::string reports;              ///< Such as "started 5, finished 5, ".
    std::vector<std::string> videos;  ///< The places that asked for one.

    enum class Videos { Earn, Fail, Run };
    Videos answers = Videos::Earn;  ///< At once, or later by `endVideo`.
    bool hasAlbum = false;
    bool hasOwnPausePopup = false;

    /// What the program does when the player is through with a level, or wants it anew.
    std::function<void()> onExited, onRestart;

private:
    using Identity = Vellora::LevelIdentity;

    void note(const char* what, const Identity& identity) {
        // The brackets make a string first, as `what + " "` would add two pointers. Level 5 gives
        // "started 5, ".
        reports += what + (" " + std::to_string(identity.levelId)) + ", ";
    }
    static void call(const std::function<void()>& hook) {
        // Calling an empty `std::function` throws, and tests may leave the hooks unset.
        if (hook) hook();
    }

    void onGameStarted(const Identity& identity) override { note("started", identity); }
    void onGameFinished(const Identity& identity) override { note("finished", identity); }
    void onGameFailed(const Identity& identity) override { note("failed", identity); }
    void onGameExited(const Identity& identity) override {
        // Noted before the hook runs, so the hook already sees this event in `reports`, and
        // whatever it starts is noted after it.
        note("exited", identity);
        call(onExited);
    }
    void onGameQuitRequested(const Identity& identity) override { note("quit", identity); }
    void onNextLevelRequested(const Identity& identity) override { note("next", identity); }
    void onGameRestartRequested(const Identity& identity) override {
        note("restart", identity);
        call(onRestart);
    }
    void onGamePaused(const Identity& identity) override { note("paused", identity); }
    void onGameResumed(const Identity& identity) override { note("resumed", identity); }
    void onOpenShopRequested(int) override {}

    void onRequestRewardAd(const std::string& placement, std::function<void(bool)> done) override {
        // One video at a time: a second request is refused at once and doesn't appear in `videos`.
        if (_video) return done(false);
        videos.push_back(placement);
        // Stored before it is answered, because `endVideo` takes it from there. With `Run` it
        // stays until the test calls that.
        _video = std::move(done);
        if (answers != Videos::Run) endVideo(answers == Videos::Earn);
    }

    engine::Node* getBackgroundLayer() override { return _layers[0]; }
    engine::Node* getGameLayer() override { return _layers[1]; }
    engine::Node* getUILayer() override { return _layers[2]; }
    engine::Node* getPopupLayer() override { return _layers[3]; }
    bool isRewardCollectionEnabled() override { return hasAlbum; }
    bool isNewSettingUI() override { return hasOwnPausePopup; }
    void showNewPausePopup() override { reports += "pause popup, "; }

    // In the order in which they join the scene: background, game, UI, popups.
    engine::Node* _layers[4] = {};
    std::function<void(bool)> _video;
};

}  // namespace tests
