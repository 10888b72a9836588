#include "events/FavoritesPlay.h"

#include "engine/events/EventDispatcher.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "favorites/FavoritesSystem.h"
#include "features/SystemManager.h"
#include "main_view/CtlMainView.h"
#include "player/Player.h"
#include "start/StartGame.h"
#include "system/WareloomSystem.h"

namespace eventplay {

namespace {

constexpr int Level = 76;
constexpr char IconJob[] = "show_favorites";

FavoritesSystem& favorites() {
    return *SystemManager::getInstance()->favorites;
}

engine::Vec2 middle() {
    return engine::Director::get().getVisibleSize().asPoint() / 2;
}

/// The map hides the icon's place in a group without an album of boards.
void showIcon(float) {
    engine::Node* place = WL::mainView() ? WL::mainView()->getFavoritesEntry() : nullptr;
    if (!place) return;
    place->setVisible(true);
    if (!favorites().isActive()) favorites().init();
}

/// As wide as the cards of the map's collection, whose flights scale them.
void flyLastCard(void (CtlMainView::*collect)(engine::Node*, std::function<void()>)) {
    constexpr float Width = 440;
    CtlMainView* map = WL::mainView();
    auto* picture = engine::Sprite::create(favorites().getFavorItemInfo(WL::currentPlayer->getLevel() - 1).picName);
    if (!map || !picture) return;
    const engine::Size size = picture->getContentSize();
    engine::Node* card = engine::Node::create();
    card->setContentSize(size * (Width / size.width));
    card->setCascadeOpacityEnabled(true);
    card->setPosition(middle());
    card->addChild(picture);
    picture->setScale(Width / size.width);
    map->getPopupNode()->addChild(card, 0, "flying_card");
    (map->*collect)(card, nullptr);
}

}  // namespace

void openFavorites() {
    engine::EventDispatcher::get().addCustomListener(BeforeFirstScreen, [](auto*) {
        WL::currentPlayer->setLevel(std::max(WL::currentPlayer->getLevel(), Level));
        favorites().getRuntime().conf = FavoritesConf("favorites.json");
        engine::Scheduler::get().schedule(showIcon, IconJob, IconJob, 0.f);
    });
}

void flyCoins() {
    if (WL::mainView()) WL::mainView()->collectCoin(middle());
}

void flyCard() {
    flyLastCard(&CtlMainView::collectCoverV1);
}

void flyPostcard() {
    flyLastCard(&CtlMainView::collectCoverV2);
}

}  // namespace eventplay
