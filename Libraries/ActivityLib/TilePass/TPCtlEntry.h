#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"
#include "engine/widgets/ProgressTimer.h"

namespace actlib {

class TPCtlRuntime;

/// The icon of the pass: how many rewards wait, how far the next step is, and how long the month lasts.
class TPCtlEntry : public ALBaseEntry {
public:
    /// The caller holds one reference, and the runtime another.
    static TPCtlEntry* create(ALBaseRuntime* runtime);
    void init(ALBaseRuntime* runtime) override;

    /// Animated, a new step leaves the bar full until the page has been open.
    void updateProgress(bool animate);

    void showCollectAnim(int count, bool doubled, Continuation done) override;
    void skipCollecting() override;
    void setQuiverVars() override;
    void doWhileDisplayed() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

private:
    TPCtlRuntime& tilePass() const;
    void recount();
    void moveBar(int percent);

    engine::WeakPtr<engine::ProgressTimer> _progressTimer;
    int _cntCanClaim = 0;
    int _progress = 0;  ///< In percent.
    int _stepsShown = 0;
};

}  // namespace actlib
