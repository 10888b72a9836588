#include "deruvo/views/hud/GameHUDHelpers.h"

#include "deruvo/controllers/PropTable.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/hud/GameHUDView.h"
#include "deruvo/views/hud/PropButtons.h"
#include "deruvo/views/strip/StripRows.h"
#include "drovik/script/QuiverVornManager.h"

namespace Vellora {

namespace {

bool contains(const std::string& text, const char* part) {
    return text.find(part) != std::string::npos;
}

}  // namespace

void GameHUDHelpers::handleNodeBinding(GameHUDView& view, const std::string& part, engine::Node* node) {
    view._nodes[part == "缓存区定位点" ? "缓存区" : part] = node;
}

void GameHUDHelpers::handleSubQuiverBinding(GameHUDView& view, const std::string& name,
                                            drovik::QuiverVornManager* scene) {
    if (const PropRow* row = findProp(&PropRow::scene, name)) {
        view._scenes.props[row->id] = scene;
        const auto config = view.getPropConfig(row->id);
        setVariables(scene, {{"P-有无广告", "0"}});
        showPropButton(scene, {config.isUnlocked, config.unlockLevel, view.getPropCount(row->id), config.price});
    } else if (name == "体力栏") {
        view._scenes.lifeBar = scene;
        refresh(scene, {{"P-体力数", std::to_string(view._data.lives)}});
    } else if (contains(name, "缓存区")) {
        view._scenes.strip = scene;
        setVariables(scene, {{"P-行数", std::to_string(countShownRows(view._data.bufferRows * SlotsPerRow))}});
    } else if (name == "未解锁行" || contains(name, "额外棋盘格_未解锁")) {
        setVariables(scene, {{"P-显示解锁按钮", GlobalConfig::currentLevelId == 1 ? "是" : "否"}});
        runFunction(scene, "刷新解锁按钮显示");
    } else if (name == "扫帚动画" || name == "Lirasto_道具模块_使用扫帚") {
        view._scenes.broomAnimation = scene;
    } else if (name == "金币栏" || name == "Lirasto_通用模块_金币栏") {
        setVariables(scene, {{"P-金币数", "0"}, {"P-刷新金币数", "0"}});
        if (scene->getRootNode()) scene->getRootNode()->setVisible(false);
    } else if (name == "解锁按钮") {
        setVariables(scene, {{"P-金币数量", std::to_string(view._data.slotUnlockPrice)}, {"P-有无广告", "0"}});
    }
}

void GameHUDHelpers::updatePropState(drovik::QuiverVornManager* button, const IGameHUDView::PropConfig& config,
                                     PropState state) {
    switch (state) {
        case PropState::Locked:
            return showPropButton(button, {.isUnlocked = false, .unlockLevel = config.unlockLevel});
        case PropState::Empty:
            return showPropButton(button, {.isUnlocked = true, .count = 0, .price = config.price});
        case PropState::Available:
            return showPropButton(button, {.isUnlocked = true});
        case PropState::Aiming:
            return runFunction(button, "按钮动画");
    }
}

engine::Node* GameHUDHelpers::findNodeByTagRecursive(engine::Node* node, int tag) {
    if (!node || node->getTag() == tag) return node;
    for (const auto& child : node->getChildren())
        if (engine::Node* found = findNodeByTagRecursive(child.get(), tag)) return found;
    return nullptr;
}

}  // namespace Vellora
