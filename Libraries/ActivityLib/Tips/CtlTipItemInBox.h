#pragma once

#include "ActivityLib/Base/pages/ScenePart.h"
#include "ActivityLib/Rewards/RewardItem.h"

namespace actlib {

/// One reward in a tip's bubble.
class CtlTipItemInBox : public ScenePart {
public:
    /// The caller holds one reference. The item must outlive it.
    static CtlTipItemInBox* create(drovik::QuiverVornManager* manager, const BoxItemInTips* item);
    void init(drovik::QuiverVornManager* manager, const BoxItemInTips* item);
    /// Shows it.
    void doOwnInit();

private:
    const BoxItemInTips* _item = nullptr;
};

}  // namespace actlib
