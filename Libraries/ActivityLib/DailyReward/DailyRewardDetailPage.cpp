/*
 * Reacts to what the scene reports: binding messages fill in plates, boxes and the bar, and taps
 * lead to a tip, a claim or the close. A claim runs from claimToday to calimReward, which pays and
 * stores first, then starts the flights and schedules the close. The stored counts are those
 * before the claim, from 0, while the configuration counts from 1, hence the many + 1. If the page
 * closes without a scene, closed pays with no show.
 */
#include "ActivityLib/DailyReward/DailyRewardDetailPage.h"

#include "ActivityLib/DailyReward/DailyRewardCtlRuntime.h"
#include "ActivityLib/DailyReward/DailyRewardSystem.h"
#include "ActivityLib/Rewards/Flights.h"
#include "base/Numbers.h"
#include "engine/actions/Changes.h"
#include "engine/widgets/ProgressTimer.h"
#include "vorn_utils/QCore/Draws.h"

namespace actlib {

using namespace engine;

namespace {

constexpr int WeekDays = 7, TrackDays = 30, Boxes = 4;
constexpr float BarSeconds = 0.5f;

int numberOf(const QuiverNotifyData& told) {
    return int(base::leadingInteger(told.param));
}

/// Of "box1" to "box4".
int boxOf(const QuiverNotifyData& told) {
    // Reads the last character only, so "box3" gives 3. An empty parameter gives 0, which is no
    // box.
    return told.param.empty() ? 0 : told.param.back() - '0';
}

float percentOfTrack(int days) {
    // Day 15 of 30 gives 50.
    return float(days) * 100 / TrackDays;
}

}  // namespace

DailyRewardCtlRuntime& DailyRewardDetailPage::event() const {
    return static_cast<DailyRewardCtlRuntime&>(*runtime);
}

void DailyRewardDetailPage::initQuiverVars() {
    layer->setCoderDataVar("P-当前天数", std::to_string(event().claims().getStepIndex()));
    layer->setCoderDataVar("P-可领取", oneOrZero(event().calendar().canClaim()));
}

// ---- What the scene tells

void DailyRewardDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "绑定底板") {
        bindPlate(told);
    } else if (told.name == "绑定奖励") {
        told.param.starts_with("box") ? bindBox(told) : bindDayReward(told);
    } else if (told.name == "绑定boxLabel") {
        showText(told.node, std::to_string(event().days().getUpStepDayCnt(numberOf(told))));
    } else if (told.name == "绑定进度条") {
        _progressBar = told.node;
        if (auto* bar = dynamic_cast<ProgressTimer*>(told.node))
            bar->setPercentage(percentOfTrack(event().claims().getStepIndex()));
    } else if (told.name == "点击宝箱" && told.node) {
        _tip = showTip(event().days().paraseRewardItemAt("upSteps", boxOf(told)), told.node, boxOf(told));
    } else if (told.name == "点击空白") {
        hideTip();
    } else if (told.name == "领取奖励") {
        claimToday(told.node);
    } else if (told.name == "点击关闭按钮") {
        onCloseButton();
    }
    ALBaseDetailPage::onNotifyDevelopment(told);
}

void DailyRewardDetailPage::bindPlate(const QuiverNotifyData& told) {
    const int day = numberOf(told), claimed = event().claims().getLastLoginDay();
    // With 2 days claimed, plates 1 and 2 are collected and plate 3 is the current one. The values
    // are set before 刷新 runs, so that it finds them.
    told.manager->setCoderDataVar("P-已领取", oneOrZero(claimed >= day));
    told.manager->setCoderDataVar("P-当前奖励", oneOrZero(claimed + 1 == day));
    told.manager->setCoderDataVar("P-天数", std::to_string(day));
    told.manager->runBehaviacWhitFunName("刷新");
    // onCloseButton looks plates up by position, so the scene has to bind them in the order of the
    // days.
    _plates.push_back(told.node);
}

