// What the engine takes of a frame when there is much to do.

#include "../Verdicts.h"
#include "engine/actions/ActionManager.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/drawing/Renderer.h"
#include "engine/nodes/Node.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {

constexpr float Frame = 1 / 60.f;
constexpr int Frames = 100;

/// 10,000 nodes, each with an eased move inside a sequence: actions and transforms.
void moves() {
    const auto root = make<Node>();
    for (int i = 0; i < 10000; ++i) {
        const auto node = make<Node>();
        root->addChild(node.get());
        node->setPosition(float(i % 100) * 10, float(i / 100) * 20);
        IntervalAction* move = MoveTo::create(1e4f, node->getPosition() + Vec2(100, 50));
        node->runAction(Sequence::create(Delay::create(0), Ease::create(move, Curve::BackOut)));
    }
    root->onEnter();
    Renderer renderer;
    const double time = bench::fastestOf(Frames, [&] {
        ActionManager::get().update(Frame);
        root->visit(renderer, Mat4(1), 0);
    });
    bench::atMost("a frame of 10,000 eased moves", time, 1, "ms");
    // The first node starts at x = 0, so any progress shows here.
    bench::works("they move", root->getChildren()[0]->getPositionX() > 0);
    // The ActionManager is shared, so these actions are ended before the next measurement.
    root->cleanup();
    root->onExit();
}

/// 10,000 jobs by key, a tenth of them due in each frame.
void jobs() {
    constexpr int JobsOfTarget = 10;
    Scheduler scheduler;
    // The jobs hold references to these counters, and their addresses serve as the targets. The
    // vector must therefore not grow once jobs are scheduled.
    std::vector<int> runs(1000);
    // Job 0 is first due after one frame and job 9 after ten, and each comes back ten frames
    // later. So about 1,000 jobs fall into each frame, one for each target.
    for (int job = 0; job < JobsOfTarget; ++job)
        for (int& count : runs)
            scheduler.schedule([&count](float) { ++count; }, &count, "SCH_job_" + std::to_string(job),
                               {.interval = Frame * JobsOfTarget, .delay = Frame * float(job + 1)});
    const double time = bench::fastestOf(Frames, [&] { scheduler.update(Frame); });
    bench::atMost("a frame with 1,000 of 10,000 jobs due", time, 0.1, "ms");
    // A target has about one job due in a frame, which makes some 100 runs in 100 frames. Half of
    // that is enough here, so rounding in the delays does not matter.
    bench::works("they run", runs.front() > Frames / 2);
}

// The length is in bytes, so an Arabic text of 1,000 has little more than half as many characters.
std::string longText(const std::string& words) {
    std::string text;
    while (text.size() < 1000) text += words;
    return text;
}

/// The text changes in turns and is laid out.
void changeText(const std::string& work, float width, const std::array<std::string, 2>& texts, double limit) {
    const RefPtr<Label> label = Label::createWithSystemFont("", "Helvetica", 24);
    label->setDimensions(width, 0);
    const double time = bench::fastestOf(Frames, [&] {
        // Two different texts in each round, so that the label never gets the one it already
        // shows.
        for (const std::string& text : texts) {
            label->setString(text);
            label->getContentSize();
        }
    });
    // The time is in ms and covers both texts: 0.5 ms for a round is 250 us for one text.
    bench::atMost(work, time / 2 * 1000, limit, "us");
}

}  // namespace

int main() {
    moves();
    jobs();
    changeText("a text of 1,000 characters, wrapped", 600,
               {longText("The player moves gems onto the board. "), longText("Lives, coins and stars! ")}, 250);
    changeText("an Arabic one", 600, {longText("مرحبا "), longText("شكرا ")}, 1000);
    changeText("a countdown's next second", 0, {"0:59:58", "0:59:57"}, 5);
    return bench::hasFailed;
}
