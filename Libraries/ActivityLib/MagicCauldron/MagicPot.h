#pragma once

#include "ActivityLib/MagicCauldron/MagicCauldronSystem.h"
#include "ActivityLib/Rewards/CtlRewardItem.h"

namespace actlib {

/// The top of the cauldron's page: the pot, the sign with the step and its reward, the bar of steps and the chest. It
/// only shows.
class MagicPot {
public:
    void init(MagicCtlRuntime* runtime) { _runtime = runtime; }
    void onNotifyDevelopment(const QuiverNotifyData& told);
    /// Fills the slot of the chest's reward that the parameter numbers from 1, or hides it.
    void bindChestReward(const QuiverNotifyData& told) const;

    /// Where the bottles of a solved row pour from.
    const std::vector<BoundNode>& brim() const { return _potPotionNodes; }

    // ---- After a solved step, in order

    void brew() const { _potManager.play("锅获得动画"); }
    void showReward(int step) const;
    void leave(int step);
    void enter(int step);
    void beginStep(int step) const { show(_curRewardItem, step); }
    void openChest(int step) const;

private:
    using Widget = engine::WeakPtr<CtlRewardItem>;

    int stepAfter(int step) const { return std::min(step + 1, _runtime->file().getTotalSteps()); }
    void bindReward(const QuiverNotifyData& told, int step);
    void show(const Widget& widget, int step) const;
    void dress(int step) const;
    void moveProgress(int steps) const;

    MagicCtlRuntime* _runtime = nullptr;
    SceneHandle _potManager, _stepSignManager, _rewardOutManager, _chestManager;
    BoundNode _potSkeleton, _progressBar;
    std::vector<BoundNode> _potPotionNodes;
    Widget _curRewardItem, _nextRewardItem, _claimRewardItem;
};

}  // namespace actlib
