#include "DesktopHost.h"
#include "base/Log.h"
#include "component_framework/LoadingLayer.h"
#include "drovik/reader/SceneArgument.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "start/AppDelegate.h"
#include "vorn_utils/QCore/LoaderLibraries.h"
#include "vorn_utils/QCore/QCoreLayer.h"
#include "vorn_utils/QCore/QCoreNode.h"

namespace {

/// What the roots of screens are, besides the usual nodes.
void registerScreens(drovik::NodeLoaderLibrary& library) {
    vornutils::QCoreLayer::registerWrappers(library);
    vornutils::QCoreNode::registerWrappers(library);
    ririr::registerCoreLoaders(library);
    vornutils::registerLoader<ririr::LoadingLayerLoader>(library, "LoadingLayer");
}

/// Shows one scene instead of the game: `--scene demo/main`.
class SceneViewer : public engine::Application {
    bool applicationDidFinishLaunching() override {
        engine::View* view = engine::View::create("Gems");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, engine::ResolutionPolicy::FixedWidth);
        engine::Director::get().setView(view);
        registerScreens(*drovik::NodeLoaderLibrary::getInstance());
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
    base::log::debug("main", "startGame");
    installDesktopHost();
    logScriptErrors();
    return engine::runProgram(argc, argv, makeApplication);
}
