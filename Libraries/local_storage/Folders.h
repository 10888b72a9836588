#pragma once

#include <filesystem>
#include <optional>
#include <vector>

/// Folders as the storage layer handles them: failures are answers, not exceptions.
namespace folders {

/// All that lies below a folder, each folder before its content; links are not followed. Nothing when it can't be
/// listed.
std::optional<std::vector<std::filesystem::directory_entry>> listBelow(const std::filesystem::path& folder);

bool exists(const std::filesystem::path& path);
bool rename(const std::filesystem::path& from, const std::filesystem::path& to);
/// With all that it holds, also when somebody still puts files there. True also when there is none.
bool remove(const std::filesystem::path& path);

}  // namespace folders
