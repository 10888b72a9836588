#include "ActivityLib/Tips/CtlTipItemInBox.h"

#include "ActivityLib/Rewards/Amounts.h"

namespace actlib {

namespace {

/// The kind of a reward, and its amount as it is shown.
std::pair<const char*, std::string> describe(const BoxItemInTips& item) {
    if (item.name == "life") return {"限时体力", item.count};
    if (item.isCoin()) return {"金币奖励", item.count};
    if (isDuration(item.count)) return {"限时奖励", item.count};
    return {"普通奖励", "x" + item.count};
}

}  // namespace

CtlTipItemInBox* CtlTipItemInBox::create(drovik::QuiverVornManager* manager, const BoxItemInTips* item) {
    auto* widget = new CtlTipItemInBox;
    widget->init(manager, item);
    return widget;
}

void CtlTipItemInBox::init(drovik::QuiverVornManager* manager, const BoxItemInTips* item) {
    _manager = manager;
    _item = item;
}

void CtlTipItemInBox::doOwnInit() {
    const auto [kind, amount] = describe(*_item);
    listen();
    set("P-类型", kind);
    set("P-奖励数量", amount);
    set("P-tPng", _item->png);
    set("P-tPngPlist", _item->plist);
    play("显示");
}

}  // namespace actlib
