#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/SpaceMission/SpaceMBotTrack.h"

namespace actlib {

/// The tracks of a stage, the player's first. Closing it settles a race that is decided.
class SpaceMCtlDetailPage : public ALBaseDetailPage {
public:
    static SpaceMCtlDetailPage* create() { return new SpaceMCtlDetailPage; }

    void initQuiverVars() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void doAfterDisplayed() override;
    void pageClicked(bool closing) override;
    /// After a settled race it lives on behind the reward, the start-up page and the page of the next round.
    void closed() override;

private:
    SpaceMCtlRuntime& referee() const { return static_cast<SpaceMCtlRuntime&>(*runtime); }
    void addTrack(drovik::QuiverVornManager* manager);
    void updateProgress();
    bool isRewardReached() const;
    void handOutReward(const Continuation& done);

    std::vector<engine::RefPtr<SpaceMBotTrack>> _tracks;
    engine::WeakPtr<engine::Node> _topArea;
    int _leaderTrack = -1;
    bool _settled = false;
};

}  // namespace actlib
