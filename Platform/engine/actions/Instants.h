#pragma once

#include <functional>

#include "engine/actions/Action.h"

/// Steps that take no time.
namespace engine {

/// Calls a function. It is destroyed with the action, called or not.
class Call : public InstantAction {
public:
    using Function = std::function<void(Node*)>;

    static Call* create(std::function<void()> function);
    static Call* create(Function functionOfNode);
    Action* clone() const override { return create(_function); }
    void update(float t) override;

private:
    Function _function;
};

class Show : public InstantAction {
public:
    static Show* create();
    Action* clone() const override { return create(); }
    void update(float t) override;
};

class Hide : public InstantAction {
public:
    static Hide* create();
    Action* clone() const override { return create(); }
    void update(float t) override;
};

/// Takes the node off its parent, with clean-up.
class RemoveSelf : public InstantAction {
public:
    static RemoveSelf* create();
    Action* clone() const override { return create(); }
    void update(float t) override;
};

}  // namespace engine
