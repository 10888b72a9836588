#pragma once

#include <set>
#include <string_view>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"
#include "json/Value.h"

namespace ad {

/// What the table has under each of the names. One that it lacks is reported with the message, and skipped.
template <class Table>
auto readNames(const json::List& names, const Table& table, std::string_view message) {
    std::set<typename Table::mapped_type> values;
    for (const json::Value& name : names) {
        const auto value = findNamed(table, name.asText());
        if (mistakes::expect(value.has_value(), message)) values.insert(*value);
    }
    return values;
}

}  // namespace ad
