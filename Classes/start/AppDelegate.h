#pragma once

#include <map>
#include <string>

#include "engine/stage/Application.h"
#include "engine/stage/View.h"

/// How design units lie on a screen.
struct DesignResolution {
    engine::Size size;
    engine::ResolutionPolicy policy;

    /// The design fits into what nothing covers: its width into tall screens, its height into squat ones. `safe` are
    /// fractions of the visible size.
    static DesignResolution forScreen(engine::Size visible, engine::Size safe);
};

/// The game as a program: its start, its end, and its way into the background and back.
class AppDelegate : public engine::Application {
public:
    AppDelegate();
    ~AppDelegate() override;

    void initGLContextAttrs() override;
    bool applicationDidFinishLaunching() override;
    void applicationDidBecomeActive() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;

    /// From any thread: the host has a folder with pictures and other files that go before the game's own. Before the
    /// launch only the first folder of each key counts.
    void addAssetPath(const std::string& key, const std::string& path);

private:
    void takeAssetPath(const std::string& key, const std::string& path);

    std::map<std::string, std::string> _pendingAssetPaths;
    bool _launched = false;
};
