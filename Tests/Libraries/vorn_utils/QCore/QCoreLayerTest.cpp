#include <gmock/gmock.h>

#include "Libraries/vorn_utils/QCore/ScriptScenes.h"
#include "engine/text/Label.h"
#include "engine/widgets/Control.h"
#include "vorn_utils/QCore/scenes/AdaptedScenes.h"
#include "vorn_utils/QCore/scenes/QCoreBtn.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"
#include "vorn_utils/QCore/scenes/QCoreNode.h"

using testing::ElementsAre;
using vornutils::QCoreBtn, vornutils::QCoreLayer, vornutils::QCoreNode;

struct QCoreLayerTest : ScriptStage {};

TEST_F(QCoreLayerTest, APanelOpensIsFilledAndGoes) {
    engine::WeakPtr<QCoreLayer> panel = add(QCoreLayer::Layer("demo/panel"));
    std::vector<std::string> heard;
    panel->setCbOnExit([&](const std::string& file, QCoreLayer* layer) {
        heard.push_back("exit " + file);
        layer->removeFromParent();  // it goes anyway
    });
    panel->registerCompletedAniCallBack([&](const std::string& timeline) { heard.push_back(timeline); });
    panel->playAnim("in", [&](float) { heard.push_back("timer"); });
    panel->playAnim("unknown", [&](float) { heard.push_back("nothing"); });
    panel->getLabel("title")->setString("Well done!");
    EXPECT_TRUE(panel->setCBSpriteName("icon", "demo/dusk.png"));
    EXPECT_FALSE(panel->setCBSpriteName("icon", "missing.png"));
    EXPECT_FALSE(panel->setCBSpriteName("title", "demo/dusk.png"));
    EXPECT_EQ(panel->getCustomeProperty("level").asInt(), 3);
    EXPECT_TRUE(panel->getCustomeProperty("size").isNull());
    EXPECT_TRUE(panel->getCoreBtn("ok")->isValidAnim("tap")) << "each scene has its own timelines";
    seconds(0.4f);
    text("title", "Well done!");
    EXPECT_THAT(heard, testing::UnorderedElementsAre("nothing", "in", "timer"));

    engine::Node* elsewhere = add(engine::Node::create());
    panel->changeToOtherParent(elsewhere);
    EXPECT_EQ(heard.size(), 3u);
    panel->playAnimAndRemoveSelf("out");
    seconds(0.1f);
    EXPECT_TRUE(panel);
    seconds(0.2f);
    EXPECT_FALSE(panel);
    EXPECT_EQ(heard.back(), "exit demo/panel");
}

TEST_F(QCoreLayerTest, WithoutTimelinesNothingPlays) {
    auto* layer = add(QCoreLayer::create());
    bool called = false;
    layer->playAnim("in", [&](float) { called = true; });
    layer->playAnimAndRemoveSelf("in");
    layer->setAnimationSpeed(2);
    EXPECT_FALSE(layer->isValidAnim("in"));
    EXPECT_EQ(layer->getAnimTime("in"), 0);
    EXPECT_EQ(layer->getNodeAniByName("in", "icon", {}), nullptr);
    frames(2);
    EXPECT_TRUE(called);
}

TEST_F(QCoreLayerTest, TheFirstOfANameStaysAndKindsAreToldApart) {
    const std::string name =
        write("QCoreNode\n  CCNode @root:twice tag=1\n  CCNode @root:twice tag=2\n  inner: QCoreNode @root\n");
    QCoreNode* node = add(QCoreNode::Layer(name));
    EXPECT_EQ(node->getByName("twice")->getTag(), 1);
    EXPECT_TRUE(node->getCoreLayer("inner"));
    EXPECT_FALSE(node->getCoreLayer("twice"));
    EXPECT_FALSE(node->onAssignVORNMemberVariable(node, "", engine::Node::create()));
    EXPECT_FALSE(node->onAssignVORNMemberVariable(scene(), "other", engine::Node::create()));
    node->getByName("twice")->removeFromParent();
    frames();
    EXPECT_FALSE(node->hasChileByName("twice")) << "gone nodes are not handed out";
    EXPECT_EQ(QCoreLayer::Layer(name), nullptr);
    EXPECT_EQ(QCoreLayer::Layer("nowhere"), nullptr);
}

