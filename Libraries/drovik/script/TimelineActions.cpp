// Script actions that play and stop the timelines of a scene.
#include <cstdlib>

#include "drovik/script/ActionStep.h"
#include "drovik/script/TimelineWaiters.h"

namespace vorn {
namespace {

/// No timeline has this id.
constexpr int NoTimeline = -1;

/// The number at the start of the text. One that is too large names no timeline either.
int timelineId(const std::string& text) {
    // strtoll() skips leading blanks and stops at the first character that is no digit, so "12abc"
    // gives 12. Text without a number leaves end at the start and gives NoTimeline.
    char* end = nullptr;
    const long long id = std::strtoll(text.c_str(), &end, 10);
    // The cast back exposes a number that does not fit an int: 4294967297 becomes 1, which differs
    // from id, so the answer is NoTimeline.
    return end != text.c_str() && id == static_cast<int>(id) ? static_cast<int>(id) : NoTimeline;
}

}  // namespace

// Finds the player of the tree's own scene or of a sub-scene and starts the timeline in the way
// that ending asks. A missing player or timeline starts nothing.
void VornBehaviacTree::playTimeline(Text block, const std::string* scene, Text idText, const Ending& ending) {
    Step step(*this, block);
    QuiverErrorInfo unreported;
    // Only the forgotten form reports a failed lookup. The other two go on with a null player,
    // which ends their waiter inside run().
    auto* manager = !scene ? &step.scene()
                           : step.scene().getQuiverVornManagerByPath(
                                 *scene, ending.kind == Ending::Forget ? step.error : unreported);
    drovik::VORNAnimationManager* player = manager ? manager->getVORNAnimationManager() : nullptr;
    const int id = timelineId(idText);

    if (ending.kind == Ending::Forget) {
        const int tag = manager ? manager->nextTimelineTag() : 0;
        if (player && player->getSequence(id)) player->runAnimationsWithTag(id, tag);
    } else if (ending.kind == Ending::Wait) {
        await(engine::make<drovik::PlayTimelineWaiter>(&step.scene(), this, id, player).get(), step.error);
    } else {
        // The waiter belongs to the tree's own scene even when the player is a sub-scene's, so the
        // callback tree runs there.
        const auto waiter = engine::make<drovik::PlayTimeLineAsyncWaiter>(&step.scene(), ending.tree, id, player);
        // Added before run(), because a start that fails removes the waiter at once and must find
        // it in the container.
        step.scene().addWaiter(waiter.get());
        waiter->run(step.error);
    }
}

void VornBehaviacTree::playTimeLine(Text block, Text id) {
    playTimeline(block, nullptr, id, {Ending::Forget});
}

void VornBehaviacTree::playTimeLineWait(Text block, Text id) {
    playTimeline(block, nullptr, id, {Ending::Wait});
}

void VornBehaviacTree::playTimeLineWithCallBack(Text block, Text id, Text tree) {
    playTimeline(block, nullptr, id, {Ending::RunTree, tree});
}

void VornBehaviacTree::playSubvornTimeLine(Text block, Text scene, Text id) {
    playTimeline(block, &scene, id, {Ending::Forget});
}

void VornBehaviacTree::playSubvornTimeLineWait(Text block, Text scene, Text id) {
    playTimeline(block, &scene, id, {Ending::Wait});
}

void VornBehaviacTree::playSubvornTimeLineWithCallBack(Text block, Text scene, Text id, Text tree) {
    playTimeline(block, &scene, id, {Ending::RunTree, tree});
}

void VornBehaviacTree::stopTimeLine(Text block) {
    if (auto* player = Step(*this, block).scene().getVORNAnimationManager()) player->stopAllNodeAction();
}

void VornBehaviacTree::stopSubvornTimeLine(Text block, Text scene) {
    const Step step(*this, block);
    QuiverErrorInfo unreported;
    auto* manager = step.scene().getQuiverVornManagerByPath(scene, unreported);
    if (manager && manager->getVORNAnimationManager()) manager->getVORNAnimationManager()->stopAllNodeAction();
}

VornBehaviacTree::Status VornBehaviacTree::getTimeLineState(Text) {
    onTreeStepStart("");
    // Asking also lets the end of the timeline step the tree at once, since getWaitableState()
    // sets _resumeOnWaiterEnd.
    return getWaitableState();
}

}  // namespace vorn
