#include "DesktopHost.h"
#include "drovik/reader/SceneArgument.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "start/AppDelegate.h"

namespace {

/// Shows one scene instead of the game: `--scene demo/main`.
class SceneViewer : public engine::Application {
    bool applicationDidFinishLaunching() override {
        behaviac::quiverBtLoader::addMetaToVornLader();
        engine::Files::get().addSearchPath("bin");
        engine::View* view = engine::View::create("Gems");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, engine::ResolutionPolicy::FixedWidth);
        engine::Director::get().setView(view);
        return drovik::showSceneOfArguments(engine::programArguments());
    }
};

std::unique_ptr<engine::Application> makeApplication() {
    const auto& arguments = engine::programArguments();
    if (std::ranges::find(arguments, "--scene") != arguments.end()) return std::make_unique<SceneViewer>();
    return std::make_unique<AppDelegate>();
}

}  // namespace

extern "C" [[gnu::visibility("default")]] int startGame(int argc, char** argv) {
    installDesktopHost();
    return engine::runProgram(argc, argv, makeApplication);
}
