/*
 * Lets callbacks remove the very object that is calling them, and checks that it really goes. For
 * lists, closePages starts an action, arms the event that closes the page, carries the action on
 * and looks through a weak pointer whether the page is gone. For nodes, an exit callback removes
 * or moves a node that is already on its way out. For countdowns, the function that supplies the
 * time removes the label.
 */
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/nodes/KVTCCParticleSystemQuad.h"
#include "engine/text/Label.h"
#include "particles/json/KVTParticleSystemQuad.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"
#include "vorn_utils/QCore/tables/QUTableView.h"
#include "vorn_utils/QCore/time/Countdown.h"

namespace {

using namespace tests;

/// A list on a page that is its source and its delegate, and closes when it hears of a certain event.
template <class List, class Table>
struct Page : Node, Table::DataSource, Table::Delegate {
    Page() {
        list = List::create(this, {200, 200});
        list->setTableViewDelegate(this);
        list->setPosition(100, 100);
        addChild(list);
        // Where the list has touch callbacks, each call makes the source report one more row than
        // the list last loaded, so the count changes under a running gesture.
        if constexpr (requires { list->touchEndedCallback; })
            list->touchMovedCallback = list->touchEndedCallback = [this](bool) { ++rows; };
        list->reloadData();
    }
    void hear(std::string_view event) {
        // The stage's node tree is what keeps the page, so this may destroy the page and its list
        // before it returns; nothing here touches a member afterwards.
        if (event == closesWith) removeFromParent();
    }

    Size cellSizeForTable(Table*) override { return {200, 40}; }
    long numberOfCellsInTableView(Table*) override { return rows; }
    TableViewCell* tableCellAtIndex(Table*, long) override { return TableViewCell::create(); }
    void scrollViewDidScroll(ScrollView*) override { hear("scroll"); }
    void tableCellWillRecycle(Table*, TableViewCell*) override { hear("recycle"); }
    void tableCellHighlight(Table*, TableViewCell*) override { hear("light"); }
    void tableCellUnhighlight(Table*, TableViewCell*) override { hear("dim"); }
    void tableCellTouched(Table*, TableViewCell*) override { hear("touch"); }

    List* list;
    long rows = 50;
    std::string_view closesWith;
};

struct RemovedByCallbacksTest : Stage {
    RemovedByCallbacksTest() { useContent(); }

