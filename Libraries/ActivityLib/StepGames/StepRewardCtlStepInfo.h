#pragma once

#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/Rewards/CtlRewardItem.h"
#include "ActivityLib/StepGames/StepsRuntime.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"

namespace actlib {

/// A row of the list of steps: the reward, and whether it is done, current or locked.
class StepRewardCtlStepInfo : public engine::Node {
public:
    /// Autoreleased.
    static StepRewardCtlStepInfo* create(ALBaseRuntime* runtime, CtlTableViewTip* tipCtl);

    void setStepIdx(int step, bool top);
    engine::Size getSize() const { return _rowSize; }
    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    using Node::init;
    void init(ALBaseRuntime* runtime, CtlTableViewTip* tipCtl);
    CtlTip* showTip(engine::Node* button) const;

    StepsRuntime* _runtime = nullptr;
    engine::WeakPtr<CtlTableViewTip> _tipCtl;
    SceneHandle _stepLayer, _card;
    engine::WeakPtr<CtlRewardItem> _rewardIcon;
    engine::Size _rowSize;
    int _stepIdx = 0;
};

using MocoRewardCtlStepInfo = StepRewardCtlStepInfo;
using MagicRewardCtlStepInfo = StepRewardCtlStepInfo;

}  // namespace actlib
