/*
 * Keeps one shared store for each id and the settings that `start` makes for all of them. A mutex
 * guards the map and the root folder, so threads that open the same id at once get the same store.
 */
#include <atomic>

#include "keyvalue/Log.h"
#include "keyvalue/Store.h"

namespace keyvalue {

namespace {

struct Registry {
    std::mutex mutex;
    std::string rootFolder = ".";
    std::unordered_map<std::string, std::shared_ptr<Store>> stores;
};

/// Outlives all static objects, whose last words may be settings.
Registry& registry() {
    static auto* only = new Registry;
    return *only;
}

// Atomic because `tell` reads it without the mutex.
std::atomic lowestPriority = base::log::Priority::Info;

}  // namespace

void start(std::string rootFolder, base::log::Priority lowest) {
    std::lock_guard guard(registry().mutex);
    registry().rootFolder = std::move(rootFolder);
    lowestPriority = lowest;
}

std::shared_ptr<Store> open(const std::string& id, const std::string& folder, std::string_view sealingKey) {
    std::lock_guard guard(registry().mutex);
    std::shared_ptr<Store>& store = registry().stores[id];
    // A new id has just got an empty pointer in the map. An open store is handed out as it is,
    // whatever folder and key are passed.
    if (!store || store->isClosed()) {
        store = std::make_shared<Store>(folder.empty() ? registry().rootFolder + "/" + id : folder, sealingKey);
    }
    return store;
}

void tell(base::log::Priority priority, const std::string& line) {
    if (priority >= lowestPriority) base::log::write(priority, "KeyValue", line);
}

}  // namespace keyvalue
