#pragma once

#include "daily_sign_in/views/Events.h"
#include "daily_sign_in/views/Screen.h"

namespace dsi_activity {

/// The calendar's icon on the map: today's date, whether it is won, and the time that is left for it.
class IActivityIcon : public Screen {
public:
    void setClickResponseCallback(const std::function<void()>& callback) { _click = callback; }

    /// Nothing without a parent node.
    virtual void draw() = 0;
    /// Remembered, if it comes before `draw`.
    virtual void handleIconButtonClickEvent(const IconButtonClickEvent& event) = 0;
    virtual void handleUpdateTimeEvent(const UpdateTimeEvent& event) = 0;
    virtual void enableIconButton(bool enabled) = 0;

protected:
    std::function<void()> _click;
};

class ActivityIcon : public IActivityIcon {
public:
    static ActivityIcon* create() { return new ActivityIcon; }

    void draw() override;
    void handleIconButtonClickEvent(const IconButtonClickEvent& event) override;
    void handleUpdateTimeEvent(const UpdateTimeEvent& event) override;
    void enableIconButton(bool enabled) override { _isButtonEnabled = enabled; }

private:
    void showState();

    vornutils::ScenePopup _scene;
    IconButtonClickEvent _state;
    bool _isButtonEnabled = true;
};

}  // namespace dsi_activity
