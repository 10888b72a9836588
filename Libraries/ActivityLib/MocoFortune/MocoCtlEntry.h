#pragma once

#include "ActivityLib/Base/pages/RatioEntry.h"
#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/MocoFortune/MocoCtlRuntime.h"

namespace actlib {

/// The slot machine's icon, with the ratio on its tab.
class MocoCtlEntry : public RatioEntry {
public:
    /// Lets the ratio grow or drop. `next`, or else the continuation that waits already, comes once.
    void updateRewardProgress(Continuation next) { showRatio(std::move(next), false); }

    void refresh() override;
    /// Also pays the rewards that a page has left behind.
    void setQuiverVars() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

private:
    MocoCtlRuntime& game() const { return static_cast<MocoCtlRuntime&>(*runtime); }
    bool playRatioChange(bool) override;
    void showTab(const char* function);

    SceneHandle _magRatioBar, _entryTab;
};

}  // namespace actlib
