#include "engine/widgets/Control.h"

#include <algorithm>

#include "engine/events/Touch.h"

namespace engine {

Control* Control::create() {
    return engine::create<Control>();
}

Control::Control() {
    _contentSize = {};
    _ignoreAnchor = false;
    _cascadeOpacity = _cascadeColor = true;
}

bool Control::init() {
    if (!Layer::init()) return false;
    setTouchEnabled(true);
    return true;
}

void Control::setEnabled(bool enabled) {
    _enabled = enabled;
    _state = enabled ? StateNormal : StateDisabled;
    needsLayout();
}

void Control::setSelected(bool selected) {
    _selected = selected;
    needsLayout();
}

void Control::setHighlighted(bool highlighted) {
    _state = highlighted ? StateHighlighted : StateNormal;
    _highlighted = highlighted;
    needsLayout();
}

bool Control::isTouchInside(const Touch* touch) const {
    return Rect({}, getContentSize()).contains(convertTouchToNodeSpace(touch));
}

// ---- Targets

void Control::addTarget(const void* target, Handler handler, int events) {
    _targets.push_back(std::make_shared<Target>(Target{target, std::move(handler), events}));
}

void Control::removeTarget(const void* target, int events) {
    for (const auto& entry : _targets) {
        if (entry->object == target) entry->events &= ~events;
    }
    std::erase_if(_targets, [](const auto& entry) { return entry->events == 0; });
}

void Control::sendActionsForControlEvents(int events) {
    const RefPtr<Control> self = this;
    const auto targets = _targets;
    for (int event = TouchDown; event <= ValueChanged; event *= 2) {
        if (!(events & event)) continue;
        for (const auto& target : targets) {
            if ((target->events & event) && target->handler) target->handler(this, event);
        }
    }
}

}  // namespace engine
