#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "bake/files/BakeFile.h"
#include "bake/files/VornBakeSpineIO.h"

/// Keeps bake files by their key, the name without folder and ending, and builds each animation when it is first asked
/// for. Main thread only. A file that is missing or damaged costs one log line and has no animations.
class VornSpineBakeManage {
public:
    static constexpr std::string_view Ending = ".vb";

    static VornSpineBakeManage* getInstance();
    /// Loads that are under way are dropped.
    static void destoryInstance();

    // ---- Loading. A directory ends in "/"; without one the search paths count. A key that is loaded stays as it is.

    /// With `tailRead`, and `EngineConfig::isCharacterVbCache` off, the host reads only the index and what is shown.
    void loadAnimationFile(const std::string& key, const std::string& directory, bool tailRead);
    /// On another thread; the file is there in a later frame.
    void loadAnimationFileAsync(const std::string& key, const std::string& directory, bool tailRead);
    /// Waits until that thread has read all that was asked for.
    void _release();

    /// Null when there is none, or its record is damaged.
    VornAnimationBakeModel* getAnimateByName(const std::string& key, const std::string& name);
    /// Appends the names of a file's animations.
    void fetchAnimations(const std::string& key, std::vector<std::string>& names) const;
    /// Whether the log has told already why this animation isn't there.
    bool hasFailed(const std::string& key, const std::string& name) const;

    /// Drops all but the names; the next load reads the file anew. Nodes keep what they play.
    void releaseAimationFile(const std::string& key);

    // ---- Baking

    void setInDrovikToolMode() { _toolMode = true; }
    bool isInDrovikToolMode() const { return _toolMode; }
    /// Names the file that finished models are collected for.
    void startBake(const std::string& key) { _currentBakeFile = key; }
    /// Unless the file has a model of this name.
    void setCurrentAnimationBakeModel(const std::string& name, VornAnimationBakeModel* model);
    /// Writes each file that something was baked for, with all its animations. False when one failed.
    bool endBakeSaveToFile(const std::string& directory);

private:
    struct Entry {
        bake::BakeFile file;
        VornBakeSpineIO::Animations animations;  ///< Null where the record is damaged.
        bool isLoaded = false, isBaked = false;
    };

    VornSpineBakeManage() = default;
    bool isLoaded(const std::string& key) const;
    void keep(const std::string& key, bake::BakeFile file);
    engine::RefPtr<VornAnimationBakeModel> build(const bake::BakeFile& file, const std::string& name) const;

    std::unordered_map<std::string, Entry> _files;
    std::string _currentBakeFile, _directory;
    bool _toolMode = false;
    std::shared_ptr<std::atomic<bool>> _isGone = std::make_shared<std::atomic<bool>>(false);  ///< For pending loads.
};
