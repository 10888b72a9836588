#pragma once

#include "ActivityLib/MocoFortune/MocoCtlRuntime.h"
#include "ActivityLib/MocoFortune/MocoFlights.h"
#include "ActivityLib/MocoFortune/MocoStepBar.h"
#include "ActivityLib/MocoFortune/SpinDraw.h"
#include "ActivityLib/StepGames/StepsDetailPage.h"

namespace actlib {

/// The slot machine itself. A spin is paid when it starts, what it wins is stored when the reels stop, and all that
/// follows only shows it. Every spin ends in `endSpin`.
///
/// Its scene and buttons stand in `MocoCtlDetailPage.cpp`, spins in `MocoSpins.cpp`, the guide in `MocoGuide.cpp`.
class MocoCtlDetailPage : public StepsDetailPage {
public:
    /// It holds itself until it is closed.
    static MocoCtlDetailPage* create() { return new MocoCtlDetailPage; }

    void initQuiverVars() override;
    void doAfterDisplayed() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void refreshUI() {}

    bool userCanInput() const override { return _state == State::Idle && !isClosing(); }
    void setUserCanInput(bool can) { _state = can ? State::Idle : State::Busy; }
    void showTip(const std::string& name);
    void hideTip() override;

    // ---- Buttons

    void onTouchBegan(engine::Ref* sender, int event);
    void onFreeTouchBegan(engine::Ref* sender, int event);
    void onClickTimesBtn();

    // ---- A spin, in order

    /// "free" spends a free spin, all else tokens. False when there is nothing to pay with, or nothing left to win.
    bool startSpin(const std::string& kind);
    /// Answers how many reels are alike.
    int generateSort();
    /// Once for each spin.
    void afterSpin();
    void flyBone(int count, engine::Node* from, engine::Node* to, int reel);
    /// Lets the bar count on by bones that are stored already; `reset` empties it first.
    void collectBonesAndUpdateProgress(int count, bool reset);
    void claimReward();
    void goToNextStep();

    /// Hands out the rewards of completed steps, if there are any.
    void showClaimPopup(Continuation done, bool settle, bool end);

    void newUserGuide();
    void updateGuideStep();

private:
    enum class State {
        Busy,  ///< Opening, or showing what was won.
        Idle,
        Rolling,
        Stopped,  ///< The reels stand, and nothing is won yet.
    };

    static const Reactions<MocoCtlDetailPage>& reactions();
    MocoCtlRuntime& machine() const { return static_cast<MocoCtlRuntime&>(*runtime); }
    const MocoConf& conf() const { return machine().file(); }
    MocoUserData& data() const { return machine().data(); }
    void leave(Exit exit) override;

    void bindButton(engine::Node* node, void (MocoCtlDetailPage::*handler)(engine::Ref*, int));
    bool feelsFinger(const engine::Ref* button) const;
    /// With its variables as the free spins are now.
    const SceneHandle& rollButton() const;
    const SceneHandle& timesButton() const { return _timesButton.set("P-当前倍数档", _stage); }
    void showTokens() const { _coinBar.set("P-cntDogCoin", game().tokens()).play("刷新"); }
    void toggleCoinBarPopup();
    void stopAutoSpin();

    bool payFreeSpin();
    bool payStake();
    void rollReels();
    void fillReel(size_t reel);
    void reelsStopped();
    void winFreeSpins();
    void winCoins(int symbol);
    void winManyBones(int symbol);
    void winBones();
    void showBones(int count, size_t reel);
    void collectSoon(int bones);
    void completeStep(int bonesLeft);
    void giveStepReward(const std::string& name, const std::string& count, engine::Vec2 place);
    void endSpin();

    void hearGuide(const QuiverNotifyData& told);
    void returnRollButton();
    void payGuidedSpin();

    State _state = State::Busy;
    bool _autoSpin = false;
    bool _freeSwitching = false;  ///< The spin button is turning into the free one, and feels no finger.
    int _stage = 1;
    Spin _spin;
    float _boneFlyDelay = 0.5f;

    MocoStepBar _bar;
    MocoFlights _flights;
    std::array<std::vector<BoundNode>, 3> _reelSprites;
    std::vector<SceneHandle> _rollManagers, _collectCountManagers;
    std::vector<BoundNode> _collectibleNodes;
    SceneHandle _rollButton, _timesButton, _timesBar, _coinBar, _coinBarPopup, _bigRewardFeedback, _freeFeedback;
    BoundNode _spinBtn, _rollButtonRoot, _rollBarNode, _bonePosNode, _coinAnimEnd, _freeFeedbackNode;
    BoundNode _guideRollButtonParent, _guideRollBarParent;
    engine::WeakPtr<Page> _tipsLayer;
    bool _coinBarPopupShown = false;
};

}  // namespace actlib
