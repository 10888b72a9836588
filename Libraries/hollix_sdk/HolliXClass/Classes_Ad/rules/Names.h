#pragma once

#include <optional>
#include <string>

namespace ad {

/// What a table of names, such as `kStringAdTypeMap`, has under exactly this one.
template <class Table>
std::optional<typename Table::mapped_type> findNamed(const Table& table, const std::string& name) {
    const auto found = table.find(name);
    if (found == table.end()) return std::nullopt;
    return found->second;
}

}  // namespace ad
