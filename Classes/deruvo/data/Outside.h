#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Vellora {

/// What the puzzle asks of the program around it: files, stored settings, sprite sheets, sounds.
///
/// `Outside` itself works on plain files and memory, so that tools and tests need nothing else. The game installs one
/// that asks the engine.
class Outside {
public:
    /// Search paths are relative to the working folder or full; the writable folder ends with "/".
    explicit Outside(std::vector<std::string> searchPaths = {}, std::string writablePath = "./");
    virtual ~Outside() = default;

    static Outside& get();

    /// Replaces the one in use and answers it. Null brings back plain files.
    static std::unique_ptr<Outside> install(std::unique_ptr<Outside> outside);

    /// The whole file, looked up through the search paths; nothing when there is none.
    virtual std::optional<std::string> readFile(const std::string& name) const;
    virtual std::vector<std::string> getSearchPaths() const;
    /// In front of the others.
    virtual void addSearchPath(const std::string& folder);
    virtual std::string getWritablePath() const;

    /// Empty when nothing is stored.
    virtual std::string getSetting(const std::string& key) const;
    virtual void setSetting(const std::string& key, const std::string& text);

    /// Registers the frames of a sprite sheet, at once.
    virtual void loadSheet(const std::string& name);
    /// Registers a sheet in the background. `done` is called exactly once, later or at once, also for a broken one.
    virtual void loadSheetLater(const std::string& name, std::function<void()> done);

    virtual void playSound(const std::string& name);

private:
    std::vector<std::string> _searchPaths;
    std::string _writablePath;
    std::map<std::string, std::string> _settings;
};

}  // namespace Vellora
