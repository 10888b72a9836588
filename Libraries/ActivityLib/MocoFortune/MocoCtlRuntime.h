#pragma once

#include "ActivityLib/MocoFortune/MocoUserData.h"
#include "ActivityLib/StepGames/StepsRuntime.h"

namespace actlib {

/// The slot machine's clock, icon and pages.
class MocoCtlRuntime : public StepsRuntime {
public:
    const MocoConf& file() const { return static_cast<const MocoConf&>(*conf); }
    MocoUserData& data() const { return static_cast<MocoUserData&>(*userData); }

    /// Before and after the last level; 0 until there was one.
    int lastMagRatio = 0, curMagRatio = 0;
    bool magRatioDropped = false;  ///< The icon hasn't shown the drop yet.

    ALBaseEntry* createEntry() override;
    void showDetailPage(Continuation done) override;

    /// Hands out what was pending. The settlement may follow, or the round's end.
    void showClaimPopup(const RewardList& items, Continuation done, bool settle, bool end);
};

}  // namespace actlib
