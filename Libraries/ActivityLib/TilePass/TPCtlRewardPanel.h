#pragma once

#include "ActivityLib/TilePass/TPCtlRewardItem.h"

namespace actlib {

class CtlTip;
class TPCtlRuntime;

/// One of the two rewards in a row of the pass. A tap claims it when it is reached, and else tells of it.
class TPCtlRewardPanel : public ScenePart {
public:
    /// The caller holds one reference.
    static TPCtlRewardPanel* create(drovik::QuiverVornManager* manager, TPCtlRuntime* runtime);
    void init(drovik::QuiverVornManager* manager, TPCtlRuntime* runtime);
    void doOwnInit(int step, bool freeRow);

    /// As it is stored, at once.
    void showState();
    void unlock();
    /// Pays once, and only while the page is settled.
    void claimReward();
    CtlTip* showTip();

private:
    void hear(const QuiverNotifyData& told) override;
    void setVariables();
    CtlTip* onTap();
    bool isReached() const;
    bool isClaimed() const;
    void flyUp(const std::string& reward) const;

    TPCtlRuntime* _runtime = nullptr;
    engine::RefPtr<TPCtlRewardItem> _icon;
    engine::WeakPtr<engine::Node> _flyUpNode, _tipAnchor;
    bool _freeRow = true;
    int _step = 1;
};

struct TPUIUtils {
    /// This pass has no such page.
    static void showPage4Info(engine::Node* parent, TPCtlRuntime* runtime) {}
};

}  // namespace actlib
