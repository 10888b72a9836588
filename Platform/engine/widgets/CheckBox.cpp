#include "engine/widgets/CheckBox.h"

#include "engine/sprites/Sprite.h"

namespace engine {

CheckBox* CheckBox::create() {
    return engine::create<CheckBox>();
}

void CheckBox::setSelected(bool selected) {
    _selected = selected;
    updateLook();
}

void CheckBox::loadTextureBackGround(const std::string& name, TextureKind kind) {
    load(_background, name, kind, -3);
    setContentSize(_contentSize);
}
void CheckBox::loadTextureBackGroundSelected(const std::string& name, TextureKind kind) {
    load(_backgroundPressed, name, kind, -3);
}
void CheckBox::loadTextureBackGroundDisabled(const std::string& name, TextureKind kind) {
    load(_backgroundDisabled, name, kind, -3);
}
void CheckBox::loadTextureFrontCross(const std::string& name, TextureKind kind) {
    load(_cross, name, kind, -2);
}
void CheckBox::loadTextureFrontCrossDisabled(const std::string& name, TextureKind kind) {
    load(_crossDisabled, name, kind, -2);
}

void CheckBox::setContentSize(const Size& size) {
    Widget::setContentSize(_background ? _background->getContentSize() : size);
}

void CheckBox::updateLook() {
    Sprite* background = !_bright ? _backgroundDisabled : _down ? _backgroundPressed : _background;
    if (!background) background = _background;
    Sprite* cross = !_bright && _crossDisabled ? _crossDisabled : _cross;
    for (Sprite* picture : {_background, _backgroundPressed, _backgroundDisabled, _cross, _crossDisabled}) {
        if (!picture) continue;
        picture->setPosition(_contentSize.asPoint() / 2);
        picture->setVisible(picture == background || (_selected && picture == cross));
    }
}

void CheckBox::released(Touch*, bool inside) {
    if (!inside) return;
    setSelected(!_selected);
    const EventListener listener = _listener;  // it may set another one
    if (listener) listener(this, _selected ? EventType::Selected : EventType::Cleared);
}

}  // namespace engine
