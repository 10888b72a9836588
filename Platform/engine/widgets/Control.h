#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/nodes/Layer.h"

namespace engine {

/// What can happen to a control. The numbers stand in scene files and add up to masks.
enum ControlEvent : int {
    TouchDown = 1,
    DragInside = 2,
    DragOutside = 4,
    DragEnter = 8,
    DragExit = 16,
    TouchUpInside = 32,
    TouchUpOutside = 64,
    TouchCancel = 128,
    ValueChanged = 256,
};

enum ControlState : int { StateNormal = 1, StateHighlighted = 2, StateDisabled = 4 };

/// Base of everything that tells others when fingers press it.
class Control : public Layer {
public:
    using Handler = std::function<void(Ref* sender, int event)>;

    static Control* create();
    Control();
    bool init() override;

    bool isEnabled() const { return _enabled; }
    virtual void setEnabled(bool enabled);
    bool isSelected() const { return _selected; }
    virtual void setSelected(bool selected);
    bool isHighlighted() const { return _highlighted; }
    virtual void setHighlighted(bool highlighted);
    int getState() const { return _state; }

    /// Calls `handler` for each event of the mask. `target` only names it for `removeTarget`, and is not retained.
    void addTarget(const void* target, Handler handler, int events);
    /// Forgets these events for this target; 255 forgets all that fingers cause.
    void removeTarget(const void* target, int events);

    /// Tells the targets of each event in the mask, in the order in which they came. They may remove the control.
    void sendActionsForControlEvents(int events);

    /// Off, what lies behind also feels the finger: a list under its buttons still scrolls.
    void setControlSwallowTouches(bool swallows) { setSwallowsTouches(swallows); }

    /// In the node's own rectangle, wherever it is turned and scaled to.
    virtual bool isTouchInside(const Touch* touch) const;

protected:
    /// Called after each change of state; subclasses show it.
    virtual void needsLayout() {}

    int _state = StateNormal;
    bool _enabled = true, _selected = false, _highlighted = false;

private:
    struct Target {
        const void* object;
        Handler handler;
        int events;
    };
    std::vector<std::shared_ptr<Target>> _targets;
};

}  // namespace engine
