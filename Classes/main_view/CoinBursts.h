#pragma once

#include <functional>
#include <list>

#include "engine/nodes/Node.h"

/// Coins that burst from a place and fly into the map's counter, both in front of any page. They only show what the
/// player has got already.
class CoinBursts {
public:
    /// `landed` comes whenever the counter has something new to show. Without a visible bar nothing flies.
    CoinBursts(engine::Node* coinBar, std::function<void()> landed) : _bar(coinBar), _landed(std::move(landed)) {}
    /// Whoever still waits for a burst hears of its end in the next frame.
    ~CoinBursts();

    void fly(engine::Vec2 from, int amount, std::function<void()> done);
    int getCoinsInFlight() const;

    void raiseBar();
    void restoreBar();

private:
    struct Burst {
        int amount = 0, coins = 0;  ///< What is still in the air.
        std::function<void()> done;
    };
    using Handle = std::list<Burst>::iterator;

    void launch(engine::Node* coin, int index, engine::Vec2 centre, Handle burst);
    void land(engine::Node* coin, Handle burst);

    engine::Node* _bar;
    engine::Node* _barParent = nullptr;
    std::function<void()> _landed;
    engine::RefPtr<engine::Node> _front;  ///< While the bar is raised.
    int _raised = 0;
    std::list<Burst> _bursts;
};
