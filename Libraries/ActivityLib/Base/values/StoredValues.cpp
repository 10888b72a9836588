/*
 * Reads and writes one event's settings under keys built in a shared buffer. Even the const
 * getters overwrite that buffer, so one object must not be used from two threads at once.
 */
#include "ActivityLib/Base/values/StoredValues.h"

#include "engine/files/Settings.h"

namespace actlib {

using engine::Settings;

bool StoredValues::flag(std::string_view suffix, bool otherwise) const {
    return Settings::get().getBool(keyOf(suffix), otherwise);
}

int StoredValues::number(std::string_view suffix, int otherwise) const {
    return Settings::get().getInt(keyOf(suffix), otherwise);
}

double StoredValues::real(std::string_view suffix) const {
    return Settings::get().getDouble(keyOf(suffix));
}

std::string StoredValues::text(std::string_view suffix) const {
    return Settings::get().getText(keyOf(suffix));
}

void StoredValues::store(std::initializer_list<std::pair<std::string_view, engine::Value>> values) {
    // A key is used before the next `keyOf` overwrites it, and one flush serves the whole group.
    for (const auto& [suffix, value] : values) Settings::get().set(keyOf(suffix), value);
    Settings::get().flush();
}

}  // namespace actlib
