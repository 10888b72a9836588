#include "deruvo/views/hud/GameHUDView.h"

#include "base/Numbers.h"
#include "deruvo/controllers/PropTable.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/hud/GameHUDHelpers.h"
#include "deruvo/views/hud/PropButtons.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/stage/Director.h"

namespace Vellora {

namespace {

const std::string AnchorPrefix = "元素定位点_";

const std::string& chooseMainScene() {
    static const std::string usual = "Lirasto_界面_主游戏.drovik";
    return GlobalConfig::slotUnlockMode == "ColorMatch" ? GlobalConfig::colorMatchMainLayerFile : usual;
}

/// "元素定位点_1" is the anchor of slot 0.
void noteAnchor(const std::string& name, engine::Node& node, SlotAnchors& anchors) {
    if (!name.starts_with(AnchorPrefix)) return;
    const int number = int(base::leadingInteger(std::string_view(name).substr(AnchorPrefix.size())));
    if (number >= 1 && number <= 84) anchors.emplace(number - 1, &node);
}

/// Rows that are closed are hidden, and so are their anchors.
void findAnchors(const engine::Node& root, SlotAnchors& anchors) {
    for (const auto& child : root.getChildren()) {
        if (!child->isVisible()) continue;
        noteAnchor(child->getName(), *child, anchors);
        findAnchors(*child, anchors);
    }
}

}  // namespace

void GameHUDView::setHooks(ScenePopup::OnSubScene onSubScene, ScenePopup::OnNotify onNotify) {
    _subSceneHook = std::move(onSubScene);
    _notifyHook = std::move(onNotify);
}

// ---- Showing

void GameHUDView::show(const Data& data) {
    if (_layer.isOpen() && _file == chooseMainScene())
        _showUpdateExisting(data);
    else
        _showCreateNew(data);
}

void GameHUDView::_showCreateNew(const Data& data) {
    removeUI();
    _data = data;
    _file = chooseMainScene();
    // Step by step, since this is no popup: with a script less it is still better than none.
    const bool isThere = _parent && _layer.load(
                                        _file, [this](const auto& notice) { _handleLayerNotify(notice); },
                                        [this](const std::string& name, drovik::QuiverVornManager* scene) {
                                            _handleSubNotify(name, scene);
                                        });
    if (!isThere) return;
    _parent->addChild(_layer.getLayer());
    _layer.run("初始化");
    refresh(_layer.getScene());
}

void GameHUDView::_showUpdateExisting(const Data& data) {
    _data = data;
    refresh(_layer.getScene());
    updateLives(data.lives);
    for (const auto& row : propTable) {
        const std::string id(row.id);
        const int count = getPropCount(id);
        updateProp(id, count);
        updatePropState(id, !getPropConfig(id).isUnlocked ? PropState::Locked
                            : count < 1                   ? PropState::Empty
                                                          : PropState::Available);
    }
}

void GameHUDView::removeUI() {
    _layer.close();
    _coinBar.close();
    _scenes = {};
    _nodes.clear();
    _slotAnchors.clear();
    _slotAnchorsBefore.clear();
    _file.clear();
}

void GameHUDView::hideAllUI() {
    runFunction(_layer.getScene(), "隐藏所有UI");
}

IGameHUDView::PropConfig GameHUDView::getPropConfig(std::string_view propId) const {
    return propId == "1001" ? _data.wandConfig : propId == "1002" ? _data.broomConfig : _data.magnetConfig;
}

int GameHUDView::getPropCount(std::string_view propId) const {
    return propId == "1001" ? _data.wandCount : propId == "1002" ? _data.broomCount : _data.magnetCount;
}

// ---- Numbers

void GameHUDView::updateProp(const std::string& propId, int count) {
    const auto scene = _scenes.props.find(propId);
    if (scene != _scenes.props.end()) showPropButton(scene->second, {.count = count});
}

void GameHUDView::updatePropState(const std::string& propId, PropState state) {
    const auto scene = _scenes.props.find(propId);
    if (scene != _scenes.props.end()) GameHUDHelpers::updatePropState(scene->second, getPropConfig(propId), state);
}

void GameHUDView::updateLives(int lives) {
    _data.lives = lives;
    refresh(_scenes.lifeBar, {{"P-体力数", std::to_string(lives)}, {"P-时间", "30:00"}});
}

void GameHUDView::updateCoins(int newCoins, int oldCoins) {
    if (!_scenes.coinBar) return;
    if (newCoins == oldCoins || oldCoins < 1) {
        _pendingCoins = -1;
        return refresh(_scenes.coinBar, {{"P-金币数", std::to_string(newCoins)}});
    }
    _pendingCoins = newCoins;
    setVariables(_scenes.coinBar, {{"P-金币数", std::to_string(oldCoins)}, {"P-刷新金币数", std::to_string(newCoins)}});
    runFunction(_scenes.coinBar, "反馈动画");
}

void GameHUDView::_initCoinBar(const Data& data) {
    const auto onNotify = [this](const auto& notice) { _handleLayerNotify(notice); };
    if (!_parent || !_coinBar.load("Lirasto_通用模块_金币栏.drovik", onNotify)) return;
    _scenes.coinBar = _coinBar.getScene();
    _parent->addChild(_coinBar.getLayer(), 1000);
    _coinBar.getLayer()->setPosition(220, engine::Director::get().getVisibleSize().height - 100);
    updateCoins(data.coins, 0);
    _coinBar.run("初始化");
}

// ---- What the scene reports

void GameHUDView::_handleSubNotify(const std::string& name, drovik::QuiverVornManager* scene) {
    GameHUDHelpers::handleSubQuiverBinding(*this, name, scene);
    if (_subSceneHook) _subSceneHook(name, scene);
}

void GameHUDView::_handleLayerNotify(const vornutils::QuiverNotifyData& data) {
    if (data.name.empty()) return;
    if (data.name == "是否开启暂存区解锁功能") {
        const bool grows = GlobalConfig::isSlotExpansionEnabledForCurrentLevel();
        return setVariables(data.manager, {{"P-开启暂存区解锁功能", grows ? "是" : "否"}});
    }
    if (data.name == "绑定节点" && data.node) GameHUDHelpers::handleNodeBinding(*this, data.param, data.node);
    if (_notifyHook) _notifyHook(data);

    const auto call = [](const Callback& callback) {
        if (const Callback copy = callback) copy();
    };
    if (data.name == "暂停按钮被点击") call(_onPause);
    if (data.name == "金币栏按钮被点击") call(_onShop);
    if (data.name == "未解锁金币按钮被点击") call(_onSlotUnlock);
    if (const PropRow* row = findProp(&PropRow::clicked, data.name))
        if (const auto onProp = _onProp) onProp(std::string(row->id));
    if (data.name == "反馈动画播放完毕" && _pendingCoins >= 0)
        refresh(_scenes.coinBar, {{"P-金币数", std::to_string(std::exchange(_pendingCoins, -1))}});
}

// ---- Places in the scene

engine::Node* GameHUDView::getNode(const std::string& part) const {
    const auto found = _nodes.find(part);
    return found == _nodes.end() ? nullptr : found->second.get();
}

engine::Node* GameHUDView::needNode(const std::string& part, const std::string& question) {
    if (!getNode(part)) runFunction(_layer.getScene(), question);
    return getNode(part);
}

engine::Node* GameHUDView::getBoardParentNode() {
    engine::Node* area = needNode("游戏区域", "获取棋盘父节点");
    return area ? area : _parent;
}

engine::Node* GameHUDView::getPropUseLayer() {
    return needNode("使用道具定位层", "获取使用道具定位层");
}

engine::Node* GameHUDView::getElementFlyLayer() {
    return needNode("元素飞行定位层", "获取元素飞行定位层");
}

engine::Node* GameHUDView::getPropNode(const std::string& name) {
    const PropRow* row = findProp(&PropRow::id, name);
    if (!row) row = findProp(&PropRow::scene, name);
    return row ? getNode(std::string(row->scene) + "定位点") : nullptr;
}

engine::Node* GameHUDView::getBufferZoneNode() {
    if (engine::Node* zone = getNode("缓存区")) return zone;
    engine::Node* root = _scenes.strip ? _scenes.strip->getRootNode() : nullptr;
    return root && root->getParent() ? root->getParent() : root;
}

SlotAnchors GameHUDView::getSlotAnchors() {
    if (_slotAnchors.empty()) {
        for (const auto& [part, node] : _nodes)
            if (node && node->isVisibleWithParents()) noteAnchor(part, *node.get(), _slotAnchors);
        if (const engine::Node* strip = _scenes.strip ? _scenes.strip->getRootNode() : getBufferZoneNode())
            findAnchors(*strip, _slotAnchors);
    }
    if (_slotAnchors.empty()) _slotAnchors = _slotAnchorsBefore;
    return _slotAnchors;
}

void GameHUDView::clearSlotAnchorCache() {
    if (!_slotAnchors.empty()) _slotAnchorsBefore = std::exchange(_slotAnchors, {});
}

}  // namespace Vellora
