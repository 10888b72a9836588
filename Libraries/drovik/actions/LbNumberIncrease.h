#pragma once

#include "engine/actions/Action.h"

namespace vornaction {

/// Counts the number that a label shows, a step each frame. Other nodes are left alone.
class LbNumberIncrease : public engine::IntervalAction {
public:
    static LbNumberIncrease* create(float seconds, int from, int to);
    bool init(float seconds, int from, int to);
    engine::Action* clone() const override { return create(getDuration(), _from, _to); }

    void startWithTarget(engine::Node* target) override;
    void update(float t) override;
    void stop() override;

private:
    void show(int number);

    int _from = 0, _to = 0;
    float _step = 0;
    int _frames = 0;
};

}  // namespace vornaction
