#pragma once

#include <functional>
#include <string>

#include "deruvo/views/SceneScripts.h"

namespace Vellora {

/// The countdown below an area of the board, and the frame around it.
class TimeChallengeView : public engine::Ref {
public:
    static TimeChallengeView* create();
    virtual bool init() { return true; }
    ~TimeChallengeView() override { removeView(); }

    /// Puts it on the board's grid. Nothing is shown when its scene is missing.
    void start(engine::Node* parent, int totalSeconds, int hintSeconds);
    /// In the parent's space.
    void setPosition(engine::Vec2 position);
    /// Of the area; the scene's frames grow with it.
    void setAreaSize(float width, float height);
    /// Makes a frame as large as the area. Null is ignored.
    void applyZoneScale(engine::Node* zone) const;
    void updateCountdown(float seconds);
    /// `done` comes when it has vanished, at once when it isn't there, and never after `removeView`. It may be empty.
    void playDisappear(std::function<void()> done);
    void removeView();

private:
    void handleNotify(const vornutils::QuiverNotifyData& data);

    ScenePopup _layer;
    engine::WeakPtr<engine::Node> _yellowZoneNode, _scarletZoneNode;
    engine::Size _zoneSize{165, 165};
    std::function<void()> _onDisappear;
};

}  // namespace Vellora
