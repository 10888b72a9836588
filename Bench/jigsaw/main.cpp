// What the jigsaw costs on the map, against what it may cost. Ends with 1 when something takes more.
// Times are this thread's processor time. Single frames are measured without what the drawing driver does.

#include <cstdio>
#include <filesystem>
#include <thread>

#include <GLES2/gl2.h>

#include "../Costs.h"
#include "../Verdicts.h"
#include "Support/Allocations.h"
#include "Support/JigsawMap.h"
#include "base/Log.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/stage/Application.h"
#include "engine/stage/Program.h"
#include "engine/stage/View.h"
#include "sound/VornWise.h"
#include "vorn_utils/QCore/scripts/SceneScripts.h"

using bench::median, engine::Director;

namespace {

class Map : public engine::Application {
    bool applicationDidFinishLaunching() override {
        base::log::setLowest(base::log::Priority::Error);
        // These paths are relative, so the program has to be started in the folder that holds
        // `bin`.
        engine::Files::get().setSearchPaths({"bin", "bin/res_sound"});
        engine::View* view = engine::View::create("");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, engine::ResolutionPolicy::FixedHeight);
        Director::get().setView(view);
        Director::get().runWithScene(engine::Scene::create());
        // Made before anything is measured, so that its creation does not fall into a measured
        // frame.
        VornWise::getInstance();
        return true;
    }
};

/// Of some work and the frame that follows it.
double measureFrame(const std::function<void()>& work = nullptr) {
    return costOf([&] {
               if (work) work();
               Director::get().playFrame();
           })
        .time;
}

double measureLongest(int frames, const std::function<void()>& first) {
    // placeholder
    double longest = measureFrame(first);
    while (--frames > 0) longest = std::max(longest, measureFrame());
    return longest;
}

/// Frames with and without the board take turns, so that other programs disturb both alike. Here the driver's work
/// counts, on all threads. Most frames decide: now and then a timeline begins anew, which allocates.
void measureRest(tests::JigsawMap& map) {
    // Keeps the board alive during the turns in which it has no parent.
    const engine::RefPtr<engine::Node> board = map.board;
    std::vector<double> times[2], allocations[2];
    for (int turn = 0; turn < 80; ++turn) {
        // Even turns are without the board and odd ones with it, 40 of each. The last turn, 79,
        // puts it back for the measurements that follow.
        const bool isThere = turn % 2;
        isThere ? map.root->addChild(board.get()) : board->removeFromParent(false);
        const double begin = bench::now(CLOCK_PROCESS_CPUTIME_ID);
        for (int frame = 0; frame < 5; ++frame) {
            const size_t before = tests::countAllocations();
            Director::get().playFrame();
            glFinish();  // off-screen, the driver would gather frames
            allocations[isThere].push_back(double(tests::countAllocations() - before));
        }
        times[isThere].push_back(bench::now(CLOCK_PROCESS_CPUTIME_ID) - begin);
    }
    std::vector<double> added;
    // Each turn without the board is compared with the one right after it: 5 ms without and 5.5 ms
    // with it add 10 %.
    for (size_t i = 0; i < times[0].size(); ++i) added.push_back(100 * (times[1][i] / times[0][i] - 1));
    bench::atMost("what a board with ten pieces adds to the idle map's frame", median(added), 10, "%");
    bench::atMost("its allocations there", median(allocations[1]) - median(allocations[0]), 0, "");
}

void measureBoard(tests::JigsawMap& map) {
    map.launch(6, 10);
    map.director->draw();
    std::this_thread::sleep_for(std::chrono::seconds(1));  // the drawings are unpacked meanwhile
    measureRest(map);

    // The measurements from here on share one map, and each goes on from the state that the one
    // before has left, so their order matters.
    const auto fillPools = [&] { map.director->preInitAlbumPools(10, 1); };
    bench::atMost("the longest frame while the pools fill", measureLongest(30, fillPools), FrameTime, "ms");
    bench::atMost("the longest frame of a fly-in", measureLongest(90, [&] { map.win(); }), FrameTime, "ms");
    bench::atMost("the longest frame of a finished picture", measureLongest(300, [&] { map.win(); }), FrameTime, "ms");
}

void measureAlbum(tests::JigsawMap& map) {
    map.launch(111, 0);
    bench::atMost("an album of 112 pictures opens", measureFrame([&] { map.director->showJigsawAlbum(); }), 200, "ms");
    // The result is dropped: these 30 frames let the album settle after opening, so that they do
    // not count as scrolling.
    measureLongest(30, nullptr);

    auto& touches = engine::EventDispatcher::get();
    double longest = 0;
    for (int swipe = 0; swipe < 5; ++swipe) {
        engine::Vec2 finger(540, 400);
        // A swipe takes 12 steps of 100, from y = 400 to 1,600, which stays within the height of
        // 2,080. The finger moves on inside the measured work, once for each frame.
        touches.touchBegan(0, finger);
        for (int step = 0; step < 12; ++step)
            longest = std::max(longest, measureFrame([&] { touches.touchMoved(0, finger += {0, 100}); }));
        // The frames after the finger is lifted count too, so what the release sets off is part of
        // the result.
        longest = std::max(longest, measureLongest(30, [&] { touches.touchEnded(0, finger); }));
    }
    bench::atMost("its longest frame while it scrolls", longest, FrameTime, "ms");
}

std::string measure() {
    tests::JigsawMap map;
    auto* scenery = vornutils::loadSceneLayer("分组28_Tessaly_主页界面.drovik");
    if (!scenery) return "There is no map.";
    // The order -1 puts the scenery behind the children that have the usual order 0.
    map.root->addChild(scenery, -1);
    scenery->runBehaviacWhitFunName("显示主界面");
    measureBoard(map);
    measureAlbum(map);
    return "";
}

}  // namespace

int main() {
    // `mkdtemp` writes the name it has chosen over the six X, so `folder` must be a string of its
    // own and names the real folder afterwards.
    std::string folder = (std::filesystem::temp_directory_path() / "bench-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    // A new data folder for each run keeps the state saved by an earlier one out of the
    // measurement.
    std::string arguments[] = {"jigsaw", "--offscreen", "--size", "1080x2080", "--data", folder};
    char* pointers[std::size(arguments)];
    // The pointers lead into the strings of `arguments`, which therefore have to live until
    // `runProgram` returns.
    std::ranges::transform(arguments, pointers, [](std::string& argument) { return argument.data(); });
    const auto makeMap = [] { return std::make_unique<Map>(); };
    const int failure = engine::runProgram(std::size(pointers), pointers, "", makeMap, measure);
    // Done before the result is returned, so the folder also goes when a limit was exceeded.
    std::filesystem::remove_all(folder);
    return failure || bench::hasFailed;
}
