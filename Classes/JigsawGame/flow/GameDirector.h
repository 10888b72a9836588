#pragma once

#include <memory>
#include <string>

#include "JigsawGame/flow/GameController.h"
#include "JigsawGame/flow/GameDelegate.h"
#include "JigsawGame/views/Callback.h"

namespace ns_JigsawPlay {

class IJigsawModel;
class IStore;
class JigsawCellConfig;
class JigsawConfig;

/// A picture on the map that grows by a piece for each won level, and the album of the finished ones.
///
/// Owns models, views and controller, and ties them together. Before `init` and after `release` it does nothing.
class GameDirector {
public:
    /// The caller owns it.
    static GameDirector* create() { return new GameDirector; }
    ~GameDirector();

    /// A picture's last piece has set off.
    void setCB_JigsawCompleted(Callback callback) { _cbJigsawCompleted = std::move(callback); }
    /// The next picture has grown in.
    void setCB_RewardAnimationCompleted(Callback callback) { _cbRewardAnimationCompleted = std::move(callback); }
    /// Any other piece has landed.
    void setCB_JigsawAnimationCompleted(Callback callback) { _cbJigsawAnimationCompleted = std::move(callback); }

    /// Reads the configuration, and asks the delegate for its nodes. The delegate isn't owned.
    void init(GameDelegate* delegate, const std::string& configPath);
    /// Reads the player's progress.
    void launch();
    void preloadRes() {}
    /// Shows board and icon.
    void draw();

    /// A level is won: counts and saves its piece. Nothing is drawn.
    void onMsg_NewJigsawPiece();
    /// Shows that piece. Always ends in `JigsawAnimationCompleted` or `RewardAnimationCompleted`.
    void onMsg_NewJigsawPieceAnimation();

    void preInitAlbumPools(int target, int perFrame);
    void showJigsawAlbum();

    /// Closes the album and takes the icon away, for good. The board stays.
    void quit();
    /// Takes everything off the map, without a callback.
    void release();

private:
    GameDirector();
    void placeViews();
    void connect();

    GameDelegate* _delegate = nullptr;
    std::string _configPath;
    std::unique_ptr<JigsawCellConfig> _cellConfig;
    std::unique_ptr<JigsawConfig> _jigsawConfig;
    std::unique_ptr<IGameController> _controller;
    std::unique_ptr<IGameModel> _model;
    std::unique_ptr<IStore> _store;
    std::unique_ptr<IJigsawModel> _jigsawModel;
    std::unique_ptr<IShowAlbumView> _albumView;
    std::unique_ptr<IShowJigsawView> _jigsawView;
    std::unique_ptr<IJigsaw> _jigsaw;
    std::unique_ptr<IActivityIcon> _activityIcon;
    Callback _cbRewardAnimationCompleted, _cbJigsawCompleted, _cbJigsawAnimationCompleted;
};

}  // namespace ns_JigsawPlay
