#include "favorites/FavoritesEntry.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "favorites/FavoritesCtlRuntime.h"
#include "favorites/FavoritesDelegate.h"
#include "map/Feedback.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace {

void showLockedTip() {
    const auto& director = engine::Director::get();
    engine::Node* tip = actlib::playEffectScene("favorites_未解锁提示.drovik", "tips", director.getRunningScene());
    if (!tip) return;
    const engine::Size screen = director.getVisibleSize();
    tip->setPosition(director.getVisibleOrigin() +
                     engine::Vec2(screen.width / 2, screen.height - tip->getContentSize().height / 2 - 50));
}

}  // namespace

FavoritesEntry::~FavoritesEntry() {
    if (layer) layer->removeFromParent();
}

void FavoritesEntry::init(FavoritesCtlRuntime* runtime) {
    _runtime = runtime;
    runtime->entry = this;
    layer = vornutils::QUQuiverLayer::createQuiverLayer("favorites_入口.drovik");
    layer->registerOnNotify(actlib::guarded(this, [this](const auto& told) { onNotifyDevelopment(told); }));
    layer->runBehaviacWhitFunName("初始化");
}

void FavoritesEntry::exit() {
    if (_runtime->entry == this) _runtime->entry = nullptr;
}

void FavoritesEntry::onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    if (told.name != "点击") return;
    feedback::click();
    if (_runtime->delegate->getMaxLvId() <= FavoritesCardParam::Levels)
        showLockedTip();
    else
        _runtime->showDetailPage(nullptr);
    layer->setCoderDataVar("P-打开过", "Yes");
    layer->runBehaviacWhitFunName("刷新");
}
