// A tick of a scene with a thousand trees, each of which waits for an answer of the game.

#include <filesystem>

#include "../Verdicts.h"
#include "base/SafeFile.h"
#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/files/Files.h"

int main() {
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
    bool areRunning = true;
    // One empty result in a thousand makes the verdict fail, since &= never goes back to true.
    for (int i = 0; i < 1000; ++i) areRunning &= !manager->runBehaviacTree("ask").empty();
    bench::works("1,000 trees run", areRunning);
    bench::atMost("a tick of 1,000 waiting scripts", bench::fastestOf(100, [&] { manager->update(0); }), 0.2, "ms");
    // Removed after the last update, so the tree's file is there as long as the manager works.
    std::filesystem::remove_all(folder);
    return bench::hasFailed;
}
