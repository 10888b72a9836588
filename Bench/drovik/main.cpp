// Timelines against plain actions, and long lists against short ones.

#include "../Verdicts.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "drovik/widgets/TableViewSmooth.h"
#include "engine/actions/ActionManager.h"
#include "engine/actions/Changes.h"

using drovik::TableViewSmooth;
using engine::Node, engine::RefPtr, engine::Value, engine::Vec2;

namespace {

constexpr int Nodes = 1000, Frames = 100;
// The moves last far longer than the measured frames, so none of them ends and makes the later
// frames cheaper.
constexpr float Frame = 1 / 60.f, Long = 1e6f;

RefPtr<Node> makeCrowd() {
    const auto root = engine::make<Node>();
    for (int i = 0; i < Nodes; ++i) root->addChild(engine::make<Node>().get());
    root->onEnter();
    return root;
}

/// A frame of the actions that run, which end with it.
double timeOfActions(Node& root) {
    engine::ActionManager::get().beginFrame();
    const double time = bench::fastestOf(Frames, [] { engine::ActionManager::get().update(Frame); });
    // A hundred updates are 1.67 s of a million, which brings a steady move to x = 0.00017 or so.
    // That is why the check asks for more than 0 and not for a distance.
    bench::works("1,000 nodes move", root.getChildren().back()->getPositionX() > 0);
    // Ends the actions in the shared ActionManager, so that the next measurement starts without
    // them.
    root.cleanup();
    root.onExit();
    base::drainAutoreleasePool();
    return time;
}

double plainActions() {
    const auto root = makeCrowd();
    for (const auto& node : root->getChildren()) node->runAction(engine::MoveTo::create(Long, {100, 50}));
    return timeOfActions(*root);
}

RefPtr<drovik::VORNKeyframe> keyframe(float time, Vec2 place) {
    const auto keyframe = engine::make<drovik::VORNKeyframe>();
    keyframe->setTime(time);
    keyframe->setValue(Value::List{place.x, place.y});
    keyframe->setEasingType(1);
    return keyframe;
}

double animatedProperties() {
    const auto root = makeCrowd();
    const auto player = engine::make<drovik::VORNAnimationManager>();
    const auto timeline = engine::make<drovik::VORNSequence>();
    timeline->setDuration(Long);
    timeline->setSequenceId(1);
    timeline->setChainedSequenceId(-1);
    player->getSequences().push_back(timeline);
    player->setRootNode(root.get());
    for (const auto& node : root->getChildren()) {
        const auto channel = engine::make<drovik::VORNSequenceProperty>();
        channel->setName("position");
        channel->getKeyframes() = {keyframe(0, {}), keyframe(Long, {100, 50})};
        // The key 1 has to match the timeline's id and the id passed to `runAnimations`.
        player->addNode(node.get(), {{1, {{"position", channel}}}});
        player->setBaseValue(Value::List{0.f, 0.f, 0, 0, 0}, node.get(), "position");
    }
    player->runAnimations(1, 0.f);
    return timeOfActions(*root);
}

/// A table that scrolls there and back, a third of a row at a time.
class Scroll : drovik::TableViewDataSourceSmooth {
public:
    // Members are set in the order of their declaration, so `_rows` already holds the count if the
    // table asks for it while it is made. The lowest offset is read after `reloadData`, when the
    // table knows its rows.
    explicit Scroll(long rows) : _rows(rows), _table(TableViewSmooth::create(this, {200, 600})) {
        _table->reloadData();
        _place = _lowest = _table->minContainerOffset().y;
    }
    void operator()() {
        for (int step = 0; step < 100; ++step) {
            // Turns before the table would pass an end, so that `_place` stays between `_lowest`
            // and 0. From -5 a step of 13 would lead to 8, so the table goes to -18 instead.
            if (_place + _step > 0 || _place + _step < _lowest) _step = -_step;
            _table->setContentOffset({0, _place += _step});
            base::drainAutoreleasePool();
        }
    }

private:
    engine::Size cellSizeForTable(TableViewSmooth*) override { return {200, 40}; }
    long numberOfCellsInTableView(TableViewSmooth*) override { return _rows; }
    engine::TableViewCell* tableCellAtIndex(TableViewSmooth* table, long) override {
        // Cells are used again, and a new one is made only when the table has none to give back.
        engine::TableViewCell* cell = table->dequeueCell();
        return cell ? cell : engine::TableViewCell::create();
    }

    long _rows;
    RefPtr<TableViewSmooth> _table;
    float _lowest = 0, _place = 0, _step = 13;
};

}  // namespace

int main() {
    const double plain = plainActions();
    bench::withinTimes("1,000 properties that a timeline moves, against plain actions", animatedProperties(), 2, plain);
    Scroll few(100), many(10000);
    // `std::ref` is needed because the table knows its Scroll by address: a copy would share the
    // table, whose rows would still come from the first object.
    bench::race("a table of 10,000 rows scrolls, against one of 100", 2, std::ref(many), std::ref(few));
    return bench::hasFailed;
}
