#include "host/Host.h"

#include <mutex>

#include "host/Table.h"

namespace host {

namespace {

std::mutex lock;
std::shared_ptr<Backend> current;

}  // namespace

std::string signature(std::span<const Value> arguments, const Value& result) {
    static constexpr std::string_view letters[] = {"V", "Z", "I", "J", "F", "D", "Ljava/lang/String;"};
    std::string text = "(";
    for (const Value& argument : arguments) text += letters[argument.index()];
    return (text += ')') += letters[result.index()];
}

std::shared_ptr<Backend> backend() {
    std::lock_guard guard(lock);
    return current ? current : table();
}

void setBackend(std::shared_ptr<Backend> backend) {
    std::lock_guard guard(lock);
    current = std::move(backend);
}

std::string packageName() {
    return call<std::string>(NativeUtils, "getPackageName");
}

}  // namespace host
