#include "local_storage/Folders.h"

namespace fs = std::filesystem;

namespace folders {

std::optional<std::vector<fs::directory_entry>> listBelow(const fs::path& folder) {
    std::error_code problem;
    std::vector<fs::directory_entry> entries;
    for (fs::recursive_directory_iterator place(folder, problem), end; !problem && place != end;) {
        entries.push_back(*place);
        place.increment(problem);
    }
    return problem ? std::nullopt : std::optional(std::move(entries));
}

bool exists(const fs::path& path) {
    std::error_code ignored;
    return fs::exists(path, ignored);
}

bool rename(const fs::path& from, const fs::path& to) {
    std::error_code problem;
    fs::rename(from, to, problem);
    return !problem;
}

bool remove(const fs::path& path) {
    std::error_code problem;
    for (int attempt = 0; attempt < 10; ++attempt) {
        fs::remove_all(path, problem);
        if (!problem) return true;
    }
    return false;
}

}  // namespace folders
