#include <filesystem>

#include "base/SafeFile.h"
#include "servers/Servers.h"

namespace fs = std::filesystem;

namespace servers {

namespace {

bool linkAll(const fs::path& from, const fs::path& to) try {
    fs::remove_all(to);
    fs::create_directories(to);
    for (const auto& entry : fs::recursive_directory_iterator(from, fs::directory_options::follow_directory_symlink)) {
        const fs::path link = to / entry.path().lexically_relative(from);
        if (entry.is_directory())
            fs::create_directory(link);
        else
            fs::create_symlink(fs::absolute(entry.path()), link);
    }
    return true;
} catch (const fs::filesystem_error&) {
    return false;
}

}  // namespace

void Servers::setAppValue(std::string_view section, std::string_view key, std::string_view value) {
    const std::lock_guard guard(_mutex);
    _appValues.append("\n[").append(section).append("]\n").append(key).append(" = ").append(value).append("\n");
}

void Servers::changeContent(std::string name, std::function<std::string(std::string)> change) {
    const std::lock_guard guard(_mutex);
    _changes.emplace_back(std::move(name), std::move(change));
}

bool Servers::writeContent(const std::string& assets, const std::string& copy) const {
    std::unique_lock guard(_mutex);
    auto changes = _changes;
    // A section may stand twice, and the later value of a key counts. A game without the file stays without it.
    if (fs::exists(assets + "/bin/app.txt"))
        changes.emplace_back("app.txt", [values = _appValues](const std::string& text) { return text + values; });
    guard.unlock();

    return linkAll(assets, copy) && std::ranges::all_of(changes, [&](const auto& change) {
               const std::string path = copy + "/bin/" + change.first;
               return base::replaceFile(path, change.second(base::readFile(path).value_or("")));
           });
}

}  // namespace servers
