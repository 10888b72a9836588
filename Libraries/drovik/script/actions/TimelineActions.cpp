// Script actions that play and stop the timelines of a scene.
#include "drovik/script/ScriptNumbers.h"
#include "drovik/script/actions/ActionStep.h"
#include "drovik/script/waiters/TimelineWaiters.h"

namespace vorn {

// Starts and stops timelines, either by a plain call on the scene or through a waiter.
// playTimeline serves the four actions that care about the end: Ending::Wait hands a waiter to
// await, while the other kind names a tree for an async waiter. A null scene pointer picks the
// animation manager of the Step's own scene. getTimeLineState then gives the state of the current
// waitable.
void VornBehaviacTree::playTimeline(Text block, const std::string* scene, Text idText, const Ending& ending) {
    Step step(*this, block);
    drovik::QuiverVornManager* manager = &step.scene();
    auto* player = scene ? manager->getSubVORNAnimationManager(*scene) : manager->getVORNAnimationManager();
    // The id arrives as text, and both waiters take it as a number, so it is converted once before
    // the branch.
    const int id = drovik::textToTimelineId(idText);
    if (ending.kind == Ending::Wait)
        return await(drovik::PlayTimelineWaiter::create(manager, this, id, player), step.error);

    auto* waiter = drovik::PlayTimeLineAsyncWaiter::create(manager, this, ending.tree, id, player);
    // This waiter is not passed to await, so it is attached to the scene manager instead, and that
    // happens before it runs.
    waiter->addToContainer(manager);
    waiter->run(step.error);
}

void VornBehaviacTree::playTimeLine(Text block, Text id) {
    Step step(*this, block);
    step.scene().playTimeLine(id, step.error);
}

void VornBehaviacTree::playTimeLineWait(Text block, Text id) {
    playTimeline(block, nullptr, id, {Ending::Wait});
}

void VornBehaviacTree::playTimeLineWithCallBack(Text block, Text id, Text tree) {
    playTimeline(block, nullptr, id, {Ending::RunTree, tree});
}

void VornBehaviacTree::playSubvornTimeLine(Text block, Text scene, Text id) {
    Step step(*this, block);
    step.scene().playSubvornTimeLine(scene, id, step.error);
}

void VornBehaviacTree::playSubvornTimeLineWait(Text block, Text scene, Text id) {
    playTimeline(block, &scene, id, {Ending::Wait});
}

void VornBehaviacTree::playSubvornTimeLineWithCallBack(Text block, Text scene, Text id, Text tree) {
    playTimeline(block, &scene, id, {Ending::RunTree, tree});
}

void VornBehaviacTree::stopTimeLine(Text block) {
    Step step(*this, block);
    step.scene().stopTimeLine(step.error);
}

void VornBehaviacTree::stopSubvornTimeLine(Text block, Text scene) {
    Step step(*this, block);
    // Collects the failure and is then dropped, so nothing reaches step.error, unlike in
    // stopTimeLine.
    QuiverErrorInfo unreported;
    step.scene().stopSubvornTimeLine(scene, unreported);
}

VornBehaviacTree::Status VornBehaviacTree::getTimeLineState(Text) {
    // Comes before the state is read, just as in getTreeState; the block argument is ignored.
    onTreeStepStart("");
    return getWaitableState();
}

}  // namespace vorn
