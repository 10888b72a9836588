/*
 * Resolves names to full paths and reads, lists, writes and removes what they stand for. A look-up
 * takes the current Setup under a short lock and then works on that snapshot, so a change made
 * meanwhile does not disturb it. Paths under "assets/" keep that prefix everywhere and are
 * translated by `onDisk` only when the file system is asked.
 */
#include "engine/files/Files.h"

#include <algorithm>
#include <filesystem>
#include <mutex>

#include <sys/stat.h>

#include "base/Log.h"
#include "base/SafeFile.h"

namespace engine {

namespace {

constexpr std::string_view Assets = "assets/";

// An empty path stays empty, as adding the slash would make it the root folder.
std::string asFolder(std::string_view path) {
    std::string folder(path);
    if (!folder.empty() && folder.back() != '/') folder += '/';
    return folder;
}

/// Everything that a look-up depends on. Threads share one that never changes; a change makes another.
struct Setup {
    std::string assets{Assets};
    std::string data = "./";
    std::vector<std::string> searchPaths;
    Files::Folders folders;
    Files::Packing packing;
    bool logsMissing = false;

    /// Where a file lies on this machine.
    std::string onDisk(std::string_view path) const {
        // With `assets` set to "/app/", "assets/ui/a.png" becomes "/app/ui/a.png".
        return Files::isPackaged(path) ? assets + std::string(path.substr(Assets.size())) : std::string(path);
    }

    /// Of what kind a path is, as the file system says; 0 when it is missing.
    mode_t kind(const std::string& path) const {
        struct stat facts {};
        return stat(onDisk(path).c_str(), &facts) == 0 ? facts.st_mode & S_IFMT : 0;
    }

    // Answers with the redirected path, or "" when nothing of the wanted kind is there. That
    // answer, used as a name again, passes through `redirect` again.
    std::string findAt(std::string path, mode_t wanted) const {
        if (packing.redirect) {
            // Without a slash rfind gives npos, and adding 1 wraps to 0: the folder is empty and
            // the file is the whole path.
            const size_t end = path.rfind('/') + 1;
            std::string folder = path.substr(0, end), file = path.substr(end);
            packing.redirect(folder, file);
            path = folder + file;
        }
        return kind(path) == wanted ? path : "";
    }

    std::string find(std::string_view name, mode_t wanted) const {
        if (name.empty()) return "";
        if (name.front() == '/' || Files::isPackaged(name)) return findAt(std::string(name), wanted);
        // With the search path "ui", "a.png" is tried as "assets/ui/a.png" and last as
        // "assets/a.png". The first hit wins.
        for (const std::string& searched : searchPaths) {
            const std::string folder = asFolder(searched);
            const std::string_view root = folder.starts_with('/') || Files::isPackaged(folder) ? "" : Assets;
            std::string found = findAt(std::string(root) + folder + std::string(name), wanted);
            if (!found.empty()) return found;
        }
        return findAt(std::string(Assets) + std::string(name), wanted);
    }
};

}  // namespace

struct Files::State {
    std::shared_ptr<const Setup> get() const {
        const std::lock_guard lock(mutex);
        return setup;
    }

    // Changes a copy and then swaps it in, so readers keep the Setup they hold. `change` runs
    // under the mutex, which is not recursive, so it must not call back into Files.
    template <class Change>
    void change(Change change) {
        const std::lock_guard lock(mutex);
        auto next = std::make_shared<Setup>(*setup);
        change(*next);
        setup = next;
    }

