#pragma once

#include "engine/nodes/Node.h"
#include "host/Card.h"

namespace engine {
class Touch;
class TouchListener;
}  // namespace engine

namespace desktop {

/// One card on the screen: as large as the window, over every scene, with the game dimmed behind it. No touch gets past
/// it. It belongs to the main thread.
class CardView : public engine::Node {
public:
    /// Its place in the director's overlay. What is to stay behind the cards takes a lower one.
    static constexpr int OverlayZ = 100;
    /// Before all of the game's.
    static constexpr int TouchPriority = -2'000'000'000;

    /// Shows the card once those before it have gone.
    static void enqueue(Card card);

    explicit CardView(Card card);

    /// A tap on this node, while it is visible, closes the card with that choice. It pales under the finger.
    void addButton(engine::Node* node, int choice);
    /// A tap on this node runs `onTap` on the main thread, and leaves the card open.
    void addButton(engine::Node* node, std::function<void()> onTap);
    void close(int choice);

    void onEnter() override;
    void onExit() override;

private:
    struct Button {
        engine::RefPtr<engine::Node> node;
        std::function<void()> onTap;
    };

    static void showNext();
    const Button* buttonAt(engine::Vec2 place) const;
    void markButtonUnder(const engine::Touch* touch);

    Card _card;
    std::vector<Button> _buttons;
    engine::RefPtr<engine::TouchListener> _fingers;
};

}  // namespace desktop
