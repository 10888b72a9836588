#include "Support/Shell.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/stage/Application.h"
#include "engine/stage/Program.h"

namespace {

using namespace engine;

constexpr char ownUsage[] = R"(  5                      a level, and the next one when it is won
  5 全局配置_分组2.json  with the configuration of another group of players
  5 限时关卡.json        the level of a level-info file
  5 itself               plays by itself
)";

/// As the game chooses it: at least 1080 units wide and 2080 high, whatever the window's shape.
void setDesignSize(View& view) {
    const Size window = view.getFrameSize();
    const bool isTall = window.height / window.width > 2080.0f / 1080;
    view.setDesignResolutionSize(1080, 2080, isTall ? ResolutionPolicy::FixedWidth : ResolutionPolicy::FixedHeight);
}

class Level : public Application {
    bool applicationDidFinishLaunching() override {
        Files::get().addSearchPath("bin");
        Files::get().addSearchPath("bin/res_sound");
        View* view = View::create("Gems");
        if (!view) return false;
        setDesignSize(*view);
        Director::get().setView(view);
        Director::get().runWithScene(Scene::create());

        const auto& arguments = programArguments();
        const int level = arguments.empty() ? 1 : std::atoi(arguments[0].c_str());
        const std::string file = arguments.size() > 1 ? arguments[1] : "";
        const bool isConfig = file.starts_with("全局配置"),
                   playsItself = arguments.size() > 1 && arguments.back() == "itself";
        _shell = isConfig ? std::make_unique<tests::Shell>(file) : std::make_unique<tests::Shell>();
        _shell->onExited = [this] { _shell->director->goToNextLevel(); };
        _shell->onRestart = [this] { _shell->director->restartCurrentLevel(); };
        if (playsItself) Scheduler::get().schedule([this](float) { playOn(); }, this, "player", 0.4f);
        if (file.empty() || isConfig || file == "itself" ? _shell->play(level) : _shell->play(file, level)) return true;
        fprintf(stderr, "There is no such level.\n");
        return false;
    }

    void playOn() {
        const auto place = _shell->findNextTap();
        if (!place || _shell->game().getBoardController()->hasInFlightGems()) return;
        EventDispatcher::get().touchBegan(0, *place);
        EventDispatcher::get().touchEnded(0, *place);
    }

    std::unique_ptr<tests::Shell> _shell;
};

}  // namespace

int main(int argc, char** argv) {
    return runProgram(argc, argv, ownUsage, [] { return std::make_unique<Level>(); });
}
