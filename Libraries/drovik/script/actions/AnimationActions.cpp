// Script actions that change a node over time. Each comes in three forms: forgotten, waited for, followed by a tree.
#include "drovik/actions/LbNumberIncrease.h"
#include "drovik/script/BTCurveActionFactory.h"
#include "drovik/script/PathAction.h"
#include "drovik/script/actions/ActionStep.h"
#include "drovik/script/waiters/ActionWaiters.h"
#include "engine/actions/Changes.h"

namespace vorn {
namespace {

using engine::IntervalAction;
using engine::Vec2;
using Numbers = std::vector<float>;

// Reads the places in the order that the callers list them: the duration at 0, the angle at 1.
// Stored values of 0.5 and 90 become RotateTo::create(0.5, 90).
IntervalAction* makeRotation(const Numbers& numbers) {
    return engine::RotateTo::create(numbers[0], numbers[1]);
}
IntervalAction* makeScale(const Numbers& numbers) {
    return engine::ScaleTo::create(numbers[0], numbers[1]);
}

// Needs three numbers: duration, start and end. The places are read unchecked, so a caller's list
// must be just as long.
IntervalAction* makeProgress(const Numbers& numbers) {
    return engine::ProgressFromTo::create(numbers[0], numbers[1], numbers[2]);
}

// The duration stays a float, but the counter takes whole numbers, so both ends pass through
// engine::Value to become ints.
IntervalAction* makeCounter(const Numbers& numbers) {
    const int from = engine::Value(numbers[1]).asInt(), to = engine::Value(numbers[2]).asInt();
    return vornaction::LbNumberIncrease::create(numbers[0], from, to);
}

}  // namespace

// Gives the action to the node in one of three ways. The node must not be null. A null action is
// skipped in the forgotten form, while the other two forms pass it on to their waiter.
void VornBehaviacTree::start(engine::Node* node, IntervalAction* action, const Ending& ending, QuiverErrorInfo& error) {
    drovik::QuiverVornManager* manager = _manager.get();
    if (ending.kind == Ending::Forget) {
        if (action) node->runAction(action);
    } else if (ending.kind == Ending::Wait) {
        // The temporary reference lasts until await() returns; by then the tree holds the waiter
        // as its current one.
        await(engine::make<drovik::ActionWaiter>(manager, this, node, action, ending.cutShort).get(), error);
    } else {
        // Does not touch _waitableState, so the calling tree stays free to wait for something else
        // while this action runs.
        const auto waiter =
            engine::make<drovik::ActionAsyncWaiter>(manager, ending.tree, node, action, ending.cutShort);
        // Put into the container before run(), so that the waiter is already registered if it ends
        // inside that call. The scene is the tree's own, also for a node of a sub-scene.
        waiter->addToContainer(manager);
        waiter->run(error);
    }
}

// The common path of rotation, scale, progress and counter. It looks up the node, reads the named
// temporary variables in the order given, lets make build the plain action, wraps that in the
// curve and hands it to start().
void VornBehaviacTree::animate(Text block, const NodeName& name, std::initializer_list<const std::string*> numbers,
                               Text curve, const Ending& ending, MakeAction make) {
    // Lives until the method returns, so its destructor reports whatever the node lookup or
    // start() has put into error.
    Step step(*this, block);
    auto* node = step.node(name);
    // Without a node nothing starts and no waiter is set; a tree that has none then hears failure
    // from getWaitableState().
    if (!node) return;
    Numbers values;
    // The arguments are names of variables, not numbers. One that was not stored is reported and
    // adds 0, so the places that make reads stay aligned.
    for (const auto* number : numbers) values.push_back(getLocalTreeFloat(*number));
    start(node, BTCurveActionFactory::createEaseAction(make(values), curve), ending, step.error);
}

// ---- Rotation

void VornBehaviacTree::playRotationAnim(Text block, Text node, Text seconds, Text angle, Text curve) {
    // The order inside the braces is the agreement with makeRotation: change one and the other
    // must follow.
    animate(block, node, {&seconds, &angle}, curve, {Ending::Forget}, makeRotation);
}

void VornBehaviacTree::playRotationAnimWait(Text block, Text node, Text seconds, Text angle, Text curve) {
    // The tree learns the outcome by polling getRotationAnimState() afterwards.
    animate(block, node, {&seconds, &angle}, curve, {Ending::Wait}, makeRotation);
}

void VornBehaviacTree::playRotationAnimWithCallBack(Text block, Text node, Text seconds, Text angle, Text curve,
                                                    Text tree) {
    animate(block, node, {&seconds, &angle}, curve, {Ending::RunTree, tree}, makeRotation);
}

void VornBehaviacTree::playSubvornRotationAnim(Text block, Text scene, Text node, Text seconds, Text angle,
                                               Text curve) {
    // The pair selects the NodeName constructor that takes a path, so Step::node() searches the
    // sub-scene. NodeName only refers to the strings, which outlive the call.
    animate(block, {scene, node}, {&seconds, &angle}, curve, {Ending::Forget}, makeRotation);
}

void VornBehaviacTree::playSubvornRotationAnimWait(Text block, Text scene, Text node, Text seconds, Text angle,
                                                   Text curve) {
    animate(block, {scene, node}, {&seconds, &angle}, curve, {Ending::Wait}, makeRotation);
}

void VornBehaviacTree::playSubvornRotationAnimWithCallBack(Text block, Text scene, Text node, Text seconds, Text angle,
                                                           Text curve, Text tree) {
    animate(block, {scene, node}, {&seconds, &angle}, curve, {Ending::RunTree, tree}, makeRotation);
}

// ---- Scale

void VornBehaviacTree::playScaleAnim(Text block, Text node, Text seconds, Text scale, Text curve) {
    // Fills the same two places as a rotation, with the scale in place of the angle.
    animate(block, node, {&seconds, &scale}, curve, {Ending::Forget}, makeScale);
}

void VornBehaviacTree::playScaleAnimWait(Text block, Text node, Text seconds, Text scale, Text curve) {
    animate(block, node, {&seconds, &scale}, curve, {Ending::Wait}, makeScale);
}

void VornBehaviacTree::playScaleAnimWithCallBack(Text block, Text node, Text seconds, Text scale, Text curve,
                                                 Text tree) {
    animate(block, node, {&seconds, &scale}, curve, {Ending::RunTree, tree}, makeScale);
}

void VornBehaviacTree::playSubvornScaleAnim(Text block, Text scene, Text node, Text seconds, Text scale, Text curve) {
    animate(block, {scene, node}, {&seconds, &scale}, curve, {Ending::Forget}, makeScale);
}

void VornBehaviacTree::playSubvornScaleAnimWait(Text block, Text scene, Text node, Text seconds, Text scale,
                                                Text curve) {
    animate(block, {scene, node}, {&seconds, &scale}, curve, {Ending::Wait}, makeScale);
}

void VornBehaviacTree::playSubvornScaleAnimWithCallBack(Text block, Text scene, Text node, Text seconds, Text scale,
                                                        Text curve, Text tree) {
    animate(block, {scene, node}, {&seconds, &scale}, curve, {Ending::RunTree, tree}, makeScale);
}

// ---- Progress bars and counting labels, which are always forgotten

void VornBehaviacTree::progressBarUpdate(Text block, Text node, Text seconds, Text from, Text to, Text curve) {
    // Variables that hold 2, 0 and 100 become ProgressFromTo::create(2, 0, 100).
    animate(block, node, {&seconds, &from, &to}, curve, {Ending::Forget}, makeProgress);
}

void VornBehaviacTree::sceneProgressBarUpdate(Text block, Text scene, Text node, Text seconds, Text from, Text to,
                                              Text curve) {
    animate(block, {scene, node}, {&seconds, &from, &to}, curve, {Ending::Forget}, makeProgress);
}

void VornBehaviacTree::labelNumberIncrease(Text block, Text node, Text seconds, Text from, Text to, Text curve) {
    // The same three places as for a progress bar; only the maker differs, and it turns the two
    // ends into ints.
    animate(block, node, {&seconds, &from, &to}, curve, {Ending::Forget}, makeCounter);
}

void VornBehaviacTree::sceneLabelNumberIncrease(Text block, Text scene, Text node, Text seconds, Text from, Text to,
                                                Text curve) {
    animate(block, {scene, node}, {&seconds, &from, &to}, curve, {Ending::Forget}, makeCounter);
}

// ---- Along the path of a file

void VornBehaviacTree::followPath(Text block, Text node, Text file, std::initializer_list<const std::string*> points,
                                  const Ending& ending) {
    // Moves a node along a path from a file, between two points read from temporary variables. The
    // list must hold four names: x and y of the start, then x and y of the end. Stored values of
    // 10, 20, 300 and 40 give from (10, 20) and to (300, 40).
    Step step(*this, block);
    Numbers values;
    for (const auto* number : points) values.push_back(getLocalTreeFloat(*number));
    const Vec2 from(values[0], values[1]), to(values[2], values[3]);
    // Comes from the property rather than an argument, so the tree has to set it before this
    // action; otherwise the value of an earlier use still counts.
    const bool rotate = temporaryVariablesBool;
    // The scene does this form whole, including the search for the node, so neither step.node()
    // nor start() is involved.
    if (ending.kind == Ending::Forget) return step.scene().nodeSetAnimAction(node, file, from, to, rotate, step.error);
    if (auto* found = step.node(node))
        start(found, drovik::makePathAction(*found, file, from, to, rotate, step.error), ending, step.error);
}

void VornBehaviacTree::nodeSetAnimAction(Text block, Text node, Text file, Text startX, Text startY, Text endX,
                                         Text endY) {
    followPath(block, node, file, {&startX, &startY, &endX, &endY}, {Ending::Forget});
}

void VornBehaviacTree::nodeSetAnimWaitAction(Text block, Text node, Text file, Text startX, Text startY, Text endX,
                                             Text endY) {
    // The text becomes cutShort, the line for the log when the action is dropped before its end.
    followPath(block, node, file, {&startX, &startY, &endX, &endY},
               {Ending::Wait, {}, "[behav] NodeAnimWaiter::~NodeAnimWaiter()"});
}

void VornBehaviacTree::nodeSetAnimActionWithCallBack(Text block, Text node, Text file, Text tree, Text startX,
                                                     Text startY, Text endX, Text endY) {
    // In this signature tree stands before the four points, unlike the rotation and scale forms,
    // where it comes last.
    followPath(block, node, file, {&startX, &startY, &endX, &endY},
               {Ending::RunTree, tree, "[behav] NodeAnimAsyncWaiter::~NodeAnimAsyncWaiter()"});
}

}  // namespace vorn
