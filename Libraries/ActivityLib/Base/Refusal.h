#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "base/Log.h"

namespace actlib {

/// For an event's `create`, when a key of its file can't work: says so, lets go of the system and answers null.
inline std::nullptr_t refuse(ALBaseSystem* system, const std::string& key, const std::string& value = "") {
    base::log::warning("events", "The event \"%s\" stays off: its \"%s\" can't work%s.", system->getName().c_str(),
                       key.c_str(), value.empty() ? "" : (" as \"" + value + '"').c_str());
    system->release();
    return nullptr;
}

}  // namespace actlib
