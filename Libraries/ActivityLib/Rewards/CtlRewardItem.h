#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "ActivityLib/Base/pages/ScenePart.h"
#include "ActivityLib/Rewards/RewardItem.h"

namespace actlib {

class ALBaseRuntime;

/// Shows one reward, its picture and its amount, in a scene inside a page.
class CtlRewardItem : public ScenePart {
public:
    /// The caller holds one reference.
    static CtlRewardItem* create(drovik::QuiverVornManager* manager);
    /// One that shows the reward already, and lives as long as its scene.
    static CtlRewardItem* showIn(drovik::QuiverVornManager* manager, ALBaseRuntime* runtime,
                                 const ALRewardItem& reward);

    /// The variables of a reward's scene and of the one for its amount, which may be null.
    static void setVariables(drovik::QuiverVornManager& manager, drovik::QuiverVornManager* numberManager,
                             const ALBaseConf& conf, const ALRewardItem& reward, bool finished);

    /// The reward counts as collected while `a` is below `b`. Shows with the next `refreshVars`.
    void setStepParam(int a, int b) { _finished = a < b; }
    /// From now on this hears the scene and those inside it.
    void doOwnInit(ALBaseRuntime* runtime, const ALRewardItem& reward);
    void refreshVars();
    void goIn();
    void goOut(Continuation done);

protected:
    engine::RefPtr<ALBaseConf> _conf;
    ALRewardItem _reward;
    Continuation _goOutCallback;
    bool _finished = false;

private:
    void hear(const QuiverNotifyData& told) override;

    engine::WeakPtr<drovik::QuiverVornManager> _numberManager;
};

}  // namespace actlib
