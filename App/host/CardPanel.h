#pragma once

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"
#include "host/Card.h"

namespace engine {
class Label;
class Node;
}  // namespace engine

namespace desktop {

/// The usual look of a card: white and rounded, dark system letters, flat buttons.
void drawPanel(CardView& view, const Card& card);

struct Letters {
    float size;
    engine::Color4B color;
};

/// In the system's font.
engine::Label* makeLabel(const std::string& text, const Letters& letters);

/// White, to be tinted; its position is its middle. It needs no file of the game.
engine::Node* makeRoundedBox(engine::Size size, int radius);

}  // namespace desktop
