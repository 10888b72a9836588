#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/pictures/Texture.h"

/// Loads textures and sheets, and takes them out of the engine's caches again once nobody shows them.
///
/// What is queued for removal waits as many frames as it is still in use; it goes in the first one in which only its
/// cache holds it.
class LibTexture {
public:
    using Callback = std::function<void()>;

    /// Several pictures that are loaded together.
    struct AsyncTask {
        std::vector<std::string> fileList;
        Callback onAllLoaded;
        int32_t loadedCount = 0;
    };

    // ---- Loading

    /// Takes the WebP, PNG or JPEG file beside the name, whatever the name's own ending is. Its sheet's frames are
    /// added too; without a sheet, `makeFrame` adds the whole picture as one. With a callback it loads in the
    /// background and hands over the texture, or null. False for a name without anything but an ending.
    bool loadTexture(const std::string& name, bool makeFrame, std::function<void(engine::Texture*)> callback = {});

    /// A key that is still loading is not started again.
    void asyncLoadTextures(const std::string& key, const AsyncTask& task);

    // ---- Letting go

    /// A sheet: its frames go now, its texture when it is free. `removeFrames` takes every frame on the texture.
    void removeTexture(const std::string& name, bool removeFrames);
    /// Textures by their keys in the cache.
    void removeUnused(
        const std::string& key, Callback callback = [] {});
    void removeUnused(
        const std::vector<std::string>& keys, Callback callback = [] {});
    void removeFrame(
        const std::string& name, Callback callback = [] {});
    void releaseBMFontTexture(const std::string& name, bool unused = false);
    /// All textures that there are.
    void autoRemoveUnused();

    /// Looks through what waits. Runs by itself in every frame from the first time on.
    void update(float seconds = 0);

    // ---- Texts

    static std::string removeSuffix(const std::string& text);
    static std::string lrTrim(const std::string& text);
    static std::string removePathFast(const std::string& path);
    static std::vector<std::string> splitStr(const std::string& text, char delimiter);
    /// Also cuts pieces that reach `byteLimit`, but never inside a character.
    static std::vector<std::string> safeSplitStr(const std::string& text, char delimiter, size_t byteLimit);
    static void consoleLog(const std::string& text, char delimiter);

private:
    void updateFonts();
    void updateFrames();
    void updateTextures();

    std::set<std::string> _pendingFonts;
    std::map<std::string, Callback> _pendingTextures, _pendingFrames;
    std::set<std::string> _releasedFonts;  ///< Whose textures still wait.
    std::map<std::string, AsyncTask> _asyncTasks;
};

extern LibTexture _LibTexture;
