#include "BoardStage.h"
#include "deruvo/views/board/BoardAnimator.h"

using namespace Vellora;
using engine::Node, engine::RefPtr, engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct GemsTest : BoardStage {
    /// Notes how a completion is called.
    Done note(const std::string& word) {
        return [this, word] { heard += word + " "; };
    }
    std::string heard;
};

}  // namespace

TEST_F(GemsTest, APickedGroupRisesWithOneSound) {
    show({"1111"}, {"2211"});
    const Vec2 rest = gemAt(0)->getPosition();
    const RefPtr<Node> gem = gemAt(0);
    view->updateSelection(0, true);
    view->updateSelection(1, true);
    seconds(0.3f);
    EXPECT_THAT(sounds, ElementsAre("Gem_pickup"));
    EXPECT_EQ(gem->getPosition(), rest + Vec2(0, 20));
    view->updateSelection(0, false);
    EXPECT_EQ(gem->getPosition(), rest);

    // While gems fly off, nothing is put down; afterwards all is, but for what is still held.
    view->updateSelection(0, true);
    seconds(0.3f);
    view->setSuppressSelectionEffects(true);
    view->updateSelection(0, false);
    EXPECT_NE(gem->getPosition(), rest);
    view->unsuppressKeepingSelection({0});
    EXPECT_NE(gem->getPosition(), rest);
    view->setSuppressSelectionEffects(true);
    view->setSuppressSelectionEffects(false);
    EXPECT_EQ(gem->getPosition(), rest);
}

TEST_F(GemsTest, MovesAreKnownAtOnceAndSeenSoon) {
    show({"12.4"}, {"21.3"});
    view->playSwapAnim(0, 1, note("swapped"), true);
    view->playSwapAnim(3, 2, note("moved"), true);  // with an empty cell
    view->playSwapAnim(3, 3, note("nothing"), true);
    EXPECT_EQ(heard, "nothing ");
    seconds(0.25f);
    EXPECT_EQ(gems(), "123.");
    EXPECT_EQ(heard, "nothing swapped moved ");

    const RefPtr<Node> covered = gemAt(1);
    view->playMoveAnim(0, 1, note("covered"), true);
    view->playMoveAnim(0, 1, note("empty"), true);
    seconds(0.25f);
    EXPECT_EQ(gems(), ".13.");
    EXPECT_FALSE(covered->getParent());
    EXPECT_EQ(heard, "nothing swapped moved empty covered ");
}

TEST_F(GemsTest, AGemThatIsKnownAtItsGoalAlreadyStillShowsItsPicture) {
    BoardParts parts;
    parts.layout.rows = 1;
    parts.layout.cols = 2;
    parts.board = scene();
    parts.gridRoot = add(Node::create(), "grid");
    parts.gems[1] = {add(Node::create(), "gem"), "picture", {}};
    const RefPtr<BoardAnimator> animator = BoardAnimator::create(parts);
    std::string flown;
    animator->setOnFlyEffectRequest([&](int, Vec2, Vec2, const std::string& picture, auto...) { flown = picture; });
    animator->playMoveAnim(0, 1, nullptr, true, parts.getGemNode(1));
    EXPECT_EQ(flown, "picture");
}

TEST_F(GemsTest, ABatchMayGoInCircles) {
    show({"1234"}, {"1234"});
    std::vector<int> arrived;
    view->playBatchTeleportAnim({{0, 1}, {1, 2}, {2, 0}}, [&](int index) { arrived.push_back(index); });
    seconds(0.25f);
    EXPECT_EQ(gems(), "3124");
    EXPECT_THAT(arrived, ElementsAre(1, 2, 0));
}

TEST_F(GemsTest, ALiftedGemMayGetAnotherIndex) {
    show({"1234"}, {"1.34"});
    const RefPtr<Node> gem = gemAt(0);
    const Vec2 rest = gem->getPosition();
    view->updateSelection(0, true);
    seconds(0.3f);
    view->preRelocateGemNode(0, 1);
    view->updateSelection(1, false);
    seconds(0.1f);
    EXPECT_EQ(gem->getScale(), gemAt(2)->getScale());
    EXPECT_EQ(gem->getPosition(), rest + Vec2(80, 0));
}

