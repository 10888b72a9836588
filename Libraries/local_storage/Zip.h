#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

/// Unpacks zip archives into a folder, which is made if need be. Nothing is written outside of it, and each file is
/// there whole or not at all. The first failure ends it, with a line in the log; the files before it stay.
namespace unzip {

struct Options {
    std::string password;
    uint64_t limit = 256u << 20;                       ///< Of all entries together, unpacked.
    bool isFlat = false;                               ///< Every entry must be a plain file name, without a folder.
    std::function<bool(std::string_view name)> takes;  ///< Other entries are passed over. Without it, none is.
};

enum class Outcome {
    Done,
    CannotOpen,  ///< The archive is missing, cut off, or none.
    NoEntryName,
    BadName,          ///< It would lead out of the folder, or isn't flat.
    CannotOpenEntry,  ///< Also with a wrong password.
    CannotRead,
    CannotWrite,
    TooLarge,
};

Outcome file(const std::filesystem::path& archive, const std::filesystem::path& folder, const Options& options = {});
Outcome bytes(const std::string& archive, const std::filesystem::path& folder, const Options& options = {});

}  // namespace unzip
