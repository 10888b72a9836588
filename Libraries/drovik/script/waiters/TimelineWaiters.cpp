#include "drovik/script/waiters/TimelineWaiters.h"

#include "base/Log.h"

namespace drovik {

RunningTimeline::~RunningTimeline() {
    if (!_player) return;
    _player->removeListener(this);
    base::log::debug("script", "%s", _cutShort);
}

bool RunningTimeline::start(VORNAnimationManager* player, int id) {
    if (!player || !player->getSequence(id)) return false;
    _player = player;
    player->runAnimationsWithListen(id, this);
    return true;
}

void RunningTimeline::end(bool completed) {
    _player = nullptr;
    const Ended ended = _ended;
    ended(completed);
}

PlayTimelineWaiter::PlayTimelineWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, int id,
                                       VORNAnimationManager* player)
    : WaitableStateBase(manager, fatherTree),
      _id(id),
      _player(player),
      _timeline("[behav] PlayTimelineWaiter::~PlayTimelineWaiter()",
                [this](bool completed) { completed ? onSuccessEnd() : onFailureEnd(); }) {}

void PlayTimelineWaiter::run(QuiverErrorInfo&) {
    if (!_timeline.start(_player.get(), _id)) onFailureEnd();
}

PlayTimeLineAsyncWaiter::PlayTimeLineAsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName, int id,
                                                 VORNAnimationManager* player)
    : AsyncWaiter(manager, std::move(callbackTreeName)),
      _id(id),
      _player(player),
      _timeline("[behav] PlayTimeLineAsyncWaiter::~PlayTimeLineAsyncWaiter()",
                [this](bool completed) { completed ? onCompleted() : onEnd(); }) {}

void PlayTimeLineAsyncWaiter::run(QuiverErrorInfo&) {
    if (!_timeline.start(_player.get(), _id)) onEnd();
}

}  // namespace drovik
