#include "favorites/FavoritesBar.h"

#include "favorites/FavoritesCard.h"
#include "favorites/FavoritesCtlRuntime.h"
#include "favorites/FavoritesDelegate.h"

FavoritesBar* FavoritesBar::create(FavoritesCtlRuntime* runtime) {
    auto* bar = engine::create<FavoritesBar>();
    bar->_runtime = runtime;
    return bar;
}

void FavoritesBar::initWith(int firstCardIndex) {
    _firstCardIndex = firstCardIndex;
    if (_layer) return;
    _layer = actlib::addPart("favorites_展示条.drovik", this, [this](const auto& told) { onNotifyDevelopment(told); });
    if (_layer) _layer->runBehaviacWhitFunName("显示");
}

void FavoritesBar::onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    if (!told.node) return;
    if (told.name == "通知size") setContentSize(told.node->getContentSize());
    if (told.name == "绑定card1") addCard(_firstCardIndex, told.node);
    if (told.name == "绑定card2") addCard(_firstCardIndex + 1, told.node);
}

void FavoritesBar::addCard(int index, engine::Node* place) {
    const auto& cards = _runtime->conf.getFavorites();
    if (size_t(index) >= cards.size()) return;
    FavoritesCardParam param = cards[size_t(index)];
    param.locked = _runtime->delegate->getMaxLvId() <= param.lastLevel();
    FavoritesCard* card = FavoritesCard::create(index, param);
    card->setAnchorPoint({0.5f, 0.5f});
    place->addChild(card);
}
