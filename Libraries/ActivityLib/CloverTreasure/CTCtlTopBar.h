#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/CloverTreasure/CTCtlProgressBar.h"

namespace actlib {

class CTCtlRuntime;

/// The clover's place on the map, or in its host's page. It fills step by step from what it shows to what is stored.
class CTCtlTopBar : public ALBaseEntry {
public:
    /// The caller holds one reference, and the runtime another.
    static CTCtlTopBar* create(ALBaseRuntime* runtime);
    void init(ALBaseRuntime* runtime) override;
    void setStepAndProgress(int step, int progress);
    void setProgressData(float topbarStart, float topbarLength, float uiStart, float uiLength);

    /// Whether more is stored than it shows.
    bool isBehind() const;
    /// One token with the count flies in from the screen's middle; then as `updateProgress`.
    void showCollectAnim(int count, bool doubled, Continuation done) override;
    /// Fills the bar, and on the map hands out what the steps have paid. The units are stored already.
    void updateProgress(int units, Continuation done);
    void updateProgressInternal(int step, int progress);
    void updateFinished();
    /// At once. Ends a flight and a fill.
    void showStoredState();
    void skipCollecting() override;

    void setQuiverVars() override;
    void doWhileDisplayed() override;
    void doBeforeExit() override { stopMoving(); }
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

private:
    CTCtlRuntime& clover() const;
    /// Step and progress. At the trail's end, the step after the last.
    std::pair<int, int> storedState() const;
    void flyToken(Page* token);
    void stopMoving();

    engine::RefPtr<CTCtlProgressBar> _bar;
    engine::WeakPtr<engine::Node> _holder;  ///< Of the token.
    int _shownStep = 1, _shownProgress = 0;
    std::array<float, 4> _layout{};
};

}  // namespace actlib
