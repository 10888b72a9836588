#pragma once

#include "deruvo/controllers/interfaces/IPausePopupView.h"
#include "deruvo/views/SceneScripts.h"

namespace Vellora {

class PausePopupView : public IPausePopupView {
public:
    /// The popup's node below the parent. The tutorial lets all touches through while it is there.
    static constexpr const char* LayerName = "VQ_PausePopupLayer";

    /// Not owned.
    explicit PausePopupView(engine::Node* parent) : _parentNode(parent) {}
    ~PausePopupView() override { PausePopupView::removeUI(); }

    /// Without its scene the level goes on in the next frame.
    void show(const Data& data) override;
    void removeUI() override;
    /// As `removeUI` without clean-up: the scene's actions only pause.
    void _removeSelfUI();
    /// Lets the popup leave as if the player went on with the level.
    void _playQuitAni() { runFunction(_popup.getScene(), "退出"); }
    void setOnResumeClick(Callback callback) override { _onResume = std::move(callback); }
    void setOnQuitClick(Callback callback) override { _onQuit = std::move(callback); }
    void setOnRestartClick(Callback callback) override { _onRestart = std::move(callback); }
    void setOnToggleChanged(std::function<void(ToggleType, bool)> callback) override {
        _onToggle = std::move(callback);
    }

private:
    void _onNotify(const std::string& name);

    engine::Node* _parentNode;
    ScenePopup _popup;
    Callback _onResume, _onQuit, _onRestart;
    std::function<void(ToggleType, bool)> _onToggle;
};

}  // namespace Vellora
