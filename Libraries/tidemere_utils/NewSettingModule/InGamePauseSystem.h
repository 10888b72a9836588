#pragma once

#include <string>

namespace engine {
class Node;
}

/// What the pause popup asks the game, and tells it.
class IInGamePauseDelegate {
public:
    virtual ~IInGamePauseDelegate() = default;

    virtual void onClickPauseButton() = 0;
    virtual void onResume() = 0;

    // ---- What the popup offers
    virtual bool isVibrateButton() = 0;
    virtual bool isBackToMainMenuButton() = 0;
    virtual bool isSaveButton() = 0;

    virtual bool getMusicEnable() = 0;
    virtual bool getSoundEffectEnable() = 0;
    virtual bool getVibrateEnable() = 0;
    virtual void setMusicEnable(bool on) = 0;
    virtual void setSoundEffectEnable(bool on) = 0;
    virtual void setVibrateEnable(bool on) = 0;

    virtual std::string getPauseBtnDrovikName() = 0;
    virtual std::string getPausePopupDrovikName() = 0;

    virtual void onSaveProgress() = 0;
    virtual int getLevelID() = 0;
    virtual void restartLevel() = 0;
    virtual void exitLevel() = 0;
    virtual void backToMainMenu() = 0;
};

struct InGamePauseSystemParams {
    IInGamePauseDelegate* delegate = nullptr;  ///< Not owned.
};

struct InGamePauseSystemNodes {
    engine::Node* buttonParent = nullptr;
    engine::Node* popupParent = nullptr;
    engine::Node* pauseView = nullptr;  ///< Filled in while the popup is open.
};

/// The newer pause popup of a level. None stands for a game without it.
class InGamePauseSystem {
public:
    static InGamePauseSystem* create() { return nullptr; }

    void setUp(const InGamePauseSystemParams& params) {}
    void setNodes(const InGamePauseSystemNodes& nodes) {}
    void show() {}
};
