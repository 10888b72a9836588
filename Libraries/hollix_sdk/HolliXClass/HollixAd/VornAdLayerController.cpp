/*
 * Drives one house ad at a time from request to end. An opener sets the catalogue and adapter,
 * `changeInterstitialAdIndexLayer` takes the ad's files and schedules `open`, and that puts up the
 * view, which reports back through `showInterstitial`, `clickInterstitial` and
 * `closeInterstitial`. `_stage` goes from None to Opening, Shown and perhaps Closing, and
 * `release` sets it back to None. The catalogue is marked as on screen from the scheduling until
 * `release`, so that `_curAdIndex` keeps its meaning.
 */
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdAdapterHollix.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdResources.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixIconAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixTableViewAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/VornInterstitialAdLayer.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"

namespace {

// The key by which `endSwitching` calls off an `open` that still waits.
constexpr char OpenJob[] = "openInterstitialAdLayer";
constexpr float OpenDelay = 0.1f;

/// No interstitial for a return to the game comes on top of a house ad.
void setResumeBlocked(bool blocked) {
    ad::AdConditionGameResume::shared()->_isAdShowing = blocked;
}

void tellDelegate(void (HollixDelegate::*event)()) {
    if (HollixDelegate* delegate = HollixSdk::getInstance()->getHollixDelegate()) (delegate->*event)();
}

}  // namespace

VornAdLayerController* VornAdLayerController::getInstance() {
    static auto* controller = new VornAdLayerController;
    return controller;
}

// ---- Opening

void VornAdLayerController::openInterstitialAdLayer(HollixAdType kind, HollixAd* model, int index,
                                                    ad::AdAdapterHollix* adapter) {
    if (!model) return;
    if (_stage != Stage::None) {  // it would take that one's end away
        if (adapter) adapter->failShow();
        return;
    }
    _kind = kind;
    // Changed at stage None only, so a switch stays within this catalogue and `release` lets go of
    // the one that was held.
    _model = model;
    _adapter = adapter;
    changeInterstitialAdIndexLayer(index);
}

void VornAdLayerController::openFor(const std::string& layerKey, HollixAdType kind, HollixAd* model, int index) {
    _layerKey = layerKey;
    openInterstitialAdLayer(kind, model, index, nullptr);
}

void VornAdLayerController::openIconAdLayer() {
    HollixIconAdController* icons = HollixIconAdController::getInstance();
    openFor("mapIcon", HollixAdType::Icon, icons->getHollixAd(), icons->getCurShowAdIndex());
}

void VornAdLayerController::openTableViewAdLayer(int position) {
    HollixAd* model = HollixTableViewAdController::getInstance()->getHollix();
    if (!model) return;
    const std::vector<IconCcbiPathData> icons = model->getIconCcbiPathArray();
    // `position` counts icons, not entries: with icons of entries 0 and 2, position 1 opens entry
    // 2.
    if (position >= 0 && position < int(icons.size()))
        openFor("gameOverTableView", HollixAdType::TableView, model, icons[position].adIndex);
}

void VornAdLayerController::openCallbackAdLayer(const std::string& position) {
    HollixInterstitialAd* model = HollixAdController::getInstance()->getHollixInterstitialAd(position);
    // The files must be asked for before the index is read, as this moves the turn past entries
    // that can't be shown.
    if (model && !model->getValidAdResData().isNull())
        openFor(position, HollixAdType::Interstitial, model, model->getCurShowAdIndex());
}

void VornAdLayerController::changeInterstitialAdIndexLayer(int index) {
    if (!_model || _stage == Stage::Closing) return;
    const json::Value data = _model->getAdResData(index);
    if (data.isNull()) {
        // A switch that finds no files leaves the ad on the screen as it is; only an opening
        // fails.
        if (_stage == Stage::None) failToOpen();
        return;
    }
    // Frees what `_resData` names, so it must run before the new data replaces that.
    removeAdRes();
    _resData = data;
    _curAdIndex = index;
    // A switch stays at Shown, by which `open` tells it from a first opening.
    if (_stage == Stage::None) _stage = Stage::Opening;
    _model->setOnScreen(true);
    engine::Scheduler::get().scheduleOnce([this](float) { open(); }, this, OpenJob, OpenDelay);
}

void VornAdLayerController::endSwitching() {
    engine::Scheduler::get().unschedule(this, OpenJob);
    if (_stage == Stage::Shown) _stage = Stage::Closing;
}

void VornAdLayerController::open() {
    if (_resData.isNull()) return;
    cacheAdRes();
    if (VornInterstitialAdLayer::Show()) {
        vornAnalytics::VornGoogleAnalytics::getInstance()->onInternalAdInterstitialShow(
            _model->getAdPlacementId(), _model->getAdPlacementIdByMapIndex(_curAdIndex), _curAdIndex);
        return;
    }
    // Where there is a scene to show it in, the fault is the ad's.
    const std::string broken = engine::Director::get().getRunningScene() ? getCurAdFolder() : "";
    // `broken` is read above, because this empties `_resData` and the path goes with it.
    removeAdRes();
    engine::Files::get().remove(broken);
    // After a show the opener must hear of a close, not of a failed show.
    if (_stage == Stage::Shown)
        closeInterstitial();  // it was a switch, and the view before has gone
    else
        failToOpen();
}

void VornAdLayerController::failToOpen() {
    release();
    // The exchange empties `_adapter` before the call, so a new opening from within it can set its
    // own. Without an adapter nobody is told.
    if (ad::AdAdapterHollix* adapter = std::exchange(_adapter, nullptr)) adapter->failShow();
}

// ---- Resources

void VornAdLayerController::cacheAdRes() {
    house_ads::cacheResources(_resData);
}

void VornAdLayerController::removeAdRes() {
    house_ads::removeResources(std::exchange(_resData, nullptr));
}

/// Whoever hears of the end afterwards may ask for the next ad.
void VornAdLayerController::release() {
    endSwitching();
    _stage = Stage::None;
    removeAdRes();
    setResumeBlocked(false);
    // Comes last, because it may let in a waiting list and so change what the index means.
    _model->setOnScreen(false);
}

// ---- What the view says

void VornAdLayerController::showInterstitial() {
    if (!_model) return;
    _stage = Stage::Shown;
    _model->showAd(_curAdIndex);
    setResumeBlocked(true);
    // An adapter hears of it instead of the delegate; `closeInterstitial` makes the same choice.
    if (_adapter)
        _adapter->sdkCallbackOnAdShow();
    else
        tellDelegate(&HollixDelegate::hollixInterstitialAdOpen);
    ad::AdUtils::shared()->getBannerAdUtils()->_setHide();
}

void VornAdLayerController::clickInterstitial() {
    if (!_model) return;
    _model->clickAd(_curAdIndex);
    if (_adapter) _adapter->sdkCallbackOnAdClicked();
}

void VornAdLayerController::closeInterstitial() {
    // A second close finds None and does nothing, so the end is told once.
    if (_stage == Stage::None) return;
    // Before `release`, so that the turn moves on while the list of the shown ad still stands.
    _model->closeAd();
    release();
    ad::AdUtils::shared()->getBannerAdUtils()->_setShow();
    if (ad::AdAdapterHollix* adapter = std::exchange(_adapter, nullptr)) return adapter->sdkCallbackOnAdClosed();
    tellDelegate(&HollixDelegate::hollixInterstitialAdClose);
}
