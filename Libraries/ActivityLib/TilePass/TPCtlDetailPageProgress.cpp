// How the page of the pass plays the new keys, and its safe.

#include "ActivityLib/Base/values/Counting.h"
#include "ActivityLib/TilePass/TPCtlDetailPage.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace actlib {

using namespace engine;

namespace {

constexpr char CountJob[] = "SCH_UpdateTxt";

void setBar(ProgressTimer* bar, int part, int whole) {
    if (!bar) return;
    bar->stopAllActions();
    bar->setPercentage(percentOf(part, whole));
}

void fillBar(ProgressTimer* bar, int part, int whole, float seconds, bool speedsUp) {
    if (!bar) return;
    ProgressTo* fill = ProgressTo::create(seconds, percentOf(part, whole));
    bar->runAction(speedsUp ? Ease::create(fill, Curve::RateIn, 2.5f) : Ease::create(fill, Curve::RateOut, 1.8f));
}

}  // namespace

void TPCtlDetailPage::later(const char* job, float seconds, Continuation work) {
    const auto unlessOver = [this, work](float) {
        if (!_over) work();
    };
    layer->scheduleOnce(guarded(this, unlessOver), job, seconds);
}

// ---- The bar on top

void TPCtlDetailPage::showTopBar(int step, int progress) {
    const bool inSafe = pass().isSafeRound(step);
    if (_coinMark) _coinMark->setVisible(inSafe);
    if (_levelMark) _levelMark->setVisible(!inSafe);
    if (_levelLabel && !inSafe) _levelLabel->setString(std::to_string(step - 1));
    if (_topNumberLabel) _topNumberLabel->unschedule(CountJob);
    showFraction(_topNumberLabel.get(), progress, pass().costOf(step));
    setBar(_topProgress.get(), progress, std::max(pass().costOf(step), 1));
}

void TPCtlDetailPage::updateTopProgBar() {
    if (newKeys() < 1 && _storedStep != 0) return;
    settled = false;
    if (newKeys() < 1) return updateAllItems();
    updateTopProgBarOnce(_storedStep == 0 ? 2 : _storedStep, newKeys());
}

void TPCtlDetailPage::updateTopProgBarOnce(int step, int keys) {
    constexpr float Seconds = 0.25f;
    const int cost = pass().costOf(step), from = step == _storedStep ? _storedProgress : 0;
    const bool completed = from + keys >= cost;
    const int to = std::min(from + keys, cost), carry = from + keys - to;
    fillBar(_topProgress.get(), to, cost, Seconds, completed);
    countUp(_topNumberLabel.get(), CountJob, from, to, Seconds,
            [label = _topNumberLabel.get(), cost](int now) { showFraction(label, now, cost); });
    later("SCH_BarUpdated", Seconds, [=, this] {
        if (completed) flashLevel();
        later("SCH_BarUpdated", 0.3f, [=, this] { progBarUpdated(step, completed, carry); });
    });
}

void TPCtlDetailPage::flashLevel() {
    layer->runBehaviacWhitFunName("播放进度更新");
    Node* scene = Director::get().getRunningScene();
    Page* light = _levelLabel ? addPart("tp_进度条_光", scene) : nullptr;
    if (!light) return;
    light->setLocalZOrder(10'000'000);
    light->setPosition(_levelLabel->getPositionIn(scene));
    light->runBehaviacWhitFunName("播放");
    after(1.5f, light, [light] { light->removeFromParent(); });
}

void TPCtlDetailPage::progBarUpdated(int step, bool completed, int carry) {
    const bool intoSafe = pass().isSafeRound(step + 1);
    if (!completed || (intoSafe && saved().getCntCoins() >= pass().getParams4SteelSafe().capacity))
        return updateAllItems();
    showTopBar(step + 1, 0);
    if (carry < 1 && !intoSafe) return updateAllItems();
    updateTopProgBarOnce(step + 1, carry);
}

// ---- The rows

void TPCtlDetailPage::updateAllItems() {
    later("SCH_UPDATE_PASSITEMS", 0.05f, [this] {
        if (pass().isSafeRound(_storedStep) || (newKeys() < 1 && _storedStep != 0)) return allProgUpdated(_storedStep);
        fillRow(std::max(_storedStep, 1), std::max(newKeys(), 0), _storedProgress);
    });
}

