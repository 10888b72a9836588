#include "favorites/FavoritesSystem.h"

#include "favorites/FavoritesDelegate.h"
#include "favorites/FavoritesEntry.h"

FavoritesSystem* FavoritesSystem::getInstance(const std::string& configFile) {
    static auto* const system = new FavoritesSystem(configFile);
    return system;
}

void FavoritesSystem::init() {
    if (!_runtime->delegate) return;
    _runtime->checkTime();
    FavoritesEntry* entry = _runtime->createEntry();
    if (_runtime->delegate->addEntry(entry->layer.get())) return;
    entry->exit();
    _runtime->active = false;
}

void FavoritesSystem::removeEntry() {
    if (const auto entry = _runtime->entry) {
        _runtime->delegate->entryRemoved(entry->layer.get());
        entry->exit();
    }
    _runtime->active = false;
}

void FavoritesSystem::someCardCollected() {
    if (_runtime->entry) _runtime->entry->someCardCollected();
}
