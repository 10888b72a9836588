/*
 * Links the booster buttons' scenes with the values they show, and passes clicks on them to a
 * callback. Scene and values may arrive in either order: both are kept by type, and drawing waits
 * until a type has the two. Using a booster animates its button and empties the effect layer; type
 * 1 then puts a wand there and hands it to the board view.
 */
#include "deruvo/views/hud/PropButtonHandler.h"

#include "deruvo/controllers/PropTable.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/views/SceneScripts.h"
#include "deruvo/views/hud/PropButtons.h"

namespace Vellora {

namespace {

/// Scenes are as large as the screen unless they say otherwise. A wand that is dragged needs a size of its own.
void shrinkAroundMiddle(engine::Node& layer) {
    // Both sides must exceed 500 for the layer to shrink to 200 by 200. Children within 10 of the
    // origin then move to (100, 100), the new middle; those further out keep their place.
    constexpr float large = 500, side = 200, near = 10;
    if (layer.getContentSize().width <= large || layer.getContentSize().height <= large) return;
    layer.setContentSize({side, side});
    layer.forEachChild([&](engine::Node& child) {
        if (child.getPosition().length() <= near) child.setPosition(side / 2, side / 2);
    });
}

}  // namespace

void PropButtonHandler::handleSubQuiverInit(const drovik::UpdateSubQuiverVarsNotifyData& data) {
    const PropRow* row = findProp(&PropRow::scene, data.displayName);
    if (!row || !data.subManager) return;
    _scenes[row->type] = data.subManager;
    showVisuals(row->type);
}

void PropButtonHandler::updatePropVisuals(int type, int count, bool isUnlocked, int unlockLevel, int price) {
    _propStates[type] = {count, isUnlocked, unlockLevel, price};
    showVisuals(type);
}

void PropButtonHandler::showVisuals(int type) {
    const auto scene = _scenes.find(type);
    const auto state = _propStates.find(type);
    if (scene == _scenes.end() || state == _propStates.end()) return;
    const auto& [count, isUnlocked, unlockLevel, price] = state->second;
    showPropButton(scene->second.get(), {isUnlocked, unlockLevel, count, price});
}

bool PropButtonHandler::handleQuiverNotify(const vornutils::QuiverNotifyData& data) {
    for (const auto& row : propTable) {
        // The click's name may come as the notification's name or as its parameter.
        if (data.name != row.clicked && data.param != row.clicked) continue;
        if (_onItemClick) _onItemClick(row.type);
        // A click that is known counts as handled even when no callback is set.
        return true;
    }
    return false;
}

void PropButtonHandler::showPropUsageEffect(int type) {
    const auto scene = _scenes.find(type);
    if (scene != _scenes.end()) runFunction(scene->second.get(), "按钮动画");
    if (!_propUsageNode) return;
    // Done for each type, so what an earlier effect left there goes even if the new one adds
    // nothing.
    _propUsageNode->removeAllChildren();
    if (type == 1) showWand();
}

void PropButtonHandler::showWand() {
    engine::Node* layer = loadSceneLayer("Lirasto_道具模块_使用魔法棒.drovik");
    if (!layer) return;
    _propUsageNode->addChild(layer);
    layer->setIgnoreAnchorPointForPosition(false);
    layer->setAnchorPoint({0.5f, 0.5f});
    layer->setPosition(_propUsageNode->getContentSize().asPoint() / 2);
    shrinkAroundMiddle(*layer);
    layer->setVisible(true);
    if (!_boardInterface) return;
    // The board gets the node before the mode that works with it.
    _boardInterface->setWandNode(layer);
    _boardInterface->setWandMode(true);
}

}  // namespace Vellora
