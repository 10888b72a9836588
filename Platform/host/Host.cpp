#include "host/Host.h"

#include <mutex>

#include "host/Table.h"

namespace host {

namespace {

std::mutex lock;
auto& current = *new std::shared_ptr<Backend>;  // workers may still call while the program ends

}  // namespace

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
