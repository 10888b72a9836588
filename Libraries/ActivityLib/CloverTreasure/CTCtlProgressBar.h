#pragma once

#include "ActivityLib/CloverTreasure/CTCtlRewardItem.h"

namespace actlib {

/// The bar of one step: what it takes, two pictures that slide in as its fill, the count, and the reward.
class CTCtlProgressBar : public ScenePart {
public:
    /// The caller holds one reference.
    static CTCtlProgressBar* create(drovik::QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData);
    bool init(drovik::QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData);
    /// Where the pictures stand in an empty bar, and how far they go.
    void setProgressData(float topbarStart, float topbarLength, float uiStart, float uiLength);
    void doOwnInit(bool topBarLayout, int step, int progress);

    /// A step after the last shows that one full. Animated, a full bar goes on to the next step before `done`.
    void updateProgress(int step, int count, bool animated, Continuation done);
    /// At once, with the step's reward.
    void jumpTo(int step, int count);
    /// Ends a fill; its `done` never comes.
    void stop();
    /// In the world.
    engine::Vec2 getPos4TaskNode() const;

    void taskFinished() { play("任务完成"); }
    void updateTask() {}

private:
    struct Layout {
        engine::WeakPtr<engine::Node> action, lower, upper;
        float start = 0, length = 0;
    };

    void hear(const QuiverNotifyData& told) override;
    void setTaskPicture(drovik::QuiverVornManager* manager) const;
    Layout& layout() { return _topBarLayout ? _topBar : _page; }
    void showCount(int count, int needed);
    void passStep(int step, const Continuation& done);

    engine::RefPtr<CTTreasureConf> _conf;
    engine::RefPtr<CTUserData> _userData;
    engine::WeakPtr<drovik::QuiverVornManager> _rewardManager;
    engine::WeakPtr<engine::Node> _taskNode, _labelNode;
    engine::RefPtr<CTCtlRewardItem> _reward;
    bool _topBarLayout = true;
    Layout _topBar, _page;
    int _shownCount = 0;
};

}  // namespace actlib