void TPCtlDetailPage::fillRow(int step, int keys, int already) {
    const auto next = [this](int row, bool completed, int carry) {
        if (!_over) someItemUpdated(row, completed, carry);
    };
    _passItems[size_t(step - 1)]->updateProgress(keys, already, guarded(this, next));
}

void TPCtlDetailPage::someItemUpdated(int step, bool completed, int carry) {
    if (!completed) return allProgUpdated(step);
    CtlPassItem* row = _passItems[size_t(step - 1)];
    if (!std::exchange(_itemCompleted, true)) {
        if (step != 1) row->playOutAnim();
        const int top = rowAbove(_target.step);
        if (top > 0 && top >= step) _rows.scrollTo(top, float(top - step) * 0.22f);
    }
    _pendingClaims.push_back(row);
    if (step >= pass().getTotalSteps() || carry < 1) return allProgUpdated(step);
    fillRow(step + 1, carry, 0);
}

void TPCtlDetailPage::allProgUpdated(int step) {
    settle();
    showTopBar(_target.step, _target.progress);
    for (CtlPassItem* row : _passItems) row->showState();
    for (CtlPassItem* row : std::exchange(_pendingClaims, {})) row->displayClaim();
    if (_itemCompleted && step > 0) _passItems[size_t(std::min(step, pass().getTotalSteps()) - 1)]->playEnterAnim();
    allowTouches(true);
}

void TPCtlDetailPage::settle() {
    settled = true;
    updateSteelSafe();
    setResUpdated();
}

void TPCtlDetailPage::setResUpdated() {
    saved().updateCoins(_targetCoins);
    saved().updateProgress(_target.step, _target.progress);
    saved().resourcesUpdated();
}

// ---- The safe

void TPCtlDetailPage::showSafe() {
    _safeLayer->setCoderDataVar("P-激活pass", "Yes");
    _safeLayer->setCoderDataVar("P-播放激活动画", "No");
    _safeLayer->registerOnNotify(guarded(this, [this](const QuiverNotifyData& told) { hearSafe(told); }));
    _safeLayer->runBehaviacWhitFunName("初始化");
    _targetCoins = saved().getCntCoins();
    showCoins(std::min(_targetCoins, pass().getParams4SteelSafe().capacity));
}

void TPCtlDetailPage::hearSafe(const QuiverNotifyData& told) {
    if (told.name == "绑定进度条") _safeProgress = dynamic_cast<ProgressTimer*>(told.node);
    if (told.name == "绑定进度") _safeCoinsLabel = dynamic_cast<Label*>(told.node);
    if (told.name == "领取金币" && !isClosing()) claimCoinsInSteelSafe();
}

void TPCtlDetailPage::showCoins(int coins) {
    const int capacity = pass().getParams4SteelSafe().capacity;
    _shownCoins = coins;
    if (_safeCoinsLabel) _safeCoinsLabel->unschedule(CountJob);
    showFraction(_safeCoinsLabel.get(), coins, capacity);
    setBar(_safeProgress.get(), coins, capacity);
}

void TPCtlDetailPage::updateSteelSafe() {
    const int capacity = pass().getParams4SteelSafe().capacity;
    _targetCoins = saved().getCntCoins() + pass().coinsBetween(saved().getCurrentStep(), _target.step);
    const int shown = std::min(_targetCoins, capacity);
    if (shown <= _shownCoins) return;
    fillBar(_safeProgress.get(), shown, capacity, 1, false);
    countUp(_safeCoinsLabel.get(), CountJob, _shownCoins, shown, 1, guarded(this, [this, capacity](int now) {
                _shownCoins = now;
                showFraction(_safeCoinsLabel.get(), now, capacity);
            }));
}

void TPCtlDetailPage::claimCoinsInSteelSafe() {
    const int coins = saved().getCntCoins(), paid = std::min(coins, pass().getParams4SteelSafe().capacity);
    if (paid < 1) return;
    runtime->giveSilently({{"coin", std::to_string(paid)}});
    saved().updateCoins(coins - paid);
    showCoins(0);
    updateSteelSafe();
    if (_safeLayer && _safeLayer->hasBehaviacWithFuncName("打开")) _safeLayer->runBehaviacWhitFunName("打开");
}

}  // namespace actlib
