// What the manager offers to callers that the sample game doesn't have.

#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "events/ActBaseDelegateImpl.h"
#include "events/ActivityManager.h"
#include "events/EventTable.h"

namespace {

using engine::Node;

struct Manager : Events {
    static ActivityManager& manager() { return *ActivityManager::getInstance(); }
};

TEST_F(Manager, KeepsIconsAndReadsCardPacks) {
    switchOn({});
    beginAt(2);
    setAsset("ct_cards_config.json", R"({"cardpack": {"small": {"cards": 2}, "large": {"cards": 6}}})");
    start([&] {
        waitForMap();
        // Nothing but weak pointers is held here, so after the two frames the nodes are alive only
        // if the manager keeps them. It numbers them 1 and 2, and later calls use these numbers. 7
        // was never handed out and is refused.
        const engine::WeakPtr<Node> first = Node::create(), second = Node::create();
        EXPECT_EQ(manager().retainAEntry(first.get()), 1);
        EXPECT_EQ(manager().retainAEntry(second.get()), 2);
        frames(2);
        EXPECT_FALSE(manager().addAEntryRetained(7, true, 1));
        // The second icon is added before the first and still ends up below it, so the order of
        // the calls doesn't decide the place.
        ASSERT_TRUE(manager().addAEntryRetained(2, true, 2) && manager().addAEntryRetained(1, true, 1));
        wait(1);
        const float top = first->getPositionIn(nullptr).y;
        EXPECT_LT(second->getPositionIn(nullptr).y, top);
        // Removing takes the icon off the map but must not destroy it, and the other one moves up
        // to exactly the height that became free.
        manager().rmEntryRetained(1, true);
        wait(1);
        EXPECT_TRUE(first);
        EXPECT_EQ(second->getPositionIn(nullptr).y, top);

        manager().initCardsPackData();
        EXPECT_EQ(manager().getCardsPack().at("large")["cards"].asInt(), 6);
        // A file that no longer parses has to empty the packs of the first read, not leave them
        // standing.
        base::replaceFile(folder() + "/assets/bin/ct_cards_config.json", "{ broken");
        manager().initCardsPackData();
        EXPECT_TRUE(manager().getCardsPack().empty());
    });
}

TEST_F(Manager, AnEventWithoutAPlaceIsNamed) {
    switchOn({});
    beginAt(2);
    start([&] {
        waitForMap();
        while (manager().canAddNewAct("left")) manager().addActEntry(Node::create(), "left", 1);
        // The loop above has used up the left side, so this event finds no room. The name is set
        // by hand because the log line counted below contains it.
        const auto event = engine::RefPtr<ActBaseDelegateImpl>::adopt(findEvent("win_streak_ten")->delegate());
        event->name = "win_streak_ten";
        EXPECT_FALSE(event->canBeginNewCircle());
        EXPECT_FALSE(event->addEntry(Node::create()));
        // Asking and adding are both refused, yet together they leave one line in the log.
        EXPECT_EQ(countLines("win_streak_ten has no place"), 1);
    });
}

TEST_F(Manager, TheCaveCoversTheScreenOnlyDuringARoundOfLava) {
    open("lava_treasure");
    start([&] {
        ASSERT_TRUE(waitFor("start"));
        Node* scene = engine::Director::get().getRunningScene();
        EXPECT_FALSE(manager().replaceMetaBGAt(scene));
        tapWhatComes({"found", "start", "close"});
        ASSERT_TRUE(manager().replaceMetaBGAt(scene));
        const Node* cave = engine::Steps::find("cave");
        // The content size leaves out the node's scale, so the two are multiplied to get the
        // height that is drawn.
        EXPECT_GE(cave->getContentSize().height * cave->getScale(), 2080);
        wait(1);
        manager().getLavaSystem()->endRound();
        EXPECT_FALSE(manager().replaceMetaBGAt(scene));
    });
}

}  // namespace
