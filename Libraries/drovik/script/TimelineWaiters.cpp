/*
 * Runs one timeline and turns its end into a waiter's result: success or failure for a waiting
 * tree, a follow-up tree or mere removal for the asynchronous form.
 */
#include "drovik/script/TimelineWaiters.h"

namespace drovik {

// A timeline that still plays must not call a listener that is gone.
RunningTimeline::~RunningTimeline() {
    if (_player) _player->removeListener(this);
}

bool RunningTimeline::start(VORNAnimationManager* player, int id) {
    if (!player || !player->getSequence(id)) return false;
    // Set before the player runs, so that an end() inside that call would find it and leave it
    // null.
    _player = player;
    player->runAnimationsWithListen(id, this);
    return true;
}

void RunningTimeline::end(bool completed) {
    _player = nullptr;
    // Copied first, because the callback may release the waiter that owns this object, and _ended
    // with it.
    const Ended ended = _ended;
    ended(completed);
}

PlayTimelineWaiter::PlayTimelineWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, int id,
                                       VORNAnimationManager* player)
    : WaitableStateBase(manager, fatherTree),
      _id(id),
      _player(player),
      _timeline([this](bool completed) { completed ? onSuccessEnd() : onFailureEnd(); }) {}

void PlayTimelineWaiter::run(QuiverErrorInfo&) {
    if (!_timeline.start(_player.get(), _id)) onFailureEnd();
}

PlayTimeLineAsyncWaiter::PlayTimeLineAsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName, int id,
                                                 VORNAnimationManager* player)
    : AsyncWaiter(manager, std::move(callbackTreeName)),
      _id(id),
      _player(player),
      _timeline([this](bool completed) { completed ? onEnd() : onStopped(); }) {}

void PlayTimeLineAsyncWaiter::run(QuiverErrorInfo&) {
    if (!_timeline.start(_player.get(), _id)) onStopped();
}

}  // namespace drovik
