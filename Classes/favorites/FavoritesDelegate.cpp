#include "favorites/FavoritesDelegate.h"

#include "map/CtlMainView.h"
#include "system/WareloomSystem.h"

FavoritesDelegateImpl* FavoritesDelegateImpl::getInstance() {
    static FavoritesDelegateImpl delegate;
    return &delegate;
}

bool FavoritesDelegateImpl::addEntry(engine::Node* icon) {
    engine::Node* anchor = WL::mainView() ? WL::mainView()->getFavoritesEntry() : nullptr;
    if (anchor) anchor->addChild(icon);
    return anchor != nullptr;
}

int FavoritesDelegateImpl::getMaxLvId() {
    return WL::WareloomSystem::getInstance()->getUserData()->getLevel();
}
