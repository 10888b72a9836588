#pragma once

#include <memory>

#include "deruvo/flow/GameDelegate.h"

class InGamePauseDelegateImpl;
class InGamePauseSystem;

/// What the shell does when the puzzle tells how a level goes: statistics, the player's next level, and the ways back
/// to the map.
class MetaGameDelegateImpl : public Vellora::GameDelegate {
public:
    static MetaGameDelegateImpl* getInstance();
    static void destroyInstance();

    void onGameStarted(const Vellora::LevelIdentity& identity) override;
    void onGameFinished(const Vellora::LevelIdentity& identity) override;
    void onGameFailed(const Vellora::LevelIdentity& identity) override;
    void onGameExited(const Vellora::LevelIdentity& identity) override;
    void onGameQuitRequested(const Vellora::LevelIdentity& identity) override;
    void onNextLevelRequested(const Vellora::LevelIdentity& identity) override;
    void onGameRestartRequested(const Vellora::LevelIdentity& identity) override;
    void onGamePaused(const Vellora::LevelIdentity&) override {}
    void onGameResumed(const Vellora::LevelIdentity&) override {}
    void onOpenShopRequested(int) override {}
    void onRequestRewardAd(const std::string& placement, std::function<void(bool)> done) override;

    engine::Node* getBackgroundLayer() override;
    engine::Node* getGameLayer() override;
    engine::Node* getUILayer() override;
    engine::Node* getPopupLayer() override;

    bool isRewardCollectionEnabled() override;
    bool isNewSettingUI() override;
    void showNewPausePopup() override;

    /// Whether the level in play, or the last one, was won.
    bool isLevelSuccess() const { return _levelSuccess; }

private:
    MetaGameDelegateImpl();
    ~MetaGameDelegateImpl() override;
    void preparePause();

    static inline MetaGameDelegateImpl* _instance = nullptr;

    bool _levelSuccess = false;
    bool _showInterstitialOnExit = true;
    bool _jigsawPieceGranted = false;
    std::unique_ptr<InGamePauseSystem> _pauseSystem;  ///< None in a game without it.
    std::unique_ptr<InGamePauseDelegateImpl> _pauseDelegate;
};