TEST_F(QCoreLayerTest, TallWindowsHaveTheirOwnForm) {
    EXPECT_EQ(vornutils::readLayer("demo/wide", true)->getLabel("form")->getString(), "tall");
    EXPECT_EQ(vornutils::readLayer("demo/wide", false)->getLabel("form")->getString(), "usual");
    EXPECT_EQ(vornutils::readLayer("demo/nowhere", true), nullptr);
    const auto reader = engine::make<drovik::VORNReader>(QCoreLayer::sharedLibrary());
    EXPECT_TRUE(vornutils::readNodeWithAdapt(reader.get(), "demo/panel", true));
}

TEST_F(QCoreLayerTest, ButtonsTurnEventsIntoTimelinesAndClicks) {
    using namespace engine;
    const std::string timelines = "timeline tap 1\ntimeline release 1\n";
    struct {
        const char* what;
        std::vector<int> events;
        float moved;  ///< After the first event.
        std::vector<std::string> plain, copy;
        int clicks;
    } cases[] = {
        {"a click", {TouchDown, TouchUpInside}, 0, {"tap", "release"}, {"tap", "release"}, 1},
        {"a small move", {TouchDown, TouchUpInside}, 50, {"tap", "release"}, {"tap", "release"}, 1},
        {"the list moved", {TouchDown, TouchUpInside}, 50.5f, {"tap", "release"}, {"tap", "release"}, 0},
        {"lifted elsewhere", {TouchDown, TouchUpOutside}, 0, {"tap", "release"}, {"tap", "tap copy"}, 0},
        {"ended twice", {TouchDown, TouchCancel, TouchUpOutside}, 0, {"tap", "release"}, {"tap", "release"}, 0},
        {"leaving says nothing", {TouchDown, DragExit}, 0, {"tap"}, {"tap"}, 0},
        {"again before a reset",
         {TouchDown, TouchUpInside, TouchDown, TouchUpInside},
         0,
         {"tap", "release"},
         {"tap", "release"},
         1},
    };
    for (const bool hasCopy : {false, true}) {
        const std::string name = write("QCoreBtn\n" + timelines + (hasCopy ? "timeline \"tap copy\" 1\n" : ""));
        for (const auto& row : cases) {
            SCOPED_TRACE(row.what);
            QCoreBtn* button = add(QCoreBtn::Layer(name));
            Node* control = add(Node::create());
            control->setTag(7);
            std::vector<int> clicks;
            button->clickCallback = [&](QCoreBtn*, int tag) { clicks.push_back(tag); };
            std::vector<std::string> played;
            for (const int event : row.events) {
                button->OnClickCCBButton(control, event);
                const auto* player = drovik::VORNAnimationManager::fromNode(button);
                const std::string running = player->getRunningSequenceName();
                if (played.empty() || played.back() != running) played.push_back(running);
                if (event == TouchDown) button->setPosition(row.moved, 0);
            }
            EXPECT_EQ(played, hasCopy ? row.copy : row.plain);
            seconds(0.05f);
            EXPECT_EQ(clicks, std::vector<int>(size_t(row.clicks), 7));
            button->removeFromParent();
        }
    }
}

TEST_F(QCoreLayerTest, FingersClickAButtonOnceUntilItIsReset) {
    QCoreLayer* panel = add(QCoreLayer::Layer("demo/panel"));
    QCoreBtn* ok = panel->getCoreBtn("ok");
    std::vector<int> clicks;
    ok->clickCallback = [&](QCoreBtn*, int tag) { clicks.push_back(tag); };
    const auto click = [&] {
        tap(ok->convertToWorldSpace(engine::Vec2(110, 46)));
        seconds(0.3f);
    };
    click();
    click();
    EXPECT_THAT(clicks, ElementsAre(7));
    ok->ResetButton();
    click();
    ok->clScheduOnce(0.1f);
    seconds(0.2f);
    EXPECT_THAT(clicks, ElementsAre(7, 7, -1));
}
