/*
 * Answers the engine's settings from a storage space and falls back on the engine's built-in store
 * for keys that the space lacks. A value found there is copied to the space, and leaves the older
 * store only once the space has taken it, so a refused write loses nothing and the next `find`
 * tries again.
 */
#include "local_storage/spaces/SpaceSettings.h"

using engine::Value;

namespace {

struct ToEngine {
    Value operator()(int64_t number) const {
        // A number beyond the range of int becomes a double: 7 stays an int, 3000000000 doesn't
        // fit into 32 bits.
        return number == int(number) ? Value(int(number)) : Value(double(number));
    }
    Value operator()(double number) const { return number; }
    Value operator()(const std::string& text) const { return text; }
    Value operator()(const std::vector<std::string>&) const { return {}; }
};

keyvalue::Value toStored(const Value& value) {
    switch (value.getType()) {
        case Value::Type::Byte:
        case Value::Type::Int:
        case Value::Type::Bool:
            // The three types share one stored form, so a `true` comes back from `find` as the int
            // 1.
            return int64_t(value.asInt());
        case Value::Type::Float:
        case Value::Type::Double:
            return value.asDouble();
        default:
            return value.asString();
    }
}

engine::SettingsStore& older() {
    return engine::Settings::get().builtIn();
}

}  // namespace

Value SpaceSettings::find(std::string_view key) {
    bool isFound = false;
    const auto stored = _space.getMMKV()->get<keyvalue::Value>(key, {}, &isFound);
    if (isFound) return std::visit(ToEngine(), stored);
    const Value value = older().find(key);
    if (!value.isNull()) set(std::string(key), value);
    return value;
}

void SpaceSettings::set(const std::string& key, const Value& value) {
    if (_space.getMMKV()->set(key, toStored(value))) older().remove(key);
}

void SpaceSettings::remove(const std::string& key) {
    _space.removeKey(key);
    older().remove(key);
}

void SpaceSettings::change(const Changes& changes) {
    std::vector<std::pair<std::string, std::optional<keyvalue::Value>>> stored;
    for (const auto& [key, value] : changes)
        stored.emplace_back(key, value ? std::optional(toStored(*value)) : std::nullopt);
    const bool isStored = _space.getMMKV()->change(stored);
    for (const auto& [key, value] : changes)
        if (isStored || !value) older().remove(key);
}

void SpaceSettings::flush(bool wait) {
    if (wait) return _worker.runBetweenJobs([&] { _space.getMMKV()->sync(); });
    // Screens flush after each of many settings; one sync serves all that come before it.
    if (_isFlushPending->exchange(true)) return;
    // The job clears the flag before it syncs, so a flush that comes during the sync posts another
    // job. Cleared afterwards, the flag would swallow that flush and its change might stay
    // unsynced.
    _worker.post([store = _space.getMMKV(), isPending = _isFlushPending] {
        *isPending = false;
        store->sync();
    });
}
