#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"

struct wlSetViewParams {
    engine::WeakPtr<engine::Node> parent;
    int zOrder = 0;
    bool inGame = false;  ///< In a level, where it also offers to play anew and to leave.
};

/// The settings popup: music, sounds and vibration, letters to the maker, and privacy.
///
///     wlSetView::getInstance()->setUp({parent, 4, false});
///     wlSetView::getInstance()->showSetView();
class wlSetView {
public:
    using Callback = std::function<void()>;

    static wlSetView* getInstance();

    void setUp(const wlSetViewParams& params) { _params = params; }
    /// For this opening alone.
    void setCallback(Callback closed, Callback replay, Callback quit);
    /// While it is open, this only brings it up to date.
    void showSetView() { createSetView(); }
    void createSetView();
    void destorySetView();

    // What the player did, by the notifications of the scene
    void close(const Callback& then, const char* sound);
    void quit();
    void replay() { close(_onReplay, "Click"); }
    void leave() { close(_onClose, "Common_quit"); }

private:
    wlSetViewParams _params;
    Callback _onClose, _onReplay, _onQuit;
};
