/*
 * Plays levels in forked children and brings back what they cost as plain numbers. A measure hands
 * a story to runApart, which forks, lets runPuzzle start the engine in the child and call the
 * story with a Shell, and reads the resulting doubles from a pipe. The numbers carry no names, so
 * their order is the agreement with the caller. An empty result stands for failure all the way up:
 * a story that can't play its level returns nothing, nothing is written, and the parent reads
 * nothing.
 */
#include "Measures.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

#include "../Clocks.h"
#include "../Costs.h"
#include "Support/Shell.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Application.h"
#include "engine/stage/Program.h"
#include "levels/making/GameFiles.h"
#include "sound/VornWise.h"

using bench::median, engine::Director, engine::Files, tests::Shell;

namespace {

constexpr int LargestLevel = 24;
constexpr size_t FramesAtRest = 600;

// Where the driver's work doesn't count, a small window saves time.
constexpr const char* PhoneWindow = "1080x2080";
constexpr const char* SmallWindow = "270x520";

using Results = std::vector<double>;
using Story = std::function<Results(Shell&)>;

// The least that the engine needs to play: a view, a scene and the sound. Levels are opened later,
// by the story through its Shell.
class Puzzle : public engine::Application {
    bool applicationDidFinishLaunching() override {
        base::log::setLowest(base::log::Priority::Error);
        Files::get().addSearchPath("bin");
        Files::get().addSearchPath("bin/res_sound");
        engine::View* view = engine::View::create("");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, engine::ResolutionPolicy::FixedHeight);
        Director::get().setView(view);
        engine::Scene* scene = engine::Scene::create();
        scene->addChild(engine::Sprite::create());  // no level is the first thing that is drawn
        Director::get().runWithScene(scene);
        VornWise::getInstance();  // the game can be heard before its first level
        return true;
    }
};

/// Runs the puzzle with an empty folder of saved data.
Results runPuzzle(const char* window, const Story& story) {
    // mkdtemp writes the unique name over the X's in place, so it needs a string that can be
    // changed, and the arguments may copy the name only afterwards.
    std::string folder = (std::filesystem::temp_directory_path() / "bench-XXXXXX").string();
    if (!mkdtemp(folder.data())) return {};
    std::string arguments[] = {"level", "--offscreen", "--size", window, "--data", folder};
    // The program takes its arguments as char pointers, as main does. The strings they point into
    // live in the array above until runProgram returns.
    char* pointers[std::size(arguments)];
    for (size_t i = 0; i < std::size(arguments); ++i) pointers[i] = arguments[i].data();

    Results results;
    engine::runProgram(
        std::size(pointers), pointers, "", [] { return std::make_unique<Puzzle>(); },
        [&] {
            Shell shell;
            // Draws the empty scene once, so that the very first frame of the program isn't
            // counted in the story.
            Director::get().playFrame();
            results = story(shell);
            return std::string();
        });
    std::filesystem::remove_all(folder);
    return results;
}

Results runApart(const char* window, const Story& story) {
    int ends[2];
    // The pipe is made before the fork, so that parent and child both hold its ends.
    if (pipe(ends) != 0) return {};
    const pid_t child = fork();
    if (child == 0) {
        const Results results = runPuzzle(window, story);
        const size_t size = results.size() * sizeof(double);
        // Leaves without running the exit handlers or flushing the streams that the child
        // inherited from its parent. Four results are 32 bytes, and a shorter write ends with
        // status 1.
        _exit(write(ends[1], results.data(), size) != ssize_t(size));
    }
    // The parent has to give up its own writing end. While a copy is open, the read below would
    // wait forever instead of seeing the end of the data.
    close(ends[1]);
    Results results;
    // Stops at the end of the pipe, which comes when the child ends, even if it crashed before it
    // wrote anything. Reading comes before waitpid, as a child with more data than the pipe holds
    // couldn't end until someone reads.
    for (double result; read(ends[0], &result, sizeof result) == sizeof result;) results.push_back(result);
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return results;
}

void waitSeconds(double seconds) {
    // Counts frames, at 60 for a second, and doesn't sleep: 5 seconds are 300 frames.
    for (int i = 0; i < seconds * 60; ++i) Director::get().playFrame();
}

/// The game is up for a while before a level opens, and loads some pictures ahead.
void waitForPictures() {
    // Really sleeps, unlike waitSeconds, because threads in the background need real time: 50
    // turns of 10 ms make at least half a second, with a frame after each.
    for (int i = 0; i < 50; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        Director::get().playFrame();
    }
}

