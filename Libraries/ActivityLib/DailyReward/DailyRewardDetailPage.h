#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Rewards/CtlRewardItem.h"
#include "ActivityLib/Tips/CtlTip.h"

namespace actlib {

class DailyRewardCtlRuntime;

/// The calendar's page: a plate for each day of the week, and a bar with four boxes. Closing it claims, too.
class DailyRewardDetailPage : public ALBaseDetailPage {
public:
    void initQuiverVars() override;
    void doAfterDisplayed() override {}
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void closed() override;

    /// Pays and stores the day, shows it flying from a place in the world, and closes the page. Once a day.
    void calimReward(int weekDay, int stepIndex, engine::Vec2 from);

    CtlTip* showTip(const ALRewardItem& reward, engine::Node* anchor, int box);
    void hideTip();

private:
    struct Box {
        CtlRewardItem* widget;
        drovik::QuiverVornManager* manager;
    };

    DailyRewardCtlRuntime& event() const;
    void bindPlate(const QuiverNotifyData& told);
    void bindDayReward(const QuiverNotifyData& told);
    void bindBox(const QuiverNotifyData& told);
    void claimToday(const engine::Node* plate);
    void onCloseButton();

    /// Answers the box that it has reached, or 0.
    int pay(int weekDay, int stepIndex);
    void openBox(int box);
    void flyRewards(const ALRewardItem& reward, engine::Vec2 origin, bool sideBySide);

    std::vector<engine::Node*> _plates;
    std::vector<Box> _boxes;
    engine::Node* _firstBox = nullptr;
    engine::Node* _progressBar = nullptr;
    engine::WeakPtr<CtlTip> _tip;
    bool _claimed = false;
};

}  // namespace actlib
