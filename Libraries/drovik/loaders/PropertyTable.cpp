#include "drovik/loaders/PropertyTable.h"

namespace drovik {

PropertyTable::PropertyTable(const PropertyTable* base, std::vector<PropertySetter> setters) {
    for (PropertySetter& setter : setters) _byName[setter.getName()].push_back(std::move(setter));
    if (!base) return;
    for (const auto& [name, inherited] : base->_byName) {
        std::vector<PropertySetter>& own = _byName[name];
        own.insert(own.end(), inherited.begin(), inherited.end());
    }
}

const PropertySetter* PropertyTable::find(PropertySetter::Type type, std::string_view name) const {
    const auto found = _byName.find(name);
    if (found == _byName.end()) return nullptr;
    for (const PropertySetter& setter : found->second)
        if (setter.getType() == type) return &setter;
    return nullptr;
}

}  // namespace drovik
