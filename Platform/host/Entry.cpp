#include "host/Entry.h"

namespace host::entry {

std::pair<std::string, std::string> namesOf(std::string_view symbol) {
    symbol.remove_prefix(std::string_view("Java_").size());
    const size_t last = symbol.rfind('_');
    std::string className(symbol.substr(0, last));
    std::ranges::replace(className, '_', '/');
    return {className, std::string(symbol.substr(last + 1))};
}

}  // namespace host::entry
