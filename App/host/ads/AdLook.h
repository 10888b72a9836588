#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

namespace engine {
class Label;
class Node;
}  // namespace engine

namespace desktop {

/// One ad that is to be shown.
struct Ad {
    std::string unit;
    std::optional<float> price;
    std::function<void()> onClick;
};

/// What cards and banner are made of. Each piece's position is its middle.
namespace adlook {

inline constexpr engine::Color4B Ink{44, 58, 66, 255}, Faint{104, 120, 128, 255}, White{255, 255, 255, 255},
    Teal{22, 128, 132, 255};

/// A made-up thing for sale.
struct Product {
    const char *picture, *headline, *line;
};

/// Both follow from the unit's name, so that another unit looks different.
const Product& productOf(const Ad& ad);
engine::Color4B groundOf(const Ad& ad);

engine::Label* makeText(const std::string& text, float size, engine::Color4B color);
/// With round ends.
engine::Node* makeBar(engine::Size size, engine::Color4B color);
/// A word in white on a rounded ground.
engine::Node* makePill(const std::string& word, engine::Size size, engine::Color4B color);
engine::Node* makeTag();
engine::Node* makePicture(const Product& product, float side);
/// The unit and its price; named "unit".
engine::Label* makeSmallPrint(const Ad& ad);

/// Answers the piece.
engine::Node* place(engine::Node& parent, engine::Node* piece, engine::Vec2 position);

}  // namespace adlook

}  // namespace desktop