    template <class List, class Table>
    void closePages() {
        // The actions below capture this variable by reference, so one table of them serves each
        // new page once its list is stored here.
        List* list = nullptr;
        const auto flick = [&] { drag({200, 120}, {200, 280}, 0.1f); };
        const auto wait = [&] { seconds(1); };
        // begin runs before the closing event is armed and move after it, so a glide closes the
        // page while it rolls on and not during the flick.
        const struct {
            const char* name;
            std::function<void()> begin, move;
            std::vector<const char*> events;
        } Ways[] = {
            {"a jump",
             {},
             [&] {
                 // 50 rows of 40 make 2000 of content in a view of 200; -800 is more than a view
                 // away from either end, so the cells in view are recycled.
                 list->setContentOffset({0, -800});
             },
             {"scroll", "recycle"}},
            {"a reload", {}, [&] { list->reloadData(); }, {"scroll", "recycle"}},
            {"a timed scroll",
             [&] {
                 list->setContentOffsetInDuration({0, -800}, 0.5f);
             },
             wait,
             {"scroll", "recycle"}},
            {"another one",
             [&] {
                 list->setContentOffsetInDuration({0, -800}, 0.5f);
             },
             [&] {
                 // No time passes after this call, so the call itself has to report a scroll.
                 list->setContentOffsetInDuration({0, -900}, 0.5f);
             },
             {"scroll"}},
            {"a drag", {}, flick, {"scroll", "recycle", "light", "dim"}},
            {"a glide", flick, wait, {"scroll", "recycle"}},
            {"a tap",
             {},
             [&] {
                 tap({200, 200});
             },
             {"light", "dim", "touch"}},
        };
        for (const auto& way : Ways)
            for (const char* event : way.events) {
                SCOPED_TRACE(std::string(way.name) + ", " + event);
                const WeakPtr<Page<List, Table>> page = add(engine::create<Page<List, Table>>());
                list = page->list;
                frames();
                if (way.begin) way.begin();
                page->closesWith = event;
                way.move();
                EXPECT_FALSE(page);
            }
    }
};

TEST_F(RemovedByCallbacksTest, AListGoesWithItsPageAtAnyStep) {
    closePages<TableView, TableView>();
    closePages<vornutils::QUTableView, drovik::TableViewSmooth>();
}

/// A pool takes its nodes back when they leave, or sends them elsewhere at once.
TEST_F(RemovedByCallbacksTest, ANodeGoesOnceAlsoWhenItsExitCallbackMovesIt) {
    const auto& systems = drovik::KVTCCParticleSystem::getAllKVTCCParticleSystems();
    Node* elsewhere = add(Node::create());
    const auto expectOneExit = [&](auto* node) {
        ASSERT_TRUE(node);
        SCOPED_TRACE(node->getDescription());
        // Keeps the node alive in the rounds that leave it without a parent.
        const RefPtr<Node> held = node;
        for (Node* next : {static_cast<Node*>(nullptr), elsewhere})
            for (const bool withParent : {false, true}) {
                Node* parent = add(Node::create());
                parent->addChild(node);
                int calls = 0;
                node->setCbOnExit([&](const std::string&, Node* gone) {
                    ++calls;
                    // The node is already leaving, so this must not set off a second exit; calls
                    // stays at 1.
                    gone->removeFromParent();
                    if (next) next->addChild(gone);
                });
                (withParent ? parent : node)->removeFromParent();
                // The callback refers to calls, which ends with the round.
                node->setCbOnExit({});
                EXPECT_EQ(calls, 1);
                EXPECT_EQ(node->getParent(), next);
                EXPECT_EQ(node->isRunning(), next != nullptr);
            }
        // Back to where it was, and elsewhere on its way to a third.
        for (Node* next : {add(Node::create()), elsewhere}) {
            // First the node returns to the parent it leaves; then it is on its way to third, and
            // the callback's choice, elsewhere, wins.
            Node *parent = next == elsewhere ? add(Node::create()) : next, *third = add(Node::create());
            parent->addChild(node);
            node->setCbOnExit([&](const std::string&, Node* gone) { next->addChild(gone); });
            next == elsewhere ? third->addChild(node) : node->removeFromParent();
            node->setCbOnExit({});
            EXPECT_EQ(node->getParent(), next);
            EXPECT_TRUE(node->isRunning());
            EXPECT_EQ(third->getChildrenCount(), 0);
        }
    };
    expectOneExit(vornutils::QCoreLayer::create());
    expectOneExit(vornutils::KVTParticleSystemQuad::createWithJsonFile("efx_xingXing_tuowei_0.json"));
    expectOneExit(drovik::KVTCCParticleSystemQuad::create("demo/sparks.plist"));
    // Each run leaves its node in elsewhere, and one of the three nodes is in this list.
    EXPECT_EQ(systems.size(), 1u) << "it is on stage";
    elsewhere->removeAllChildren();
    EXPECT_TRUE(systems.empty());
}

TEST_F(RemovedByCallbacksTest, ACountdownEndsWithItsLabel) {
    // With 1 the label goes in the first call, with 2 in the second; a further call would take
    // left below 0.
    for (const int calls : {1, 2}) {
        const WeakPtr<Label> label = add(engine::create<Label>());
        base::drainAutoreleasePool();
        int left = calls;
        vornutils::showTimingInLable(
            label.get(),
            [&] {
                if (--left == 0) label->removeFromParent();
                return left;
            },
            true, true);
        seconds(1);
        EXPECT_FALSE(label);
        EXPECT_EQ(left, 0);
    }
}

}  // namespace
