#pragma once

#include "engine/values/Geometry.h"
#include "host/Card.h"

namespace engine {
class Node;
}

namespace desktop {

/// The usual look of a card: white and rounded, dark system letters, flat buttons.
void drawPanel(CardView& view, const Card& card);

/// White, to be tinted; its position is its middle. It needs no file of the game.
engine::Node* makeRoundedBox(engine::Size size, int radius);

}  // namespace desktop
