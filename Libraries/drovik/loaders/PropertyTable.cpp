#include "drovik/loaders/PropertyTable.h"

namespace drovik {

PropertyTable::PropertyTable(const PropertyTable* base, std::vector<PropertySetter> setters)
    : _byType(VORNNodeProperty::VideoFile + 1) {
    for (PropertySetter& setter : setters) _byType[size_t(setter.getType())].push_back(std::move(setter));
    if (!base) return;
    for (size_t type = 0; type < _byType.size(); ++type)
        _byType[type].insert(_byType[type].end(), base->_byType[type].begin(), base->_byType[type].end());
}

const PropertySetter* PropertyTable::find(PropertySetter::Type type, std::string_view name) const {
    for (const PropertySetter& setter : _byType[size_t(type)])
        if (setter.getName() == name) return &setter;
    return nullptr;
}

}  // namespace drovik
