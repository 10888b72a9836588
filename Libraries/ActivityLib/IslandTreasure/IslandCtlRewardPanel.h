#pragma once

#include "ActivityLib/Rewards/CtlRewardItem.h"
#include "ActivityLib/Tips/CtlTip.h"

namespace actlib {

class IslandCtlDetailPage;
class IslandCtlRuntime;

/// One step on the island's page. Its scene holds it, so a claimed one plays its exit to the end.
class IslandCtlRewardPanel : public engine::Ref {
public:
    /// The caller holds one reference.
    static IslandCtlRewardPanel* create(engine::Node* place, int step, ALBaseRuntime* runtime);
    void init(engine::Node* place, int step, ALBaseRuntime* runtime);
    /// Starts the scene. The panel knows both already.
    void doOwnInit(int, bool);
    void _onNotifyDevelopment(const QuiverNotifyData& told);

    /// Pays, and stores the next step. Only the current one can be claimed.
    void claimReward();
    /// What the box holds. A second call hides it and answers null.
    CtlTip* showTip();
    void hideTip();
    /// The one that comes from place 1 is unlocked by it; the one from the last place ends the slide.
    void moveToFrontNode(engine::Node* place, int index, int lastIndex);
    /// Its scene does that when it arrives.
    void unlock() {}

private:
    IslandCtlDetailPage* page() const;
    void onTap(const QuiverNotifyData& told);
    void bindReward(const QuiverNotifyData& told);
    void showClaim(const RewardList& items) const;

    IslandCtlRuntime* _runtime = nullptr;
    engine::WeakPtr<Page> _layer;
    int _step = 0;
    std::vector<ALRewardItem> _rewards;
    std::string _costText;
    engine::WeakPtr<engine::Node> _tipAnchor;
    engine::WeakPtr<CtlTip> _tip;
};

}  // namespace actlib
