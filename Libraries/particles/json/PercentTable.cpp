#include "particles/json/PercentTable.h"

#include <algorithm>

#include "json/Value.h"

namespace vornutils {

PercentTable PercentTable::offsets(const json::Value& list) {
    PercentTable table;
    const json::List& numbers = list.asList();
    if (numbers.empty()) return table;
    for (size_t i = 0; i < Size; ++i) table._values[i] = float(numbers[std::min(i, numbers.size() - 1)].asNumber());
    return table;
}

PercentTable PercentTable::law(const json::Value& list) {
    if (list.asList().empty()) return linearLaw();
    PercentTable table = offsets(list);
    for (float& value : table._values) value = float(value * 0.01);
    return table;
}

PercentTable PercentTable::linearLaw() {
    PercentTable table;
    for (size_t i = 0; i < Size; ++i) table._values[i] = float(double(i) * 0.01);
    return table;
}

}  // namespace vornutils
