#pragma once

#include <functional>
#include <memory>

#include "JigsawGame/flow/GameDirector.h"

/// The jigsaw on the map, as the rest of the shell uses it. Everything is harmless in a game without one.
///
/// While a new piece flies in, the map's buttons are locked.
class JigsawGameController {
public:
    static JigsawGameController* getInstance();
    static void destoryInstance();

    void showJigsaw();
    void showJigsawAlbum();
    void preInitAlbumPools(int target, int perFrame);

    /// A level is won. The piece shows once the player is back on the map.
    void onNewJigsawPieceCollected();
    void onNewJigsawPieceCollectedAnimation();
    /// The player goes on without seeing the map: the next piece is there without flying.
    void markSkippedHomeAnimationForNextLevel();

    /// From the start of a piece's flight to its end; after a picture's last piece, until the next one has grown in.
    bool holdsMap() const { return _holdsMap; }
    /// Called each time the jigsaw lets go of the map, when its buttons work again. Replaces the callback before.
    void setCB_MapFreed(std::function<void()> callback) { _mapFreed = std::move(callback); }

    void enableAllBtns(bool enabled);
    /// Takes the jigsaw off the map, and frees what it has locked.
    void releaseJigsawDirector();
    void _releaseGameDirector() { releaseJigsawDirector(); }

    void setCB_CollectFeedbackAnimationCompleted(std::function<void()> done) { _collectFeedbackDone = std::move(done); }
    /// For tools. Takes effect after a restart.
    void debugClearJigsawProgress();

private:
    /// Null in a game without a jigsaw.
    ns_JigsawPlay::GameDirector* needDirector();
    void holdMap();
    void freeMap();

    static inline JigsawGameController* _instance = nullptr;

    std::unique_ptr<ns_JigsawPlay::GameDirector> _director;
    int _skipAnimations = 0;
    bool _holdsMap = false;
    std::function<void()> _mapFreed;
    std::function<void()> _collectFeedbackDone;
};
