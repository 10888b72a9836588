#include "engine/widgets/EditBox.h"

#include <SDL2/SDL.h>

#include "base/Utf8.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Stay.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widgets/InSight.h"

namespace engine {

namespace {

EditBox* active = nullptr;

constexpr float Margin = 8;
constexpr int FirstOfAll = -2147483647;

std::u32string pointsOf(std::string_view text) {
    return base::toCodePoints(base::mendUtf8(text)).value_or(std::u32string());
}

}  // namespace

EditBox* EditBox::create() {
    return engine::create<EditBox>();
}

EditBox::EditBox() = default;

EditBox::~EditBox() {
    if (active == this) active = nullptr;
    EventDispatcher::get().removeListener(_elsewhere.get());
}

bool EditBox::init() {
    return initWithSizeAndBackgroundSprite({100, 30}, "", TextureKind::File);
}

bool EditBox::initWithSizeAndBackgroundSprite(const Size& size, const std::string& background, TextureKind kind) {
    if (!Widget::init()) return false;
    if (!background.empty()) {
        _background = kind == TextureKind::File
                          ? NineSliceSprite::create(background)
                          : NineSliceSprite::createWithSpriteFrame(SpriteFrameCache::get().getFrame(background));
        addProtectedChild(_background, -3);
    }
    _label = Label::create();
    _label->setAnchorPoint({0, 0.5f});
    addProtectedChild(_label, -2);
    _cursor = Sprite::create();
    _cursor->setAnchorPoint({0, 0.5f});
    _cursor->setVisible(false);
    addProtectedChild(_cursor, -1);
    setContentSize(size);
    return true;
}

// ---- Look

void EditBox::setText(const std::string& text) {
    _text = text;
    showText();
}
void EditBox::setPlaceHolder(const std::string& text) {
    _placeHolder = text;
    showText();
}
void EditBox::setInputFlag(InputFlag flag) {
    _flag = flag;
    showText();
}
void EditBox::setFontName(const std::string& name) {
    _fontName = name;
    updateLook();
}
void EditBox::setFontSize(int size) {
    _fontSize = size;
    updateLook();
}
void EditBox::setFontColor(Color4B color) {
    _fontColor = color;
    showText();
}

void EditBox::updateLook() {
    if (!_label) return;
    const float height = _contentSize.height;
    if (_background) {
        _background->setPreferredSize(_contentSize);
        _background->setPosition(_contentSize.asPoint() / 2);
    }
    const float size = _fontSize > 0 ? float(_fontSize) : std::max(1.f, height * 2 / 3);
    _label->setTTFConfig({_fontName.empty() ? "Helvetica" : _fontName, size});
    _label->setPosition(Margin, height / 2);
    _cursor->setContentSize({2, size});
    showText();
}

void EditBox::showText() {
    if (!_label) return;
    std::u32string shown = pointsOf(_text);
    if (_flag == InputFlag::Password) shown.assign(shown.size(), U'•');
    const bool empty = shown.empty();
    if (empty) shown = pointsOf(_placeHolder);
    _label->setString(base::toUtf8(shown).value_or(""));
    _label->setColor({_fontColor.r, _fontColor.g, _fontColor.b});
    _label->setOpacity(empty ? _fontColor.a / 2 : _fontColor.a);

    // Of a text that is too long, the end is shown.
    const float room = _contentSize.width - 2 * Margin;
    while (shown.size() > 1 && _label->getContentSize().width > room) {
        shown.erase(0, 1);
        _label->setString(base::toUtf8(shown).value_or(""));
    }
    _cursor->setColor(_label->getColor());
    _cursor->setPosition(Margin + (empty ? 0 : _label->getContentSize().width + 2), _contentSize.height / 2);
}

// ---- Typing

EditBox* EditBox::getActive() {
    return active;
}

void EditBox::released(Touch*, bool inside) {
    if (inside) touchDownAction();
}

void EditBox::openKeyboard() {
    if (active == this) return;
    if (active) active->closeKeyboard();
    active = this;
    _cursor->setVisible(true);
    schedule([this](float) { _cursor->setVisible(!_cursor->isVisible()); }, "cursor", 0.5f);

    _elsewhere = TouchListener::create();
    _elsewhere->onTouchBegan = [this](Touch* touch, Event*) {
        if (!isTouchInside(touch) || !isInSight(*this, touch->getLocation())) closeKeyboard();
        return false;
    };
    EventDispatcher::get().addListener(_elsewhere.get(), FirstOfAll);
    SDL_StartTextInput();
    if (_delegate) _delegate->editBoxEditingDidBegin(this);
}

void EditBox::closeKeyboard(EditBoxDelegate::EndAction action) {
    if (active != this) return;
    const Stay stay(this);
    active = nullptr;
    unschedule("cursor");
    _cursor->setVisible(false);
    EventDispatcher::get().removeListener(_elsewhere.get());
    if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
    if (_delegate) _delegate->editBoxEditingDidEndWithAction(this, action);
    if (_delegate && !stay.hasEnded()) _delegate->editBoxEditingDidEnd(this);
    if (_delegate && !stay.hasEnded() && action == EditBoxDelegate::EndAction::Return) _delegate->editBoxReturn(this);
}

bool EditBox::allows(char32_t point) const {
    return _mode == InputMode::Digits ? point >= U'0' && point <= U'9' : point >= U' ';
}

void EditBox::insertText(std::string_view text) {
    std::u32string changed = pointsOf(_text);
    const size_t before = changed.size();
    bool ends = false;
    for (const char32_t point : pointsOf(text)) {
        ends = point == U'\n';
        if (ends) break;
        if (allows(point) && (_maxLength <= 0 || int(changed.size()) < _maxLength)) changed += point;
    }
    const RefPtr<EditBox> self = this;
    if (changed.size() != before) change(changed);
    if (ends) closeKeyboard(EditBoxDelegate::EndAction::Return);
}

void EditBox::deleteBackward() {
    std::u32string changed = pointsOf(_text);
    if (changed.empty()) return;
    changed.pop_back();
    change(changed);
}

void EditBox::change(const std::u32string& text) {
    setText(base::toUtf8(text).value_or(""));
    if (_delegate) _delegate->editBoxTextChanged(this, std::string(_text));
}

void EditBox::onExit() {
    closeKeyboard();
    Widget::onExit();
}

}  // namespace engine
