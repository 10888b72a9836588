#pragma once

#include "favorites/FavoritesCtlRuntime.h"

/// An album of postcards, one for each 25 levels. It stores nothing: the player's level says which are unlocked.
class FavoritesSystem {
public:
    /// Only the first call reads its file.
    static FavoritesSystem* getInstance(const std::string& configFile);
    virtual ~FavoritesSystem() = default;

    virtual void setDelegate(FavoritesDelegate* delegate) { _runtime->delegate = delegate; }
    virtual bool isActive() const { return _runtime->active; }
    FavoritesCtlRuntime& getRuntime() const { return *_runtime; }

    /// Puts the icon on the map. Refused, the feature stays inactive.
    void init();
    void removeEntry();
    void showDetailPage(std::function<void()> done) { _runtime->showDetailPage(std::move(done)); }

    FavoritesItem getFavorItemInfo(int level) const { return _runtime->conf.getFavoritesByLv(level); }
    /// A card has landed on the icon.
    void someCardCollected();

private:
    explicit FavoritesSystem(const std::string& configFile) : _runtime(engine::make<FavoritesCtlRuntime>(configFile)) {}

    engine::RefPtr<FavoritesCtlRuntime> _runtime;
};