    mutable std::mutex mutex;
    std::shared_ptr<const Setup> setup = std::make_shared<Setup>();
};

Files& Files::get() {
    static Files& files = *new Files;
    return files;
}

Files::Files() : _state(std::make_unique<State>()) {}
Files::~Files() = default;

void Files::setAssetsFolder(std::string_view folder) {
    _state->change([&](Setup& setup) { setup.assets = asFolder(folder); });
}

void Files::setDataFolder(std::string_view folder) {
    _state->change([&](Setup& setup) { setup.data = asFolder(folder); });
    // Comes after the change, since `getDataFolder` takes the same lock.
    makeFolder(getDataFolder() + "files");
}

std::string Files::getDataFolder() const {
    return _state->get()->data;
}

bool Files::isDataFolder(std::string_view folder) const {
    // Compares the text as stored, with the "/" that `setDataFolder` appends.
    return _state->get()->data == folder;
}

std::string Files::getWritablePath() const {
    const auto setup = _state->get();
    // The hook runs outside the lock and may itself ask Files; the snapshot keeps it alive even if
    // it is replaced meanwhile.
    return setup->folders.writable ? setup->folders.writable() : setup->data + "files/";
}

std::string Files::getInsyncPath() const {
    const auto setup = _state->get();
    return setup->folders.insync ? setup->folders.insync() : setup->data + "files/";
}

void Files::addSearchPath(std::string_view path, bool front) {
    _state->change([&](Setup& setup) {
        // Erased first, so that the path is listed once, at its new place. Paths are compared as
        // text: "ui" and "ui/" are two.
        std::erase(setup.searchPaths, path);
        setup.searchPaths.emplace(front ? setup.searchPaths.begin() : setup.searchPaths.end(), path);
    });
}

void Files::removeSearchPath(std::string_view path) {
    _state->change([&](Setup& setup) { std::erase(setup.searchPaths, path); });
}

std::vector<std::string> Files::getSearchPaths() const {
    return _state->get()->searchPaths;
}

void Files::setSearchPaths(std::vector<std::string> paths) {
    _state->change([&](Setup& setup) { setup.searchPaths = std::move(paths); });
}

std::string Files::getFullPath(std::string_view name) const {
    const auto setup = _state->get();
    std::string path = setup->find(name, S_IFREG);
    // Only here is a miss logged; `isFile` and `isFolder` call `find` themselves and stay quiet.
    if (path.empty() && setup->logsMissing) {
        base::log::info("files", "No file \"%.*s\"", int(name.size()), name.data());
    }
    return path;
}

std::string Files::getFullPathBeside(std::string_view name, std::string_view otherFile) const {
    const auto setup = _state->get();
    const std::string other = setup->find(otherFile, S_IFREG);
    if (!other.empty() && !name.empty()) {
        // For "a.png" named by "assets/ui/a.fnt", this tries "assets/ui/a.png".
        std::string path = setup->findAt(other.substr(0, other.rfind('/') + 1) + std::string(name), S_IFREG);
        if (!path.empty()) return path;
    }
    return getFullPath(name);
}

bool Files::isFile(std::string_view name) const {
    return !_state->get()->find(name, S_IFREG).empty();
}

bool Files::isFolder(std::string_view name) const {
    return !_state->get()->find(name, S_IFDIR).empty();
}

size_t Files::getFileSize(std::string_view name) const {
    const auto setup = _state->get();
    std::error_code missing;
    // A missing file resolves to "", for which file_size reports an error. The size is that of the
    // bytes as stored, before `decode`.
    const auto size = std::filesystem::file_size(setup->onDisk(setup->find(name, S_IFREG)), missing);
    return missing ? 0 : size_t(size);
}

std::vector<std::string> Files::listFolder(std::string_view name) const {
    const auto setup = _state->get();
    std::vector<std::string> names;
    std::error_code missing;
    // With an error the iterator is already at its end, so a missing folder gives an empty list.
    for (const auto& entry : std::filesystem::directory_iterator(setup->onDisk(setup->find(name, S_IFDIR)), missing)) {
        names.push_back(entry.path().filename().string());
    }
    // The file system promises no order.
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::isPackaged(std::string_view fullPath) {
    return fullPath.starts_with(Assets);
}

std::string Files::readText(std::string_view name) const {
    return readBytes(name).value_or("");
}

std::optional<std::string> Files::readBytes(std::string_view name) const {
    const std::string path = getFullPath(name);
    if (path.empty()) return std::nullopt;
    const auto setup = _state->get();
    if (setup->packing.cached) {
        // Returned as they are, past `decode`, so the hook must give bytes that are decoded
        // already.
        if (auto bytes = setup->packing.cached(path)) return bytes;
    }
    auto bytes = base::readFile(setup->onDisk(path));
    if (!bytes) {  // another thread may just have moved it to another search path
        const std::string moved = getFullPath(name);
        // Tries again only if the name now leads elsewhere; the same path again means that the
        // read itself failed.
        if (!moved.empty() && moved != path) return readBytes(moved);
    }
    if (bytes && setup->packing.decode) setup->packing.decode(path, *bytes);
    return bytes;
}

bool Files::write(std::string_view path, std::string_view bytes) const {
    // The path is taken as it is, without the search paths. Packaged files are refused.
    const bool written = !path.empty() && !isPackaged(path) && base::replaceFile(std::string(path), bytes);
    if (!written) base::log::error("files", "Could not write \"%.*s\"", int(path.size()), path.data());
    return written;
}

bool Files::makeFolder(std::string_view path) const {
    std::error_code failed;
    std::filesystem::create_directories(path, failed);
    // create_directories also answers false for a folder that existed before, so the result is
    // asked of the file system.
    return std::filesystem::is_directory(path, failed);
}

bool Files::remove(std::string_view path) const {
    std::error_code failed;
    // On an error remove_all returns the largest number, which is above 0 too, so `failed` has to
    // be checked as well.
    return !path.empty() && !isPackaged(path) && std::filesystem::remove_all(path, failed) > 0 && !failed;
}

bool Files::isMissingLogged() const {
    return _state->get()->logsMissing;
}

void Files::setMissingLogged(bool logged) {
    _state->change([&](Setup& setup) { setup.logsMissing = logged; });
}

void Files::setFolders(Folders folders) {
    _state->change([&](Setup& setup) { setup.folders = std::move(folders); });
}

void Files::setPacking(Packing packing) {
    // Look-ups that are under way finish with the hooks they started with.
    _state->change([&](Setup& setup) { setup.packing = std::move(packing); });
}

}  // namespace engine
