#include "host/Table.h"

#include "base/Log.h"

namespace host {

namespace {

std::string keyOf(const Method& method) {
    std::string key(method.className);
    return ((key += '.') += method.name) += method.signature;
}

}  // namespace

void Table::add(const Method& method, Answering answering) {
    std::lock_guard guard(_mutex);
    _answers[keyOf(method)] = std::move(answering);
}

std::optional<Value> Table::call(const Method& method, std::span<const Value> arguments) {
    const std::string key = keyOf(method);
    Answering answering;
    {
        std::lock_guard guard(_mutex);
        const auto found = _answers.find(key);
        if (found != _answers.end()) {
            answering = found->second;
        } else if (_missed.insert(key).second) {
            base::log::info("Host", "nobody answers %s", key.c_str());
        }
    }
    if (!answering) return std::nullopt;

    try {
        return answering(arguments);
    } catch (const std::exception& problem) {
        base::log::error("Host", "%s failed: %s", key.c_str(), problem.what());
        return Value();
    }
}

const std::shared_ptr<Table>& table() {
    static const auto* common = new auto(std::make_shared<Table>());
    return *common;
}

Table& entries() {
    static auto* common = new Table;
    return *common;
}

}  // namespace host
