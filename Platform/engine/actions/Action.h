#pragma once

#include "engine/values/Ref.h"

namespace engine {

class Node;

/// Changes a node over time. `Node::runAction` starts one; its first step comes in the next frame.
class Action : public Ref {
public:
    static constexpr int NoTag = -1;

    /// A new one that does the same. Null when there is none.
    virtual Action* clone() const { return nullptr; }
    /// One that undoes it. Null when there is none.
    virtual Action* reverse() const { return nullptr; }

    virtual void startWithTarget(Node* target);
    /// After the last step, or when it is stopped before.
    virtual void stop() { _target = nullptr; }

    virtual void step(float dt) = 0;
    virtual bool isDone() const = 0;

    /// Null while it isn't running.
    Node* getTarget() const { return _target; }
    int getTag() const { return _tag; }
    void setTag(int tag) { _tag = tag; }

private:
    Node* _target = nullptr;
    int _tag = NoTag;
};

/// An action that takes a known time. Subclasses say in `update` how the node looks at each moment.
class IntervalAction : public Action {
public:
    /// Less than nothing counts as 0: the first step then puts the end there.
    bool initWithDuration(float seconds);
    float getDuration() const { return _duration; }

    /// `t` runs from 0 to 1. Under an easing it may pass both ends for a while, and come back.
    virtual void update(float t) {}

    void startWithTarget(Node* target) override;
    void step(float dt) final;
    bool isDone() const final { return _finished; }

    /// Puts the node where it is so many seconds after the start.
    virtual void runTo(double seconds);

    /// Sums of frames are not exact: what would end within a millionth of a second has ended.
    static bool hasEnded(double seconds, float duration) { return seconds + 1e-6 >= duration; }

protected:
    void setDuration(float seconds) { _duration = seconds; }

private:
    float _duration = 0;
    bool _finished = false;
    double _elapsed = 0;
};

/// An action that happens at once: one `update(1)`.
class InstantAction : public IntervalAction {
public:
    Action* reverse() const override { return clone(); }
};

}  // namespace engine
