#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "engine/nodes/Layer.h"

/// The layers of a level's scene, from back to front: background, game, buttons, popups.
class MetaGameUI {
public:
    static constexpr char Background[] = "背景位点", Game[] = "游戏位点", Buttons[] = "ui位点", Popups[] = "弹窗位点";

    static MetaGameUI* getInstance();
    static void destroyInstance();

    std::function<void(int count)> onAdReward;
    std::function<void()> onRestart, onQuit;
    std::function<bool()> isGameOver;

    void draw(engine::Node* parent);
    void remove();
    /// Null when no level is on screen.
    engine::Node* getLayer(const std::string& name) const;

    /// The settings popup, which in a level also offers to play anew and to leave.
    void _onClickBtnSetting();
    /// A video for a booster; a tip when there is none.
    void _createADView();

    // The puzzle has its own hints.
    void setBtnHintVisible(bool visible) {}
    void setBtnHintGridVisible(bool visible) {}
    void enableAllBtns(bool enabled) {}
    void runHintButtonExit() {}
    void runHintButtonPopup() {}

private:
    void showNoVideoTip();

    static inline MetaGameUI* _instance = nullptr;

    engine::RefPtr<engine::Layer> _container;
    std::unordered_map<std::string, engine::Node*> _layers;
};