TEST_F(GemsTest, ACopyFliesWhileTheGemWaits) {
    std::vector<Done> flights;
    show({"1234"}, {"1..."});
    view->setOnFlyEffectRequest(
        [&](int color, Vec2 from, Vec2 to, const std::string&, float, float, Done arrived, bool) {
            EXPECT_EQ(color, 1);
            EXPECT_NEAR(from.distance(to), 160 * view->getScale(), 0.1f);
            flights.push_back(arrived);
        });
    const RefPtr<Node> gem = gemAt(0);
    view->playMoveAnim(0, 2, note("landed"), true);
    EXPECT_FALSE(gem->isVisible());
    flights[0]();
    EXPECT_TRUE(gem->isVisible());
    EXPECT_EQ(heard, "landed ");

    // A flight that never ends shows its gem all the same.
    view->playMoveAnim(2, 0, nullptr, true);
    seconds(2.9f);
    EXPECT_FALSE(gem->isVisible());
    seconds(0.2f);
    EXPECT_TRUE(gem->isVisible());

    // One that is overtaken shows nothing.
    view->playMoveAnim(0, 2, nullptr, true);
    view->preRelocateGemNode(2, 1);
    flights[2]();
    EXPECT_FALSE(gem->isVisible());
}

TEST_F(GemsTest, ALiftedGemIsATenthLargerHoweverItCame) {
    show({"1"}, {"1"});
    view->setGemResourceResolver([](int) { return "xlz_all.png"; });
    show({"1234"}, {"1.3."});
    const float scale = gemAt(0)->getScale();
    Done arrive;
    view->setOnFlyEffectRequest(
        [&](int, Vec2, Vec2, const std::string&, float, float, Done arrived, bool) { arrive = arrived; });
    view->createGem(1, 2);
    view->playMoveAnim(2, 3, nullptr, true);
    frames(5);
    for (const int gem : {0, 1, 3}) {
        SCOPED_TRACE(gem);
        const RefPtr<Node> node = gemAt(gem);
        view->updateSelection(gem, true);
        seconds(0.5f);
        if (gem == 3) arrive();
        EXPECT_NEAR(node->getScale(), scale * 1.1f, 0.001f);
        view->updateSelection(gem, false);
        EXPECT_NEAR(node->getScale(), scale, 0.001f);
    }
}

TEST_F(GemsTest, GemsOfTheStripFollowTheirSlots) {
    Node* strip = add(Node::create(), "strip");
    Node* anchor = Node::create();
    anchor->setContentSize({50, 60});
    anchor->setPosition(100, 100);
    strip->addChild(anchor);
    show({"1"}, {"1"}, "2");
    view->setSlotAnchors({{0, anchor}});
    ASSERT_EQ(strip->getChildrenCount(), 2u);
    Node* gem = strip->getChildren()[1].get();
    EXPECT_EQ(gem->getPosition(), Vec2(125, 130));
    EXPECT_NEAR(gem->getContentSize().width * gem->getScale(), 50, 0.1f);

    anchor->setPosition(100, 200);
    anchor->setContentSize({30, 60});
    view->syncGemsToSlotAnchors();
    EXPECT_EQ(gem->getPosition(), Vec2(115, 230));
    EXPECT_NEAR(gem->getContentSize().width * gem->getScale(), 30, 0.1f);

    // A gem that has yet to take off for the strip stays where it is.
    view->preRelocateGemNode(0, 1);
    const Vec2 place = view->getCellWorldPosAndSize(1).origin;
    view->setSlotAnchors({{0, anchor}});
    EXPECT_EQ(view->getCellWorldPosAndSize(1).origin, place);
    view->playMoveAnim(1, 1, nullptr, true);
    seconds(0.3f);
    EXPECT_EQ(view->getCellWorldPosAndSize(1).origin, Vec2(115, 230));

    // The strip's scene stays; the gems don't.
    view->removeUI();
    EXPECT_EQ(strip->getChildrenCount(), 1u);
}
