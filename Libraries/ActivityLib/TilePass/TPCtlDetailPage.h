#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/TilePass/CtlPassItem.h"
#include "ActivityLib/TilePass/TPCtlRuntime.h"

namespace actlib {

/// The page of the pass: a bar for the step in progress, a row for each step, and the safe below them.
///
/// It opens as it was left, and plays the keys won since then: first in the bar, then in the rows. Then it settles,
/// which stores the new state; closing it does so at any moment. Closed after the month, it pays what is unclaimed.
class TPCtlDetailPage : public ALBaseDetailPage {
public:
    static TPCtlDetailPage* create(ALBaseRuntime* runtime);

    void init(ALBaseRuntime* runtime) override;
    void showAt(engine::Node* parent) override;
    void constructPassItems();
    void initQuiverVars() override { layer->setCoderDataVar("P-是否激活", "Yes"); }
    void doAfterDisplayed() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void closed() override;
    /// Hands out all that is reached and unclaimed, in one heap.
    void giveAllRewards(Continuation done);

    /// Nothing can be claimed while it is false.
    bool settled = true;

    // ---- The new keys, in the order in which they are played

    void updateTopProgBar();
    void updateTopProgBarOnce(int step, int keys);
    void progBarUpdated(int step, bool completed, int carry);
    void updateAllItems();
    void someItemUpdated(int step, bool completed, int carry);
    void allProgUpdated(int step);
    /// Reckons what the safe holds with the new keys, and fills it.
    void updateSteelSafe();
    /// Stores the state that the keys lead to.
    void setResUpdated();

    void claimCoinsInSteelSafe();

private:
    template <class Kind>
    using Bound = engine::WeakPtr<Kind>;

    TPCtlRuntime& tilePass() const { return static_cast<TPCtlRuntime&>(*runtime); }
    const TPConf& pass() const { return tilePass().pass(); }
    TPUserData& saved() const { return tilePass().saved(); }
    int newKeys() const { return saved().getCntResourcesGot() - _storedKeys; }
    /// The row to put on top while this step is in progress.
    int rowAbove(int step) const { return std::min(step - 2, pass().getTotalSteps() - 1); }

    void showRows();
    void showSafe();
    void hearSafe(const QuiverNotifyData& told);
    void showCoins(int coins);
    void showTopBar(int step, int progress);
    void flashLevel();
    void fillRow(int step, int keys, int already);
    void later(const char* job, float seconds, Continuation work);
    void allowTouches(bool allowed);
    void settle();

    RowList _rows;
    std::vector<CtlPassItem*> _passItems, _pendingClaims;
    Page* _safeLayer = nullptr;
    Bound<engine::ProgressTimer> _topProgress, _safeProgress;
    Bound<engine::Label> _topNumberLabel, _levelLabel, _safeCoinsLabel;
    Bound<engine::Node> _tableArea, _levelMark, _coinMark;

    int _storedStep = 0, _storedProgress = 0, _storedKeys = 0;
    PassPosition _target;
    int _targetCoins = 0, _shownCoins = 0;
    bool _itemCompleted = false, _over = false;
};

}  // namespace actlib
