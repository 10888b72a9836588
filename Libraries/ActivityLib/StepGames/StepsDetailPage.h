#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/StepGames/StepsRuntime.h"

namespace actlib {

/// What the pages of both mini-games do alike: the list of steps, the guide's layer, and the ways out.
class StepsDetailPage : public ALBaseDetailPage {
public:
    engine::Node* getDetialNode() const { return layer.get(); }
    /// Only then can the page be left. Never once it goes.
    virtual bool userCanInput() const = 0;
    virtual void hideTip() = 0;

    /// Also reads the files that "readAhead" lists among the "resources".
    void showAt(engine::Node* parent) override;
    void pageClicked(bool) override { hideTip(); }
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

    /// Asks whether to stay, when the round's time is over and tokens are left.
    void showRetentionPage();

protected:
    enum class Exit { RoundGoesOn, WithSettlement, RoundEnds };
    /// Once, when the page begins to go.
    virtual void leave(Exit exit) = 0;

    StepsRuntime& game() const { return static_cast<StepsRuntime&>(*runtime); }
    int currentStep() const { return game().progress().getStepIndex(); }
    bool isNewUser() const { return game().progress().getIsNewUser(); }
    SceneHandle scene() const { return layer.get(); }

    /// The scene of a key of "resources" as a part of the page. Null when it is missing.
    Page* addScene(std::string_view key, int z, Page::NotifyCallback handler = nullptr);
    /// For a page whose scene lacks what it is played with.
    void closeFor(const char* lack);

    /// Adds the guide's layer. Without its scene the guide counts as seen, and the answer is false.
    bool openGuide(Page::NotifyCallback handler);
    void showGuideStep() { guide().set("P-guideStep", _guideStep).play("播放时间线"); }
    void endGuide();
    SceneHandle guide() const { return _guideLayer.get(); }
    bool isGuideAt(int step) const { return isNewUser() && _guideStep == step; }

    engine::WeakPtr<Page> _guideLayer;
    int _guideStep = 0;

private:
    void askToLeave();
    void exitBy(Exit exit);

    engine::WeakPtr<Page> _retentionLayer;
};

}  // namespace actlib
