#include "Level/PlayedBoard.h"
#include "deruvo/controllers/EngineOutside.h"
#include "deruvo/views/board/SoundManager.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "levels/playing/Player.h"

// ./play level NUMBER [itself]: the board of a level, and the next one when it is won. With "itself" nobody need tap.

namespace {

using namespace engine;

/// Taps what a patient player would.
void playItself(PlayedBoard& board) {
    const auto tap = [&board](float) {
        if (board.isWon() || board.controller().hasInFlightGems()) return;
        const int next = levels::nextTap(board.board());
        if (next >= 0) board.controller().handleGemInteraction({next});
    };
    board.schedule(tap, "player", 0.4f);
}

class Level : public Application {
    bool applicationDidFinishLaunching() override {
        Files::get().addSearchPath("bin");
        View* view = View::create("Gems");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, ResolutionPolicy::FixedWidth);
        Director::get().setView(view);
        Vellora::Outside::install(std::make_unique<Vellora::EngineOutside>(
            [](const std::string& name) { Vellora::SoundManager::getInstance()->playSoundEffect(name); }));

        const auto& arguments = programArguments();
        PlayedBoard* board = PlayedBoard::create("全局配置_分组27.json");
        if (!board->enter(arguments.empty() ? 1 : std::atoi(arguments[0].c_str()))) {
            fprintf(stderr, "There is no such level.\n");
            return false;
        }
        board->onFinished = [board] { board->enter(board->getLevel() + 1); };
        if (arguments.size() > 1) playItself(*board);
        Scene* scene = Scene::create();
        scene->addChild(board);
        Director::get().runWithScene(scene);
        return true;
    }
};

}  // namespace

int main(int argc, char** argv) {
    return runProgram(argc, argv, [] { return std::make_unique<Level>(); });
}
