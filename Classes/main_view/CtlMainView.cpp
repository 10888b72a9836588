#include "main_view/CtlMainView.h"

#include <unordered_map>

#include "JigsawGame/JigsawGameController.h"
#include "JigsawGame/JigsawGameDelegateImpl.h"
#include "base/Numbers.h"
#include "config/GameOptions.h"
#include "config/VornABTest.h"
#include "drovik/nodes/CCBlockTouchLayer.h"
#include "engine/nodes/Scene.h"
#include "features/OutGameSettingDelegateImpl.h"
#include "features/RewardCollectionController.h"
#include "features/SystemManager.h"
#include "main_view/CoinBursts.h"
#include "map/Feedback.h"
#include "map/wlSetView.h"
#include "player/Player.h"
#include "player/wlUserData.h"
#include "puzzle/LevelHost.h"
#include "puzzle/MetaGameController.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingSystem.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

using engine::Node;

namespace {

constexpr char EntryJob[] = "CtlMainView_applyDeruvoVis", PoolsJob[] = "CtlMainView_preInitAlbumPools";
constexpr int OverlayZ = 1000, PopupZ = 4;
/// From the level after this one on, the album stands on the map.
constexpr int LastLevelWithoutAlbum = 10;

const VornABTest& group() {
    return *VornABTest::getInstance();
}

WL::wlUserData& player() {
    return *WL::currentPlayer;
}

const char* yesOrNo(bool yes) {
    return yes ? "Yes" : "No";
}

const char* inChinese(bool yes) {
    return yes ? "是" : "否";
}

void addAnchor(std::vector<Node*>& column, Node* anchor) {
    if (anchor) column.push_back(anchor);
}

bool canContinue() {
    return MetaGameController::getInstance()->canLevelContinue(player().getLevel());
}

}  // namespace

CtlMainView* CtlMainView::create(Node* root) {
    auto* view = new CtlMainView;
    view->init(root);
    return view;
}

void CtlMainView::init(Node* root) {
    _mainLayer = vornutils::QUQuiverLayer::createQuiverLayer(group().getMainLayerDrovik());
    root->addChild(_mainLayer.get());
    _mainLayer->registerOnNotify([this](const vornutils::QuiverNotifyData& told) { _onNotifyDevelopment(told); });

    showLevel();
    setVariable("P-显示每日挑战", yesOrNo(group().isEnableDailyChange()));
    setVariable("P-显示金币", yesOrNo(GameOptions::_bCoinEnabled));
    setVariable("P-金币数", std::to_string(player().getCoin()));
    setVariable("P-是否继续", inChinese(canContinue()));
    showCollectionCount();
    setVariable("P-显示展示区", yesOrNo(group().isEnableDeruvo()));
    run("显示主界面");

    _mainLayer->scheduleOnce([this](float) { enterJigsaw(); }, EntryJob);
    const auto preparePools = [](float) {
        if (group().isEnableDeruvo()) JigsawGameController::getInstance()->preInitAlbumPools(10, 1);
    };
    _mainLayer->scheduleOnce(preparePools, PoolsJob, 1);

    _coinBursts = std::make_unique<CoinBursts>(_coinBar, [this] { refreshCoin(); });
    _mask = drovik::CCBlockTouchLayer::create();
    root->addChild(_mask, 0, "mask");
    setMasked(false);
    _overlayNode = Node::create();
    root->addChild(_overlayNode, OverlayZ);
}

CtlMainView::~CtlMainView() {
    _coinBursts = nullptr;
    _mainLayer->registerOnNotify(nullptr);
    _mainLayer->unschedule(EntryJob);
    _mainLayer->removeFromParent();
    RewardCollectionController::getInstance()->reset();
}

// ---- What the scene tells

