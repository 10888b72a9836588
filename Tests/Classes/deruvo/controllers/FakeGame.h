#pragma once

#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/controllers/interfaces/IGameHUDController.h"

/// Hears what the board reports, and answers that all is well.
class FakeGame : public Vellora::IGameController, public Vellora::IGameHUDController {
public:
    int wonLevel = 0;
    int actions = 0;
    int lastSelected = -1;
    int lastParked = -1;
    int aimsEnded = 0;
    std::vector<std::function<void(bool)>> videos;
    std::string placements;  ///< Where videos were asked for.
    Vellora::IBoardController* board = nullptr;

    // ---- The level
    void init(Vellora::IGameView*, Vellora::IGameModel*) override {}
    bool requestEnterLevel(int) override { return true; }
    void showView() override {}
    void requestRestartLevel() override {}
    void requestAbortLevel() override {}
    void requestNextLevel() override {}
    void onLevelWin(const Vellora::LevelIdentity& identity) override { wonLevel = identity.levelId; }
    void pauseGame() override {}
    void resumeGame() override {}
    bool isGamePaused() const override { return false; }
    bool isGameEnded() const override { return wonLevel != 0; }
    void notifyTutorialValidAction() override { ++actions; }
    void onGemSelected(int index) override { lastSelected = index; }
    void onGemMovingToBuffer(int index) override { lastParked = index; }
    bool isTutorialBlockingAll() const override { return false; }
    bool isTutorialBlockingSlots() const override { return false; }
    void requestWatchAd(const std::string& placement, VideoAnswer done) override {
        if (std::exchange(_isVideoRunning, true)) return done(false);
        placements += placement + " ";
        videos.push_back([=, this](bool success) {
            _isVideoRunning = false;
            done(success);
        });
    }
    void requestBuyItem(const std::string&, VideoAnswer) override {}
    Vellora::IBoardController* getBoardController() const override { return board; }
    Vellora::IGameHUDController* getGameHUDController() const override { return const_cast<FakeGame*>(this); }
    Vellora::ShopController* getShopController() const override { return nullptr; }
    Vellora::EnergyPopupController* getEnergyPopupController() const override { return nullptr; }
    Vellora::IPausePopupController* getPausePopupController() const override { return nullptr; }
    Vellora::ISettlementPopupController* getSettlementPopupController() const override { return nullptr; }
    void setOnGameStarted(Outcome) override {}
    void setOnGameFinished(Outcome) override {}
    void setOnGameFailed(Outcome) override {}
    void setOnGameExited(Outcome) override {}
    void setOnGameQuit(Outcome) override {}
    void setOnNextLevel(Outcome) override {}
    void setOnGameRestart(Outcome) override {}

    // ---- The boosters
    void init(Vellora::IGameModel*, Vellora::IGameController*, Vellora::IGameHUDView*) override {}
    void showView(const Vellora::IGameHUDView::Data&) override {}
    void hideView() override {}
    void onBtnPauseClick() override {}
    void onBtnShopClick() override {}
    void onBtnPropClick(const std::string&) override {}
    void onMsgCoinChanged(int) override {}
    void onMsgPropChanged(const std::string&, int) override {}
    void onMsgLifeChanged(int) override {}
    Vellora::PropState getPropState(const std::string&) const override { return Vellora::PropState::Locked; }
    bool enterAimingState(const std::string&) override { return false; }
    void exitAimingState() override { ++aimsEnded; }
    void confirmUseProp() override {}
    std::string getAimingPropId() const override { return {}; }

private:
    bool _isVideoRunning = false;
};
