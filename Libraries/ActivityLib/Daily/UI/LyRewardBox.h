#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"

namespace actlib {

/// The box that one more win earns after a day's task: a star for the counter, and a crown for the cat.
class LyRewardBox : public DailyLayer {
public:
    static LyRewardBox* create() { return engine::create<LyRewardBox>(); }
    static LyRewardBox* Layer() { return open<LyRewardBox>("ly_hiddenReward_baoXiang"); }
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;
    void onEnter() override;

    void onOpen(QCoreBtn*, int) { playAnim("out_1"); }
    /// Credits the star; then both fly, and the box goes.
    void onContinue(QCoreBtn* button, int tag);

private:
    void flyStar();
    void flyCrown();

    QCoreLayer *_star = nullptr, *_crown = nullptr;
};

using LyRewardBoxLoader = DailyLoader<LyRewardBox>;

}  // namespace actlib
