#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/nodes/Node.h"
#include "engine/sprites/Sprite.h"

/// The gallery shows every kind of node on one screen, each on a card of its own.
///
/// To add a card, put a file into Tests/Gallery/Pages/. Nothing else changes:
///
///     #include "Gallery/Page.h"
///     #include "engine/widgets/ProgressTimer.h"
///
///     namespace gallery {
///
///     static const Page page({
///         .order = 35,                              // cards stand in this order
///         .title = "Progress",
///         .build = [](Node& card) {                 // (0, 0) is the middle; 240 x 150 units are free
///             card.addChild(ProgressTimer::create(picture("amber")));
///         },
///         .probes = {{{0, 20}, {247, 164, 64}}},    // what a test finds there after a second
///     });
///
///     }  // namespace gallery
namespace gallery {

using namespace engine;

struct Probe {
    Vec2 place;  ///< On the card.
    Color3B color;
    int tolerance = 24;
};

struct Card {
    int order = 0;
    std::string title;
    bool wide = false;  ///< 500 units in place of 240.
    std::function<void(Node& card)> build;
    std::vector<Probe> probes;
};

/// Announces a card when the program starts.
class Page {
public:
    explicit Page(Card card);

    /// In their order.
    static const std::vector<Card>& all();
};

/// The colours of paper, ink and whatever shall stand out.
inline constexpr Color3B Paper{251, 243, 228}, Ink{92, 70, 50}, Accent{247, 164, 64};

/// A picture of Content/demos/gallery.sheet: "amber", "coral", "leaf", "sky", "violet", "star", "spark", "button" …
Sprite* picture(const std::string& name, Vec2 place = {}, float scale = 1);
SpriteFrame* frame(const std::string& name);

/// A small text in ink, with its middle at `place`.
Node* note(const std::string& text, Vec2 place, float size = 15);

/// Puts a node on a card and moves it for ever: `pose` is told the seconds since the start.
void animate(Node& card, Node* node, std::function<void(Node& node, float seconds)> pose);

}  // namespace gallery
