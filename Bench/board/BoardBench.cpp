// A board of 20 x 20 cells: a frame at rest takes under 2 ms of processor time besides the drawing driver's.

#include <benchmark/benchmark.h>

#include "deruvo/controllers/EngineOutside.h"
#include "deruvo/views/board/BoardView.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "engine/stage/View.h"

using namespace Vellora;

namespace {

constexpr int Side = 20;

/// A stage with the board on it, made on first use.
BoardView& largeBoard() {
    static engine::RefPtr<BoardView> board;
    if (board) return *board;
    engine::Files::get().setAssetsFolder(engine::builtAssetsFolder());
    engine::Files::get().addSearchPath("bin");
    engine::View::setup() = {.size = {1080, 2080}, .offscreen = true};
    engine::Director::get().setView(engine::View::create(""));
    Outside::install(std::make_unique<EngineOutside>());
    Outside::get().loadSheet("Lirasto_主游戏模块.plist");
    engine::Scene* scene = engine::Scene::create();
    engine::Director::get().runWithScene(scene);
    board = BoardView::create();
    board->setGemResourceResolver([](int color) { return "宝石_" + std::to_string(color) + ".png"; });
    board->setBaseResourceResolver([](int color) { return "底座_" + std::to_string(color) + ".png"; });
    scene->addChild(board.get());
    return *board;
}

IBoardView::Data makeData() {
    IBoardView::Data data{.rows = Side, .cols = Side};
    for (int i = 0; i < Side * Side; ++i) data.cellColors.push_back(1 + i % 8);
    data.gridData = data.cellColors;
    return data;
}

void showLargeBoard(benchmark::State& state) {
    BoardView& board = largeBoard();
    const auto data = makeData();
    for (auto _ : state) {
        board.show(data);
        base::drainAutoreleasePool();
    }
}
BENCHMARK(showLargeBoard)->Unit(benchmark::kMillisecond);

/// Jobs, actions and the walk over all nodes. What they add is then drawn without being measured.
void frameOfLargeBoard(benchmark::State& state) {
    largeBoard().show(makeData());
    engine::Director& director = engine::Director::get();
    for (int i = 0; i < 30; ++i) director.runFrame();  // until all overlays are made
    engine::Renderer& renderer = director.getRenderer();
    const engine::Renderer::Target screen{0, {0, 0, 1, 1}, glm::ortho<float>(0, 1080, 0, 2080, -1, 1), {1080, 2080}};
    for (auto _ : state) {
        director.getScheduler().update(1 / 60.f);
        renderer.beginFrame(screen, {0, 0, 0, 1});
        director.getRunningScene()->visit(renderer, engine::Mat4(1), 0);
        state.PauseTiming();
        renderer.endFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(frameOfLargeBoard)->Unit(benchmark::kMicrosecond);

}  // namespace
