#pragma once

#include "engine/widgets/Control.h"

namespace engine {

/// A control that grows under the finger and tells of every step of a press. What it looks like is up to its children,
/// or to a subclass.
class Button : public Control {
public:
    static constexpr int ZoomActionTag = int(0xCCCB0001);

    static Button* create();
    bool init() override;

    virtual const Size& getPreferredSize() const { return _preferredSize; }
    virtual void setPreferredSize(const Size& size);

    /// While a finger presses it, the button has the scale `getScaleRatio`; otherwise 1, whatever it was before.
    virtual bool getZoomOnTouchDown() const { return _zoomOnTouchDown; }
    virtual void setZoomOnTouchDown(bool zooms) { _zoomOnTouchDown = zooms; }
    virtual float getScaleRatio() const { return _scaleRatio; }
    virtual void setScaleRatio(float ratio) { _scaleRatio = ratio; }

    void setHighlighted(bool highlighted) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void forgetTouches() override;

    // Called right before the events `TouchDown` and `TouchUpInside` are sent.
    virtual void beforeTouchDown(Touch* touch) {}
    virtual void beforeTouchUpInside(Touch* touch) {}
    /// Whether the finger has strayed so far that the press doesn't count while it is there.
    virtual bool isStray(const Touch* touch) const { return false; }

    Size _preferredSize;

private:
    float _scaleRatio = 1.1f;
    bool _zoomOnTouchDown = true;
    bool _pushed = false;
};

}  // namespace engine
