#pragma once

#include "tidemere_utils/NewSettingModule/ISettingSwitches.h"
#include "tidemere_utils/NewSettingModule/SettingView.h"

/// What the systems of both popups share: one popup at a time, and its switches. The popup closes with its system.
class SettingSystem {
public:
    virtual ~SettingSystem() { hide(); }

    std::vector<std::string> getPreloadRes() const { return {}; }

    bool isOpen() const { return _view && _view->isOpen(); }
    void hide();

    /// Turns a switch round, or sets it: in the game, then in the popup. Nothing happens before the first popup.
    void onSwitchChanged(const SettingSwitchButtonType& type);
    void onSwitchChanged(const SettingSwitchButtonType& type, bool on);

protected:
    /// Null without a delegate.
    virtual ISettingSwitches* _switches() const = 0;

    /// Takes the place of a view that shows nothing. False without the view or the parent.
    bool _addView(SettingView* view, engine::Node* parent);
    /// With the switches as they stand. Needs a delegate.
    SettingViewParams _makeParams() const;

    engine::WeakPtr<SettingView> _view;
    bool _hadView = false;  ///< Whether there is one or was one.
};
