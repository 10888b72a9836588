#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"

#include <fstream>

#include <fcntl.h>
#include <unistd.h>

#include "base/Log.h"
#include "base/Md5.h"
#include "base/SafeFile.h"
#include "local_storage/Zip.h"

namespace fs = std::filesystem;

namespace HXHotUpdate {

namespace {

/// Throws. What is a file on one side and a folder on the other gives way to the source.
void merge(const fs::path& source, const fs::path& target) {
    if (fs::is_regular_file(target)) fs::remove(target);
    fs::create_directories(target);
    for (const auto& entry : std::vector<fs::directory_entry>(fs::directory_iterator(source), {})) {
        const fs::path destination = target / entry.path().filename();
        if (entry.is_directory()) {
            merge(entry, destination);
            continue;
        }
        if (fs::is_directory(destination)) fs::remove_all(destination);
        fs::rename(entry, destination);
    }
    base::syncFolder(target);
}

bool syncOne(const fs::path& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    const bool isSynced = fsync(file) == 0;
    return ::close(file) == 0 && isSynced;
}

const char* describe(unzip::Outcome failure) {
    using enum unzip::Outcome;
    switch (failure) {
        case CannotOpen:
            return "Cannot open ZIP file!";
        case NoEntryName:
            return "Could not read file info";
        case CannotOpenEntry:
            return "Could not open file";
        case CannotRead:
            return "Error -1 has occurred while reading the file";
        case TooLarge:
            return "The archive holds too much";
        default:
            return "Could not open destination file";
    }
}

}  // namespace

bool staysInside(std::string_view name) {
    return name.find('\0') == name.npos && ("/" + std::string(name) + "/").find("/../") == name.npos;
}

bool isPatchName(std::string_view name) {
    const bool isStateFile = name.starts_with("hx_hot_update_");
    return !name.empty() && name != "." && name.find('/') == name.npos && staysInside(name) && !isStateFile;
}

std::string versionFolder(const std::string& root, const std::string& patch, int32_t version) {
    return root + "/" + patch + "___" + std::to_string(version);
}

std::vector<std::string> listVersionFolders(const std::string& root, const std::string& patch) {
    std::vector<std::string> folders;
    std::error_code problem;
    for (fs::directory_iterator place(root, problem), end; !problem && place != end; place.increment(problem)) {
        const std::string name = place->path().filename();
        const size_t beforeNumber = name.find_last_not_of("0123456789");
        if (beforeNumber != name.npos && beforeNumber + 1 < name.size() &&
            name.substr(0, beforeNumber + 1) == patch + "___")
            folders.push_back(root + "/" + name);
    }
    return folders;
}

bool isFile(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

bool makeFolder(const std::string& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored) || fs::create_directories(path, ignored);
}

bool removeAll(const std::string& path) {
    std::error_code ignored;
    fs::remove_all(path, ignored);
    return !fs::exists(path, ignored);
}

bool ensureDirectoryExists(const std::string& path) {
    return makeFolder(path.substr(0, path.find_last_of("/\\")));
}

bool moveFile(const std::string& source, const std::string& target) {
    return ensureDirectoryExists(target) && std::rename(source.c_str(), target.c_str()) == 0;
}

bool copyFile(const std::string& source, const std::string& target) {
    std::ifstream from(source, std::ios::binary);
    base::NewFile to(target);
    if (!from || !to) {
        base::log::error(Tag, "Error opening files!");
        return false;
    }
    std::string block(64 << 10, '\0');
    while (from.read(block.data(), std::streamsize(block.size())).gcount() > 0)
        to.write({block.data(), size_t(from.gcount())});
    return !from.bad() && to.finish();
}

bool moveTempFilesToPatch(const fs::path& source, const fs::path& target) try {
    if (!fs::exists(source)) return true;
    merge(source, target);
    fs::remove_all(source);
    return true;
} catch (const fs::filesystem_error& error) {
    base::log::error(Tag, "文件移动失败: %s", error.what());
    return false;
}

bool bringToDisk(const std::string& folder) try {
    if (!fs::exists(folder)) return true;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (!syncOne(entry)) return false;
    return syncOne(folder) && syncOne(fs::path(folder).parent_path());
} catch (const fs::filesystem_error&) {
    return false;
}

bool _checkMD5(const std::string& file, const std::string& expected) {
    return base::md5OfFile(file) == expected;
}

bool unzipFile(const std::string& archive, const std::string& folder) {
    const unzip::Outcome outcome = unzip::file(archive, folder, {.isFlat = true});
    if (outcome != unzip::Outcome::Done) base::log::error(Tag, "%s", describe(outcome));
    return outcome == unzip::Outcome::Done;
}

size_t write_data(const void* buffer, size_t size, size_t count, std::ofstream& file) {
    return file.write(static_cast<const char*>(buffer), std::streamsize(size * count)) ? size * count : 0;
}

}  // namespace HXHotUpdate
