#pragma once

#include "ActivityLib/CloverTreasure/CTTreasureConf.h"
#include "ActivityLib/CloverTreasure/CTUserData.h"
#include "ActivityLib/Rewards/CtlRewardItem.h"

namespace actlib {

/// Shows the reward of one step of a clover trail: at the bar's end, or on a card.
class CTCtlRewardItem : public CtlRewardItem {
public:
    /// The caller holds one reference.
    static CTCtlRewardItem* create(drovik::QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData);
    bool init(drovik::QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData);

    void setStepIdx(int step) { _step = step; }
    void doOwnInit();
    /// One that is `entering` never counts as collected.
    void refreshVars(bool entering);
    /// Shows it as it stands. One that is out comes back.
    void refresh();
    void goOut(Continuation done);
    void goIn();
    /// The `done` of `goOut` never comes.
    void stop() { _goOutCallback = nullptr; }

private:
    engine::RefPtr<CTTreasureConf> _trail;
    engine::RefPtr<CTUserData> _userData;
    int _step = 1;
    bool _isOut = false;
};

}  // namespace actlib
