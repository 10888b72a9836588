/*
 * Plays the sample scenes of the built content from end to end on a drawn stage. The fixture takes
 * the part of the game: as delegate it records what scripts announce, keeps the waiter of a script
 * that stands still, and collects the nodes handed over. Tests open a scene, run its functions by
 * name or tap its buttons, let time pass and look at the nodes. The last test only loads each
 * tree.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "drovik/script/quiverBtLoader.h"
#include "drovik/script/waiters/NotifyDevelopmentWaiter.h"
#include "engine/files/Files.h"
#include "engine/sprites/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widgets/ProgressTimer.h"
#include "skeleton/SkeletonNode.h"

using drovik::NotifyDevelopmentWaiter;
using drovik::QuiverVornManager;
using engine::Node, engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The game around the sample scenes.
struct SampleScene : tests::DrawnStage, drovik::NotifyDevelopmentDelegate {
    SampleScene() : DrawnStage({1080, 2080}) {
        tests::useContent();
        behaviac::quiverBtLoader::addMetaToVornLader();
        BTManger::getInstance()->startGame();
        logScriptErrors();
    }
    // The observer is a static pointer that outlives the fixture, so it is cleared for the next
    // test.
    ~SampleScene() override { QuiverTreeDebugObserver::current = nullptr; }

    // `place` shifts the scene from its own position. The delegate is set after two frames, so
    // `heard` starts with what scripts announce from then on.
    QuiverVornManager* open(const char* name, Vec2 place = {}) {
        Node* root = tests::openScene(name);
        root->setPosition(root->getPosition() + place);
        scene()->addChild(root);
        frames(2);
        auto* scripts = root->getAttachment<QuiverVornManager>();
        scripts->setNotifyDevelopmentDelegate4AllChildren(this);
        return scripts;
    }

    void onNotifyDevelopment(QuiverVornManager*, NotifyDevelopmentWaiter* waiter, const std::string& name,
                             const std::string& param, bool isWait, Node* node) override {
        // Name and parameter are joined by a space, as in "打开完毕 map". Nodes are filed under the
        // parameter, since the name says only what kind of notice it is.
        heard.push_back(name + " " + param);
        if (isWait) waiting = waiter;
        if (node) nodes[param] = node;
    }
    void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) override {
        // A missing sub manager changes the text, so a comparison with the plain one fails.
        heard.push_back("variables of " + data.displayName + (data.subManager ? "" : ", which is missing"));
    }

    std::vector<std::string> heard;
    // Holds a reference, so the test can end the wait many frames after the notice came.
    engine::RefPtr<NotifyDevelopmentWaiter> waiting;
    std::map<std::string, Node*> nodes;
};

}  // namespace

TEST_F(SampleScene, OpensAndWaitsForTheGame) {
    QuiverVornManager* scripts = open("demo/script");
    scripts->runBehaviacWhitFunName("初始化");
    EXPECT_THAT(heard, ElementsAre("绑定节点 盒子", "variables of 行"));
    EXPECT_EQ(nodes["盒子"], find("panel/box"));

    scripts->setCoderDataVar("P-标题", "宝石");
    scripts->setCoderDataVar("P-行数", "3");
    // The last argument gives the run a parameter of its own. Its value "map" comes back in the
    // notice when opening is done.
    scripts->runBehaviacWhitFunName("打开", {}, {{"来源", "map"}});
    EXPECT_EQ(find<engine::Label>("panel/title")->getString(), "宝石");  // can't be seen yet
    EXPECT_FALSE(find("panel/icon")->isVisible());
    // Still the two notices from the first function: opening takes time, and its own notice comes
    // only after the frames below.
    EXPECT_EQ(heard.size(), 2u);
    seconds(0.8f);
    EXPECT_EQ(heard.back(), "打开完毕 map");
    EXPECT_TRUE(find("panel/icon")->isVisible());
    EXPECT_EQ(find("panel/icon")->getScale(), 1);
    // The tree stands still until the game reports that it is done. The icon keeps its scale of 1
    // up to here and grows only afterwards.
    waiting->notifyDevelopmentEnd();
    seconds(0.2f);
    EXPECT_GT(find("panel/icon")->getScale(), 1.2f);
    // Set the environment variable PICTURE to a file name to look at the scene as this test draws
    // it.
    if (const char* file = std::getenv("PICTURE")) picture().savePng(file);
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(SampleScene, ChangesAllKindsOfNodes) {
    QuiverVornManager* scripts = open("demo/script");
    // Running the same function again with more rows shows that it copes with what the first run
    // left behind.
    for (const char* rows : {"3", "5"}) {
        scripts->setCoderDataVar("P-行数", rows);
        scripts->runBehaviacWhitFunName("更新");
        text("panel/count", std::string(rows) + " of 12 gems");
    }
    seconds(0.6f);
    EXPECT_EQ(find<engine::ProgressTimer>("panel/bar")->getPercentage(), 75);
    EXPECT_EQ(find<engine::Sprite>("panel/icon")->getSpriteFrame()->getName(), "ball.png");
    EXPECT_EQ(find("panel/box")->getPosition(), Vec2(720, 860));
    EXPECT_EQ(find<skeleton::SkeletonAnimation>("panel/skeleton3")->getCurrent()->getAnimation()->name, "idle");
    EXPECT_EQ(find<skeleton::SkeletonAnimation4>("panel/skeleton4")->getCurrent()->getAnimation()->name, "idle_hop");

    scripts->runBehaviacWhitFunName("数数");
    text("panel/title", "3");
    scripts->runBehaviacWhitFunName("广告");
    // "没看" means "not watched"; this fixture installs nothing that could show a video.
    text("panel/title", "没看");
    scripts->runBehaviacWhitFunName("转");
    seconds(0.6f);
    text("panel/title", "转好了");
    EXPECT_EQ(find("panel/box")->getRotation(), 90);
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(SampleScene, ButtonsAndMessagesStartTrees) {
    open("demo/script");
    // The button lies in the sub scene "row", yet its tap changes a label there and the title of
    // the scene around it.
    tap("panel/row/ok");
    text("panel/row/label", "clicked");
    text("panel/title", "row");
    open("demo/listener", {540, 1900})->setCustomDataVar("x", "");
    // Sets the variable on the first scene, whose button is tapped next. The 7 then appears in the
    // other scene, so it has travelled between two managers.
    find("panel")->getParent()->getAttachment<QuiverVornManager>()->setCustomDataVar("rounds", "7");
    tap("panel/ok");
    text("heard", "7");
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

/// Whatever lies in the built content can be run.
TEST_F(SampleScene, EveryTreeOfTheContentLoads) {
    for (const char* folder : {"assets/bin/Quiver_BT", "assets/demos/Quiver_BT"}) {
        const auto trees = engine::Files::get().listFolder(folder);
        // Without this, an empty or missing folder would let the test pass with nothing loaded.
        EXPECT_FALSE(trees.empty());
        // Trees are loaded by path without the ending, so "a.xml" becomes "Quiver_BT/a" for either
        // folder.
        for (const auto& file : trees)
            EXPECT_TRUE(
                BTManger::getInstance()->getWorkspace().loadTree("Quiver_BT/" + file.substr(0, file.rfind('.'))))
                << file;
    }
}
