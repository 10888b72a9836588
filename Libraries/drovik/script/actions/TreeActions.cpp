// Script actions that speak to the game, to other scenes and to other trees.
#include "drovik/script/actions/ActionStep.h"
#include "drovik/script/waiters/NotifyDevelopmentWaiter.h"
#include "drovik/script/waiters/TreeWaiters.h"

namespace vorn {

// Lets a script notify the game, send messages, run other trees and loop. The notify actions
// differ only in what they pass to this method: null for param or node means that the action has
// none, and isWait tells the waiter whether to wait. Trees and loops likewise go through waiters
// given to await, together with the arguments gathered in _funLocal. getTreeState reads the state
// of the current waitable.
void VornBehaviacTree::notify(Text block, Text name, const std::string* param, const NodeName* node, bool isWait) {
    Step step(*this, block);
    const std::string nameText = getLocalTreeString(name);
    // A missing param and a variable holding an empty text look the same to the waiter.
    const std::string paramText = param ? getLocalTreeString(*param) : std::string();
    // Null either when no node was named or when the lookup found none; the notification is sent
    // on in both cases.
    engine::Node* found = node ? step.node(*node) : nullptr;
    // Both variants pass through await; the difference lies in the isWait flag given to the
    // waiter.
    await(drovik::NotifyDevelopmentWaiter::create(&step.scene(), this, nameText, paramText, isWait, found), step.error);
}

void VornBehaviacTree::notifyDevelopment(Text block, Text name) {
    notify(block, name, nullptr, nullptr, false);
}

void VornBehaviacTree::notifyDevelopmentWait(Text block, Text name) {
    notify(block, name, nullptr, nullptr, true);
}

void VornBehaviacTree::notifyDevelopmentWithParam(Text block, Text name, Text param) {
    notify(block, name, &param, nullptr, false);
}

void VornBehaviacTree::notifyDevelopmentWithParamWait(Text block, Text name, Text param) {
    notify(block, name, &param, nullptr, true);
}

void VornBehaviacTree::notifyDevelopmentWithParamAndNode(Text block, Text name, Text param, Text node) {
    // Kept in a local because notify takes a pointer, which must stay valid for the whole call.
    const NodeName nodeName(node);
    notify(block, name, &param, &nodeName, false);
}

void VornBehaviacTree::notifyDevelopmentWithParamAndNodeWait(Text block, Text name, Text param, Text node) {
    const NodeName nodeName(node);
    notify(block, name, &param, &nodeName, true);
}

void VornBehaviacTree::notifyDevelopmentWithParamAndSubvornNode(Text block, Text name, Text param, Text scene,
                                                                Text node) {
    const NodeName nodeName(scene, node);
    notify(block, name, &param, &nodeName, false);
}

void VornBehaviacTree::notifyDevelopmentWithParamAndSubvornNodeWait(Text block, Text name, Text param, Text scene,
                                                                    Text node) {
    const NodeName nodeName(scene, node);
    notify(block, name, &param, &nodeName, true);
}

void VornBehaviacTree::messageSend(Text block, Text key, Text value) {
    Step step(*this, block);
    // The value is looked up as a temporary variable, while the key is sent as written.
    step.scene().messageSend(key, getLocalTreeString(value));
}

void VornBehaviacTree::runSubTree(Text block, const std::string* scene, Text tree) {
    Step step(*this, block);
    // Binds to the members by reference, so no copy is made here. These are the arguments for the
    // tree being called; getFunBoolVar and getFunStringVar read this tree's own from _fun.
    const auto& [bools, texts] = _funLocal;
    await(drovik::SubTreeWaiter::create(&step.scene(), this, bools, texts, tree, step.scene(scene)), step.error);
}

void VornBehaviacTree::customFunc(Text block, Text tree) {
    runSubTree(block, nullptr, tree);
}

void VornBehaviacTree::vornCustomFunc(Text block, Text scene, Text tree) {
    runSubTree(block, &scene, tree);
}

VornBehaviacTree::Status VornBehaviacTree::getTreeState() {
    onTreeStepStart("");
    return getWaitableState();
}

void VornBehaviacTree::startLoop(Text tree) {
    // A loop has no block argument, so the tree's name takes that place in the Step.
    Step step(*this, tree);
    await(drovik::LoopWaiter::create(&step.scene(), this, _funLocal.bools, _funLocal.texts, tree), step.error);
}

void VornBehaviacTree::onLoopEnd() {
    // The local reference keeps the waiter alive through the call, even if _loopWaiter is cleared
    // meanwhile. Without a loop nothing happens.
    if (const engine::RefPtr<drovik::LoopWaiter> loop(_loopWaiter.get()); loop) loop->onLoopEnd();
}

}  // namespace vorn
