#include "favorites/FavoritesCtlRuntime.h"

#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "favorites/FavoritesDetailPage.h"
#include "favorites/FavoritesEntry.h"

FavoritesCtlRuntime::FavoritesCtlRuntime(const std::string& configFile) : conf(configFile) {}

FavoritesCtlRuntime::~FavoritesCtlRuntime() = default;

FavoritesEntry* FavoritesCtlRuntime::createEntry() {
    if (!entry) engine::make<FavoritesEntry>()->init(this);
    return entry.get();
}

void FavoritesCtlRuntime::showDetailPage(std::function<void()> done) {
    const auto page = engine::make<FavoritesDetailPage>();
    page->init(this);
    page->done = std::move(done);
    page->showAt(engine::Director::get().getRunningScene());
}
