/*
 * Answers calls from a map of C++ functions instead of Java. `add` fills it; `call` looks a
 * function up under `_mutex` and runs it after letting go, so that it may call or add in turn.
 */
#include "host/Table.h"

#include "base/Log.h"

namespace host {

namespace {

std::string describe(const Method& method) {
    std::string text(method.className);
    return ((text += '.') += method.name) += method.signature;
}

}  // namespace

void Table::add(const Method& method, Answering answering) {
    std::lock_guard guard(_mutex);
    _answers[MethodKey(method)] = std::make_shared<Answering>(std::move(answering));
}

std::optional<Value> Table::call(const Method& method, std::span<const Value> arguments) {
    // A share of its own keeps the function alive if `add` replaces it meanwhile.
    std::shared_ptr<const Answering> answering;
    {
        std::lock_guard guard(_mutex);
        const auto found = _answers.find(method);
        if (found != _answers.end()) {
            answering = found->second;
        } else {
            // The null entry keeps this message to one per method; a later `add` replaces it.
            _answers.emplace(method, nullptr);
            base::log::info("Host", "nobody answers %s", describe(method).c_str());
        }
    }
    if (!answering) return std::nullopt;

    try {
        return (*answering)(arguments);
    } catch (const std::exception& problem) {
        base::log::error("Host", "%s failed: %s", describe(method).c_str(), problem.what());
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
