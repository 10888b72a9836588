/*
 * Shows merged rewards as icons that pop into a page's slots, and flies them off when claimed. The
 * scene reports its slots through notifications, and their order ties slot i to item i. A timer
 * fills the slots one at a time. On the claim, the base class asks iconOf for each icon and sends
 * it on its way.
 */
#include "ActivityLib/Rewards/CtlRewardProcess.h"

#include "ActivityLib/Rewards/Amounts.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace actlib {

using namespace engine;

void CtlRewardProcess::initWith(const std::string& scene, std::vector<RewardItem> items, const SetUp& setUp) {
    _items = std::move(items);
    // Merging comes before open, which stores the list as unclaimed and must see the final
    // amounts.
    mergeRewards();
    if (!open(scene, setUp)) return;
    _layer->runBehaviacWhitFunName("初始化");
    _layer->runBehaviacWhitFunName("开始");
    // The size can't be 0 here, where size - 1 would wrap, because open fails for an empty list.
    _layer->schedule([this](float) { addNextIcon(); }, "SCH_AddRewardItem", {0.1f, unsigned(_items.size() - 1), 0.2f});
    playSound("Act_reward_showup");
}

// The last item moves into the place of a merged one, so that index is compared again before
// moving on. Coin 5, life 1h, coin 10, gem 1 becomes coin 15, life 1h, gem 1. The order of later
// items may change.
void CtlRewardProcess::mergeRewards() {
    for (size_t kept = 0; kept < _items.size(); ++kept) {
        for (size_t other = kept + 1; other < _items.size();) {
            RewardItem &a = _items[kept], &b = _items[other];
            if (a.name != b.name || isDuration(a.count) != isDuration(b.count)) {
                ++other;
                continue;
            }
            a.count = addAmounts(a.count, b.count);
            std::swap(b, _items.back());
            _items.pop_back();
        }
    }
}

void CtlRewardProcess::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "开始绑定奖励") told.manager->setCoderDataVar("P-奖励数量", std::to_string(_items.size()));
    if (told.name == "绑定奖励") _ndRewards.push_back({told.node});
    if (told.name == "领取奖励") acceptItems();
}

void CtlRewardProcess::addNextIcon() {
    // Without a free slot nothing advances, so a later call can still fill a slot reported late.
    // Items beyond the slots get no icon but are paid all the same.
    if (_nextIcon >= std::min(_items.size(), _ndRewards.size())) return;
    const RewardItem& item = _items[_nextIcon];
    NdReward& reward = _ndRewards[_nextIcon++];
    reward.icon = addPart("common_奖励_结算", reward.slot);
    if (!reward.icon) return;
    reward.icon->setCoderDataVar("P-plist", item.plist);
    reward.icon->setCoderDataVar("P-png", item.png);
    reward.icon->setCoderDataVar("P-label", shownAmount(item.count));
    reward.icon->setCoderDataVar("P-是金币", yesOrNo(item.isCoin()));
    reward.icon->runBehaviacWhitFunName("入场");
}

Node* CtlRewardProcess::iconOf(size_t item) {
    // The check also ends the loop below: with a slot and an item at this index, each call of
    // addNextIcon moves _nextIcon on.
    if (item >= _ndRewards.size()) return nullptr;
    while (_nextIcon <= item) addNextIcon();  // the player was quicker
    return _ndRewards[item].icon;
}

void CtlRewardProcess::acceptItem(NdReward reward, Node* target, float delay, const RewardItem& item, Arrival onArrive,
                                  bool doubled) {
    Page* icon = reward.icon;
    const auto arrive = [onArrive](const RewardItem& arrived) {
        playSound("Act_reward_collect");
        if (onArrive) onArrive(arrived);
    };
    // The arguments are evaluated now, so land fixes the path from the icon's present place, not
    // from where it is after the delays.
    icon->runAction(Sequence::create(Delay::create(delay),
                                     Call::create([icon] { icon->runBehaviacWhitFunName("开始领取"); }),
                                     Delay::create(0.05f), land(icon, target, item, arrive, doubled)));
}

}  // namespace actlib
