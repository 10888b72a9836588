/*
 * Puts a nine-slice sprite behind the text of an edit box and passes the box's events on to
 * functions. The sprite is made when a picture or an inset first needs it, through
 * needBackground(); reading an inset before that gives 0 and makes nothing.
 */
#include "drovik/widgets/VORNEditBox.h"

#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/NineSliceSprite.h"

namespace drovik {

engine::NineSliceSprite& VORNEditBox::needBackground() {
    if (!_background) {
        _background = engine::NineSliceSprite::create();
        addProtectedChild(_background, -3);
        updateLook();
    }
    return *_background;
}

void VORNEditBox::loadBackgroundTexture(const std::string& name, engine::TextureKind kind) {
    engine::SpriteFrame* frame = nullptr;
    if (!name.empty()) {
        frame = kind == engine::TextureKind::File ? engine::SpriteFrame::create(name)
                                                  : engine::SpriteFrameCache::get().getFrame(name);
        // A name without a frame leaves the present picture in place.
        if (!frame) return;
    }
    // For an empty name the frame is still null here, which takes the picture away.
    needBackground().setSpriteFrame(frame);
    // needBackground() may have updated the look already, but before the sprite had this frame.
    updateLook();
}

float VORNEditBox::getInsetLeft() const {
    return _background ? _background->getInsetLeft() : 0;
}
float VORNEditBox::getInsetTop() const {
    return _background ? _background->getInsetTop() : 0;
}
float VORNEditBox::getInsetRight() const {
    return _background ? _background->getInsetRight() : 0;
}
float VORNEditBox::getInsetBottom() const {
    return _background ? _background->getInsetBottom() : 0;
}
void VORNEditBox::setInsetLeft(float inset) {
    needBackground().setInsetLeft(inset);
}
void VORNEditBox::setInsetTop(float inset) {
    needBackground().setInsetTop(inset);
}
void VORNEditBox::setInsetRight(float inset) {
    needBackground().setInsetRight(inset);
}
void VORNEditBox::setInsetBottom(float inset) {
    needBackground().setInsetBottom(inset);
}

void VORNEditBoxDelegate::editBoxTextChanged(engine::EditBox* box, const std::string&) {
    // Calling an empty std::function would throw, so an event without a function is dropped.
    if (_textChanged) _textChanged(box);
}

void VORNEditBoxDelegate::editBoxReturn(engine::EditBox* box) {
    if (_returned) _returned(box);
}

}  // namespace drovik
