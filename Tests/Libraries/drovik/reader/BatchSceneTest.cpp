#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNBatchNode.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "text/LocalizedLabel.h"
#include "text/batching/TexBatchService.h"

using namespace drovik;
using engine::Node, engine::Sprite;

namespace {

struct BatchSceneTest : tests::Stage {
    BatchSceneTest() {
        static int count = 0;  // the merge service remembers each area as long as the program lives
        area = "area" + std::to_string(++count);
    }

    Node* open(const std::string& file) {
        tests::useContent();
        const auto reader = engine::make<VORNReader>(NodeLoaderLibrary::getInstance());
        reader->setBatchAreaId(area);
        Node* root = reader->readNodeGraphFromFile(file);
        if (root) scene()->addChild(root);
        return root;
    }

    void merge(const mtp::RequestMergeImage& images, const mtp::RequestMergeFont1& fonts = {}) {
        mtp::TexBatchService::getInstance().requestMerge(images, fonts);
        for (int i = 0; i < 6; ++i) {
            engine::Director::get().getScheduler().finishWork("texture batching");
            frames();
        }
    }

    /// The sheet and the name of what a sprite shows, as "merged:gem.png" or "demo/ui.plist:gem.png".
    std::string shown(std::string_view name) {
        const engine::SpriteFrame* frame = find<Sprite>(name)->getSpriteFrame();
        const bool isMerged = frame->getSheet() == "mergetexture_" + area + ".plist";
        return (isMerged ? "merged" : frame->getSheet()) + ":" + frame->getName();
    }

    std::string area;
};

}  // namespace

TEST_F(BatchSceneTest, SpritesTimelinesAndLabelsFollowAMerge) {
    tests::writeScene(dataFolder(), "shop",
                      "CCNode\n  gem: CCSprite displayFrame=demo/ui:gem.png\n"
                      "  label: CCLabelBMFont fntFile=title.fnt string=Play\n"
                      "timeline go 1\n  gem displayFrame 0 demo/ui:gem.png; 0.5 demo/ui:red.png\n");
    Node* root = open("shop");
    ASSERT_TRUE(root);
    EXPECT_EQ(shown("gem"), "demo/ui.plist:gem.png");

    merge({.areaId = area, .plists = {{"demo/ui.plist", {}}}}, {{{"title.fnt", area + "-title.fnt", "", "", "Play"}}});
    EXPECT_EQ(shown("gem"), "merged:gem.png");
    EXPECT_EQ(find<LocalizedLabel>("label")->getBMFontFilePath(), area + "-title.fnt");
    VORNAnimationManager::fromNode(root)->runAnimations("go");
    seconds(0.6f);
    EXPECT_EQ(shown("gem"), "merged:red.png");

    root->removeFromParent();
    ASSERT_TRUE(open("shop"));
    EXPECT_EQ(shown("gem"), "merged:gem.png") << "from the start, once it is merged";
    EXPECT_EQ(find<LocalizedLabel>("label")->getBMFontFilePath(), area + "-title.fnt");
}

TEST_F(BatchSceneTest, PicturesThatShareANameStayApart) {
    auto* manager = VORNAnimationManager::fromNode(open("demo/merged.batchdrovik"));
    ASSERT_TRUE(manager);
    const auto sheetOfOther = [=] {
        return manager->getSpriteFrameByName("gem.png", "demo/extra.plist", true)->getSheet();
    };
    EXPECT_EQ(sheetOfOther(), "demo/extra.plist");
    merge({.areaId = area,
           .clearSourceFrames = true,
           .singleImages = {"demo/dusk.png"},
           .plists = {{"demo/ui.plist", {"gem.png"}}, {"demo/extra.plist", {"gem.png"}}}});
    EXPECT_EQ(shown("back"), "merged:dusk.png");
    EXPECT_EQ(shown("gem"), "demo/ui.plist:gem.png");
    EXPECT_EQ(shown("other"), "demo/extra.plist:gem.png");
    EXPECT_EQ(sheetOfOther(), "demo/extra.plist") << "it is loaded again";
    takeComplaints();
}

TEST_F(BatchSceneTest, TimelinesKeepPicturesThatShareANameApart) {
    tests::writeScene(dataFolder(), "shop",
                      "CCNode\n  gem: CCSprite displayFrame=demo/ui:gem.png\n"
                      "  other: CCSprite displayFrame=demo/extra:gem.png\n"
                      "timeline go 1\n  gem displayFrame 0 demo/ui:gem.png\n");
    Node* root = open("shop");
    ASSERT_TRUE(root);
    merge({.areaId = area, .plists = {{"demo/ui.plist", {"gem.png", "red.png"}}, {"demo/extra.plist", {"gem.png"}}}});
    VORNAnimationManager::fromNode(root)->runAnimations("go");
    EXPECT_EQ(shown("gem"), "demo/ui.plist:gem.png");
    takeComplaints();
}

TEST_F(BatchSceneTest, ScenesCanBeToldByTheirFiles) {
    Node* root = open("demo/merged.batchdrovik");
    ASSERT_TRUE(root);
    engine::RefPtr<VORNBatchNode> batch(root->getAttachment<VORNBatchNode>());
    ASSERT_TRUE(batch);
    VORNAnimationManager* manager = VORNAnimationManager::fromNode(root);
    manager->setReaderPlist({}, {"demo/extra.plist"});
    VORNBatchNodeManager::getInstance().dispatchEvent("demo/merged.batchdrovik");
    EXPECT_EQ(shown("gem"), "demo/extra.plist:gem.png");
    root->removeFromParent();
    frames(2);
    VORNBatchNodeManager::getInstance().dispatchEvent("demo/merged.batchdrovik");  // Its scene is gone.
    batch.reset();
    VORNBatchNodeManager::getInstance().dispatchEvent("demo/merged.batchdrovik");  // Nobody hears it.
}

TEST_F(BatchSceneTest, WithoutMergedSheetsAnySheetServesSpritesAndNineSlices) {
    engine::SpriteFrameCache& cache = engine::SpriteFrameCache::get();
    tests::writeScene(dataFolder(), "panel", "CCNode\n  gem: CCSprite displayFrame=demo/ui:gem.png\n");
    Node* root = open("panel");
    auto* frame = engine::NineSliceSprite::createWithSpriteFrame(find<Sprite>("gem")->getSpriteFrame());
    frame->setInsetLeft(7);
    frame->setPreferredSize({300, 200});
    root->addChild(frame);

    cache.addSheet("demo/extra.plist");
    VORNBatchNodeManager::getInstance().dispatchEvent("panel.drovik");
    EXPECT_EQ(shown("gem"), "demo/extra.plist:gem.png");
    EXPECT_EQ(frame->getSpriteFrame()->getSheet(), "demo/extra.plist");
    EXPECT_EQ(frame->getInsetLeft(), 7);
    EXPECT_EQ(frame->getPreferredSize(), engine::Size(300, 200));
}
