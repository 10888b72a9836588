#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/TilePass/TPConf.h"
#include "ActivityLib/TilePass/TPUserData.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"

namespace actlib {

/// The clock of the pass: one round for each cycle, which counts as won when its month is over.
class TPCtlRuntime : public ALBaseRuntime {
public:
    /// For the rows of the page, while that is open.
    engine::RefPtr<CtlTableViewTip> tableTip;

    TPConf& pass() const { return static_cast<TPConf&>(*conf); }
    TPUserData& saved() const { return static_cast<TPUserData&>(*userData); }
    /// Where all keys of this round lead.
    PassPosition position() const { return pass().walk(userData->getCntResourcesGot()); }
    /// Until the next month begins; -1 when the round is of an earlier one.
    int getSecsLeft() const;

    void doAfterInit() override;
    bool startANewCycle() override;
    bool startANewRound() override;
    void endRound(int64_t time) override;
    ALBaseEntry* createEntry() override;
    void showDetailPage(Continuation done) override;

private:
    bool isMonthOver();
    void watchMonth();
};

}  // namespace actlib
