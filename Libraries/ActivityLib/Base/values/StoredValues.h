#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "engine/values/Ref.h"
#include "engine/values/Value.h"

namespace actlib {

/// What one event keeps in the stored settings. Each key is the event's own followed by a suffix, such as ".rank".
class StoredValues : public engine::Ref {
public:
    explicit StoredValues(std::string key) : _key(std::move(key)) {}

protected:
    bool flag(std::string_view suffix, bool otherwise = false) const;
    int number(std::string_view suffix, int otherwise = 0) const;
    double real(std::string_view suffix) const;
    std::string text(std::string_view suffix) const;

    /// Not lost by a kill from here on. Never waits for the disk.
    void store(std::string_view suffix, const engine::Value& value) { store({{suffix, value}}); }
    void store(std::initializer_list<std::pair<std::string_view, engine::Value>> values);

    std::string _key;

private:
    /// Good until the next one. Values are read every second, and this asks for no memory.
    std::string_view keyOf(std::string_view suffix) const { return _lastKey.assign(_key).append(suffix); }

    mutable std::string _lastKey;
};

}  // namespace actlib
