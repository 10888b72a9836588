#pragma once

#include <functional>

#include "engine/events/Touch.h"
#include "engine/nodes/Layer.h"

namespace engine {

class Sprite;
class SpriteFrame;

/// Something in a menu that can be pressed.
class MenuItem : public Node {
public:
    using Callback = std::function<void(Ref* sender)>;

    static MenuItem* create();
    bool init() override;

    bool isEnabled() const { return _enabled; }
    virtual void setEnabled(bool enabled) { _enabled = enabled; }
    void setCallback(Callback callback) { _callback = std::move(callback); }

    bool isSelected() const { return _selected; }
    virtual void selected() { _selected = true; }
    virtual void unselected() { _selected = false; }

    /// Calls the callback, which may remove the item.
    virtual void activate();

private:
    Callback _callback;
    bool _enabled = true, _selected = false;
};

/// A menu item with a picture for each state; made without any. A missing one is replaced by the normal one.
class MenuItemImage : public MenuItem {
public:
    static MenuItemImage* create();

    void setNormalSpriteFrame(SpriteFrame* frame);
    void setSelectedSpriteFrame(SpriteFrame* frame);
    void setDisabledSpriteFrame(SpriteFrame* frame);

    void setEnabled(bool enabled) override;
    void selected() override;
    void unselected() override;

private:
    void setImage(Sprite*& image, SpriteFrame* frame);
    void showState();

    Sprite *_normal = nullptr, *_selectedImage = nullptr, *_disabled = nullptr;
};

/// Presses the items under one finger, one at a time. Its items stand where their positions say.
class Menu : public Layer {
public:
    static Menu* create();
    bool init() override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void forgetTouches() override;

private:
    MenuItem* itemUnder(const Touch* touch) const;
    /// Null when the finger has left the items.
    void press(MenuItem* item);

    RefPtr<Touch> _finger;
    RefPtr<MenuItem> _pressed;
};

}  // namespace engine
