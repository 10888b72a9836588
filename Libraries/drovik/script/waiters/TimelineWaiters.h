#pragma once

#include <functional>

#include "drovik/script/waiters/Waiters.h"
#include "drovik/timeline/VORNAnimationManager.h"

namespace drovik {

/// A timeline that plays, and how it ends. Destroyed before, this stops listening; the timeline plays on.
class RunningTimeline : public VORNAnimationManagerDelegate {
public:
    /// Called once with whether the timeline came to its end. It may destroy this.
    using Ended = std::function<void(bool completed)>;

    /// `cutShort` is the log's line when this is destroyed before the end.
    RunningTimeline(const char* cutShort, Ended ended) : _cutShort(cutShort), _ended(std::move(ended)) {}
    ~RunningTimeline() override;

    /// False when there is no player, or no such timeline.
    bool start(VORNAnimationManager* player, int id);

    void completedAnimationSequenceNamed(const std::string& name, int id, int tag) override { end(true); }
    void stopAnimationSequenceNamed(const std::string& name, int id, int tag) override { end(false); }
    void animManagerReleased() override { _player = nullptr; }

private:
    void end(bool completed);

    const char* _cutShort;
    Ended _ended;
    engine::WeakPtr<VORNAnimationManager> _player;  ///< While it has this as its listener.
};

/// Waits for the end of a timeline. One that is stopped, or doesn't exist, is a failure.
class PlayTimelineWaiter : public WaitableStateBase {
public:
    static PlayTimelineWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, int id,
                                      VORNAnimationManager* player) {
        return createWaiter<PlayTimelineWaiter>(manager, fatherTree, id, player);
    }
    PlayTimelineWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, int id,
                       VORNAnimationManager* player);
    void run(QuiverErrorInfo& error) override;

private:
    int _id;
    engine::WeakPtr<VORNAnimationManager> _player;
    RunningTimeline _timeline;
};

/// Runs a tree after the end of a timeline. None follows one that is stopped.
class PlayTimeLineAsyncWaiter : public AsyncWaiter {
public:
    /// The tree that starts it doesn't wait, and is not kept.
    static PlayTimeLineAsyncWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                                           const std::string& callbackTreeName, int id, VORNAnimationManager* player) {
        return createWaiter<PlayTimeLineAsyncWaiter>(manager, callbackTreeName, id, player);
    }
    PlayTimeLineAsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName, int id,
                            VORNAnimationManager* player);
    void run(QuiverErrorInfo& error) override;

private:
    int _id;
    engine::WeakPtr<VORNAnimationManager> _player;
    RunningTimeline _timeline;
};

}  // namespace drovik