void CtlMainView::_onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    using Action = void (*)(CtlMainView & map, Node * node);
    static const std::unordered_map<std::string, Action> actions = {
        {"点击关卡按钮",
         [](CtlMainView& map, Node*) {
             feedback::click();
             map.onClickBtnLv();
         }},
        {"点击设置按钮",
         [](CtlMainView& map, Node*) {
             feedback::click();
             map.onClickBtnSetting();
         }},
        {"绑定收藏集按钮",
         [](CtlMainView& map, Node* node) {
             map._favoritesEntry = node;
             map._favoritesEntryParent = node ? node->getParent() : nullptr;
             map.showCollectionCount();
             map._refreshRewardCollectionEntryVisibility();
         }},
        {"绑定每日挑战按钮", [](CtlMainView& map, Node* node) { map._dailyEntry = node; }},
        {"绑定金币栏", [](CtlMainView& map, Node* node) { map._coinBar = node; }},
        {"绑定关卡按钮", [](CtlMainView& map, Node* node) { map._levelButton = node; }},
        {"绑定活动顶栏", [](CtlMainView& map, Node* node) { map._eventBar = node; }},
        {"绑定每日任务栏", [](CtlMainView& map, Node* node) { map._dailyTaskNode = node; }},
        {"绑定星星栏", [](CtlMainView& map, Node* node) { map._starBar = node; }},
        {"绑定活动左栏", [](CtlMainView& map, Node* node) { addAnchor(map._leftAnchors, node); }},
        {"绑定活动右栏", [](CtlMainView& map, Node* node) { addAnchor(map._rightAnchors, node); }},
        {"绑定进度节点", [](CtlMainView& map, Node* node) { map._progressNode = node; }},
        {"绑定弹窗层",
         [](CtlMainView& map, Node* node) {
             map._popupLayer = node;
             RewardCollectionController::getInstance()->setPopupNode(node);
         }},
        {"绑定特效层", [](CtlMainView& map, Node* node) { map._effectLayer = node; }},
        {"入场完成",
         [](CtlMainView& map, Node*) {
             if (map._favoritesEntry) vornutils::changeNodeParent(map._favoritesEntry, map._favoritesEntryParent);
         }},
        {"绑定展示区按钮",
         [](CtlMainView& map, Node* node) {
             map._showcaseButton = node;
             if (node) node->setVisible(false);
         }},
        {"绑定拼图节点",
         [](CtlMainView& map, Node* node) {
             map._jigsawNode = node;
             if (node) node->setVisible(false);
         }},
    };
    const auto action = actions.find(told.name);
    if (action != actions.end()) action->second(*this, told.node);
}

// ---- What others ask for

void CtlMainView::setVisible(bool visible) {
    _mainLayer->setVisible(visible);
}

void CtlMainView::enableAllBtns(bool enabled) {
    run(enabled ? "启用所有按钮点击" : "禁用所有按钮点击");
    if (auto* calendar = SystemManager::getInstance()->dailySignIn.get()) calendar->refreshIconView();
}

bool CtlMainView::isFree() const {
    bool free = _mainLayer->isRunning() && !JigsawGameController::getInstance()->holdsMap();
    const auto look = [&](Node* node) {
        free = free && !(dynamic_cast<drovik::CCBlockTouchLayer*>(node) && node->isVisibleWithParents());
    };
    if (free) vornutils::iterateNode(_mainLayer->getScene(), look);
    return free;
}

void CtlMainView::showLevel() {
    const int level = player().getLevel();
    setVariable("P-关卡id", std::to_string(level));
    setVariable("P-关卡难度", std::to_string(MetaGameController::getInstance()->getLevelDifficulty(level)));
}

void CtlMainView::refreshLvBtn() {
    showLevel();
    if (!LevelHost::get().isDailyChallenge()) _rememberedContinue = canContinue();
    setVariable("P-是否继续", inChinese(_rememberedContinue));
    setVariable("P-显示展示区", yesOrNo(group().isEnableDeruvo()));
    _applyDeruvoEntryVisibility();
    run("刷新关卡按钮");
    showCollectionCount();
    _refreshRewardCollectionEntryVisibility();

    // With a jigsaw, its own animation gives the touch back.
    const std::string job = "SCH_refreshMainView_" + std::to_string(player().getLevel());
    if (_mainLayer->isScheduled(job)) return;
    const auto allowTouch = [this](float) {
        if (!group().isEnableDeruvo()) _touchDisabled = false;
    };
    _mainLayer->scheduleOnce(allowTouch, job, 0.5f);
}

