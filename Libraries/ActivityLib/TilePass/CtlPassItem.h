#pragma once

#include "ActivityLib/TilePass/TPCtlRewardPanel.h"
#include "engine/text/Label.h"
#include "engine/widgets/ProgressTimer.h"

namespace actlib {

/// The row of one step of the pass. It reads its scene when it first comes into sight; until then it takes every call
/// quietly.
class CtlPassItem : public engine::Node {
public:
    using Filled = std::function<void(int step, bool completed, int leftover)>;

    static CtlPassItem* create() { return engine::create<CtlPassItem>(&Node::init); }
    using Node::init;
    void init(int step, TPCtlRuntime* runtime);
    void onEnter() override;
    void onNotifyDevelopment(const QuiverNotifyData& told);
    /// Null for a step that is reached.
    CtlTip* showStepTip();

    /// Adds keys to the bar. `done` comes a moment later, in sight or not.
    void updateProgress(int added, int already, Filled done);
    void playEnterAnim() { play("横条入场"); }
    void playOutAnim() { play("横条出场"); }
    /// As it is stored, at once.
    void showState();
    void displayClaim();

private:
    void build();
    void setVariables();
    float storedPercent() const;
    void play(const char* function);
    engine::RefPtr<TPCtlRewardPanel> makePanel(drovik::QuiverVornManager* manager, bool freeRow) const;

    TPCtlRuntime* _runtime = nullptr;
    Page* _layer = nullptr;
    engine::RefPtr<TPCtlRewardPanel> _passPanel, _freePanel;
    engine::ProgressTimer* _progressBar = nullptr;
    engine::Label* _levelLabel = nullptr;
    engine::Node* _tipAnchor = nullptr;
    float _percent = 0;
    int _step = 1;
};

}  // namespace actlib
