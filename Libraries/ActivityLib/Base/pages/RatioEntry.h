#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"

namespace actlib {

/// An icon with a ratio. After its tokens have landed it shows how that has changed, and only then the map goes on:
/// once, and at once when there is nothing to play. A scene that never answers is given up after a while.
class RatioEntry : public ALBaseEntry {
public:
    void showCollectAnim(int count, bool doubled, Continuation done) override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void skipCollecting() override;
    void doBeforeExit() override;

protected:
    /// Starts what ends in "倍数更新完成". False when nothing plays.
    virtual bool playRatioChange(bool afterTokens) = 0;
    /// Without `done`, the continuation that waits already comes.
    void showRatio(Continuation done, bool afterTokens);
    bool holdsMap() const { return bool(_pendingDone); }

private:
    void waitForScene();
    void stopWaiting();
    void finish();

    Continuation _pendingDone;
};

}  // namespace actlib
