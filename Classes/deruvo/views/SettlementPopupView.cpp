/*
 * Runs the popup for a finished level: it opens the scene, fills in the rewards, sends icons
 * flying to the coin and life bars, and reports back through callbacks. The scene speaks through
 * two paths, onSubScene for its nested scenes and onNotify for anchor nodes and events, and both
 * may be used while it is still being opened. Timed jobs are all scheduled under `this`, so one
 * unscheduleAll stops them. It closes either through forceCleanup, at once and without a callback,
 * or through the scene's exit animation, which ends in _handleExitAnimationComplete.
 */
#include "deruvo/views/SettlementPopupView.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scheduler/Scheduler.h"

namespace Vellora {

namespace {

const std::string Atlas = "Lirasto_道具模块/Lirasto_道具模块_图片资源.plist";
const std::string CoinImage = "Lirasto_道具模块_扫帚.png";
const std::string LifeImage = "Lirasto_道具模块_道具底板.png";

constexpr int MostRetries = 5;
constexpr int MostIcons = 12;  ///< Of one kind; more would only be a stream.

constexpr const char* FlyJob = "SettlementPopup_PlayRewardFly";
constexpr const char* RetryJob = "SettlementPopup_FlyRetry";

}  // namespace

// ---- Opening

void SettlementPopupView::show(const Data& data) {
    // What an earlier show left behind goes before the new scene opens, because opening already
    // fills the nodes and nested scenes anew. The data is stored before that as well, since
    // onSubScene reads it.
    forceCleanup();
    _data = data;
    const bool isThere = _popup.open(
        "Lirasto_结算模块_结算页_通关.drovik", _parentNode, 0, [this](const auto& notice) { onNotify(notice); },
        [this](const std::string& name, drovik::QuiverVornManager* scene) { onSubScene(name, scene); });
    if (!isThere) {  // The player must get on all the same.
        // From the scheduler and not directly, so that show has returned before the close callback
        // runs.
        engine::Scheduler::get().scheduleOnce([this](float) { _handleExitAnimationComplete(); }, this, "no_popup", 0);
        return;
    }
    _updateRewardItemVariables();
    // Atlas and picture fall back separately, each when its own name is empty.
    refresh(_popup.getScene(), {{"P-关卡图集", data.levelAtlas.empty() ? Atlas : data.levelAtlas},
                                {"P-关卡图片", data.levelImage.empty() ? LifeImage : data.levelImage}});
    swallowTouches();
    _schedulePlayRewardFly(FlyJob, data.coinReward, data.lifeReward, 0.15f);
}

/// Nothing below the popup hears of touches while it is open.
void SettlementPopupView::swallowTouches() {
    engine::TouchListener* listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [](auto*, auto*) { return true; };
    engine::EventDispatcher::get().addListener(listener, _popup.getLayer());
}

void SettlementPopupView::onNotify(const vornutils::QuiverNotifyData& data) {
    // A later notice for the same part replaces the earlier node.
    if (data.name == "绑定节点" && data.node) _nodes[data.param] = data.node;
    if (data.name == "结算消失动画播放完毕") _handleExitAnimationComplete();
    // Called through a copy, so that the callback may replace or clear the handler while it runs.
    if (data.name == "广告翻倍按钮被点击")
        if (const auto callback = _onDoubleClaim) callback();
}

void SettlementPopupView::onSubScene(const std::string& name, drovik::QuiverVornManager* scene) {
    const auto isCalled = [&](const char* shortName, const char* file) { return name == shortName || name == file; };
    if (isCalled("奖励物", "Lirasto_结算模块_结算页_通关_奖励物")) {
        _rewardItems = scene;
        _updateRewardItemVariables();
    } else if (isCalled("金币栏", "Lirasto_通用模块_金币栏")) {
        _coinBar = scene;
        // Zeros stand here until updateCoinsDisplay brings the real number.
        setVariables(scene, {{"P-金币数", "0"}, {"P-刷新金币数", "0"}});
    } else if (isCalled("体力栏", "Lirasto_通用模块_体力栏")) {
        _lifeBar = scene;
        setVariables(scene, {{"P-当前体力值", "0"},
                             {"P-总体力值", "20"},
                             {"P-刷新体力值", "0"},
                             {"P-恢复倒计时", "0"},
                             {"P-无限倒计时", "0"}});
    }
}

// Null both for a part that was never named and for a node that has gone since.
engine::Node* SettlementPopupView::getNode(const std::string& part) const {
    const auto found = _nodes.find(part);
    return found == _nodes.end() ? nullptr : found->second.get();
}

// ---- Numbers

void SettlementPopupView::_updateRewardItemVariables() {
    // Without lives only the first slot is filled: 50 coins and 0 lives give a count of 1 and the
    // text "50".
    const bool hasLives = _data.lifeReward > 0;
    setVariables(_rewardItems, {{"P-奖励数量", hasLives ? "2" : "1"},
                                {"P-奖励1图集", Atlas},
                                {"P-奖励1图片", CoinImage},
                                {"P-奖励1数量", std::to_string(_data.coinReward)}});
    if (hasLives)
        setVariables(
            _rewardItems,
            {{"P-奖励2图集", Atlas}, {"P-奖励2图片", LifeImage}, {"P-奖励2数量", std::to_string(_data.lifeReward)}});
}

void SettlementPopupView::updateRewardDouble(int coins, int lives) {
    // The opening flight carries copies of the old amounts, so it must not start any more. This
    // method starts no new one; that is left to a call of playRewardFly.
    engine::Scheduler::get().unschedule(this, FlyJob);
    _data.coinReward = coins;
    _data.lifeReward = lives;
    _updateRewardItemVariables();
    refresh(_popup.getScene());
}

void SettlementPopupView::updateCoinsDisplay(int coins) {
    const std::string text = std::to_string(coins);
    refresh(_coinBar, {{"P-金币数", text}, {"P-刷新金币数", text}});
}

void SettlementPopupView::updateLifeDisplay(int lives) {
    const std::string text = std::to_string(lives);
    refresh(_lifeBar, {{"P-当前体力值", text}, {"P-刷新体力值", text}});
}

// ---- Flying rewards

void SettlementPopupView::_schedulePlayRewardFly(const char* key, int coins, int lives, float delay) {
    const auto fly = [this, coins, lives](float) { playRewardFly(coins, lives); };
    engine::Scheduler::get().scheduleOnce(fly, this, key, delay);
}

void SettlementPopupView::playRewardFly(int coins, int lives) {
    // A call from outside takes the place of the opening flight, which would otherwise play a
    // second time.
    engine::Scheduler::get().unschedule(this, FlyJob);
    // Only the coin anchors are waited for. After the first try there are up to five more, 0.1
    // seconds apart; then nothing flies and nothing is reported.
    if (getNode("奖励1定位点") && getNode("金币栏定位点")) {
        engine::Scheduler::get().unschedule(this, RetryJob);
        _retries = 0;
        _playBaseRewardFly(coins, lives);
    } else if (_retries < MostRetries) {
        ++_retries;
        _schedulePlayRewardFly(RetryJob, coins, lives, 0.1f);
    }
}

void SettlementPopupView::_playBaseRewardFly(int coins, int lives) {
    engine::Node* container = getNode("奖励物飞行层");
    if (!container) container = _popup.getLayer();
    if (!container) return;
    const auto report = [this, coins, lives] {
        // The icons may land after the popup has closed, and then nobody is told.
        if (!_popup.isOpen() || (coins == 0 && lives == 0)) return;
        if (const auto callback = _onRewardFlyComplete) callback(coins, lives);
    };
    if (coins < 1 && lives < 1) return report();

    // Counts the kinds still in flight, shared by both flights. With 50 coins and 2 lives it
    // starts at 2, so the second landing reports; with coins alone it starts at 1.
    const auto landed = [left = std::make_shared<int>((coins >= 1) + (lives >= 1)), report] {
        if (--*left == 0) report();
    };
    const auto fly = [&](const char* from, const char* to, const std::string& image, int count, float delay) {
        if (count < 1 || !getNode(from) || !getNode(to)) return;
        // The limit touches only the icons: 50 coins fly as 12, and the report still says 50.
        _rewardFlyHandler->playMultipleRewardFly(getNode(from), getNode(to), Atlas, image, std::min(count, MostIcons),
                                                 container, delay, landed);
    };
    fly("奖励1定位点", "金币栏定位点", CoinImage, coins, 0);
    // Lives set out slightly after the coins, or at once when no coins fly.
    fly("奖励2定位点", "体力栏定位点", LifeImage, lives, coins >= 1 ? 0.1f : 0);
}

// ---- Closing

void SettlementPopupView::removeUI() {
    // The function only starts the animation. The rest follows when the scene says that it has
    // ended.
    if (hasFunction(_popup.getScene(), "退出"))
        runFunction(_popup.getScene(), "退出");
    else
        forceCleanup();
}

// Leaves the callbacks alone, since show comes through here after its caller may have set them.
void SettlementPopupView::forceCleanup() {
    engine::Scheduler::get().unscheduleAll(this);
    _popup.close();
    _rewardItems = _coinBar = _lifeBar = nullptr;
    _nodes.clear();
    _retries = 0;
}

void SettlementPopupView::_handleExitAnimationComplete() {
    // Taken out first, so that a second notice finds nothing to call.
    const auto closed = std::exchange(_onCloseComplete, nullptr);
    _onNextLevel = _onHome = _onDoubleClaim = nullptr;
    engine::Scheduler::get().unscheduleAll(this);
    _rewardItems = _coinBar = _lifeBar = nullptr;
    _nodes.clear();
    _retries = 0;
    // The scene may be in the middle of sending the notice that led here, so it must live until
    // the next frame.
    _popup.closeSoon();
    // Comes last because the callback may show the popup again; any clearing after it would hit
    // the new one.
    if (closed) closed();
}

}  // namespace Vellora
