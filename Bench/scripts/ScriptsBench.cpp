/*
 * Times the update of a manager that runs one behaviour tree a thousand times over. The tree is
 * written to a temporary folder, which is made a search path so that it is found by the name
 * "ask". It first sends a request under the id 1 and then asks for the state of that same id.
 */
#include <filesystem>

#include <benchmark/benchmark.h>

#include "base/SafeFile.h"
#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/files/Files.h"

/// One round is a tick of a scene with a thousand trees, each of which waits for an answer of the game.
static void thousandWaitingScripts(benchmark::State& state) {
    const std::string folder = (std::filesystem::temp_directory_path() / "bench_scripts/").string();
    base::replaceFile(folder + "ask.xml", R"(
        <tree agent="vorn::VornBehaviacTree">
          <sequence>
            <action call="notifyDevelopmentWait"><text>1</text><text>name</text></action>
            <action call="getNotifyDevelopmentState"><text>1</text></action>
          </sequence>
        </tree>)");
    engine::Files::get().addSearchPath(folder, true);
    behaviac::quiverBtLoader::addMetaToVornLader();

    const auto manager = engine::make<drovik::QuiverVornManager>();
    for (int i = 0; i < 1000; ++i)
        if (manager->runBehaviacTree("ask").empty()) state.SkipWithError("no tree");
    // One untimed update takes the trees through their first steps, so the loop does not measure
    // them.
    manager->update(0);
    for (auto _ : state) manager->update(0);
    std::filesystem::remove_all(folder);
}

BENCHMARK(thousandWaitingScripts)->Unit(benchmark::kMicrosecond);
