/*
 * Opens the demo scenes as a game would and checks them on a drawn stage: places, colours, answers
 * to touches, and texts in several languages. Screen answers the reader's questions for handlers
 * and writes down the name of each one that fires. DemoTest opens a scene with that screen, puts
 * it on the stage and lets it draw before a test looks. Pictures are saved only when an
 * environment variable says where.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "engine/widgets/TableView.h"
#include "text/LabelPlus.h"
#include "text/LocalizationMgr.h"

using namespace drovik;
using engine::Node, engine::Ref, engine::Vec2;
using testing::ElementsAre;

namespace {

/// A screen as the game would write it: answers what the scene asks.
class Screen : public Ref, public VORNSelectorResolver {
public:
    std::vector<std::string> heard;

    MenuItemHandler onResolveVORNCCMenuItemSelector(Ref*, const std::string& name) override {
        return [this, name](Ref*) { heard.push_back(name); };
    }
    ControlHandler onResolveVORNCCControlSelector(Ref*, const std::string& name) override {
        return [this, name](Ref*, int) { heard.push_back(name); };
    }
    SliderHandler onResolveVORNUISliderSelector(Ref*, const std::string& name) override {
        return [this, name](Ref* slider, auto) {
            // A slider reports many times during one drag. Repeats in a row are noted once, so the
            // list does not depend on how many steps the drag took.
            if (heard.empty() || heard.back() != name) heard.push_back(name);
        };
    }
    CheckBoxHandler onResolveVORNUICheckBoxSelector(Ref*, const std::string& name) override {
        return [this, name](Ref*, engine::CheckBox::EventType event) {
            heard.push_back(name + (event == engine::CheckBox::EventType::Selected ? " on" : " off"));
        };
    }
};

struct DemoTest : tests::DrawnStage {
    DemoTest() : DrawnStage({1080, 2080}) { tests::useContent(); }

    Node* open(const char* name) {
        Node* root = tests::openScene(name, screen.get());
        scene()->addChild(root);
        // Lets the scene settle and be drawn before anything is measured or tapped.
        frames(2);
        return root;
    }
    /// How far the middle of a node is from a place, which may have been given in parts of the window.
    float distance(const char* name, Vec2 place) {
        // The bounding box is given in the parent's coordinates, so it is the parent that must
        // turn it into a place in the window.
        const engine::Rect box = find(name)->getBoundingBox();
        return find(name)->getParent()->convertToWorldSpace(box).center().distance(place);
    }

    // The handlers point back to the screen, so the fixture holds it for the length of the test.
    engine::RefPtr<Screen> screen = engine::make<Screen>();
};

}  // namespace

TEST_F(DemoTest, MainShowsAndAnswers) {
    ASSERT_TRUE(open("demo/main"));
    if (const char* file = std::getenv("PICTURE")) picture().savePng(file);
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
    // The window is 1080 by 2080: 540 is half its width and 832 two fifths of its height. One
    // point of rounding is allowed.
    EXPECT_LT(distance("panel", {540, 832}), 1);
    EXPECT_LT(distance("hero", {540, 1622}), 1);
    expectColor({540, 1100}, {251, 243, 228}, 12);  // the panel's paper

    tap("panel/play");
    tap("panel/more");
    tap("panel/music");
    drag("panel/volume", {80, 0});
    // The box starts ticked, so one tap turns it off. The drag leaves a single "onVolume".
    EXPECT_THAT(screen->heard, ElementsAre("onPlay", "onMore", "onMusic off", "onVolume"));
    for (long i = 0; i < 3; ++i) EXPECT_TRUE(find<engine::TableView>("panel/list")->cellAtIndex(i)) << i;
    EXPECT_EQ(find("badge")->getColor(), (engine::Color3B{176, 255, 200}));
}

TEST_F(DemoTest, AskStandsInTheMiddleOfAnyWindow) {
    // One tall and one wide window: the panel must stand at 540,1040 and then at 750,450, so its
    // place comes from the size given to the reader, not from the stage.
    for (const engine::Size& window : {engine::Size(1080, 2080), engine::Size(1500, 900)}) {
        const auto reader = engine::make<VORNReader>(NodeLoaderLibrary::getInstance());
        Node* root = reader->readNodeGraphFromFile("demo/ask", nullptr, window);
        ASSERT_TRUE(root);
        EXPECT_EQ(root->getChildByName("panel")->getPosition(), Vec2(window.width / 2, window.height / 2));
        EXPECT_TRUE(reader->getQuiverVornManager());
    }
    open("demo/ask");
    if (const char* file = std::getenv("PICTURE2")) picture().savePng(file);
}

TEST_F(DemoTest, TextsFollowTheLanguage) {
    auto& languages = LocalizationMgrV2::getInstance();
    // The language lives in a shared manager, so the test sets its start itself instead of relying
    // on what ran before.
    languages.setCurrentLanguageCode("en");
    ASSERT_TRUE(open("demo/text"));
    seconds(1.1f);
    // The values are given once and must survive each change of language below. The cast to a
    // reference throws if the label cannot take texts, which fails the test.
    dynamic_cast<TakesText&>(*find("win")).updatePlaceHolderContent("50", "3", "", "");
    const auto show = [&](const char* code) {
        languages.setCurrentLanguageCode(code);
        frames();
        if (const char* folder = std::getenv("PICTURES")) picture().savePng(folder + std::string("/") + code + ".png");
        // French has its own hint, while the other languages tried here show the English one.
        text("hint", code == std::string("fr") ? "Touchez une gemme pour commencer" : "Tap a gem to begin");
    };
    show("fr");
    text("win", "Gagnez 50 pièces en 3 jours");
    text("four", "Bravo !");
    show("zh-cn");
    // Here the days come before the coins, so the values are matched by their number in the text
    // and not by their order.
    text("win", "3 天内赢得 50 枚金币");
    show("ar");
    text("two", "أحسنت!");
    show("en");
    text("win", "Win 50 coins in 3 days");
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());

    // Takes the first scene away, so that the next one stands alone on the stage.
    scene()->removeAllChildren();
    ASSERT_TRUE(open("demo/text_option"));
    const auto& title = *find<LabelPlus>("title");
    EXPECT_TRUE(title.getLabel(1)->isVisible());
    languages.setCurrentLanguageCode("ar");
    // The open scene must follow the change by itself: the second label hides without the scene
    // being opened again.
    EXPECT_FALSE(title.getLabel(1)->isVisible());
    languages.setCurrentLanguageCode("en");
    // Both the language and its options are shared, so they are set back for later tests.
    languages.setOptLans({});
}

TEST_F(DemoTest, OtherKindsOfFileOpenToo) {
    // open() also draws two frames, so the files are shown and not merely read.
    EXPECT_TRUE(open("demo/merged.batchdrovik"));
    EXPECT_TRUE(open("demo/fly.vornanim"));
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
}