void CtlMainView::refreshCoin() {
    setVariable("P-金币数", std::to_string(base::addClamped(player().getCoin(), -_coinBursts->getCoinsInFlight())));
    run("刷新金币");
}

// ---- Coins

void CtlMainView::collectCoin(engine::Vec2 from) {
    constexpr int Amount = 50;
    player().setCoin(base::addClamped(player().getCoin(), Amount));
    player().saveDataNoDelay();
    flyCoins(from, Amount, nullptr);
}

void CtlMainView::flyCoins(engine::Vec2 from, int amount, std::function<void()> done) {
    _coinBursts->fly(from, amount, std::move(done));
}

void CtlMainView::raiseCoinBar() {
    _coinBursts->raiseBar();
}

void CtlMainView::restoreCoinBar() {
    _coinBursts->restoreBar();
}

// ---- Buttons

void CtlMainView::onClickBtnLv() {
    if (!_touchDisabled) showStartHint(LevelHost::get().startMetaGame());
}

void CtlMainView::showStartHint(int startResult) {
    const auto show = [this](const char* hint) {
        _overlayNode->scheduleOnce(
            [self = engine::WeakPtr<CtlMainView>(this), hint](float) {
                if (self) self->run(hint);
            },
            "SCH_ShowHint", 0.03f);
    };
    if (startResult == LevelHost::PictureMissing) show("提示图片未下载");
    if (startResult == LevelHost::NoMoreLevels) show("显示最大关卡提示");
}

void CtlMainView::onClickBtnSetting() {
    feedback::vibrate();
    if (group().isNenSettingUI() && !_settingSystem) {
        _settingSystem.reset(OutGameSettingSystem::create());
        _settingDelegate = std::make_unique<OutGameSettingDelegateImpl>(_overlayNode);
        _settingSystem->delegate = _settingDelegate.get();
        _settingSystem->entranceParent = _settingSystem->popupParent = _overlayNode;
    }
    if (_settingSystem) return _settingSystem->show();
    wlSetView::getInstance()->setUp({_overlayNode, PopupZ, false});
    wlSetView::getInstance()->showSetView();
}

// ---- Jigsaw and album

void CtlMainView::_applyDeruvoEntryVisibility() {
    for (Node* node : {_showcaseButton, _jigsawNode})
        if (node) node->setVisible(group().isEnableDeruvo());
}

void CtlMainView::enterJigsaw() {
    _mainLayer->unschedule(EntryJob);
    _applyDeruvoEntryVisibility();
    if (!group().isEnableDeruvo()) return;
    auto* jigsaw = JigsawGameDelegateImpl::getInstance();
    if (_showcaseButton) jigsaw->setActiveNode(_showcaseButton);
    if (!_jigsawNode) return;
    jigsaw->setJigsawNode(_jigsawNode);
    jigsaw->setJigsawShowNode(_mainLayer.get());
    jigsaw->setShowNode(_mainLayer.get());
    JigsawGameController::getInstance()->showJigsaw();
}

void CtlMainView::showCollectionCount() {
    if (group().isEnableRewaedCollection())
        RewardCollectionController::getInstance()->setCollectionCountByLevel(player().getLevel());
}

void CtlMainView::_refreshRewardCollectionEntryVisibility() {
    if (!_favoritesEntry) return;
    const bool visible = group().isEnableRewaedCollection() && player().getLevel() > LastLevelWithoutAlbum;
    _favoritesEntry->setVisible(visible);
    if (!visible) return;
    RewardCollectionController::getInstance()->setEntryNode(_favoritesEntry);
    RewardCollectionController::getInstance()->showRewardCollection();
}
