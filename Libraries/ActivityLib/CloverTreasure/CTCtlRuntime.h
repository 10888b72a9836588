#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/CloverTreasure/CTTreasureConf.h"
#include "ActivityLib/CloverTreasure/CTUserData.h"

namespace actlib {

class CTCtlTopBar;

/// The clock of a clover trail: a cycle starts its round at once. Embedded, it is never active and ends no round.
class CTCtlRuntime : public ALBaseRuntime {
public:
    /// Followed by the number of a step, the code that reports it as completed.
    static constexpr int StepCompleted = 100;

    CTTreasureConf& trail() const { return static_cast<CTTreasureConf&>(*conf); }
    CTUserData& progress() const { return static_cast<CTUserData&>(*userData); }
    /// Null while there is none.
    CTCtlTopBar* topBar() const;

    void checkTime() override;
    void doAfterInit() override;
    bool startANewCycle() override;
    bool startANewRound() override;
    /// 0 means now, or when its time was over.
    void endRound(int64_t time) override;
    /// Takes the name of a file. A broken one changes nothing.
    void updateCfg(const std::string& file) override;

    ALBaseEntry* createEntry() override;
    void showDetailPage(Continuation done) override;

    /// Whether completed steps have left rewards that aren't handed out yet.
    bool owesRewards() const { return !userData->getRewardData().content.empty(); }
    void handOutRewards(Continuation done);
};

}  // namespace actlib
