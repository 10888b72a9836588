#include "hollix_sdk/HolliXClass/HollixAd/layer/VornInterstitialAdLayer.h"

#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/Loaders.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using engine::Director;

namespace {

constexpr int InFrontOfAll = 999999;
constexpr char CloseTimeline[] = "close";

VornAdLayerController& controller() {
    return *VornAdLayerController::getInstance();
}

enum class Scaling { Cover, Fit };

void scaleToWindow(engine::Node* node, Scaling scaling) {
    const engine::Size size = node ? node->getContentSize() : engine::Size(), window = Director::get().getWinSize();
    if (!(size.width > 0 && size.height > 0)) return;
    const float x = window.width / size.width, y = window.height / size.height;
    node->setScale(scaling == Scaling::Cover ? std::max(x, y) : std::min(x, y));
}

}  // namespace

VornInterstitialAdLayer::~VornInterstitialAdLayer() {
    resign();
}

// ---- Coming

bool VornInterstitialAdLayer::Show() {
    if (VornInterstitialAdLayer* old = std::exchange(_instance, nullptr)) old->removeFromParent();
    const engine::RefPtr<engine::Scene> scene = Director::get().getRunningScene();
    _instance = scene ? Layer() : nullptr;
    if (!_instance) return false;
    scene->addChild(_instance, InFrontOfAll);
    return true;
}

VornInterstitialAdLayer* VornInterstitialAdLayer::Layer() {
    auto* view = static_cast<VornInterstitialAdLayer*>(
        read(house_ads::InterstitialScene, "VornInterstitialAd", engine::make<VornInterstitialAdLayerLoader>().get()));
    if (view) view->setContent();
    return view;
}

void VornInterstitialAdLayer::setContent() {
    controller().showInterstitial();
}

void VornInterstitialAdLayer::setAnimationManagers(
    const engine::Map<engine::Node*, drovik::VORNAnimationManager>& managers) {
    if (const auto own = managers.find(this); own != managers.end()) setAnimationManager(own->second.get());
}

bool VornInterstitialAdLayer::onAssignVORNMemberVariable(engine::Ref* target, Text name, engine::Node* node) {
    return target == this &&
           (bind(name, "btnClose", node, _btnClose) || bind(name, "btnDownload", node, _btnDownload) ||
            bind(name, "nodeTableView", node, _nodeTableView) || bind(name, "layerWrapper", node, _layerWrapper) ||
            bind(name, "ndBg", node, _ndBg));
}

auto VornInterstitialAdLayer::onResolveVORNCCControlSelector(engine::Ref* target, Text name) -> ControlHandler {
    if (target != this) return {};
    if (name == "onDownloadClick") return [](engine::Ref*, int) { controller().clickInterstitial(); };
    if (name == "onCloseClick") return [this](engine::Ref*, int) { onCloseClick(); };
    if (name == "onUrlClick") return [](engine::Ref*, int) { HollixTool::openHollixCpiUrl(); };
    return {};
}

void VornInterstitialAdLayer::onNodeLoaded(engine::Node*, drovik::NodeLoader*) {
    HollixTool::swallowTouches(this);
    if (_nodeTableView) _nodeTableView->addChild(HollixTableViewLayer::Layer());
}

void VornInterstitialAdLayer::onEnter() {
    engine::Layer::onEnter();
    enterStage();
    scaleToWindow(_ndBg.get(), Scaling::Cover);
    scaleToWindow(_layerWrapper.get(), Scaling::Fit);
    setKeyboardEnabled(true);
}

// ---- Going

void VornInterstitialAdLayer::onCloseClick() {
    if (_btnClose) _btnClose->setEnabled(false);
    controller().endSwitching();
    if (!play(CloseTimeline)) close();
}

void VornInterstitialAdLayer::completedAnimationSequenceNamed(Text name, int, int) {
    if (name == CloseTimeline) close();
}

/// The host learns of it first, as whoever hears of the end may show the next ad.
void VornInterstitialAdLayer::removeSelf() {
    const bool wasOnScreen = leave();
    HollixPlatform::setCanShowAdXall();
    if (wasOnScreen) controller().closeInterstitial();
}

void VornInterstitialAdLayer::close() {
    if (leave()) controller().closeInterstitial();
}

/// It may be gone afterwards. False when it wasn't on the screen.
bool VornInterstitialAdLayer::leave() {
    const bool wasOnScreen = resign();
    removeFromParent();
    return wasOnScreen;
}

void VornInterstitialAdLayer::onExit() {
    leaveStage();
    if (_instance == this) ad::AdUtils::shared()->setAdShowing(false);
    engine::Layer::onExit();
}

void VornInterstitialAdLayer::cleanup() {
    engine::Layer::cleanup();
    // With the last scene the program ends, and nobody is left to tell.
    if (resign() && Director::get().getRunningScene()) controller().closeInterstitial();
}

/// It is the view on the screen no longer. False when it wasn't: then all that is another view's.
bool VornInterstitialAdLayer::resign() {
    if (_instance != this) return false;
    _instance = nullptr;
    ad::AdUtils::shared()->setAdShowing(false);
    return true;
}
