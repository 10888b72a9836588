#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Log.h"
#include "keyvalue/Value.h"

namespace keyvalue {

class Journal;
class Seal;

/// Typed values by key, from any thread. All are at hand in memory; a set is appended to one file in microseconds and
/// outlives the process from then on, and a cut of power after `sync`.
///
/// What the disk refuses stays in memory all the same, so that values that belong together never part. The next change
/// and each `sync` try again, with everything that the file lacks in one step.
class Store {
public:
    /// Makes the folder when it is missing. With a wrong key the store begins empty and leaves the file alone.
    Store(std::string folder, std::string_view sealingKey);
    ~Store();

    /// `otherwise` when the key holds nothing or no value of that type. T is one of those that `read` knows.
    template <class T>
    T get(std::string_view key, T otherwise = {}, bool* found = nullptr) const {
        std::lock_guard guard(_mutex);
        const auto place = _values.find(key);
        const bool fits = place != _values.end() && read(place->second, otherwise);
        if (found) *found = fits;
        return otherwise;
    }

    /// False while the file lacks anything.
    bool set(std::string_view key, Value value);
    bool remove(std::string_view key);
    /// Several in one step, so that a kill leaves all or none. Each key once; one without a value is removed.
    bool change(const std::vector<std::pair<std::string, std::optional<Value>>>& changes);

    /// Waits for the disk. Others may read and set meanwhile.
    bool sync();

    /// One file with all values; `folder` may hold other files too. False when the old one there stayed.
    bool backUp(const std::string& folder) const;
    /// Replaces all values by those of a back-up. False when there is no whole one; then nothing changes.
    bool restore(const std::string& folder);

    /// From now on the store answers defaults and takes nothing.
    void close();
    bool isClosed() const;

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    using Values = std::unordered_map<std::string, Value, Hash, std::equal_to<>>;

    /// Empty when it can't be sealed.
    std::string toRecord(std::string_view key, const Value& value) const;
    /// False when the record is sealed with another key.
    bool apply(std::string_view record, Values& values) const;
    /// The whole store as the file's content. Empty also when it can't be sealed.
    std::string toFrames() const;
    void load();
    /// Changes the value in memory alone.
    void put(std::string_view key, std::optional<Value> value);
    /// Brings what the file lacks to it, in one record.
    bool write();

    const std::string _folder;
    const std::unique_ptr<Seal> _seal;
    std::mutex _syncing;  ///< Held while the journal is brought to disk or exchanged; taken before `_mutex`.
    mutable std::mutex _mutex;
    Values _values;
    std::set<std::string> _unwritten;   ///< Keys that the file doesn't have as they are here.
    std::unique_ptr<Journal> _journal;  ///< Null when nothing can be kept.
    size_t _tidySize = 0;               ///< Of the file when it last held nothing but the values.
    bool _isClosed = false;
};

/// Where stores lie that are given no folder, and what the log says of stores.
void start(std::string rootFolder, base::log::Priority lowest = base::log::Priority::Info);

/// The open store of that id, whatever folder and key are given; or a new one, never null. It stays open until it is
/// closed.
std::shared_ptr<Store> open(const std::string& id, const std::string& folder = "", std::string_view sealingKey = "");

}  // namespace keyvalue
