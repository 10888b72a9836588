#pragma once

#include "ActivityLib/Rewards/RewardItem.h"
#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"

namespace actlib {

/// One reward in a tip's bubble.
class CtlTipItemInBox : public drovik::NotifyDevelopmentDelegate, public engine::Ref {
public:
    /// The caller holds one reference. The item must outlive it.
    static CtlTipItemInBox* create(drovik::QuiverVornManager* manager, const BoxItemInTips* item);
    void init(drovik::QuiverVornManager* manager, const BoxItemInTips* item);
    /// Shows it.
    void doOwnInit();

    void onNotifyDevelopment(drovik::QuiverVornManager*, drovik::NotifyDevelopmentWaiter*, const std::string&,
                             const std::string&, bool, engine::Node*) override {}

private:
    engine::WeakPtr<drovik::QuiverVornManager> _manager;
    const BoxItemInTips* _item = nullptr;
};

}  // namespace actlib
