#pragma once

#include <functional>

#include "engine/values/Ref.h"
#include "favorites/FavoritesConf.h"

class FavoritesDelegate;
class FavoritesDetailPage;
class FavoritesEntry;

/// What the favourites' icon and pages share.
class FavoritesCtlRuntime : public engine::Ref {
public:
    explicit FavoritesCtlRuntime(const std::string& configFile);
    ~FavoritesCtlRuntime() override;

    bool active = false;
    engine::RefPtr<FavoritesEntry> entry;
    engine::WeakPtr<FavoritesDetailPage> detailPage;
    FavoritesConf conf;
    FavoritesDelegate* delegate = nullptr;

    /// The favourites know no times.
    void checkTime() { active = true; }
    /// The icon that is there, or a new one.
    FavoritesEntry* createEntry();
    /// `done` comes when the album has closed.
    void showDetailPage(std::function<void()> done);
};
