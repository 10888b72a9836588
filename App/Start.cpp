#include <cstdio>
#include <span>

#include "base/Log.h"
#include "base/Numbers.h"
#include "component_framework/LoadingLayer.h"
#include "config/VornABTest.h"
#include "drovik/reader/SceneArgument.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "events/EventPlay.h"
#include "host/Phone.h"
#include "host/Restart.h"
#include "sound/VornWise.h"
#include "start/AppDelegate.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"
#include "vorn_utils/QCore/scenes/QCoreNode.h"

namespace {

constexpr char ownUsage[] = R"(  --ads FILE         says how the pretended ad networks fill, bid and fail
  --at DATE          starts at that time, such as 2026-03-04 or "2026-03-04 18:30"
  --cloud FOLDER     holds the cloud save; with two data folders they are two phones of one player
  --event NAME       opens one event with a fresh player, or with the one of --data; without a name, lists them
  --group N          puts a new player into that group
  --host NAME=VALUE  tells the phone what to answer, such as network=off
  --priced           ads come from pools with floor prices, which five strategies search
  --scene NAME       shows one scene in place of the game
)";

/// What the roots of screens are, besides the usual nodes.
void registerScreens(drovik::NodeLoaderLibrary& library) {
    vornutils::QCoreLayer::registerWrappers(library);
    vornutils::QCoreNode::registerWrappers(library);
    ririr::registerCoreLoaders(library);
    vornutils::registerLoader<ririr::LoadingLayerLoader>(library, "LoadingLayer");
}

/// Shows one scene instead of the game: `--scene demo/main`.
class SceneViewer : public engine::Application {
public:
    ~SceneViewer() override {
        if (VornWise* sound = VornWise::getCurrent()) sound->applicationWillTerminate();
    }

private:
    bool applicationDidFinishLaunching() override {
        engine::View* view = engine::View::create("Gems");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, engine::ResolutionPolicy::FixedWidth);
        engine::Director::get().setView(view);
        registerScreens(*drovik::NodeLoaderLibrary::getInstance());
        engine::Files::get().addSearchPath("bin/res_sound");
        VornWise::getInstance();
        return drovik::showSceneOfArguments(engine::programArguments());
    }
};

/// `--group N` puts a new player into that group. False when there is no such group.
bool chooseGroup(std::span<char*> arguments) {
    const auto option = std::ranges::find(arguments, std::string_view("--group"));
    if (option == arguments.end()) return true;
    if (option + 1 != arguments.end() && VornABTest::setGroupOfNewPlayer(int(base::leadingInteger(option[1]))))
        return true;
    std::fputs("--group needs a number from 1 to 33.\n", stderr);
    return false;
}

std::unique_ptr<engine::Application> makeApplication() {
    const auto& arguments = engine::programArguments();
    const bool showsScene = std::ranges::find(arguments, "--scene") != arguments.end();
    if (!showsScene) eventplay::prepare(arguments);  // sets the date, which the phone keeps as that of its install
    desktop::Phone::install();
    if (showsScene) return std::make_unique<SceneViewer>();
    return std::make_unique<AppDelegate>();
}

}  // namespace

extern "C" [[gnu::visibility("default")]] int startGame(int argc, char** argv) {
    desktop::allowRestart({argv, size_t(argc)});
    base::log::debug("main", "startGame");
    if (!chooseGroup({argv, size_t(argc)})) return 2;
    eventplay::Arguments arguments({argv, size_t(argc)});
    if (!arguments.areSound()) return 2;
    logScriptErrors();
    return engine::runProgram(arguments.count(), arguments.words(), ownUsage, makeApplication);
}
