#include <filesystem>
#include <ranges>

#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "local_storage/Utils.h"

namespace fs = std::filesystem;

namespace HollixSDK {

namespace {

constexpr size_t Listed = 10;

std::vector<fs::path> entriesOf(const fs::path& folder) {
    std::vector<fs::path> entries;
    std::error_code problem;
    for (fs::directory_iterator entry(folder, problem), end; !problem && entry != end; entry.increment(problem))
        entries.push_back(entry->path());
    return entries;
}

/// 0 for what is no file.
uintmax_t sizeOf(const fs::path& file) {
    std::error_code problem;
    const uintmax_t size = fs::file_size(file, problem);
    return problem ? 0 : size;
}

}  // namespace

std::string getAllFileWithSize() {
    std::multimap<uintmax_t, std::string, std::greater<>> kilobytes;
    for (const fs::path& entry : entriesOf(Utils::getHostDir())) {
        std::error_code ignored;
        if (!fs::is_regular_file(entry, ignored) && !fs::is_directory(entry, ignored)) continue;
        uintmax_t size = sizeOf(entry);
        for (const fs::path& inner : entriesOf(entry)) size += sizeOf(inner);
        kilobytes.emplace(size / 1000, entry.filename());
    }
    std::string text;
    for (const auto& [size, name] : kilobytes | std::views::take(Listed))
        text += name + ":" + std::to_string(size) + "_";
    return text;
}

}  // namespace HollixSDK
