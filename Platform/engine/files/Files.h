#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Finds, reads and writes files by name, from any thread.
///
/// What the program brings lies under "assets/", also on the desktop. Names are looked up through the search paths, and
/// what a look-up answers is itself accepted as a name. A missing file is empty, quietly.
class Files {
public:
    /// The program's own, made on first use. It outlives all static objects.
    static Files& get();

    Files();
    ~Files();

    // ---- Where files lie on this machine

    /// The folder that "assets/" stands for.
    void setAssetsFolder(std::string_view folder);

    /// Holds the writable folder and, beside it, the built-in settings.
    void setDataFolder(std::string_view folder);
    std::string getDataFolder() const;
    /// Whether it is still this one.
    bool isDataFolder(std::string_view folder) const;

    /// For what the player must not lose. Ends in "/".
    std::string getWritablePath() const;
    /// For caches and downloads, which no cloud takes along. Ends in "/".
    std::string getInsyncPath() const;

    // ---- Search paths. Below each other: these, in order, then "assets/" itself.

    /// A relative path lies under "assets/". One that is there already moves.
    void addSearchPath(std::string_view path, bool front = false);
    void removeSearchPath(std::string_view path);
    /// As they were added.
    std::vector<std::string> getSearchPaths() const;
    void setSearchPaths(std::vector<std::string> paths);

    // ---- Finding

    /// "" when there is no such file.
    std::string getFullPath(std::string_view name) const;
    /// Of a file that another one names: beside that one first, then through the search paths.
    std::string getFullPathBeside(std::string_view name, std::string_view otherFile) const;
    bool isFile(std::string_view name) const;
    bool isFolder(std::string_view name) const;
    /// Bytes; 0 when it is missing.
    size_t getFileSize(std::string_view name) const;
    /// Names of the files and folders inside, in order.
    std::vector<std::string> listFolder(std::string_view name) const;
    /// Whether a full path is one that the program brings. Any other file may go or change while it runs.
    static bool isPackaged(std::string_view fullPath);

    // ---- Reading

    /// "" when it is missing.
    std::string readText(std::string_view name) const;
    /// Nothing when it is missing, which tells that from an empty file.
    std::optional<std::string> readBytes(std::string_view name) const;

    // ---- Writing, by full path. False when it failed; a file then stays as it was.

    bool write(std::string_view path, std::string_view bytes) const;
    bool makeFolder(std::string_view path) const;
    /// A file, or a folder with all that it holds.
    bool remove(std::string_view path) const;

    /// Whether a name that is not found is logged. Off at first.
    bool isMissingLogged() const;
    void setMissingLogged(bool logged);

    // ---- What upper floors change. An empty function takes a hook away again.

    /// Other writable folders, each ending in "/". They may change while the program runs.
    struct Folders {
        std::function<std::string()> writable;
        std::function<std::string()> insync;
    };
    void setFolders(Folders folders);

    /// How packed files are found and read.
    struct Packing {
        /// Changes folder (ending in "/") and file before it is tested whether they exist.
        std::function<void(std::string& folder, std::string& file)> redirect;
        /// Bytes that are at hand already, by full path.
        std::function<std::optional<std::string>(const std::string& fullPath)> cached;
        /// Turns bytes as stored into what they mean.
        std::function<void(const std::string& fullPath, std::string& bytes)> decode;
    };
    void setPacking(Packing packing);

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
