#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/values/Value.h"

namespace engine {

/// A place where settings are kept, by key.
class SettingsStore {
public:
    /// A key without a value is removed.
    using Changes = std::map<std::string, std::optional<Value>, std::less<>>;

    virtual ~SettingsStore() = default;

    /// Null when there is none.
    virtual Value find(std::string_view key) = 0;
    /// Readable at once, and not lost when the program is killed.
    virtual void set(const std::string& key, const Value& value) = 0;
    virtual void remove(const std::string& key) = 0;
    /// One after the other, unless the store can do it in one step.
    virtual void change(const Changes& changes);
    /// Brings everything to the disk; without `wait`, soon and on another thread.
    virtual void flush(bool wait) = 0;
};

/// Small values that outlive the program: switches, counters, dates.
///
/// Numbers read back under any number type, whatever type was written. A text is no number. Settings that
/// belong to each other are changed inside a `StoredTogether`.
class Settings {
public:
    /// The program's own, made on first use. It outlives all static objects.
    static Settings& get();

    bool getBool(std::string_view key, bool otherwise = false) const;
    int getInt(std::string_view key, int otherwise = 0) const;
    float getFloat(std::string_view key, float otherwise = 0) const;
    double getDouble(std::string_view key, double otherwise = 0) const;
    /// A text or bytes, zeros included.
    std::string getText(std::string_view key, std::string_view otherwise = "") const;

    /// A bool, int, float, double or text.
    void set(std::string_view key, const Value& value);
    void remove(std::string_view key);

    /// Returns at once; a worker brings the settings to the disk.
    void flush();
    void flushAndWait();

    /// Keeps settings elsewhere from now on; null goes back to the built-in place.
    void setStore(std::shared_ptr<SettingsStore> store);
    const std::shared_ptr<SettingsStore>& getStore() const { return _store; }

    /// The file beside the writable folder. Still there when another store is set.
    SettingsStore& builtIn() const;

private:
    Settings();
    /// Null when there is none.
    Value find(std::string_view key) const;
    Value findNumber(std::string_view key) const;

    std::shared_ptr<SettingsStore> _builtIn, _store;
};

}  // namespace engine
