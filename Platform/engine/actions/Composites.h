#pragma once

#include <vector>

#include "engine/actions/Action.h"

/// Actions made of others.
namespace engine {

class Delay : public IntervalAction {
public:
    static Delay* create(float seconds);
    Action* clone() const override { return create(getDuration()); }
    Action* reverse() const override { return clone(); }
};

/// One after another. A long frame takes several steps, in order, and skips none.
class Sequence : public IntervalAction {
public:
    /// Null when there is no step; with a null among them also a log line.
    static Sequence* create(const std::vector<IntervalAction*>& steps);
    template <class... More>
    static Sequence* create(IntervalAction* first, IntervalAction* second, More*... more) {
        return create(std::vector<IntervalAction*>{first, second, more...});
    }

    Action* clone() const override;
    void startWithTarget(Node* target) override;
    void stop() override;
    void update(float t) override;
    void runTo(double seconds) override;

private:
    std::vector<RefPtr<IntervalAction>> _steps;
    size_t _current = 0;
    double _currentStart = 0;
    bool _currentStarted = false;
    unsigned _run = 0;  ///< Tells whether a step has stopped or restarted this.
};

/// All at once; takes as long as the longest.
class Spawn : public IntervalAction {
public:
    /// Null as for a sequence.
    static Spawn* create(const std::vector<IntervalAction*>& parts);
    template <class... More>
    static Spawn* create(IntervalAction* first, IntervalAction* second, More*... more) {
        return create(std::vector<IntervalAction*>{first, second, more...});
    }

    Action* clone() const override;
    void startWithTarget(Node* target) override;
    void stop() override;
    void update(float t) override;
    void runTo(double seconds) override;

private:
    struct Part {
        RefPtr<IntervalAction> action;
        bool ended = false;
    };
    std::vector<Part> _parts;
    unsigned _run = 0;
};

/// Runs an action faster or slower. The factor may change meanwhile.
class Speed : public Action {
public:
    static Speed* create(IntervalAction* action, float speed);
    float getSpeed() const { return _speed; }
    void setSpeed(float speed) { _speed = speed; }

    Action* clone() const override;
    void startWithTarget(Node* target) override;
    void stop() override;
    void step(float dt) override;
    bool isDone() const override { return _action->isDone(); }

private:
    RefPtr<IntervalAction> _action;
    float _speed = 1;
};

}  // namespace engine
