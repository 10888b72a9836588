#pragma once

#include <string_view>

namespace tidemere {

/// A row of a table that says what a system does for the name of a button or of a notification.
template <class System>
struct NamedAction {
    std::string_view name;
    void (System::*run)();
};

/// A name that the table lacks does nothing.
template <class System, size_t Count>
void dispatch(const NamedAction<System> (&actions)[Count], std::string_view name, System& system) {
    for (const auto& action : actions)
        if (action.name == name) return (system.*action.run)();
}

}  // namespace tidemere
