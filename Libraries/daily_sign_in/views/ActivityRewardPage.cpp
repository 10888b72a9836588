/*
 * Runs the reward popup: it shows the reward and a pointer sweeping over seven zones, and passes
 * the player's choice to the owner's callbacks. handlePopupRewardPageEvent() keeps the event's
 * data and opens the scene, whose notifications then hand over the nodes and inner scenes that the
 * rest works on. While the pointer moves, a job on the scene's layer works out its zone and shows
 * that zone's factor. A claim stops the pointer and clears _isOffering, so that further clicks do
 * nothing. The plain claim is passed on with factor 1, the other with the factor of the last zone.
 */
#include "daily_sign_in/views/ActivityRewardPage.h"

namespace dsi_activity {

using vornutils::runFunction, vornutils::setVariables;

namespace {

constexpr char SceneFile[] = "每日挑战活动_成功界面.drovik";
constexpr char PointerJob[] = "refreshMultFactor", ClosingJob[] = "closeRewardPage";
constexpr float PointerInterval = 1 / 60.f, ClosingDelay = 0.02f;
constexpr const char* Boundaries[] = {"滑动条位置0_1", "滑动条位置1_2", "滑动条位置2_3",
                                      "滑动条位置3_4", "滑动条位置4_5", "滑动条位置5_6"};

// World coordinates make the pointer and the boundaries comparable whatever their parents are. A
// node that is gone counts as 0.
float worldX(const engine::WeakPtr<engine::Node>& node) {
    return node ? node->convertToWorldSpace(engine::Vec2()).x : 0;
}

}  // namespace

void ActivityRewardPage::handlePopupRewardPageEvent(const PopupRewardPageEvent& event) {
    if (_scene.isOpen()) return;
    _items = event.dailyRewards;
    _rates = event.dailyRewardRates;
    // No zone is -1, so the first followPointer() shows its factor whichever zone it finds.
    _previousZone = -1;
    _createPage();
}

void ActivityRewardPage::_createPage() {
    const auto hear = [this](const auto& told) { _onNotifyDevelopment(told); };
    const auto fill = [this](const auto& name, Scripts* scene) { _onNotifyUpdateSubQuiverVariables(name, scene); };
    if (!_scene.open(SceneFile, _parentNode.get(), 0, hear, fill)) return call(_close);
    _scene.run("结算页面初始化");
    // The scene hands over its buttons through _onNotifyUpdateSubQuiverVariables(), so they can be
    // checked only after it has run.
    if (!_buttons) {  // they are its only way out
        _scene.close();
        return call(_close);
    }
    _scheduleRefreshMultFactor();
}

// ---- The scene

void ActivityRewardPage::_onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    if (told.name == "绑定节点")
        bind(told.param, told.node);
    else if (told.name == "完成按钮点击" && _isOffering)
        claim();
    else if (told.name == "广告完成按钮点击" && _isOffering)
        claimByAd();
}

void ActivityRewardPage::bind(const std::string& name, engine::Node* node) {
    if (name == "指针位置") _pointer = node;
    for (size_t i = 0; i < _boundaries.size(); ++i)
        if (name == Boundaries[i]) _boundaries[i] = node;
}

void ActivityRewardPage::_onNotifyUpdateSubQuiverVariables(const std::string& name, Scripts* scene) {
    if (name == "按钮组") {
        _buttons = scene;
        // The pointer hasn't been followed yet, so the buttons begin with zone 0, like _zone.
        showRate(0);
    } else if (name == "倍数滑动条") {
        _slider = scene;
        // Runs over seven zones at least, even if there are fewer factors. With five factors,
        // zones 5 and 6 are given 1 by rateOf().
        for (int zone = 0; size_t(zone) < std::max(_rates.size(), _boundaries.size() + 1); ++zone)
            scene->setCoderDataVar("P-倍数值" + std::to_string(zone), std::to_string(rateOf(zone)));
    } else if (name == "宝箱节点" && !_items.empty()) {
        const DailyRewardItem& item = _items.front();
        setVariables(scene, {{"P-奖励物plist", item.rewardPlistName},
                             {"P-奖励物图片", item.rewardImageName},
                             {"P-获得奖励数", item.rewardCount}});
    }
}

// ---- The pointer

void ActivityRewardPage::_scheduleRefreshMultFactor() {
    // If the pointer or a boundary is missing there is no job: _zone stays 0, and an ad claim
    // takes the first factor.
    const bool isBound = _pointer && std::ranges::all_of(_boundaries, [](const auto& node) { return bool(node); });
    if (isBound) _scene.getLayer()->schedule([this](float) { followPointer(); }, PointerJob, PointerInterval);
}

void ActivityRewardPage::followPointer() {
    const float x = worldX(_pointer);
    // The first boundary to the right of the pointer gives the zone. With boundaries at 100, 200
    // up to 600, x = 250 stops at 300, which is index 2 and so zone 2. On a boundary, x belongs to
    // the zone on its right, and past the last one end() gives zone 6.
    const auto next = std::ranges::find_if(_boundaries, [x](const auto& boundary) { return x < worldX(boundary); });
    _zone = int(next - _boundaries.begin());
    // The job runs up to 60 times a second, but the button scripts run only when the zone changes.
    if (std::exchange(_previousZone, _zone) != _zone) showRate(_zone);
}

void ActivityRewardPage::stopPointer() {
    if (!_slider) return;
    runFunction(_slider.get(), "暂停指针动画");
    _scene.getLayer()->unschedule(PointerJob);
}

void ActivityRewardPage::showRate(int zone) {
    setVariables(_buttons.get(), {{"P-倍数值", std::to_string(rateOf(zone))}});
    runFunction(_buttons.get(), "更新变量值");
}

// ---- Claims. The owner is called last, as it may release the page.

void ActivityRewardPage::claim() {
    _isOffering = false;
    stopPointer();
    _closePage();
    call(_claim, 1);
}

void ActivityRewardPage::claimByAd() {
    stopPointer();
    // Without a callback _isOffering stays true, so the plain claim is still open.
    if (!_claimByAd) return;
    _isOffering = false;
    // If the video wasn't watched, the buttons work again but the pointer isn't restarted. If it
    // was, _isOffering stays false while the page closes.
    const auto done = [this](bool watched) {
        if (watched) return _closePage();
        _isOffering = true;
        runFunction(_buttons.get(), "开启按钮点击");
    };
    // The answer may come after the page has been released. The guard then drops it, as `done`
    // uses this page.
    call(_claimByAd, rateOf(_zone), _lifetime.guard(done));
}

void ActivityRewardPage::_closePage() {
    _scene.getLayer()->stopAllBehaviacs();
    // The owner hears of the closing from a later call, not from within the click. In claim() this
    // lets _claim run before _close.
    _scene.getLayer()->scheduleOnce([this](float) { call(_close); }, ClosingJob, ClosingDelay);
}

}  // namespace dsi_activity
