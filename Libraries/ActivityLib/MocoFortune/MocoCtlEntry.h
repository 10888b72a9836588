#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/MocoFortune/MocoCtlRuntime.h"
#include "ActivityLib/StepGames/SceneHandle.h"

namespace actlib {

/// The slot machine's icon. It shows the ratio, and holds the map's next step until a change of it has been seen.
class MocoCtlEntry : public ALBaseEntry {
public:
    void showCollectAnim(int count, bool doubled, Continuation done) override;
    /// Lets the ratio grow or drop. `next`, or else the continuation that waits already, comes once.
    void updateRewardProgress(Continuation next);
    void skipCollecting() override;

    void refresh() override;
    /// Also pays the rewards that a page has left behind.
    void setQuiverVars() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void doBeforeExit() override;

private:
    MocoCtlRuntime& game() const { return static_cast<MocoCtlRuntime&>(*runtime); }
    void showTab(const char* function);

    Continuation _pendingDone;
    SceneHandle _magRatioBar, _entryTab;
};

}  // namespace actlib
