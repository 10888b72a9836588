#include "drovik/loaders/PropertyTable.h"

namespace drovik {

PropertyTable::PropertyTable(const PropertyTable* base, std::vector<PropertySetter> setters)
    : _base(base), _setters(std::move(setters)) {
    for (const PropertySetter& setter : _setters) _byName.emplace(setter.getName(), &setter);
}

const PropertySetter* PropertyTable::find(PropertySetter::Type type, std::string_view name) const {
    const auto [first, last] = _byName.equal_range(name);
    for (auto each = first; each != last; ++each)
        if (each->second->getType() == type) return each->second;
    return _base ? _base->find(type, name) : nullptr;
}

}  // namespace drovik
