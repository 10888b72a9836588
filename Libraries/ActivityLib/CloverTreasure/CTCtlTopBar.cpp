#include "ActivityLib/CloverTreasure/CTCtlTopBar.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/Base/pages/TokenFlight.h"
#include "ActivityLib/CloverTreasure/CTCtlRuntime.h"
#include "ActivityLib/Rewards/Flights.h"
#include "ActivityLib/Rewards/Subsidence.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/stage/Director.h"
#include "engine/stage/Vibrator.h"

namespace actlib {

using namespace engine;

CTCtlTopBar* CTCtlTopBar::create(ALBaseRuntime* runtime) {
    auto* bar = new CTCtlTopBar;
    bar->init(runtime);
    return bar;
}

void CTCtlTopBar::init(ALBaseRuntime* owner) {
    if (runtime != owner) ALBaseEntry::init(owner);
}

CTCtlRuntime& CTCtlTopBar::clover() const {
    return static_cast<CTCtlRuntime&>(*runtime);
}

// ---- What it shows

void CTCtlTopBar::setStepAndProgress(int step, int progress) {
    const bool atEnd = step >= clover().trail().getTotalSteps() && clover().progress().isWon();
    std::tie(_shownStep, _shownProgress) = atEnd ? storedState() : std::pair(step, progress);
}

void CTCtlTopBar::setProgressData(float topbarStart, float topbarLength, float uiStart, float uiLength) {
    _layout = {topbarStart, topbarLength, uiStart, uiLength};
}

std::pair<int, int> CTCtlTopBar::storedState() const {
    const CTUserData& data = clover().progress();
    const int total = clover().trail().getTotalSteps();
    if (data.isWon() || data.getStepIndex() > total) return {total + 1, 0};
    return {data.getStepIndex(), data.getProgressInStep()};
}

bool CTCtlTopBar::isBehind() const {
    return std::pair(_shownStep, _shownProgress) < storedState();
}

void CTCtlTopBar::setQuiverVars() {
    if (layer) layer->setCoderDataVar("P-是否结束", yesOrNo(runtime->isRoundTimeout()));
}

void CTCtlTopBar::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name != "绑定进度条") return;
    _bar = RefPtr<CTCtlProgressBar>::adopt(
        CTCtlProgressBar::create(told.manager, &clover().trail(), &clover().progress()));
    _bar->setProgressData(_layout[0], _layout[1], _layout[2], _layout[3]);
}

void CTCtlTopBar::doWhileDisplayed() {
    if (_bar) _bar->doOwnInit(true, _shownStep, _shownProgress);
}

void CTCtlTopBar::showStoredState() {
    stopMoving();
    std::tie(_shownStep, _shownProgress) = storedState();
    if (_bar) _bar->jumpTo(_shownStep, _shownProgress);
    runOnce(collectCallback);
}

void CTCtlTopBar::skipCollecting() {
    collectCallback = nullptr;
    ALBaseEntry::skipCollecting();
    showStoredState();
}

void CTCtlTopBar::stopMoving() {
    if (_holder) _holder->removeFromParent();
    if (_bar) _bar->stop();
}

// ---- The token

void CTCtlTopBar::showCollectAnim(int count, bool doubled, Continuation done) {
    Node* parent = layer ? layer->getParent() : nullptr;
    Node* holder = Node::create();
    Page* token = parent && _bar ? addPart(runtime->conf->getTokenAnimResName(), holder) : nullptr;
    if (!token || !token->hasBehaviacWithFuncName("出现")) return updateProgress(count, std::move(done));

    collectCallback = std::move(done);
    _holder = holder;
    parent->addChild(holder, layer->getLocalZOrder() + 1, TokenFlight::EffectTag);
    holder->setPosition(parent->convertToNodeSpace(Director::get().getVisibleSize().asPoint() / 2));
    cascadeBelow(holder);
    token->registerOnNotify(guarded(this, [this, token](const QuiverNotifyData& told) {
        if (told.name == "开始飞行") flyToken(token);
    }));
    token->setCoderDataVar("P-pngName", runtime->conf->getPageResName("collectResPng"));
    token->setCoderDataVar("P-pngPlist", runtime->conf->getPageResName("collectResPlist"));
    token->setCoderDataVar("P-原始数字", std::to_string(count));
    token->setCoderDataVar("P-新的数字", std::to_string(count * (doubled ? 2 : 1)));
    token->setCoderDataVar("P-是否double", yesOrNo(doubled));
    token->runBehaviacWhitFunName("出现");
    playSound("Act_top_btfly_showup");
}

void CTCtlTopBar::flyToken(Page* token) {
    Node* holder = token->getParent();
    const Vec2 from = holder->getPosition(), to = holder->getParent()->convertToNodeSpace(_bar->getPos4TaskNode());
    const Subsidence flight{{-0.35f, 0.1f, 0.8f}, flightSeconds(from, to, 0.07f), Curve::RateIn, 1, 0.48f};
    const Continuation arrive = guarded(this, [this, token] {
        playSound("Act_top_btfly_collect");
        Vibrator::get().vibrate(5, 200);
        token->runBehaviacWhitFunName("消失");
        updateProgressInternal(_shownStep, _shownProgress);
    });
    // It shrinks as it speeds up.
    holder->runAction(Sequence::create(Ease::create(flight.between(from, to), Curve::RateIn, 1.8f),
                                       Call::create(arrive), Delay::create(3), RemoveSelf::create()));
}

// ---- The fill

void CTCtlTopBar::updateProgress(int, Continuation done) {
    // A fill that still runs goes on to what is stored now, and both callers hear of its end.
    const bool running = collectCallback != nullptr;
    collectCallback = [earlier = std::move(collectCallback), done] {
        run(earlier);
        run(done);
    };
    if (!running) updateProgressInternal(_shownStep, _shownProgress);
}

void CTCtlTopBar::updateProgressInternal(int step, int progress) {
    _shownStep = step;
    _shownProgress = progress;
    if (!isBehind()) return updateFinished();

    const auto [storedStep, storedProgress] = storedState();
    const bool completes = step < storedStep;
    const int count = completes ? clover().trail().getCount(step) : storedProgress;
    if (completes) runtime->report(CTCtlRuntime::StepCompleted + step);
    const Continuation next =
        guarded(this, [=, this] { updateProgressInternal(step + completes, completes ? 0 : count); });
    if (_bar)
        _bar->updateProgress(step, count, true, next);
    else
        next();
}

void CTCtlTopBar::updateFinished() {
    if (clover().trail().isInEmbededMode()) return runOnce(collectCallback);
    clover().handOutRewards(std::exchange(collectCallback, nullptr));
}

}  // namespace actlib
