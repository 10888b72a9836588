#include "local_storage/SpaceSettings.h"

using engine::Value;

namespace {

struct ToEngine {
    Value operator()(int64_t number) const {
        return number == int(number) ? Value(int(number)) : Value(double(number));
    }
    Value operator()(double number) const { return number; }
    Value operator()(const std::string& text) const { return text; }
    Value operator()(const std::vector<std::string>&) const { return {}; }
};

engine::SettingsStore& older() {
    return engine::Settings::get().builtIn();
}

}  // namespace

Value SpaceSettings::find(const std::string& key) {
    bool isFound = false;
    const auto stored = _space.getMMKV()->get<keyvalue::Value>(key, {}, &isFound);
    if (isFound) return std::visit(ToEngine(), stored);
    const Value value = older().find(key);
    if (!value.isNull()) set(key, value);
    return value;
}

bool SpaceSettings::write(const std::string& key, const Value& value) {
    switch (value.getType()) {
        case Value::Type::Byte:
        case Value::Type::Int:
        case Value::Type::Bool:
            return _space.setIntegerForKey(key, value.asInt());
        case Value::Type::Float:
        case Value::Type::Double:
            return _space.setDoubleForKey(key, value.asDouble());
        default:
            return _space.setStringForKey(key, value.asString());
    }
}

void SpaceSettings::set(const std::string& key, const Value& value) {
    if (write(key, value)) older().remove(key);
}

void SpaceSettings::remove(const std::string& key) {
    _space.removeKey(key);
    older().remove(key);
}

void SpaceSettings::flush(bool wait) {
    if (wait) return _worker.runBetweenJobs([&] { _space.getMMKV()->sync(); });
    // Screens flush after each of many settings; one sync serves all that come before it.
    if (_isFlushPending->exchange(true)) return;
    _worker.post([store = _space.getMMKV(), isPending = _isFlushPending] {
        *isPending = false;
        store->sync();
    });
}
