#pragma once

#include <functional>
#include <string>

#include "deruvo/model/LevelIdentity.h"

namespace engine {
class Node;
}

namespace Vellora {

/// The program around the puzzle: hears how levels go, shows videos, and lends the layers that the puzzle is drawn on.
class GameDelegate {
public:
    virtual ~GameDelegate() = default;

    // ---- How a level goes

    /// It is on screen and can be played.
    virtual void onGameStarted(const LevelIdentity& identity) = 0;
    virtual void onGameFinished(const LevelIdentity& identity) = 0;
    /// Comes right before `onGameRestartRequested`.
    virtual void onGameFailed(const LevelIdentity& identity) = 0;
    /// The player has left the level, won or not. The puzzle is off the screen.
    virtual void onGameExited(const LevelIdentity& identity) = 0;

    // ---- What the player wants

    virtual void onGameQuitRequested(const LevelIdentity& identity) = 0;
    virtual void onNextLevelRequested(const LevelIdentity& identity) = 0;
    virtual void onGameRestartRequested(const LevelIdentity& identity) = 0;
    // The puzzle never calls these three.
    virtual void onGamePaused(const LevelIdentity& identity) = 0;
    virtual void onGameResumed(const LevelIdentity& identity) = 0;
    virtual void onOpenShopRequested(int kind) = 0;

    /// Answers once, with true when the reward is earned; with false at once while another video is running.
    virtual void onRequestRewardAd(const std::string& placement, std::function<void(bool success)> done) = 0;

    // ---- Layers. The puzzle uses the second; without it, it isn't seen.

    virtual engine::Node* getBackgroundLayer() = 0;
    virtual engine::Node* getGameLayer() = 0;
    virtual engine::Node* getUILayer() = 0;
    virtual engine::Node* getPopupLayer() = 0;

    // ---- What the player's group has

    /// Whether a finished board goes into the album.
    virtual bool isRewardCollectionEnabled() = 0;
    /// Whether the program shows a pause popup of its own. It calls `GameDirector::resumeGame` when that one closes.
    virtual bool isNewSettingUI() = 0;
    virtual void showNewPausePopup() = 0;
};

}  // namespace Vellora
