#include "engine/widgets/Button.h"

#include "engine/actions/Changes.h"
#include "engine/events/Touch.h"
#include "engine/widgets/InSight.h"

namespace engine {

Button* Button::create() {
    return engine::create<Button>();
}

bool Button::init() {
    if (!Control::init()) return false;
    setPreferredSize({});
    setOpacityModifyRGB(true);
    return true;
}

void Button::setPreferredSize(const Size& size) {
    _preferredSize = size;
    setContentSize(size);
    needsLayout();
}

void Button::setHighlighted(bool highlighted) {
    Control::setHighlighted(highlighted);
    stopActionByTag(ZoomActionTag);
    if (!getZoomOnTouchDown()) return;
    const bool grows = isHighlighted() && isEnabled() && !isSelected();
    runAction(ScaleTo::create(0.05f, grows ? getScaleRatio() : 1))->setTag(ZoomActionTag);
}

void Button::forgetTouches() {
    if (std::exchange(_pushed, false)) setHighlighted(false);
}

// ---- Touches. Handlers may remove the button, so the event is always sent last.

bool Button::onTouchBegan(Touch* touch, Event*) {
    if (!isTouchInside(touch) || !isEnabled() || !isInSight(*this, touch->getLocation())) return false;
    _pushed = true;
    setHighlighted(true);
    beforeTouchDown(touch);
    sendActionsForControlEvents(TouchDown);
    return true;
}

void Button::onTouchMoved(Touch* touch, Event*) {
    if (!isEnabled() || !_pushed || isSelected()) {
        if (isHighlighted()) setHighlighted(false);
        return;
    }
    if (isStray(touch)) {
        setHighlighted(false);
        return sendActionsForControlEvents(DragExit);
    }
    const bool inside = isTouchInside(touch), wasInside = isHighlighted();
    if (inside != wasInside) setHighlighted(inside);
    if (inside) {
        sendActionsForControlEvents(wasInside ? DragInside : DragEnter);
    } else {
        sendActionsForControlEvents(wasInside ? DragExit : DragOutside);
    }
}

void Button::onTouchEnded(Touch* touch, Event*) {
    _pushed = false;
    setHighlighted(false);
    const bool inside = !isStray(touch) && isTouchInside(touch);
    if (inside) beforeTouchUpInside(touch);
    sendActionsForControlEvents(inside ? TouchUpInside : TouchUpOutside);
}

void Button::onTouchCancelled(Touch*, Event*) {
    _pushed = false;
    setHighlighted(false);
    sendActionsForControlEvents(TouchCancel);
}

}  // namespace engine
