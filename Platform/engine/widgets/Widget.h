#pragma once

#include <string>
#include <vector>

#include "engine/nodes/Layer.h"

namespace engine {

class Sprite;

/// Where a widget finds a picture that is given by name.
enum class TextureKind {
    File = 0,   ///< A picture file.
    Frame = 1,  ///< A frame of a loaded sheet.
};

/// Base of check box, slider and edit box: something with pictures of its own that a finger can press.
class Widget : public Layer {
public:
    Widget();
    bool init() override;

    /// A widget that is not enabled feels no finger.
    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled) { _enabled = enabled; }

    /// A widget that is not bright shows its disabled pictures.
    bool isBright() const { return _bright; }
    void setBright(bool bright);

    /// Protected children belong to the widget: `removeAllChildren` leaves them.
    void addProtectedChild(Node* child, int localZ = -1);
    void removeProtectedChild(Node* child, bool cleanup = true);
    void removeAllChildrenWithCleanup(bool cleanup) override;

    void setContentSize(const Size& size) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void forgetTouches() override;
    virtual bool isTouchInside(const Touch* touch) const;

    /// Places and shows the pictures: after each change of size, brightness, pictures or press.
    virtual void updateLook() {}

    // What fingers do. Handlers that these call may remove the widget.
    virtual void pressed(Touch* touch) {}
    virtual void dragged(Touch* touch) {}
    /// A finger that went down here was lifted, here or elsewhere; not when it was cancelled.
    virtual void released(Touch* touch, bool inside) {}

    /// Puts another picture in the place of `picture`, which may be null. Without such a picture there is none.
    void load(Sprite*& picture, const std::string& name, TextureKind kind, int localZ);

    bool _bright = true, _down = false;

private:
    bool _enabled = true;
    std::vector<RefPtr<Node>> _protectedChildren;
};

}  // namespace engine
