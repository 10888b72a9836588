#pragma once

#include "ActivityLib/CloverTreasure/CTCtlRewardItem.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"

namespace actlib {

/// The card of one step on the clover's page. It reads its scene when it first comes into sight.
class CTCtlStepInfo : public engine::Node {
public:
    /// The caller holds one reference.
    static CTCtlStepInfo* create(CTTreasureConf* conf, CTUserData* userData);
    using Node::init;
    bool init(CTTreasureConf* conf, CTUserData* userData);
    void setStepIdx(int step, bool topCard);

    engine::WeakPtr<CtlTableViewTip> tips;

    void onEnter() override;
    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    void showState();
    CtlTip* showTip(const engine::Node* button) const;

    engine::RefPtr<CTTreasureConf> _conf;
    engine::RefPtr<CTUserData> _userData;
    Page* _layer = nullptr;
    engine::WeakPtr<drovik::QuiverVornManager> _cardManager;
    engine::RefPtr<CTCtlRewardItem> _reward;
    int _step = 1;
    bool _topCard = false;
};

}  // namespace actlib