/// From 7 on, slots show the contents of the last day.
void DailyRewardDetailPage::bindDayReward(const QuiverNotifyData& told) {
    const int slot = numberOf(told);
    ALRewardItem reward = event().days().paraseRewardItemAt("steps", std::min(slot, WeekDays));
    if (slot >= WeekDays) {
        // A list of its own, because name and count refer into it while reward is overwritten.
        const RewardList contents = reward.contents();
        // Slot 7 shows entry 0, slot 8 entry 1, and so on. With two entries, slot 9 finds none and
        // is hidden.
        if (size_t(slot % WeekDays) >= contents.size()) return told.manager->getRootNode()->setVisible(false);
        const auto& [name, count] = contents[size_t(slot % WeekDays)];
        reward = {name, name == "coin" ? "coin" : "normal", count, {}};
    }
    told.manager->setCoderDataVar("P-已收集", "0");
    CtlRewardItem::showIn(told.manager, runtime, reward);
}

void DailyRewardDetailPage::bindBox(const QuiverNotifyData& told) {
    const DailyConf& days = event().days();
    const int box = boxOf(told);
    if (box == 1) _firstBox = told.node;
    told.manager->setCoderDataVar("P-已收集", oneOrZero(event().claims().getStepIndex() >= days.getUpStepDayCnt(box)));
    told.manager->setCoderDataVar("P-boxPng", days.getPageResName("box" + std::to_string(box)));
    // openBox takes box n from position n - 1, so the boxes must be bound in order.
    _boxes.push_back(
        {CtlRewardItem::showIn(told.manager, runtime, days.paraseRewardItemAt("upSteps", box)), told.manager});
}

void DailyRewardDetailPage::onCloseButton() {
    if (_claimed) return;  // it closes by itself
    layer->runBehaviacWhitFunName("全屏屏蔽");
    hideTip();
    // The count of claimed days is also the position of the next plate: after 2 claims, position 2
    // holds day 3.
    const size_t today = size_t(event().claims().getLastLoginDay());
    claimToday(today < _plates.size() ? _plates[today] : nullptr);
    // Without a claim, because today's is taken or the time is unknown, no close has been
    // scheduled, so it happens here.
    if (!_claimed) layer->runBehaviacWhitFunName("关闭窗口");
}

void DailyRewardDetailPage::closed() {
    // After a claim canClaim is false, so a day already paid on the page is not paid again here.
    if (!hasScene() && event().calendar().canClaim())
        pay(event().claims().getLastLoginDay(), event().claims().getStepIndex());
    ALBaseDetailPage::closed();
}

// ---- The claim

void DailyRewardDetailPage::claimToday(const Node* plate) {
    const Vec2 from = plate ? plate->getPositionIn(nullptr) : layer->getContentSize().asPoint() / 2;
    calimReward(event().claims().getLastLoginDay(), event().claims().getStepIndex(), from);
}

void DailyRewardDetailPage::calimReward(int weekDay, int stepIndex, Vec2 from) {
    if (!event().calendar().canClaim()) return;
    _claimed = true;
    layer->runBehaviacWhitFunName("全屏屏蔽");
    // Pays before the animations, so the reward does not depend on the page living to their end.
    // From here on the stored counts have moved, and only the parameters still hold the old ones.
    const int box = pay(weekDay, stepIndex);

    const ALRewardItem day = event().days().paraseRewardItemAt("steps", weekDay + 1);
    flyRewards(day, layer->convertToNodeSpace(from), (weekDay + 1) % WeekDays == 0);
    if (_progressBar)
        _progressBar->runAction(ProgressTo::create(BarSeconds, std::min(percentOfTrack(stepIndex + 1), 100.f)));
    // Waits until the bar has finished its move. The guard covers a page that goes away in the
    // meantime.
    if (box > 0) after(BarSeconds, layer.get(), guarded(this, [this, box] { openBox(box); }));
    // Not read back from the store, which is already 0 after the thirtieth claim, while the page
    // should show 30.
    layer->setCoderDataVar("P-当前天数", std::to_string(stepIndex + 1));
    layer->runBehaviacWhitFunName("播放日历收集");

    // Leaves time for the flights: a day with three items and a box takes 1.5 + 2.4 = 3.9 seconds,
    // a single item without a box 0.8.
    const float seconds = (box > 0 ? 1.5f : 0) + 0.8f * float(std::max<size_t>(day.content.size(), 1));
    layer->scheduleOnce([page = layer.get()](float) { page->runBehaviacWhitFunName("关闭窗口"); }, "SCH_quitpage",
                        seconds);
}

