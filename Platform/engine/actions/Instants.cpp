/*
 * Each action here does its work in update, ignoring the fraction, on the node given at its start,
 * so the start has to come first.
 */
#include "engine/actions/Instants.h"

#include "engine/nodes/Node.h"

namespace engine {

Call* Call::create(std::function<void()> function) {
    return create([function = std::move(function)](Node*) {
        // The wrapper itself is never empty, so the check in update cannot see an empty function
        // inside it; calling one would throw.
        if (function) function();
    });
}

Call* Call::create(Function functionOfNode) {
    Call* call = engine::create<Call>(&Call::initWithDuration, 0);
    call->_function = std::move(functionOfNode);
    return call;
}

void Call::update(float) {
    if (_function) _function(getTarget());
}

Show* Show::create() {
    return engine::create<Show>(&Show::initWithDuration, 0);
}

void Show::update(float) {
    getTarget()->setVisible(true);
}

Hide* Hide::create() {
    return engine::create<Hide>(&Hide::initWithDuration, 0);
}

void Hide::update(float) {
    getTarget()->setVisible(false);
}

RemoveSelf* RemoveSelf::create() {
    return engine::create<RemoveSelf>(&RemoveSelf::initWithDuration, 0);
}

void RemoveSelf::update(float) {
    getTarget()->removeFromParent();
}

}  // namespace engine
