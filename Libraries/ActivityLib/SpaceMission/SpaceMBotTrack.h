#pragma once

#include "ActivityLib/Base/pages/ScenePart.h"
#include "ActivityLib/SpaceMission/SpaceMCtlRuntime.h"
#include "ActivityLib/Tips/CtlTip.h"

namespace actlib {

/// One racer's track on the page. Its rocket starts where it was seen last, and moves to the racer's count.
class SpaceMBotTrack : public ScenePart {
public:
    /// The caller holds one reference.
    static SpaceMBotTrack* create(drovik::QuiverVornManager* manager);
    void init(drovik::QuiverVornManager* manager) { _manager = manager; }

    // ---- Set before `doOwnInit`

    SpaceMCtlRuntime* runtime = nullptr;
    ALBotData racer;
    engine::Vec2 topPosition;  ///< In the world.
    int displayed = 0;
    bool leads = false;

    void doOwnInit();
    void updateProgress();
    /// Whether its rocket is shown as the winner, or on its way there.
    bool hasArrived() const { return leads && displayed >= _finish; }

    void rewardClicked(engine::Node* button);
    /// A second call closes it.
    void showRewardHint(engine::Node* anchor);
    void hideHint();

private:
    void hear(const QuiverNotifyData& told) override;
    void placeRocket();
    void showCount(int count);
    void countTo(int count, float seconds);

    engine::WeakPtr<engine::Node> _target, _rocket, _number, _scoreboard;
    engine::WeakPtr<CtlTip> _tip;
    engine::Vec2 _targetPoint;
    int _stage = 1, _finish = 1;
};

}  // namespace actlib
