#pragma once

#include <filesystem>
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

/// The hot update's work on files, by full paths. Nothing here throws, and failures are logged.
namespace HXHotUpdate {

/// Of all its lines in the log.
inline constexpr char Tag[] = "hot update";

/// Whether a name from the service, joined to a folder, stays below that.
bool staysInside(std::string_view name);
/// Whether it can be a folder directly in the patch root.
bool isPatchName(std::string_view name);

/// The folder in the patch root for one version's files.
std::string versionFolder(const std::string& root, const std::string& patch, int32_t version);
/// All of those that there are of a patch.
std::vector<std::string> listVersionFolders(const std::string& root, const std::string& patch);

bool isFile(const std::string& path);
/// With all missing parents. True when it is there afterwards.
bool makeFolder(const std::string& path);
/// With all that it holds. True when it is gone afterwards.
bool removeAll(const std::string& path);
/// Makes the folder that holds the path.
bool ensureDirectoryExists(const std::string& path);

/// Both make the target's folder. The target is there whole or not at all.
bool moveFile(const std::string& source, const std::string& target);
bool copyFile(const std::string& source, const std::string& target);

/// Merges file by file, each renamed over the old one, and removes the source. No source is no failure.
bool moveTempFilesToPatch(const std::filesystem::path& source, const std::filesystem::path& target);

/// Brings a folder and all that it holds to the disk. No folder is no failure.
bool bringToDisk(const std::string& folder);

/// `expected` is in lower case.
bool _checkMD5(const std::string& file, const std::string& expected);

/// The archive must be flat.
bool unzipFile(const std::string& archive, const std::string& folder);

/// Answers how many bytes were written.
size_t write_data(const void* buffer, size_t size, size_t count, std::ofstream& file);

}  // namespace HXHotUpdate
