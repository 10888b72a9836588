#include "favorites/FavoritesDelegate.h"

#include "engine/nodes/Node.h"
#include "map/MapView.h"
#include "player/Player.h"

FavoritesDelegateImpl* FavoritesDelegateImpl::getInstance() {
    static FavoritesDelegateImpl delegate;
    return &delegate;
}

bool FavoritesDelegateImpl::addEntry(engine::Node* icon) {
    engine::Node* anchor = MapView::current() ? MapView::current()->getFavoritesEntry() : nullptr;
    if (anchor) anchor->addChild(icon);
    return anchor != nullptr;
}

int FavoritesDelegateImpl::getMaxLvId() {
    return WL::currentPlayer->getLevel();
}
