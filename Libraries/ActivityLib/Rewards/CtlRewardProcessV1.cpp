/*
 * Shows rewards in fixed slots at once, and flies them off when the page is closed by a click. The
 * scene binds a glow, an item and a number for each slot during open, and initWith then fills in
 * pictures and amounts. Payment and the page's end lie in the base class.
 */
#include "ActivityLib/Rewards/CtlRewardProcessV1.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/sprites/Sprite.h"

namespace actlib {

using namespace engine;

namespace {

void fadeOut(std::initializer_list<Node*> nodes, float delay, float seconds) {
    for (Node* node : nodes) {
        if (!node) continue;
        // Makes the nodes below follow this one's opacity, so that they fade with it.
        cascadeBelow(node);
        node->runAction(Sequence::create(Delay::create(delay), FadeOut::create(seconds)));
    }
}

}  // namespace

void CtlRewardProcessV1::initWith(const std::string& scene, std::vector<RewardItem> items, const SetUp& setUp) {
    _items = std::move(items);
    if (!open(scene, setUp)) return;
    _layer->runBehaviacWhitFunName("初始化");
    // Items beyond the eighth aren't shown. iconOf gives null for them, and the claim pays them
    // without a flight.
    for (size_t i = 0; i < std::min(_items.size(), _slots.size()); ++i) {
        if (auto* picture = dynamic_cast<Sprite*>(_slots[i].item)) picture->setSpriteFrame(_items[i].png);
        showText(_slots[i].number, shownAmount(_items[i].count));
    }
}

void CtlRewardProcessV1::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "点击关闭") return acceptItems();
    for (size_t i = 0; i < _slots.size(); ++i) {
        // The scene counts slots from 1: "绑定物品3" sets the item of _slots[2].
        const std::string slot = std::to_string(i + 1);
        if (told.name == "绑定光效" + slot) _slots[i].glow = told.node;
        if (told.name == "绑定物品" + slot) _slots[i].item = told.node;
        if (told.name == "绑定数字" + slot) _slots[i].number = told.node;
    }
}

void CtlRewardProcessV1::coinsLeft(size_t item) {
    fadeOut({_slots[item].glow, _slots[item].item, _slots[item].number}, 0, 0.2f);
}

void CtlRewardProcessV1::acceptItem(NdReward slot, Node* target, float delay, const RewardItem& item, Arrival onArrive,
                                    bool doubled) {
    // The item itself doesn't fade: it flies, and land hides it on arrival. It must not be null
    // here, which holds for calls through send, as iconOf returned it.
    fadeOut({slot.glow, slot.number}, delay, 0.05f);
    slot.item->runAction(
        Sequence::create(Delay::create(delay), land(slot.item, target, item, std::move(onArrive), doubled)));
}

}  // namespace actlib
