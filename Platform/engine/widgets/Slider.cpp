#include "engine/widgets/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/events/Touch.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"

namespace engine {

Slider* Slider::create() {
    return engine::create<Slider>();
}

void Slider::setPercent(int percent) {
    _percent = std::clamp(percent, 0, 100);
    updateLook();
}

void Slider::loadBarTexture(const std::string& name, TextureKind kind) {
    load(_bar, name, kind, -4);
}

void Slider::loadProgressBarTexture(const std::string& name, TextureKind kind) {
    if (!_progress) {
        _progress = ProgressTimer::create();
        _progress->setType(ProgressTimer::Type::Bar);
        _progress->setMidpoint({0, 0.5f});
        _progress->setBarChangeRate({1, 0});
        addProtectedChild(_progress, -3);
    }
    _progress->setSprite(name.empty()                 ? nullptr
                         : kind == TextureKind::Frame ? Sprite::createWithSpriteFrameName(name)
                                                      : Sprite::create(name));
    updateLook();
}

void Slider::loadSlidBallTextureNormal(const std::string& name, TextureKind kind) {
    load(_ball, name, kind, -2);
}
void Slider::loadSlidBallTexturePressed(const std::string& name, TextureKind kind) {
    load(_ballPressed, name, kind, -2);
}
void Slider::loadSlidBallTextureDisabled(const std::string& name, TextureKind kind) {
    load(_ballDisabled, name, kind, -2);
}

void Slider::updateLook() {
    const Vec2 middle = _contentSize.asPoint() / 2;
    if (_bar) {
        _bar->setContentSize(_contentSize);
        _bar->setPosition(middle);
    }
    if (_progress) {
        if (Sprite* picture = _progress->getSprite()) picture->setContentSize(_contentSize);
        _progress->resetBySpriteFrame();
        _progress->setPosition(middle);
        _progress->setPercentage(float(_percent));
    }
    Sprite* ball = !_bright ? _ballDisabled : _down ? _ballPressed : _ball;
    if (!ball) ball = _ball;
    for (Sprite* picture : {_ball, _ballPressed, _ballDisabled}) {
        if (!picture) continue;
        picture->setPosition(_contentSize.width * float(_percent) / 100, middle.y);
        picture->setVisible(picture == ball);
    }
}

/// The ball may be higher than the bar, and stand out at its ends.
bool Slider::isTouchInside(const Touch* touch) const {
    const Rect bar({}, _contentSize);
    return (_ball ? bar.united(_ball->getBoundingBox()) : bar).contains(convertTouchToNodeSpace(touch));
}

void Slider::dragged(Touch* touch) {
    if (_contentSize.width <= 0) return;
    const int before = _percent;
    setPercent(int(std::lround(convertTouchToNodeSpace(touch).x / _contentSize.width * 100)));
    const EventListener listener = _listener;  // it may set another one
    if (_percent != before && listener) listener(this, EventType::PercentChanged);
}

}  // namespace engine
