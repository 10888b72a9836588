/*
 * Runs the gallery as a program of its own: it sets the search paths, opens a view and shows the
 * wall, and passes the moves to background and foreground on to the sound.
 */
#include "Gallery/Wall.h"
#include "engine/files/Files.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "sound/VornWise.h"

namespace {

using namespace engine;

class Gallery : public Application {
    bool applicationDidFinishLaunching() override {
        Files::get().addSearchPath("bin");
        Files::get().addSearchPath("demos");
        View* view = View::create("Gallery");
        // Without a view no scene is run, and false reports the failed start.
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, ResolutionPolicy::FixedWidth);
        Director::get().setView(view);
        Director::get().runWithScene(gallery::Wall::create());
        return true;
    }
    void applicationDidEnterBackground() override { VornWise::getInstance()->applicationDidEnterBackground(); }
    void applicationWillEnterForeground() override { VornWise::getInstance()->applicationWillEnterForeground(); }
};

}  // namespace

int main(int argc, char** argv) {
    return runProgram(argc, argv, "", [] { return std::make_unique<Gallery>(); });
}
