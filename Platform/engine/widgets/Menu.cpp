#include "engine/widgets/Menu.h"

#include "engine/events/Touch.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/InSight.h"

namespace engine {

// ---- Items

MenuItem* MenuItem::create() {
    return engine::create<MenuItem>();
}

bool MenuItem::init() {
    setAnchorPoint({0.5f, 0.5f});
    return Node::init();
}

void MenuItem::activate() {
    const RefPtr<MenuItem> self = this;
    const Callback callback = _callback;  // it may set another one
    if (_enabled && callback) callback(this);
}

MenuItemImage* MenuItemImage::create() {
    return engine::create<MenuItemImage>();
}

void MenuItemImage::setImage(Sprite*& image, SpriteFrame* frame) {
    if (!frame) return;
    if (image) {
        image->setSpriteFrame(frame);
    } else {
        image = Sprite::createWithSpriteFrame(frame);
        image->setAnchorPoint({0, 0});
        addChild(image);
    }
    if (_normal) setContentSize(_normal->getContentSize());
    showState();
}

void MenuItemImage::setNormalSpriteFrame(SpriteFrame* frame) {
    setImage(_normal, frame);
}
void MenuItemImage::setSelectedSpriteFrame(SpriteFrame* frame) {
    setImage(_selectedImage, frame);
}
void MenuItemImage::setDisabledSpriteFrame(SpriteFrame* frame) {
    setImage(_disabled, frame);
}

void MenuItemImage::setEnabled(bool enabled) {
    MenuItem::setEnabled(enabled);
    showState();
}
void MenuItemImage::selected() {
    MenuItem::selected();
    showState();
}
void MenuItemImage::unselected() {
    MenuItem::unselected();
    showState();
}

void MenuItemImage::showState() {
    Sprite* shown = !isEnabled() ? _disabled : isSelected() ? _selectedImage : _normal;
    if (!shown) shown = _normal;
    for (Sprite* image : {_normal, _selectedImage, _disabled}) {
        if (image) image->setVisible(image == shown);
    }
}

// ---- Menu

Menu* Menu::create() {
    return engine::create<Menu>();
}

bool Menu::init() {
    if (!Layer::init()) return false;
    setContentSize({});
    setTouchEnabled(true);
    return true;
}

MenuItem* Menu::itemUnder(const Touch* touch) const {
    for (auto child = _children.rbegin(); child != _children.rend(); ++child) {
        auto* item = dynamic_cast<MenuItem*>(child->get());
        if (!item || !item->isVisible() || !item->isEnabled()) continue;
        if (Rect({}, item->getContentSize()).contains(item->convertTouchToNodeSpace(touch))) return item;
    }
    return nullptr;
}

void Menu::press(MenuItem* item) {
    if (_pressed == item) return;
    const RefPtr<MenuItem> before = std::exchange(_pressed, item);
    if (before) before->unselected();
    if (item) item->selected();
}

void Menu::forgetTouches() {
    _finger = nullptr;
    press(nullptr);
}

bool Menu::onTouchBegan(Touch* touch, Event*) {
    if (_finger || !isInSight(*this, touch->getLocation())) return false;
    press(itemUnder(touch));
    if (_pressed) _finger = touch;
    return bool(_pressed);
}

void Menu::onTouchMoved(Touch* touch, Event*) {
    if (_finger == touch) press(itemUnder(touch));
}

void Menu::onTouchEnded(Touch* touch, Event*) {
    if (_finger != touch) return;
    const RefPtr<MenuItem> item = _pressed;
    forgetTouches();
    if (item && item->getParent() == this) item->activate();
}

void Menu::onTouchCancelled(Touch* touch, Event*) {
    if (_finger == touch) forgetTouches();
}

}  // namespace engine