void tap(engine::Vec2 place) {
    engine::EventDispatcher::get().touchBegan(0, place);
    engine::EventDispatcher::get().touchEnded(0, place);
}

Cost costOfFrame() {
    return costOf([] { Director::get().playFrame(); });
}

/// Until the gem under the finger has moved.
double countFramesToAnswer(Shell& shell) {
    const int gem = levels::nextTap(shell.board());
    // Asks the board's view anew each time, so that it sees where the gem is now.
    const auto getPlace = [&] { return shell.game().getView()->getBoardView()->getCellWorldPosAndSize(gem).origin; };
    const engine::Vec2 before = getPlace();
    tap(shell.getPlaceOf(gem));
    int frames = 0;
    // 1 means that the gem had moved after the first frame. The count stops at 60, so a gem that
    // never moves can't hang the run.
    while (getPlace() == before && frames < 60) {
        Director::get().playFrame();
        ++frames;
    }
    return frames;
}

/// Three rows of rubies lie below the three rows that want them.
std::string writeLevelOfSixty() {
    const std::string folder = Files::get().getWritablePath();
    std::string text = "sixty\n";
    const auto addRows = [&text](int count, char cell, char gem) {
        // A row is twenty letters for the cells, a space, and twenty for the gems. The calls below
        // make 3 + 3 + 7 + 7 = 20 rows, and three rows of twenty are the sixty rubies.
        for (; count > 0; --count) text += std::string(20, cell).append(" ").append(20, gem).append("\n");
    };
    addRows(3, 'R', '.');
    addRows(3, 'G', 'R');
    addRows(7, 'B', 'B');
    addRows(7, 'Y', 'P');
    base::replaceFile(folder + "texts/1.txt", text);
    const std::string layout = folder + "layout.json", level = folder + "level.json";
    base::replaceFile(layout, levels::makeGameFiles(folder + "texts").files.at("分组1/Level_00001.json"));
    // The level's file only names its layout: the path from above is put between the quotes of the
    // inner value.
    base::replaceFile(level, R"({"基本信息": {"布局文件ID": ")" + layout + "\"}}");
    return level;
}

}  // namespace

std::vector<double> measures::openLevel(int level) {
    return runApart(PhoneWindow, [=](Shell& shell) -> Results {
        waitForPictures();
        // Taken after the wait, so that loading ahead isn't counted. The process clock adds up the
        // time of all threads.
        const double begin = bench::now(CLOCK_PROCESS_CPUTIME_ID);
        if (!shell.play(level)) return {};
        Director::get().playFrame();
        return {bench::now(CLOCK_PROCESS_CPUTIME_ID) - begin};
    });
}

std::vector<double> measures::restInLevel() {
    return runApart(SmallWindow, [](Shell& shell) -> Results {
        if (!shell.play(LargestLevel)) return {};
        // Lets the 300 frames after the launch pass, so that the opening doesn't count as rest.
        waitSeconds(5);
        // What most frames take: now and then the mark on the strip begins its timeline anew.
        Results times(FramesAtRest), allocations(FramesAtRest), drawCalls(FramesAtRest);
        for (size_t i = 0; i < FramesAtRest; ++i) {
            const Cost cost = costOfFrame();
            times[i] = cost.time;
            allocations[i] = double(cost.allocations);
            drawCalls[i] = double(cost.drawCalls);
        }
        // The order is that of the enum in Rest, by which the caller picks its values. The tap
        // comes last, since it ends the rest that the medians describe.
        return {median(times), median(allocations), median(drawCalls), countFramesToAnswer(shell)};
    });
}

std::vector<double> measures::sendSixtyGems() {
    return runApart(SmallWindow, [](Shell& shell) -> Results {
        if (!shell.play(writeLevelOfSixty(), LargestLevel)) return {};
        waitSeconds(5);
        Results times;
        for (int taps = 0; taps < 2; ++taps) {
            // The touch and the frame after it are one measurement, so work done in the touch
            // handler counts towards the frame that the player waits for.
            times.push_back(costOf([&] {
                                tap(*shell.findNextTap());
                                Director::get().playFrame();
                            }).time);
            // A second of frames after each tap, so that the movement it sets off is measured too.
            for (int frames = 0; frames < 60; ++frames) times.push_back(costOfFrame().time);
        }
        while (shell.game().getBoardController()->hasInFlightGems()) times.push_back(costOfFrame().time);
        // Another second once no gem is in flight, to include what follows the last landing.
        for (int frames = 0; frames < 60; ++frames) times.push_back(costOfFrame().time);
        return times;
    });
}
