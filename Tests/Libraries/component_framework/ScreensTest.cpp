#include <gmock/gmock.h>

#include "Libraries/vorn_utils/QCore/ScriptScenes.h"
#include "component_framework/CompoQuiver.h"
#include "component_framework/LoadingLayer.h"
#include "component_framework/QuiverCompt.h"
#include "component_framework/SceneLoading.h"
#include "component_framework/TouchComponent.h"
#include "engine/events/EventDispatcher.h"
#include "engine/text/Label.h"
#include "engine/widgets/Control.h"

using namespace ririr;
using engine::Node, engine::Vec2;
using testing::ElementsAre, testing::IsEmpty;

struct ScreensTest : ScriptStage {
    std::vector<std::string> heard;
};

TEST_F(ScreensTest, CoreLayersTurnEventsIntoTimelinesAndOneClick) {
    using namespace engine;
    struct {
        const char* what;
        std::vector<int> events;
        std::vector<std::string> played;
        int clicks;
    } cases[] = {
        {"a click", {TouchDown, TouchUpInside}, {"down", "up"}, 1},
        {"one is all", {TouchDown, TouchUpInside, TouchDown, TouchUpInside}, {"down", "up", "down", "up"}, 1},
        {"out and back", {TouchDown, DragOutside, TouchUpInside}, {"down", "up"}, 0},
        {"within", {TouchDown, DragInside, DragEnter, DragExit}, {"down"}, 0},
        {"down twice", {TouchDown, TouchDown, TouchCancel}, {"down", "up"}, 0},
        {"lifted from nowhere", {TouchUpInside}, {""}, 0},
    };
    const std::string name = write("CoreLayer\ntimeline down 1\ntimeline up 1\n");
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        auto* layer = add(CoreLayer::loadByDrovikFile(name));
        int clicks = 0;
        layer->onCoreButtonCallBack = [&](CoreLayer* wrapper, int) { clicks += wrapper == layer; };
        std::vector<std::string> played;
        for (const int event : row.events) {
            layer->OnClickCCBButton(nullptr, event);
            const auto* player = drovik::VORNAnimationManager::fromNode(layer);
            const std::string running = player->getRunningSequenceName();
            if (played.empty() || played.back() != running) played.push_back(running);
        }
        EXPECT_EQ(played, row.played);
        seconds(0.05f);
        EXPECT_EQ(clicks, row.clicks);
        layer->removeFromParent();
    }
}

TEST_F(ScreensTest, AClickInsideClimbsToTheScene) {
    CoreLayer* layer = add(loadCoreLayer("demo/core"));
    layer->onCoreButtonCallBack = [&](CoreLayer*, int tag) { heard.push_back("click " + std::to_string(tag)); };
    layer->onClickTagCallBack = [&](int tag) {
        heard.push_back("door " + std::to_string(tag));
        layer->removeFromParent();  // the callbacks after it still come
    };
    layer->onClickSelfCallBack = [&](CoreLayer*) { heard.push_back("self"); };
    tap(Vec2(540, 416));
    seconds(0.1f);
    EXPECT_THAT(heard, ElementsAre("click 5"));
    tap(Vec2(540, 1248));
    EXPECT_THAT(heard, ElementsAre("click 5", "door 3", "self"));
    EXPECT_EQ(loadCoreNode("demo/core"), nullptr);
}

TEST_F(ScreensTest, ATimelineMayHoldTheFingersUntilItsEnd) {
    CoreLayer* layer = add(loadCoreLayer("demo/core"));
    layer->onClickSelfCallBack = [&](CoreLayer*) { heard.push_back("door"); };
    const auto touchDoor = [this] { tap(Vec2(360, 1248)); };
    layer->playAnimation(
        "unknown", [&] { heard.push_back("never"); }, true);
    touchDoor();
    EXPECT_THAT(heard, ElementsAre("door")) << "nothing plays, so nothing is locked";

    layer->playAnimation(
        "open", [&] { heard.push_back("replaced"); }, true);
    layer->playAnimation(
        "open",
        [&] {
            heard.push_back("first");
            layer->playAnimation("open", [&] { heard.push_back("again"); });
        },
        true);
    touchDoor();
    seconds(0.65f);
    EXPECT_THAT(heard, ElementsAre("door", "first"));
    touchDoor();
    seconds(0.6f);
    EXPECT_THAT(heard, ElementsAre("door", "first", "door", "again"));

    heard.clear();
    layer->playAnimation("open", {}, true);
    drovik::VORNAnimationManager::fromNode(layer)->runAnimations("up");  // as a script does
    touchDoor();
    EXPECT_THAT(heard, ElementsAre("door")) << "what was stopped locks no more";
    layer->delayRemoveSelf(0.1f);
    layer->removeFromParent();
    seconds(0.2f);
}

