#include "host/CardPanel.h"

#include "base/Utf8.h"
#include "engine/actions/Changes.h"
#include "engine/pictures/Image.h"
#include "engine/pictures/Texture.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/text/Label.h"
#include "host/CardView.h"

using namespace engine;

namespace desktop {

namespace {

constexpr float Width = 900, Margin = 64, Gap = 32;
constexpr float ButtonHeight = 120, ButtonMargin = 28, ButtonPadding = Margin - ButtonMargin;
constexpr float HighestText = 1000;
constexpr int Radius = 56;
constexpr size_t MostButtons = 3;

const Letters TitleLetters{56, {28, 27, 31, 255}}, TextLetters{42, {73, 69, 79, 255}},
    ButtonLetters{44, {24, 96, 200, 255}};

/// Loses its end when it is too long for the screen.
Label* makeParagraph(std::string_view name, const std::string& text, const Letters& letters, float highest) {
    Label* label = makeLabel(text, letters);
    label->setName(name);
    label->setAnchorPoint({0, 0});
    label->setDimensions(Width - 2 * Margin, 0);
    label->setLineSpacing(letters.size / 4);
    std::u32string points = *base::toCodePoints(label->getString());
    while (label->getContentSize().height > highest && !points.empty()) {
        points.resize(points.size() * 9 / 10);
        label->setString(*base::toUtf8(points) + " …");
    }
    return label;
}

Node* makeButton(const std::string& title) {
    Label* label = makeLabel(title, ButtonLetters);
    const float room = Width - 2 * Margin, wanted = label->getContentSize().width;
    if (wanted > room) label->setScale(room / wanted);
    Node* button = Node::create();
    button->setName(title);
    button->setContentSize({std::min(wanted, room) + 2 * ButtonPadding, ButtonHeight});
    label->setPosition(button->getContentSize().asPoint() / 2);
    button->addChild(label);
    return button;
}

/// At the lower right: in a row when they fit, else one above the other. Answers where they end.
float placeButtons(const std::vector<Node*>& buttons) {
    float rowWidth = 0;
    for (const Node* button : buttons) rowWidth += button->getContentSize().width;
    const bool isRow = rowWidth <= Width - 2 * ButtonMargin;

    Vec2 corner(Width - ButtonMargin, ButtonMargin);
    float top = ButtonMargin;
    for (auto button = buttons.rbegin(); button != buttons.rend(); ++button) {
        const float width = (*button)->getContentSize().width;
        (*button)->setPosition(corner.x - width, corner.y);
        top = corner.y + ButtonHeight;
        corner += isRow ? Vec2(-width, 0) : Vec2(0, ButtonHeight);
    }
    return top;
}

Image drawDisc(int radius) {
    Image disc(2 * radius + 2, 2 * radius + 2);
    const auto beyondMiddle = [=](int place) { return std::max(0.f, std::abs(place - radius - 0.5f) - 1); };
    for (int y = 0; y < disc.getHeight(); ++y) {
        for (int x = 0; x < disc.getWidth(); ++x) {
            const float covered = std::clamp(radius + 0.5f - std::hypot(beyondMiddle(x), beyondMiddle(y)), 0.f, 1.f);
            std::fill_n(disc.getPixel(x, y), 4, uint8_t(255 * covered));
        }
    }
    return disc;
}

}  // namespace

Label* makeLabel(const std::string& text, const Letters& letters) {
    Label* label = Label::createWithSystemFont(base::mendUtf8(text), "sans-serif", letters.size);
    label->setTextColor(letters.color);
    return label;
}

Node* makeRoundedBox(Size size, int radius) {
    Texture* disc = Texture::create(drawDisc(radius));
    auto* box = NineSliceSprite::createWithSpriteFrame(SpriteFrame::create(disc, Rect({}, disc->getContentSize())));
    box->setInsetLeft(float(radius));
    box->setInsetTop(float(radius));
    box->setInsetRight(float(radius));
    box->setInsetBottom(float(radius));
    box->setPreferredSize(size);
    return box;
}

void drawPanel(CardView& view, const Card& card) {
    Node* panel = makeRoundedBox({Width, Width}, Radius);
    std::vector<Node*> buttons;
    for (size_t i = 0; i < std::min(card.buttons.size(), MostButtons); ++i) {
        panel->addChild(buttons.emplace_back(makeButton(card.buttons[i])));
        view.addButton(buttons.back(), int(i));
    }

    float top = placeButtons(buttons);
    for (Label* paragraph : {makeParagraph("text", card.text, TextLetters, HighestText),
                             makeParagraph("title", card.title, TitleLetters, HighestText / 4)}) {
        if (paragraph->getString().empty()) continue;
        paragraph->setPosition(Margin, top + Gap);
        panel->addChild(paragraph);
        top += Gap + paragraph->getContentSize().height;
    }

    panel->setContentSize({Width, top + Margin});
    panel->setPosition(view.getContentSize().asPoint() / 2);
    panel->setScale(0.94f);
    panel->runAction(ScaleTo::create(0.1f, 1));
    view.addChild(panel);
}

}  // namespace desktop
