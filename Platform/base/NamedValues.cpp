/*
 * Keeps texts by name under a lock and reads them as text, number or switch. The readers go
 * through `find`, which copies the value out, so nothing points into the map once the lock is
 * released.
 */
#include "base/NamedValues.h"

#include "base/Numbers.h"

namespace base {

bool NamedValues::assign(std::string_view assignment) {
    // The first "=" divides: "a=b=c" sets "a" to "b=c".
    const size_t middle = assignment.find('=');
    if (middle == assignment.npos) return false;
    set(std::string(assignment.substr(0, middle)), std::string(assignment.substr(middle + 1)));
    return true;
}

void NamedValues::set(const std::string& name, std::string value) {
    if (find(name) == value) return;
    {
        const std::lock_guard guard(_mutex);
        _values[name] = std::move(value);
    }
    // Called without the lock, so that an observer may read or set values here.
    changes(name);
}

std::string NamedValues::text(std::string_view name, std::string_view usual) const {
    return find(name).value_or(std::string(usual));
}

double NamedValues::number(std::string_view name, double usual) const {
    const auto value = find(name);
    return value ? leadingNumber(*value) : usual;
}

bool NamedValues::isOn(std::string_view name, bool usual) const {
    const auto value = find(name);
    // Letter case counts, and any other text is off even when `usual` is true.
    return value ? value == "on" || value == "true" || value == "yes" || value == "1" : usual;
}

std::optional<std::string> NamedValues::find(std::string_view name) const {
    const std::lock_guard guard(_mutex);
    const auto found = _values.find(name);
    return found == _values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace base
