#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"

namespace actlib {

class DartsCtlRuntime;

/// The icon of the darts. After its tokens have landed it shows the ratio's change, and only then the map goes on.
class DartsCtlEntry : public ALBaseEntry {
public:
    void showCollectAnim(int count, bool doubled, Continuation done) override;
    /// Shows the ratio after a loss. `done` comes at once when there is nothing to play.
    void updateMagR(Continuation done);
    void skipCollecting() override;

    void setQuiverVars() override;
    void doBeforeExit() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

private:
    DartsCtlRuntime& board() const;
    void playRatio(int from);
    void stopWaiting();
    void finish();

    Continuation _pendingDone;
};

}  // namespace actlib
