#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "drovik/nodes/CCBlockTouchLayer.h"
#include "drovik/nodes/VORNNodeButton.h"
#include "drovik/nodes/VornSafeAreaLayer.h"
#include "drovik/services/VornAudio.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"

using namespace drovik;
using engine::Node, engine::Vec2;
using testing::ElementsAre, testing::IsEmpty;

namespace {

struct TouchNodesTest : tests::DrawnStage {
    struct Sounds : vornprotocol::VornAudioImpl {
        explicit Sounds(std::vector<std::string>& heard) : heard(heard) {}
        void playAudio(const std::string&, const std::string& event, bool,
                       const std::vector<vornprotocol::AudioParam>&) override {
            heard.push_back(event);
        }
        std::vector<std::string>& heard;
    };

    TouchNodesTest() {
        vornprotocol::VornAudio::getInstance()->setAudioImpl(std::make_shared<Sounds>(heard));
        button = add(VORNNodeButton::create(), "button", {200, 200});
        button->setPreferredSize({100, 100});
        button->setTouchDownAudioData("Common.bnk", "down", {}, false);
        button->setTouchUpInsideAudioData("Common.bnk", "up", {}, false);
        button->addTarget(
            this, [this](engine::Ref*, int event) { heard.push_back(std::to_string(event)); }, 1 | 16 | 32 | 64);
    }
    ~TouchNodesTest() override { vornprotocol::VornAudio::getInstance()->setAudioImpl(nullptr); }

    std::vector<std::string> heard;
    VORNNodeButton* button = nullptr;
};

}  // namespace

TEST_F(TouchNodesTest, AButtonSoundsAndGrows) {
    drag("button", {0, 0}, 0.1f);
    EXPECT_THAT(heard, ElementsAre("down", "1", "up", "32"));
    engine::EventDispatcher::get().touchBegan(0, {200, 200});
    seconds(0.1f);
    EXPECT_FLOAT_EQ(button->getScale(), 1.1f);
    engine::EventDispatcher::get().touchEnded(0, {200, 200});
    seconds(0.1f);
    EXPECT_FLOAT_EQ(button->getScale(), 1);
}

TEST_F(TouchNodesTest, AButtonMayLetGoOfAFingerThatStrays) {
    button->setTouchMovedCanceled(true, 20);
    engine::EventDispatcher& fingers = engine::EventDispatcher::get();
    fingers.touchBegan(0, {200, 200});
    fingers.touchMoved(0, {230, 200});
    fingers.touchEnded(0, {230, 200});
    EXPECT_THAT(heard, ElementsAre("down", "1", "16", "64"));

    heard.clear();
    fingers.touchBegan(0, {200, 200});
    fingers.touchMoved(0, {230, 200});
    fingers.touchMoved(0, {210, 200});
    fingers.touchEnded(0, {210, 200});
    EXPECT_THAT(heard, ElementsAre("down", "1", "16", "up", "32"));
}

TEST_F(TouchNodesTest, ABlockerStopsAllBehindIt) {
    Node* panel = add(Node::create());
    CCBlockTouchLayer* blocker = CCBlockTouchLayer::create();
    blocker->setContentSize({});
    blocker->setTouchEnabled(false);  // as a scene file may say
    panel->addChild(blocker);
    frames();
    tap({200, 200});
    EXPECT_THAT(heard, IsEmpty());
    panel->setVisible(false);
    tap({200, 200});
    EXPECT_EQ(heard.size(), 4u);
    panel->setVisible(true);
    blocker->setVisible(false);
    tap({200, 200});
    EXPECT_EQ(heard.size(), 8u);
}

TEST_F(TouchNodesTest, ASafeAreaKeepsItsPlace) {
    engine::Director::get().getView()->setup().safeArea = {1, 0.8f};
    VornSafeAreaLayer* layer = add(VornSafeAreaLayer::create());
    const engine::Rect safe = engine::Director::get().getView()->getSafeAreaRect();
    layer->setPosition(100, 100);
    layer->setContentSize({50, 50});
    EXPECT_EQ(layer->getPosition(), safe.origin);
    EXPECT_EQ(layer->getContentSize(), safe.size);
    EXPECT_EQ(safe.size.height, 320);

    EditorVornSafeAreaLayer* editor = add(EditorVornSafeAreaLayer::create());
    EXPECT_EQ(editor->getContentSize(), engine::Size());
    EditorVornSafeAreaManager::getInstance()->updateSafeAreaRect({10, 20, 30, 40});
    EXPECT_EQ(editor->getPosition(), Vec2(10, 20));
    editor->removeFromParent();
    EditorVornSafeAreaManager::getInstance()->updateSafeAreaRect({});
}
