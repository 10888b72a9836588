#include "engine/widgets/Widget.h"

#include <algorithm>

#include "engine/events/Touch.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/InSight.h"

namespace engine {

Widget::Widget() {
    _contentSize = {};
    _ignoreAnchor = false;
    _cascadeOpacity = _cascadeColor = true;
}

bool Widget::init() {
    if (!Layer::init()) return false;
    setTouchEnabled(true);
    return true;
}

void Widget::setBright(bool bright) {
    _bright = bright;
    updateLook();
}

void Widget::setContentSize(const Size& size) {
    Layer::setContentSize(size);
    updateLook();
}

// ---- Children of its own

void Widget::addProtectedChild(Node* child, int localZ) {
    if (!child) return;
    _protectedChildren.emplace_back(child);
    addChild(child, localZ);
}

void Widget::removeProtectedChild(Node* child, bool cleanup) {
    std::erase_if(_protectedChildren, [=](const auto& other) { return other == child; });
    removeChild(child, cleanup);
}

void Widget::removeAllChildrenWithCleanup(bool cleanup) {
    forEachChild([&](Node& child) {
        const auto place = std::find(_protectedChildren.begin(), _protectedChildren.end(), &child);
        if (place == _protectedChildren.end()) removeChild(&child, cleanup);
    });
}

void Widget::load(Sprite*& picture, const std::string& name, TextureKind kind, int localZ) {
    if (picture) removeProtectedChild(picture);
    picture = nullptr;
    if (!name.empty()) {
        picture = kind == TextureKind::Frame ? Sprite::createWithSpriteFrameName(name) : Sprite::create(name);
    }
    addProtectedChild(picture, localZ);
    updateLook();
}

// ---- Touches

bool Widget::isTouchInside(const Touch* touch) const {
    return Rect({}, _contentSize).contains(convertTouchToNodeSpace(touch));
}

bool Widget::onTouchBegan(Touch* touch, Event*) {
    if (!_enabled || _down || !isInSight(*this, touch->getLocation()) || !isTouchInside(touch)) return false;
    _down = true;
    updateLook();
    pressed(touch);
    return true;
}

void Widget::onTouchMoved(Touch* touch, Event*) {
    if (_down) dragged(touch);
}

void Widget::onTouchEnded(Touch* touch, Event*) {
    if (!_down) return;
    forgetTouches();
    released(touch, isTouchInside(touch));
}

void Widget::onTouchCancelled(Touch*, Event*) {
    forgetTouches();
}

void Widget::forgetTouches() {
    if (std::exchange(_down, false)) updateLook();
}

}  // namespace engine
