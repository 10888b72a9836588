#pragma once

#include <functional>

#include "engine/events/Listeners.h"
#include "engine/nodes/Component.h"
#include "engine/values/Geometry.h"

namespace ririr {

inline constexpr char kTouchComponentName[] = "TouchComponent";

/// Lets any node feel taps, or keep fingers off what lies behind it.
class TouchComponent : public engine::Component {
public:
    TouchComponent();
    ~TouchComponent() override;
    /// One that hides the touches on its node from what lies behind.
    static TouchComponent* createSwallows();

    std::function<void(engine::Node* owner, TouchComponent* component)> touchClickCallBack;
    /// A finger that moves farther than this makes no tap. 0 allows any way.
    int touchMoveLimit = 10;

    virtual void setSwallowsTouches(bool swallow) { _listener->setSwallowTouches(swallow); }
    virtual bool isSwallowsTouches() const { return _listener->isSwallowTouches(); }
    /// Off, a touch anywhere on the screen counts while the node is visible.
    virtual void setTouchOwnerBoundsOnly(bool only) { _ownerBoundsOnly = only; }
    virtual bool getTouchOwnerBoundsOnly() const { return _ownerBoundsOnly; }
    void setTouchEnabled(bool enable);
    bool isTouchEnabled() const { return _touchEnabled; }

    void onAdd() override;

    virtual bool onTouchBegan(engine::Touch* touch, engine::Event* event);
    virtual void onTouchMoved(engine::Touch* touch, engine::Event* event);
    virtual void onTouchEnded(engine::Touch* touch, engine::Event* event);
    virtual void onTouchCancelled(engine::Touch* touch, engine::Event* event);

private:
    bool isInside(const engine::Touch* touch) const;
    void listen();

    bool _touchEnabled = true, _ownerBoundsOnly = true;
    bool _isTap = false;
    engine::Vec2 _start;
    engine::RefPtr<engine::TouchListener> _listener;
};

bool isTouchedInNode(const engine::Node* node, const engine::Touch* touch);
/// The node's own visibility plays no part.
bool hasHiddenParents(const engine::Node* node);

/// Lets the node swallow all touches of the screen, and ends that.
void addSwallowTouchToNode(engine::Node* node);
void delSwallowTouchToNode(engine::Node* node);

/// Off, a child of the node swallows all touches of the screen. `localZ` is its place among the children.
void setNodeUserEnable(engine::Node* node, bool enable, int localZ = -2);

}  // namespace ririr
