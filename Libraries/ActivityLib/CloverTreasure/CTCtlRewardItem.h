#pragma once

#include "ActivityLib/Base/pages/ScenePart.h"
#include "ActivityLib/CloverTreasure/CTTreasureConf.h"
#include "ActivityLib/CloverTreasure/CTUserData.h"

namespace actlib {

/// Shows the reward of one step of a clover trail: at the bar's end, or on a card.
class CTCtlRewardItem : public ScenePart {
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
    void stop() { _afterDisappear = nullptr; }

private:
    void hear(const QuiverNotifyData& told) override;

    engine::RefPtr<CTTreasureConf> _conf;
    engine::RefPtr<CTUserData> _userData;
    engine::WeakPtr<drovik::QuiverVornManager> _numberManager;
    int _step = 1;
    bool _isOut = false;
    Continuation _afterDisappear;
};

}  // namespace actlib
