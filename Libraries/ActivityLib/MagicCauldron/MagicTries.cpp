#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"
#include "base/Log.h"

namespace actlib {

using namespace engine;

namespace {

constexpr char WrongData[] = "error!magic save data was wrong";
/// Offsets of the list: where it rests, and from where on the current shelf is out of sight.
constexpr float AtRest = -160, ScrolledAway = -300;

}  // namespace

// ---- A step begins

void MagicCtlDetailPage::generateCorrectSort(int bottleCnt) {
    _rows = data().getRows();
    if (_rows.fits(bottleCnt)) {
        std::ranges::sort(_rows.containColor);
        return base::log::debug("events", "_operates已有数据");
    }
    if (!_rows.operates.empty() || !_rows.correctSort.empty()) base::log::warning("events", WrongData);
    _rows = BottleRows::draw(bottleCnt);
}

void MagicCtlDetailPage::constructTableData() {
    _shelves.clear();
    for (const Row& row : _rows.operates) addShelf(row, &row != &_rows.current());
    generateBottle(!isGuideAt(0));
}

void MagicCtlDetailPage::addShelf(const Row& colors, bool isHistoryRow) {
    _shelves.add(MagicBottleStepInfo::create(runtime, colors, isHistoryRow));
    if (!_shelves.last()->hasPlaces()) closeFor("places on its shelves");
}

void MagicCtlDetailPage::resumeAfter(float seconds, const char* logged) {
    _shelves.scrollToCurrent(seconds);
    later("SCH_setContentOffsetInDuration", seconds, [this, logged] {
        holdInput(false);
        setUserCanInput(true);
        _shelves.logOffset(logged);
    });
}

// ---- The bar

Node* MagicCtlDetailPage::barSlot(size_t index) {
    return nodeAt(_entrySlots[_rows.containColor.size()], index);
}

MagicBottleCtl* MagicCtlDetailPage::putOnBar(size_t index) {
    auto* bottle = MagicBottleCtl::create(false, runtime, int(index), _rows.containColor[index]);
    barSlot(index)->addChild(bottle);
    _barBottles.emplace_back(bottle);
    if (bottle->getChildrenCount() == 0) closeFor("bottles");
    return bottle;
}

void MagicCtlDetailPage::generateBottle(bool withAnim) {
    for (const BoundNode& bottle : std::exchange(_barBottles, {}))
        if (bottle) bottle->removeFromParent();
    if (!barSlot(_rows.containColor.size() - 1)) {
        base::log::warning("events", WrongData);
        return closeFor("places on its bar");
    }
    if (withAnim) setUserCanInput(false);
    for (size_t index = 0; index < _rows.containColor.size(); ++index) {
        if (_rows.isPlaced(_rows.containColor[index])) continue;
        const float delay = std::max(0.2f * float(_barBottles.size()), 0.0001f);
        MagicBottleCtl* bottle = putOnBar(index);
        if (!withAnim) continue;
        bottle->setPosition({600, 0});
        bottle->bottleEntryAnimation(placeOf(bottle), placeOf(barSlot(index)), delay);
    }
}

void MagicCtlDetailPage::clickOneBottle(int barIndex, Continuation done) {
    hideTip();
    _shelves.logOffset("[magic] offset %g %g %d");
    const auto pick = [this, barIndex, done] {
        collect(size_t(barIndex));
        run(done);
    };
    if (_shelves.offsetY() >= ScrolledAway) return pick();

    const float seconds = (AtRest - _shelves.offsetY()) * 0.0025f;
    holdInput(true);
    _shelves.scrollToCurrent(seconds);
    later("SCH_resetContentOffset", seconds + 0.5f, [this, pick, seconds] {
        holdInput(false);
        setUserCanInput(true);
        const Vec2 offset = _shelves.view()->getContentOffset();
        base::log::debug("events", "[magic] offsetSCH %g %g time %g", offset.x, offset.y, seconds);
        pick();
    });
}

void MagicCtlDetailPage::collect(size_t barIndex) {
    const Node* slot = barSlot(barIndex);
    _shelves.last()->collectBottle(_rows.containColor[barIndex], placeOf(slot), slot->getScale());
    guide().set("P-bottleIndex", barIndex).play("隐藏文字");
}

void MagicCtlDetailPage::rebackBottle(int color, Vec2 fromWorldPos, float fromScale) {
    const auto found = std::ranges::find(_rows.containColor, color);
    if (found == _rows.containColor.end()) return;
    const auto index = size_t(found - _rows.containColor.begin());
    _shelves.allowTouch(false);
    const auto landed = guarded(this, [this] { _shelves.allowTouch(userCanInput()); });
    const Node* slot = barSlot(index);
    putOnBar(index)->bottleAnimation(fromWorldPos, placeOf(slot), "放置动画", landed, true, 0,
                                     fromScale / slot->getScale());
}

void MagicCtlDetailPage::spend(int potions) {
    data().someResourcesGot(-potions);
    saveUserData();
    refreshUI();
}

// ---- A full row

void MagicCtlDetailPage::beginJudgement() {
    holdInput(true);
    if (isGuideAt(0)) _rows.rigOrder();
    BottleRows unbegun = _rows;
    unbegun.current() = _rows.defaults();
    data().saveRows(unbegun);
    data().setIsSettling(_rows.cost());
}

void MagicCtlDetailPage::afterSettleBottle(bool correct) {
    correct ? finishStep() : openNextTry();
}

void MagicCtlDetailPage::openNextTry() {
    _rows.openNextRow();
    saveUserData();
    data().setIsSettling(0);

    updateGuideStep();
    addShelf(_rows.current(), false);
    _shelves.logOffset("[magic] offsetaftersettle before %g %g %d");
    resumeAfter(0.5f, "[magic] offsetaftersettle end%g %g %d");
    generateBottle(true);
}

void MagicCtlDetailPage::finishStep() {
    constexpr float Claimed = 1.83f, PotLeaves = Claimed + 1.86f, PotEnters = PotLeaves + 2, NextStep = PotEnters + 1;
    const int step = currentStep();
    _pot.brew();
    later(Claimed, [this] { claimReward(); });
    later(PotLeaves, [this, step] { _pot.leave(step); });
    later(PotEnters, [this] {
        _shelves.view()->setContentOffsetInDuration({0, 1000}, 0.7f);
        if (!game().areAllStepsDone()) _pot.enter(currentStep());
    });
    later(NextStep, [this] { goToNextStep(); });
}

void MagicCtlDetailPage::claimReward() {
    const int step = currentStep();
    data().updateStepIndex(step + 1);
    data().saveRows({});
    data().setIsSettling(0);
    runtime->giveSilently(game().steps().paraseRewardItemAt(step).contents());
    if (game().areAllStepsDone()) runtime->giveSilently(game().steps().paraseRewardItemAt(0).contents());
    _pot.showReward(step);
}

void MagicCtlDetailPage::goToNextStep() {
    if (game().areAllStepsDone()) {
        _rows = {};
        _shelves.clear();
        scene().play("浮层结算界面");
        _pot.openChest(currentStep());
        holdInput(false);
        return setUserCanInput(true);
    }
    _pot.beginStep(currentStep());
    generateCorrectSort(kitchen().bottleCnt());
    saveUserData();
    constructTableData();
    _shelves.logOffset("[magic] offsetnext %g %g");
    resumeAfter(0.7f, "[magic] offsetnext %g %g");
}

}  // namespace actlib
