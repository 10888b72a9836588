#include "host/CardView.h"

#include <deque>

#include "engine/actions/Changes.h"
#include "engine/events/EventDispatcher.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/stage/Director.h"
#include "host/CardPanel.h"

using namespace engine;

namespace desktop {

namespace {

constexpr uint8_t Dimmed = 140, Pressed = 110;
constexpr float Entrance = 0.15f;

std::deque<Card> waiting;
WeakPtr<CardView> shown;

}  // namespace

void CardView::enqueue(Card card) {
    waiting.push_back(std::move(card));
    if (!shown) showNext();
}

void CardView::showNext() {
    shown = nullptr;
    if (waiting.empty()) return;
    const RefPtr<CardView> view = make<CardView>(std::move(waiting.front()));
    waiting.pop_front();
    shown = view.get();
    if (view->_card.draw)
        view->_card.draw(*view);
    else
        drawPanel(*view, view->_card);
    EventDispatcher::get().cancelAllTouches();
    Director::get().addToOverlay(view.get(), OverlayZ);
}

CardView::CardView(Card card) : _card(std::move(card)) {
    setName("host_card");
    setContentSize(Director::get().getVisibleSize());
    ColorLayer* shade = ColorLayer::create({0, 0, 0, 0}, getContentSize().width, getContentSize().height);
    shade->runAction(FadeTo::create(Entrance, Dimmed));
    addChild(shade);
}

void CardView::addButton(Node* node, int choice) {
    addButton(node, [this, choice] { close(choice); });
}

void CardView::addButton(Node* node, std::function<void()> onTap) {
    node->setCascadeOpacityEnabled(true);
    _buttons.push_back({node, std::move(onTap)});
}

void CardView::close(int choice) {
    if (shown.get() != this) return;
    const RefPtr<CardView> self = this;
    removeFromParent();
    if (_card.onChoice) _card.onChoice(choice);
    showNext();
}

void CardView::onEnter() {
    Node::onEnter();
    if (_card.stopsGame)
        schedule([](float) { Director::get().setNextDeltaTimeZero(); }, "stopped game", {.delay = Entrance});
    _fingers = TouchListener::create();
    _fingers->setSwallowTouches(true);
    _fingers->onTouchBegan = [this](Touch* touch, Event*) { return markButtonUnder(touch), true; };
    _fingers->onTouchMoved = [this](Touch* touch, Event*) { markButtonUnder(touch); };
    _fingers->onTouchCancelled = [this](Touch*, Event*) { markButtonUnder(nullptr); };
    _fingers->onTouchEnded = [this](Touch* touch, Event*) {
        markButtonUnder(nullptr);
        const Button* button = buttonAt(touch->getLocation());
        const RefPtr<CardView> self = this;
        if (button && button == buttonAt(touch->getStartLocation())) button->onTap();
    };
    EventDispatcher::get().addListener(_fingers.get(), TouchPriority);
}

void CardView::onExit() {
    EventDispatcher::get().removeListener(_fingers.get());
    Node::onExit();
}

const CardView::Button* CardView::buttonAt(Vec2 place) const {
    for (auto button = _buttons.rbegin(); button != _buttons.rend(); ++button) {
        const Node& node = *button->node;
        if (node.isVisibleWithParents() && Rect({}, node.getContentSize()).contains(node.convertToNodeSpace(place)))
            return &*button;
    }
    return nullptr;
}

void CardView::markButtonUnder(const Touch* touch) {
    const Button* pressed = touch ? buttonAt(touch->getLocation()) : nullptr;
    for (const Button& button : _buttons) button.node->setOpacity(&button == pressed ? Pressed : 255);
}

}  // namespace desktop
