#include "puzzle/MetaGameUI.h"

#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "map/Feedback.h"
#include "map/wlSetView.h"
#include "sdk/hollixSDKObj.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

using engine::Node;

namespace {

constexpr int PopupZ = 4;

}  // namespace

MetaGameUI* MetaGameUI::getInstance() {
    if (!_instance) _instance = new MetaGameUI;
    return _instance;
}

void MetaGameUI::destroyInstance() {
    if (!_instance) return;
    _instance->remove();
    delete std::exchange(_instance, nullptr);
}

void MetaGameUI::draw(Node* parent) {
    remove();
    _container = engine::Layer::create();
    _container->setName("GameContainerLayer");
    for (const char* name : {Background, Game, Buttons, Popups}) {
        Node* layer = Node::create();
        layer->setName(name);
        _container->addChild(layer);
        _layers[name] = layer;
    }
    parent->addChild(_container.get());
}

void MetaGameUI::remove() {
    const auto container = std::exchange(_container, nullptr);
    if (!container) return;
    _layers.clear();
    container->setVisible(false);
    container->stopAllActions();
    container->runAction(engine::Sequence::create(engine::Delay::create(0.05f), engine::RemoveSelf::create()));
}

Node* MetaGameUI::getLayer(const std::string& name) const {
    const auto found = _layers.find(name);
    return found == _layers.end() ? nullptr : found->second;
}

void MetaGameUI::_onClickBtnSetting() {
    feedback::vibrate();
    Node* popups = getLayer(Popups);
    if (!popups) return;
    const auto call = [](const std::function<void()>& callback) {
        if (callback) callback();
    };
    auto* settings = wlSetView::getInstance();
    settings->setUp({popups, PopupZ, true});
    settings->setCallback([] {}, [=, this] { call(onRestart); }, [=, this] { call(onQuit); });
    settings->showSetView();
}

void MetaGameUI::_createADView() {
    const auto rewarded = [this] {
        if (onAdReward) onAdReward(1);
    };
    hollixSDKObj::getInstance()->showVideo("PropVideo", rewarded, [this] { showNoVideoTip(); });
}

void MetaGameUI::showNoVideoTip() {
    Node* popups = getLayer(Popups);
    if (!popups) return;
    auto* tip = vornutils::QUQuiverLayer::createQuiverLayer("Lirasto_通用模块_无广告提示.drovik");
    tip->setCascadeOpacityEnabled(true);
    popups->addChild(tip);
    tip->registerOnNotify([tip](const vornutils::QuiverNotifyData& told) {
        if (told.name != "无广告提示动画播放完毕了" || !tip->getParent()) return;
        tip->runAction(engine::Sequence::create(engine::FadeOut::create(0.3f), engine::RemoveSelf::create()));
    });
    tip->runBehaviacWhitFunName("无广告提示");
}
