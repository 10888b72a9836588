/*
 * Checks how the map's controller lets modules work in turn by priority, and how a list of icons
 * fills its places. The modules and the controller write into one shared string, so it shows the
 * order of work, mask and end, and take() empties it between checks. A test calls checkAllMods(),
 * lets time pass with seconds() and ends a module's work through the finish callback that the
 * module has kept.
 */
#include "Support/Stage.h"
#include "main_view/AppUIModController.h"
#include "map/NodesList.h"

namespace {

using namespace tests;

/// Notes the mask of the buttons and the end.
struct Controller : WL::AppUIModController {
    explicit Controller(std::string& notes) : notes(notes) {}
    void enableBtnMask() override { notes += "mask "; }
    void disableBtnMask() override { notes += "free "; }
    void doAfterAllModsChecked() override { notes += "end "; }
    std::string& notes;
};

struct Module : MapUIModule {
    Module(std::string& notes, std::string name, int priority) : notes(notes), name(name), priority(priority) {}

    // Only ever lowers the flag: a module that doesn't block leaves the caller's value as it was.
    bool needDoWhileMapIsReady(bool& nonBlocking) const override {
        if (blocks) nonBlocking = false;
        return hasWork;
    }
    // Keeps the callback instead of calling it, so the module counts as working until the test
    // calls finish. A quick one answers before this returns.
    void doWhileMapIsReady(std::function<void()> done) override {
        notes += name + " ";
        finish = std::move(done);
        if (isQuick) finish();
    }
    int getPriority() override { return priority; }
    bool isOtherExcluded() override { return excludes; }

    std::string& notes;
    std::string name;
    int priority;
    bool hasWork = true, blocks = false, excludes = true, isQuick = false;
    std::function<void()> finish;
};

struct MapModulesTest : Stage {
    MapModulesTest() {
        // Registered out of order, so that the order of work can come from the priorities alone.
        for (Module* module : {&low, &high, &middle}) controller->registerModule(module);
    }
    std::string take() { return std::exchange(notes, ""); }

    // Stands before the modules and the controller because they hold references to it: members are
    // built in this order and destroyed in reverse.
    std::string notes;
    Module low{notes, "low", 1}, middle{notes, "middle", 5}, high{notes, "high", 9};
    RefPtr<Controller> controller = make<Controller>(notes);
};

TEST_F(MapModulesTest, TakeTurnsByPriority) {
    high.blocks = true;
    middle.hasWork = false;
    low.isQuick = true;
    controller->checkAllMods();
    EXPECT_EQ(take(), "mask ");
    seconds(0.6f);
    EXPECT_EQ(take(), "high ");
    seconds(5);
    // However long it takes, nobody else starts before high has answered.
    EXPECT_EQ(take(), "");
    high.finish();
    EXPECT_EQ(take(), "free ");
    seconds(0.1f);
    // middle has no work and is passed over. low answers at once, which frees the mask, and the
    // end of the pass frees it once more.
    EXPECT_EQ(take(), "low free free end ");
    EXPECT_TRUE(controller->isAllChecked());
}

TEST_F(MapModulesTest, WhoExcludesNobodyLetsTheNextOneStart) {
    // high lets others in, so middle starts in the same turn. middle doesn't, so low has to wait
    // until both have finished.
    high.excludes = false;
    controller->checkAllMods();
    seconds(0.6f);
    EXPECT_EQ(take(), "high middle ");
    middle.finish();
    seconds(0.1f);
    EXPECT_EQ(take(), "free ") << "The first one still works.";
    high.finish();
    seconds(0.1f);
    EXPECT_EQ(take(), "free low ");
}

TEST_F(MapModulesTest, AnUrgentOneDoesNotWait) {
    // Starts within checkAllMods() itself, while a priority of 9 needs the 0.6 seconds of the
    // other tests.
    high.priority = 1'000'000;
    controller->checkAllMods();
    EXPECT_EQ(take(), "high ");
}

TEST_F(MapModulesTest, AnEarlierPassNoLongerCounts) {
    controller->checkAllMods();
    seconds(0.6f);
    // Copied because the second pass overwrites high.finish. This old answer must count neither
    // before the second start nor after it.
    const auto late = high.finish;
    controller->checkAllMods();
    late();
    // The wait begins anew with the second pass: 0.3 seconds are too short, 0.6 in all are enough.
    seconds(0.3f);
    EXPECT_EQ(take(), "high ") << "The second pass still waits.";
    seconds(0.3f);
    EXPECT_EQ(take(), "high ");
    late();
    seconds(1);
    EXPECT_EQ(take(), "") << "Only its own answer lets it go on.";
    high.finish();
    seconds(0.1f);
    EXPECT_EQ(take(), "free middle ");
}

TEST_F(MapModulesTest, IconsFillTheirPlacesInOrder) {
    const RefPtr<NodesList> list = NodesList::create();
    Node* places[3];
    Node* icons[3];
    // Without a holder there is no place, so the icon is refused.
    EXPECT_FALSE(list->addItem(add(Node::create()), 1));
    for (Node*& place : places) list->addHolder(place = add(Node::create()));
    // Sorted, these are 1, 3, 5, so icons 1, 2 and 0 stand in places 0, 1 and 2, whatever the
    // order of adding.
    const int orders[] = {5, 1, 3};
    for (int i = 0; i < 3; ++i) {
        icons[i] = add(Node::create(), "", {10, 10});
        EXPECT_TRUE(list->addItem(icons[i], orders[i]));
    }
    EXPECT_FALSE(list->canAddItem());
    EXPECT_EQ(icons[1]->getParent(), places[0]);
    EXPECT_EQ(icons[2]->getParent(), places[1]);
    EXPECT_EQ(icons[0]->getParent(), places[2]);
    EXPECT_EQ(icons[0]->getPosition(), Vec2());
    // The gap closes: icon 2 moves up from place 1 to place 0.
    list->itemRemoved(icons[1]);
    EXPECT_EQ(icons[2]->getParent(), places[0]);
}

}  // namespace
