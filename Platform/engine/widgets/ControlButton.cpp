#include "engine/widgets/ControlButton.h"

#include "engine/sprites/NineSliceSprite.h"
#include "engine/text/Label.h"

namespace engine {

namespace {

int indexOf(int state) {
    return state == StateNormal ? 0 : state == StateHighlighted ? 1 : state == StateDisabled ? 2 : -1;
}

}  // namespace

ControlButton* ControlButton::create() {
    return engine::create<ControlButton>();
}

ControlButton::ControlButton() = default;
ControlButton::~ControlButton() = default;

bool ControlButton::init() {
    if (!Button::init()) return false;
    _background = NineSliceSprite::create();
    _background->setAnchorPoint({0.5f, 0.5f});
    addChild(_background, -2);
    _title = Label::create();
    addChild(_title, -1);
    needsLayout();
    return true;
}

// ---- Looks

ControlButton::Look* ControlButton::lookFor(int state) {
    const int index = indexOf(state);
    return index < 0 ? nullptr : &_looks[index];
}

template <class T>
T ControlButton::shown(std::optional<T> Look::*part, int state, T otherwise) const {
    const auto& own = _looks[std::max(0, indexOf(state))].*part;
    return own ? *own : (_looks[0].*part).value_or(otherwise);
}

void ControlButton::setTitleForState(const std::string& title, int state) {
    if (Look* look = lookFor(state)) look->title = title;
    needsLayout();
}

std::string ControlButton::getTitleForState(int state) const {
    return shown(&Look::title, state, std::string());
}

void ControlButton::setTitleTTFForState(const std::string& font, int state) {
    if (Look* look = lookFor(state)) look->font = font;
    needsLayout();
}

void ControlButton::setTitleTTFSizeForState(float size, int state) {
    if (Look* look = lookFor(state)) look->fontSize = size;
    needsLayout();
}

void ControlButton::setTitleColorForState(Color3B color, int state) {
    if (Look* look = lookFor(state)) look->color = color;
    needsLayout();
}

void ControlButton::setBackgroundSpriteFrameForState(SpriteFrame* frame, int state) {
    if (Look* look = lookFor(state)) look->background = frame;
    needsLayout();
}

void ControlButton::setLabelAnchorPoint(Vec2 anchor) {
    _labelAnchor = anchor;
    needsLayout();
}

void ControlButton::needsLayout() {
    if (!_title) return;
    const int state = !isEnabled() ? StateDisabled : isHighlighted() ? StateHighlighted : StateNormal;
    _title->setTTFConfig({shown(&Look::font, state, std::string("Helvetica")), shown(&Look::fontSize, state, 12.f)});
    _title->setString(getTitleForState(state));
    _title->setColor(shown(&Look::color, state, Color3B::White));
    _title->setAnchorPoint(_labelAnchor);

    // The button grows with a title that needs more room.
    const Size title = _title->getContentSize();
    const Size size(std::max(_preferredSize.width, title.width), std::max(_preferredSize.height, title.height));
    setContentSize(size);
    const auto& own = _looks[indexOf(state)].background;
    _background->setSpriteFrame((own ? own : _looks[0].background).get());
    _background->setPreferredSize(size);
    _background->setPosition(size.asPoint() / 2);
    _title->setPosition(size.asPoint() / 2);
}

}  // namespace engine
