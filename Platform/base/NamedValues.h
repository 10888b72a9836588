#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "base/CallbackList.h"

namespace base {

/// Texts by name, as a person sets them with "name=value". For any thread.
class NamedValues {
public:
    /// False when there is no "=".
    bool assign(std::string_view assignment);
    void set(const std::string& name, std::string value);

    /// Each answers `usual` when the name isn't set.
    bool has(std::string_view name) const { return find(name).has_value(); }
    std::string text(std::string_view name, std::string_view usual = "") const;
    double number(std::string_view name, double usual = 0) const;
    /// "on", "true", "yes" and "1" are on.
    bool isOn(std::string_view name, bool usual) const;

    /// Hears the name of each value that has become another.
    CallbackList<std::string> changes;

private:
    std::optional<std::string> find(std::string_view name) const;

    mutable std::mutex _mutex;
    std::map<std::string, std::string, std::less<>> _values;
};

}  // namespace base
