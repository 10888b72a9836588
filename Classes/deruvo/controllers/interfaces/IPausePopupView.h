#pragma once

#include <functional>

namespace Vellora {

enum class ToggleType { BGM = 0, SFX = 1, Vibrate = 2 };

/// The popup of a paused level: three switches, and the ways back into the level or out of it.
class IPausePopupView {
public:
    using Callback = std::function<void()>;

    struct Data {
        bool isMusicOn = true;
        bool isSoundOn = true;
        bool isVibrationOn = true;
    };

    virtual ~IPausePopupView() = default;

    /// Replaces an open popup.
    virtual void show(const Data& data) = 0;
    virtual void removeUI() = 0;

    // Each comes once the popup has gone.
    virtual void setOnResumeClick(Callback callback) = 0;
    virtual void setOnQuitClick(Callback callback) = 0;
    virtual void setOnRestartClick(Callback callback) = 0;

    virtual void setOnToggleChanged(std::function<void(ToggleType type, bool isOn)> callback) = 0;
};

}  // namespace Vellora
