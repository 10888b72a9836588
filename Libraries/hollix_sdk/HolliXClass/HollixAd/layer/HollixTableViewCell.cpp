#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixTableViewCell.h"

#include "hollix_sdk/HolliXClass/HollixAd/layer/Loaders.h"

HollixTableViewCell* HollixTableViewCell::Layer() {
    return static_cast<HollixTableViewCell*>(
        read("HollixTableViewCell.ccbi", "HollixTableViewCell", engine::make<HollixTableViewCellLoader>().get()));
}

void HollixTableViewCell::setContent(Text iconPath) {
    if (HollixIconLayer* icon = HollixIconLayer::Layer(iconPath)) icon->toParentLayer(_nodeIconAd.get());
}

bool HollixTableViewCell::onAssignVORNMemberVariable(engine::Ref* target, Text name, engine::Node* node) {
    return target == this && bind(name, "nodeIconAd", node, _nodeIconAd);
}

void HollixTableViewCell::onEnter() {
    TableViewCell::onEnter();
    enterStage();
}

void HollixTableViewCell::onExit() {
    leaveStage();
    TableViewCell::onExit();
}
