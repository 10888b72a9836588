#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace desktop {

/// A saved game in the cloud, which is a folder that several phones may share. Each is one file, replaced whole.
struct Snapshot {
    std::string description;
    int64_t progress = 0;
    int64_t time = 0;  ///< Of the save, in milliseconds since 1970.
    int64_t playedTime = 0;
    std::string data;

    /// Nothing when the cloud has none of that name.
    static std::optional<Snapshot> read(const std::string& cloud, const std::string& name);
    bool write(const std::string& cloud, const std::string& name) const;
};

}  // namespace desktop