TEST_F(ScreensTest, ComponentsFeelTaps) {
    Node* node = add(Node::create(), "node", {100, 100});
    node->setContentSize({200, 200});
    const auto component = engine::make<TouchComponent>();
    component->touchClickCallBack = [&](Node* owner, TouchComponent*) { heard.push_back(owner->getName()); };
    node->addComponent(component.get());
    tap(Vec2(200, 200));
    tap(Vec2(500, 200));
    drag(Vec2(200, 200), Vec2(211, 200));
    EXPECT_THAT(heard, ElementsAre("node"));
    component->touchMoveLimit = 0;
    drag(Vec2(200, 200), Vec2(250, 200));
    EXPECT_EQ(heard.size(), 2u);
    drag(Vec2(200, 200), Vec2(500, 200));
    scene()->setVisible(false);
    EXPECT_TRUE(hasHiddenParents(node));
    scene()->setVisible(true);
    ririr::setNodeUserEnable(scene(), false, 5);
    tap(Vec2(200, 200));
    ririr::setNodeUserEnable(scene(), true);
    node->removeComponent(kTouchComponentName);
    tap(Vec2(200, 200));
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(ScreensTest, NodesCarryTheirScripts) {
    const std::string inner = write("CCNode\nfunc ask\n  notifyDevelopment inner\n");
    const std::string outer =
        write("CCNode\n  row: VORNFile vornFile=" + inner + "\nfunc ask\n  notifyDevelopment outer\n");
    const auto note = [this](const char* who) {
        return [this, who](auto*, auto*, const std::string& name, auto&&...) {
            heard.push_back(std::string(who) + " " + name);
        };
    };
    for (const bool isOne : {true, false}) {
        Node* root =
            add(isOne ? ririr::CompoQuiver::loadWithOneNotify(outer) : ririr::CompoQuiver::loadWithSubNotify(outer));
        Node* row = root->getChildren().front().get();
        ririr::CompoQuiver::GetFrom(root)->registerOnNotify(note("root"));
        ririr::CompoQuiver::GetFrom(row)->registerOnNotify(note("row"));
        EXPECT_NE(ririr::CompoQuiver::GetFrom(root)->runFunc("ask"), "");
        EXPECT_EQ(ririr::CompoQuiver::runFunc(row, "ask"), "");
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("root outer", isOne ? "root inner" : "row inner"));
        root->removeFromParent();
    }
    Node* plain = add(Node::create());
    auto* several = ::CompoQuiver::GetOrCreateFrom(plain);
    several->registerOnNotify(note("a"));
    several->addOnNotify(note("b"));
    several->onNotifyDevelopment(nullptr, nullptr, "1", "", false, nullptr);
    several->resetNotify(note("c"));
    several->onNotifyDevelopment(nullptr, nullptr, "2", "", false, nullptr);
    EXPECT_THAT(heard, ElementsAre("a 1", "b 1", "c 2"));
    EXPECT_EQ(several->runFunc("ask"), "");
    EXPECT_EQ(::CompoQuiver::create(plain)->getOwner(), nullptr);
    EXPECT_EQ(::CompoQuiver::loadWithOneNotify("nowhere"), nullptr);

    const engine::WeakPtr<Node> removed = add(Node::create(), "removed");
    ririr::CompoQuiver::removeOwnerFromParent("removed", scene());
    frames(1);
    EXPECT_TRUE(removed && !removed->getParent()) << "it lives on for a moment";
    seconds(0.1f);
    EXPECT_FALSE(removed);
}

TEST_F(ScreensTest, ScriptsOfACoreLayerReachTheirComponent) {
    auto* component = loadQuivrCompt(write("CoreLayer\nfunc ask\n  notifyDevelopment asked\n"));
    ASSERT_TRUE(component->getCoreLayer());
    EXPECT_FALSE(component->getCoreNode());
    add(component->getOwner());
    component->notifyCallback = [&](const OnNotifyDevelpData& told) { heard.push_back(told.name); };
    component->runBehaviacWhitFunName("ask");
    EXPECT_THAT(heard, ElementsAre("asked"));
    component->DelayRemoveOwer(0.1f);
    seconds(0.2f);
    EXPECT_THAT(scene()->getChildren(), IsEmpty());

    engine::EventDispatcher::get().addCustomListener("DeveloperCCBError", [&](engine::CustomEvent* event) {
        heard.push_back(*static_cast<std::string*>(event->getUserData()));
    });
    EXPECT_TRUE(loadNodeFromDrovikFile("demo/ask"));
    EXPECT_EQ(loadNodeFromDrovikFile("nowhere"), nullptr);
    EXPECT_EQ(heard.back(), "ccb(nowhere) load error");
}

TEST_F(ScreensTest, LoadingCountsToItsTotalAndGoes) {
    engine::WeakPtr<LoadingLayer> loading = add(LoadingLayer::creatLoadingUI("demo/loading"));
    loading->setProLoadRes({"demo/ui.plist", "demo/missing.png", "missing.mp3", "other.json"});
    bool isFinished = false;
    loading->finishCallBack = [&] {
        isFinished = true;
        loading->goOut();
    };
    loading->startLoadRes([&](int loaded, int total, const std::string&) {
        heard.push_back(std::to_string(loaded) + "/" + std::to_string(total));
    });
    EXPECT_THAT(heard, ElementsAre("1/4"));
    frames(10);
    EXPECT_TRUE(isFinished);
    EXPECT_THAT(heard, ElementsAre("1/4", "2/4", "3/4", "4/4"));
    seconds(0.25f);
    EXPECT_FALSE(loading);
    EXPECT_EQ(LoadingLayer::creatLoadingUI("demo/core"), nullptr);
}

TEST_F(ScreensTest, StepsFollowEachOther) {
    auto* loading = add(LoadingLayer::create());
    std::function<void()> goOn;
    loading->setProLoadCf({[&](auto done) {
                               heard.push_back("a");
                               goOn = done;
                           },
                           [&](auto done) {
                               heard.push_back("b");
                               done();
                           }});
    loading->finishCallBack = [&] { heard.push_back("finished"); };
    loading->startLoadRes({});
    seconds(0.5f);
    EXPECT_THAT(heard, ElementsAre("a"));
    goOn();
    seconds(0.1f);
    EXPECT_THAT(heard, ElementsAre("a", "b", "finished"));
    loading->removeFromParent();
    frames(2);
    goOn();  // nobody is there
}