int DailyRewardDetailPage::pay(int weekDay, int stepIndex) {
    const DailyConf& days = event().days();
    // Looks for a box whose day is exactly this claim. With stepIndex 6, only a box set to day 7
    // matches; without a match, box ends at 5 and the answer is 0.
    int box = 1;
    while (box <= Boxes && days.getUpStepDayCnt(box) != stepIndex + 1) ++box;
    runtime->giveSilently(days.paraseRewardItemAt("steps", weekDay + 1).contents());
    if (box <= Boxes) runtime->giveSilently(days.paraseRewardItemAt("upSteps", box).contents());

    // Both counts wrap by themselves: track claim 29 + 1 and week claim 6 + 1 go back to 0.
    event().claims().updateStepIndex(stepIndex + 1 < TrackDays ? stepIndex + 1 : 0);
    event().claims().updateLastLoginDay(weekDay + 1 < WeekDays ? weekDay + 1 : 0);
    // This is what makes canClaim false for the rest of the day.
    event().calendar().savePopupTime();
    return box <= Boxes ? box : 0;
}

void DailyRewardDetailPage::openBox(int box) {
    if (size_t(box) > _boxes.size() || !_firstBox) return;
    const ALRewardItem reward = event().days().paraseRewardItemAt("upSteps", box);
    const auto [widget, manager] = _boxes[size_t(box - 1)];
    manager->setCoderDataVar("P-已收集", "1");
    widget->doOwnInit(runtime, reward);
    // Places are reckoned from the first box, 110 apart: box 3 lies 220 to its right. The sum is
    // in the space of that box's parent, so it goes through world space to the layer's.
    const Vec2 place = _firstBox->getPosition() + Vec2(110.f * float(box - 1), 50);
    flyRewards(reward, layer->convertToNodeSpace(_firstBox->getParent()->convertToWorldSpace(place)), false);
}

void DailyRewardDetailPage::flyRewards(const ALRewardItem& reward, Vec2 origin, bool sideBySide) {
    const auto fly = [=, this](const RewardList::value_type& item, float aside) {
        showWonItem(*runtime->conf, layer.get(), origin + Vec2(aside, 50), item.first, item.second);
    };
    // A reward without a content list is itself the one item that flies.
    if (reward.content.empty()) return fly({reward.name, reward.count}, 0);
    for (size_t i = 0; i < reward.content.size(); ++i) {
        const auto& item = reward.content[i];
        const auto flySoon = [fly, item](float) { fly(item, float(vornutils::randomInt(-20, 20))); };
        // Side by side, items start together, 170 apart. Otherwise they share one origin, so they
        // start half a second apart with a random shift of up to 20.
        if (sideBySide)
            fly(item, 170.f * float(i));
        else
            layer->scheduleOnce(guarded(this, flySoon), "SCH_generateItem" + std::to_string(i), 0.5f * float(i));
    }
}

// ---- What a box holds

CtlTip* DailyRewardDetailPage::showTip(const ALRewardItem& reward, Node* anchor, int box) {
    // Only one tip is open at a time.
    hideTip();
    return CtlTip::showBubble(runtime->conf->withPictures(reward.contents()), event().days().getTip(), anchor,
                              box < 2 ? TipPos::FarRight : TipPos::FarLeft, 0, layer.get());
}

void DailyRewardDetailPage::hideTip() {
    // Empties _tip before the tip goes, so a second call does nothing. The pointer is weak, so a
    // tip that is already gone is skipped too.
    if (const auto tip = std::exchange(_tip, nullptr)) tip->disappear(false);
}

}  // namespace actlib
