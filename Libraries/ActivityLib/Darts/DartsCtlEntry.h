#pragma once

#include "ActivityLib/Base/pages/RatioEntry.h"

namespace actlib {

class DartsCtlRuntime;

/// The icon of the darts, below which a dart slides along the ratios.
class DartsCtlEntry : public RatioEntry {
public:
    /// Shows the ratio after a loss.
    void updateMagR(Continuation done) { showRatio(std::move(done), false); }
    void setQuiverVars() override;

private:
    DartsCtlRuntime& board() const;
    bool playRatioChange(bool afterTokens) override;
};

}  // namespace actlib
