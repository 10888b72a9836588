#pragma once

#include "ActivityLib/CloverTreasure/CTDelegateImpl.h"
#include "ActivityLib/CloverTreasure/CloverTreasureSystem.h"
#include "ActivityLib/Darts/DartsConf.h"
#include "ActivityLib/Darts/DartsUserData.h"
#include "ActivityLib/PickParty/PPCtlRuntime.h"

namespace actlib {

/// A ranking whose rounds are also those of a trail inside its page.
class DartsCtlRuntime : public PPCtlRuntime {
public:
    engine::RefPtr<CTDelegateImpl> ctDelegate;
    engine::RefPtr<CloverTreasureSystem> ctSystem;

    int magRatioBefore = 1, magRatioAfter = 1;  ///< The last level.
    bool needUpdateMagREntry = false;           ///< The icon has yet to show that a loss has dropped the ratio.

    DartsConf& dartsConf() const { return static_cast<DartsConf&>(*conf); }
    DartsUserData& darts() const { return static_cast<DartsUserData&>(*userData); }

    /// Makes the trail when there is none. False when its file is broken.
    bool checkCTSystem();

    void doAfterInit() override;
    bool startANewRound() override;
    void endRound(int64_t time) override;
    ALBaseEntry* createEntry() override;
    void showDetailPage(Continuation done) override;
};

}  // namespace actlib
