/*
 * Keeps what is known of each object: its name, listeners, position, volume, parameters and
 * switches. Objects have to be added first; changes to an unknown one are dropped. `hear` brings
 * an object and its listener together into a gain and a pan.
 */
#include "sound/Objects.h"

#include <algorithm>
#include <cmath>

namespace sound {

Objects::Record* Objects::find(Object id) {
    const auto found = _objects.find(id);
    return found == _objects.end() ? nullptr : &found->second;
}

void Objects::add(Object id, std::string_view name) {
    // Adding an object again keeps its record, and an empty name doesn't wipe the old one.
    Record& record = _objects[id];
    if (!name.empty()) record.name = name;
}

void Objects::addListener(Object id, Object listener) {
    if (Record* record = find(id)) record->listeners.insert(listener);
}

void Objects::removeListener(Object id, Object listener) {
    if (Record* record = find(id)) record->listeners.erase(listener);
}

void Objects::setPlace(Object id, const Place& place) {
    // Only the position is kept, not the directions.
    if (Record* record = find(id)) record->position = place.position;
}

void Objects::setVolume(Object id, float volume) {
    if (Record* record = find(id)) record->volume = std::max(volume, 0.0f);
}

void Objects::setParameter(Object id, uint32_t parameter, float value) {
    if (Record* record = find(id)) record->parameters[parameter] = value;
}

void Objects::setSwitch(Object id, std::string_view group, std::string_view value) {
    if (Record* record = find(id)) record->switches.insert_or_assign(std::string(group), std::string(value));
}

Objects::Heard Objects::hear(Object id) const {
    const Record* record = find(id);
    if (!record) return {};
    // With several listeners, just the first one counts.
    const Record* listener = find(record->listeners.empty() ? _defaultListener : *record->listeners.begin());
    // Without a registered listener the object is silent.
    if (!listener) return {.gain = 0};

    // Half-way to the side at 500 points from the listener, and never quite there.
    const float side = record->position.x - listener->position.x;
    // 1500 points to the right give 1500 / 2000 = 0.75. Distance moves the sound sideways but
    // doesn't make it quieter.
    return {.gain = record->volume, .pan = side / (std::abs(side) + 500)};
}

const float* Objects::parameter(Object id, uint32_t parameter) const {
    const Record* record = find(id);
    // Null stands both for an unknown object and for a parameter that was not set on it.
    if (!record) return nullptr;
    const auto found = record->parameters.find(parameter);
    return found == record->parameters.end() ? nullptr : &found->second;
}

const Values& Objects::switches(Object id) const {
    // Lives as long as the program, so that a reference to it can be returned for an unknown
    // object.
    static const Values none;
    const Record* record = find(id);
    return record ? record->switches : none;
}

}  // namespace sound
