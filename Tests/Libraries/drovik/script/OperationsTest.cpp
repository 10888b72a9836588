/*
 * Calls the manager directly, as game code would, and checks both the nodes and the error text
 * that comes back. The fixture builds a sub scene with a manager of its own and registers it as
 * "inner" with the outer manager, so calls name first the path and then the node. The last test
 * shares a list between the game and a tree.
 */
#include <gmock/gmock.h>

#include "Libraries/drovik/script/ScriptScene.h"
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "engine/sprites/Sprite.h"
#include "engine/text/Label.h"
#include "engine/values/EngineConfig.h"

using drovik::QuiverVornManager;
using engine::Vec2;
using testing::ElementsAre;

namespace {

/// What the game does to a scene through its manager.
struct Operations : tests::Stage {
    Operations() {
        behaviac::quiverBtLoader::addMetaToVornLader();
        tests::writeScene(dataFolder(), "inner",
                          "CCNode\n"
                          "  gem: CCSprite displayFrame=demo/ui:gem.png position=5,7\n"
                          "  title: CCLabelTTF\n"
                          "timeline right 1\n"
                          "  gem position 0 0,0; 1 100,0\n");
        const engine::Node* inner = add(tests::openScene("inner"));
        // This reference ends with the constructor, while the tests go on reaching the inner
        // manager through the outer one.
        const auto innerManager = engine::make<QuiverVornManager>();
        innerManager->setVORNAnimationManager(drovik::VORNAnimationManager::fromNode(inner));
        for (const char* key : {"gem", "title"})
            innerManager->onAssignVORNQuiverVornManagerQuiverName(nullptr, "", key, find(key));
        manager.onAssignVORNQuiverVornManagerQuiverPath(nullptr, "inner", innerManager.get());
    }
    // The default picture is a global setting, so it must not leak into the next test.
    ~Operations() override { EngineConfig::setDefaultEmptyPic(""); }

    // Empties the error as it reads it, so each check sees only what was reported since the last
    // one.
    std::string takeError() { return std::exchange(error, {}).text; }

    ScriptScene scripts;
    QuiverVornManager& manager = *scripts.manager;
    QuiverErrorInfo error;
};

}  // namespace

TEST_F(Operations, ReachASubSceneAndTellWhatIsMissing) {
    manager.setSubvornLabelTitle("inner", "title", "Hello", error);
    EXPECT_EQ(find<engine::Label>("title")->getString(), "Hello");
    EXPECT_EQ(manager.getSubvornNodeGlobalPostionY("inner", "gem", error), 7);
    // The gem exists but is a sprite, not a control. That gives null without an error, as the
    // empty text further down confirms.
    EXPECT_EQ(manager.getSubvornControlByKey("inner", "gem", error), nullptr);
    // The timeline is asked for by its number, written as text, so the name is looked up first.
    manager.playSubvornTimeLine(
        "inner", std::to_string(manager.getSubVORNAnimationManager("inner")->getSequenceId("right")), error);
    EXPECT_EQ(manager.getSubVORNAnimationManager("inner")->getRunningSequenceName(), "right");
    manager.stopSubvornTimeLine("inner", error);
    EXPECT_EQ(manager.getSubVORNAnimationManager("inner")->getRunningSequenceName(), "");
    EXPECT_EQ(takeError(), "");

    manager.setSubvornLabelTitle("inner", "gem", "Hello", error);
    EXPECT_EQ(takeError(), "[gem] 名字对应的节点不是字体");
    manager.getSubvornNodeByKey("other", "gem", error);
    EXPECT_EQ(takeError(), "找不到这个路径[other]对应的vorn文件");
    manager.getSubvornSpineByKey("other", "gem", error);
    EXPECT_EQ(takeError(), "[other] 子vorn不存在");
}

TEST_F(Operations, AMissingFrameLeavesThePictureAndIsReported) {
    // With a default picture set, the test can tell that a missing frame keeps the old texture and
    // does not fall back to that default.
    EngineConfig::setDefaultEmptyPic("0.png");
    const engine::Texture* before = find<engine::Sprite>("gem")->getTexture();
    manager.setSubvornSpritePlist("inner", "gem", "demo/ui.plist", "nothing.png", error);
    EXPECT_EQ(takeError(), "[demo/ui.plist] [nothing.png] 没有找到这个纹理");
    EXPECT_EQ(find<engine::Sprite>("gem")->getTexture(), before);
}

TEST_F(Operations, AnAnimationFileLeadsBetweenPointsOfTheWorld) {
    engine::Node* gem = find("gem");
    // Scaling the parent makes positions in the world differ from those of the node, so mixing up
    // the two would miss the target.
    gem->getParent()->setScale(2);
    // The file moves by only 10 to the right. Playing it between two given points has to stretch
    // and turn that path to end at 200,100.
    tests::writeScene(dataFolder(), "way",
                      "file vornanim\nCCNode\n  it: CCNode\ntimeline go 1\n  it position 0 0,0; 1 10,0\n");
    int ends = 0;
    manager.runAnimFile(
        gem, "way", {0, 0}, {200, 100}, false, [&] { ++ends; }, error);
    seconds(3);
    EXPECT_EQ(ends, 1);
    EXPECT_NEAR(manager.getSubvornNodeGlobalPostionX("inner", "gem", error), 200, 0.1f);
}

TEST_F(Operations, TheGameGivesAListAndReadsIt) {
    scripts.tree("f", call("globalListVarAdd", "", "names", "c"));
    // The tree appends to the list that the game has set, so the order a, b, c shows that both use
    // the same one.
    manager.setList("names", {"a", "b"});
    scripts.run("f");
    EXPECT_THAT(manager.getGlobalVector("names"), ElementsAre("a", "b", "c"));
}
