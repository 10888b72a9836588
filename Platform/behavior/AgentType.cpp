/*
 * Stores the methods and properties of an agent class under the numbers of their names.
 */
#include "behavior/AgentType.h"

#include <zlib.h>

namespace behavior {
namespace {

template <class Member>
const Member* find(const std::unordered_map<uint32_t, Member>& members, std::string_view name) {
    const auto found = members.find(nameId(name));
    // Different names can have the same number, so the name itself is compared too.
    return found != members.end() && found->second.name == name ? &found->second : nullptr;
}

}  // namespace

uint32_t nameId(std::string_view name) {
    const auto length = static_cast<Bytef>(name.size());
    const auto sum = crc32(0, reinterpret_cast<const Bytef*>(name.data()), static_cast<uInt>(name.size()));
    // Only the lowest byte of the length goes in, a 4 after "walk". The `~` takes back the
    // inversion with which zlib ends.
    return ~static_cast<uint32_t>(crc32(sum, &length, 1));
}

void AgentType::add(Method method) {
    _methods.insert_or_assign(nameId(method.name), std::move(method));
}

void AgentType::add(Property property) {
    _properties.insert_or_assign(nameId(property.name), std::move(property));
}

const Method* AgentType::findMethod(std::string_view name) const {
    return find(_methods, name);
}

const Property* AgentType::findProperty(std::string_view name) const {
    return find(_properties, name);
}

}  // namespace behavior
