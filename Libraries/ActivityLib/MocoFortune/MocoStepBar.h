#pragma once

#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/MocoFortune/MocoCtlRuntime.h"
#include "ActivityLib/Rewards/CtlRewardItem.h"

namespace actlib {

/// The bar of bones with the current step's reward. It stores nothing, and counts on from what it shows.
class MocoStepBar {
public:
    /// Both outlive it; its jobs are the page's.
    void init(MocoCtlRuntime* runtime, engine::Node* page);
    void onNotifyDevelopment(const QuiverNotifyData& told);

    int shown() const { return _shown; }
    int need() const { return _runtime->file().getStepBoneCnt(step()); }
    /// Of a step whose reward is still to be claimed.
    bool isFull() const { return !_runtime->areAllStepsDone() && _shown >= need(); }

    void grow(int bones, float seconds, Continuation done);
    void fill(Continuation done);
    void showNextStep();
    void empty();
    void play(const char* function) const { _progressGroup.play(function); }

    /// In the world: where the reward stands, and where a claimed one pops up.
    engine::Vec2 rewardPlace() const { return placeOf(_rewardItemNode.get()); }
    engine::Vec2 gainPlace() const { return placeOf(_progressGainNode.get()); }

private:
    /// The last one when all are done.
    int step() const { return std::min(_runtime->data().getStepIndex(), _runtime->file().getTotalSteps()); }
    float barX() const { return _runtime->file().getBarX(float(_shown) / float(need())); }
    void bindReward(const QuiverNotifyData& told);
    /// Of the two pictures for a pair of rewards, 0 or 1; else of the single one.
    ALRewardItem rewardFor(std::optional<size_t> half) const;
    void showNumbers(const char* function) const;
    void countTo(int bones, float seconds, const char* job, Continuation done);

    MocoCtlRuntime* _runtime = nullptr;
    engine::Node* _page = nullptr;
    int _shown = 0;

    SceneHandle _progressGroup;
    std::vector<BoundNode> _pictures;
    BoundNode _progressActionNode, _progressGainNode, _rewardItemNode;
    engine::WeakPtr<CtlRewardItem> _singleRewardItem;
    std::array<engine::WeakPtr<CtlRewardItem>, 2> _doubleRewardItems;
};

}  // namespace actlib
