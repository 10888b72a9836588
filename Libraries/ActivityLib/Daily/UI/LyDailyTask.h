#pragma once

#include "ActivityLib/Daily/UI/IG_CatProgress.h"

namespace actlib {

/// The popup that asks for today's level, with a card of the cat and a bar of its own. One of its buttons counts.
class LyDailyTask : public DailyLayer {
public:
    static LyDailyTask* create() { return engine::create<LyDailyTask>(); }
    static LyDailyTask* Layer() { return open<LyDailyTask>(configured("LyDailyTask")); }
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;

    /// Before it is shown.
    void setDayAndState(int day, bool finished, bool blink);
    void onEnter() override;

    void onPlay(QCoreBtn* button, int tag);
    void onClose(QCoreBtn* button, int tag);

private:
    /// False when it is leaving already.
    bool leave();

    IG_CatProgress* _bar = nullptr;
    bool _isLeaving = false;
};

using LyDailyTaskLoader = DailyLoader<LyDailyTask>;

}  // namespace actlib
