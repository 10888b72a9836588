#pragma once

#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

/// What of an older installation's data moves into the storage spaces, and what of it stays on the device.
struct DataSyncConfig {
    DataSyncConfig() = default;
    /// What is missing or of another form is false or empty.
    explicit DataSyncConfig(std::string_view text);

    bool enableOldDataConvert = false;
    std::unordered_set<std::string> insyncExactFiles;  ///< Files that stay, by their whole path.
    std::vector<std::string> insyncContainsFiles;      ///< Files that stay when their path contains one of these.
    std::unordered_set<std::string> insyncKVList;      ///< Keys of settings that stay.
};
