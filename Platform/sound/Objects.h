#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "sound/Engine.h"
#include "sound/Events.h"

namespace sound {

/// Values of parameters, from 0 to 100, by the number of their name.
using Parameters = std::map<uint32_t, float>;

/// Switches or states: the value that each group has.
using Values = std::map<std::string, std::string, std::less<>>;

/// The objects that sounds belong to, and what each of them does to its sounds.
class Objects {
public:
    void add(Object id, std::string_view name);
    void remove(Object id) { _objects.erase(id); }
    void clear() { *this = {}; }
    bool has(Object id) const { return _objects.contains(id); }

    void setDefaultListener(Object listener) { _defaultListener = listener; }
    void addListener(Object id, Object listener);
    void removeListener(Object id, Object listener);
    void setPlace(Object id, const Place& place);
    void setVolume(Object id, float volume);
    void setParameter(Object id, uint32_t parameter, float value);
    void setSwitch(Object id, std::string_view group, std::string_view value);

    struct Heard {
        float gain = 1, pan = 0;
    };

    /// How a sound of this object reaches its listener.
    Heard hear(Object id) const;

    /// Null when it was never set.
    const float* parameter(Object id, uint32_t parameter) const;
    const Values& switches(Object id) const;

private:
    struct Record {
        std::string name;
        float volume = 1;
        glm::vec3 position{0, 0, 0};
        std::set<Object> listeners;
        Parameters parameters;
        Values switches;
    };

    Record* find(Object id);
    const Record* find(Object id) const { return const_cast<Objects*>(this)->find(id); }

    std::map<Object, Record> _objects;
    Object _defaultListener = 0;
};

}  // namespace sound
