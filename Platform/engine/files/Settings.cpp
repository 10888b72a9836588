/*
 * Keeps small values by key, through a store that can be swapped. Outside a StoredTogether a
 * change goes straight to the current store; inside one it waits in a map of the calling thread,
 * where that thread's reads look first, and the end of the outermost hands the whole map to the
 * store. The built-in store is opened anew when the data folder changes and leaves flushes that
 * nobody waits for to a worker.
 */
#include "engine/files/Settings.h"

#include <atomic>
#include <mutex>

#include "engine/files/Files.h"
#include "engine/files/StoredTogether.h"
#include "engine/scheduler/Scheduler.h"
#include "keyvalue/Store.h"

namespace engine {

namespace {

/// Keeps settings in a store of their own, beside the writable folder.
class BuiltInStore : public SettingsStore {
public:
    // Asks for a text first and for a double only when that finds nothing, since the caller does
    // not say which type was written. A number is therefore handed on as a double, which the typed
    // getters convert.
    Value find(std::string_view key) override {
        bool found = false;
        const auto store = open();
        const std::string text = store->get<std::string>(key, "", &found);
        if (found) return text;
        const double number = store->get<double>(key, 0, &found);
        return found ? Value(number) : Value();
    }

    void set(const std::string& key, const Value& value) override {
        switch (value.getType()) {
            case Value::Type::Text:
                open()->set(key, value.asString());
                break;
            case Value::Type::Float:
            case Value::Type::Double:
                open()->set(key, value.asDouble());
                break;
            default:
                open()->set(key, int64_t(value.asInt()));
        }
    }

    void remove(const std::string& key) override { open()->remove(key); }

    void flush(bool wait) override {
        if (wait) {
            open()->sync();
        } else if (!_flushing.exchange(true)) {
            Scheduler::get().runAsync("settings", [this] {
                // Cleared before the sync, so that a flush asked for while the sync runs starts
                // another job; cleared afterwards, that request would be dropped.
                _flushing = false;
                open()->sync();
            });
        }
    }

private:
    /// Follows the program's data folder.
    std::shared_ptr<keyvalue::Store> open() {
        // Callers and the flush worker may come here at once. Each gets a shared pointer, so a
        // store that is replaced lives until its last user is done.
        const std::lock_guard lock(_mutex);
        if (!_store || !Files::get().isDataFolder(_dataFolder)) {
            _dataFolder = Files::get().getDataFolder();
            _store = std::make_shared<keyvalue::Store>(_dataFolder + "settings", "");
        }
        return _store;
    }

    std::mutex _mutex;
    std::string _dataFolder;
    std::shared_ptr<keyvalue::Store> _store;
    std::atomic<bool> _flushing = false;
};

/// What the `StoredTogether`s of a thread keep back.
struct KeptBack {
    SettingsStore::Changes changes;
    bool wantsFlush = false;
};
thread_local int togetherDepth = 0;
/// Made by the first change, and a plain pointer: settings are still used while a program's threads are taken down.
thread_local KeptBack* keptBack = nullptr;

KeptBack& keepBack() {
    return *(keptBack ? keptBack : keptBack = new KeptBack);
}

void storeWhatIsKeptBack() {
    // Taken away first: from here on this thread reads from the store again, and the map is freed
    // on every way out.
    const std::unique_ptr<KeptBack> kept(std::exchange(keptBack, nullptr));
    if (!kept) return;
    SettingsStore& store = *Settings::get().getStore();
    store.change(kept->changes);
    if (kept->wantsFlush) store.flush(false);
}

}  // namespace

StoredTogether::StoredTogether() {
    ++togetherDepth;
}

StoredTogether::~StoredTogether() {
    if (--togetherDepth == 0) storeWhatIsKeptBack();
}

void SettingsStore::change(const Changes& changes) {
    for (const auto& [key, value] : changes) value ? set(key, *value) : remove(key);
}

Settings& Settings::get() {
    static Settings& settings = *new Settings;
    return settings;
}

Settings::Settings() : _builtIn(std::make_shared<BuiltInStore>()), _store(_builtIn) {}

Value Settings::find(std::string_view key) const {
    // A key removed here reads as null although the store still has it; other threads see the old
    // value until the changes are stored.
    if (keptBack)
        if (const auto kept = keptBack->changes.find(key); kept != keptBack->changes.end())
            return kept->second ? *kept->second : Value();
    return _store->find(key);
}

// Treats a text as missing, so getInt with the default 5 answers 5 even when the text is "7".
Value Settings::findNumber(std::string_view key) const {
    Value value = find(key);
    return value.isNumber() ? value : Value();
}

bool Settings::getBool(std::string_view key, bool otherwise) const {
    const Value value = findNumber(key);
    return value.isNull() ? otherwise : value.asBool();
}

int Settings::getInt(std::string_view key, int otherwise) const {
    const Value value = findNumber(key);
    return value.isNull() ? otherwise : value.asInt();
}

float Settings::getFloat(std::string_view key, float otherwise) const {
    const Value value = findNumber(key);
    return value.isNull() ? otherwise : value.asFloat();
}

double Settings::getDouble(std::string_view key, double otherwise) const {
    const Value value = findNumber(key);
    return value.isNull() ? otherwise : value.asDouble();
}

std::string Settings::getText(std::string_view key, std::string_view otherwise) const {
    const Value value = find(key);
    return value.getType() == Value::Type::Text ? value.asString() : std::string(otherwise);
}

void Settings::set(std::string_view key, const Value& value) {
    if (togetherDepth == 0) return _store->set(std::string(key), value);
    // A later change to the same key replaces the earlier one, so only the last reaches the store.
    keepBack().changes[std::string(key)] = value;
}

void Settings::remove(std::string_view key) {
    if (togetherDepth == 0) return _store->remove(std::string(key));
    keepBack().changes[std::string(key)] = std::nullopt;
}

void Settings::flush() {
    if (togetherDepth == 0) return _store->flush(false);
    keepBack().wantsFlush = true;
}

void Settings::flushAndWait() {
    // What is kept back must be in the store before the sync. The depth stays as it is, so later
    // changes are kept back anew.
    storeWhatIsKeptBack();
    _store->flush(true);
}

void Settings::setStore(std::shared_ptr<SettingsStore> store) {
    _store = store ? std::move(store) : _builtIn;
}

SettingsStore& Settings::builtIn() const {
    return *_builtIn;
}

}  // namespace engine
