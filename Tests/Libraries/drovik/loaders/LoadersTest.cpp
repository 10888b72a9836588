/*
 * Checks the loaders that turn the properties of a scene file into nodes, one property at a time
 * and in whole scenes. with() builds a node of a class, gives it a single property and keeps the
 * loader's verdict in `readable` and `custom`, where the next call replaces it. The tests compare
 * that with the compiler's table of classes, and look at how loaders are registered and how
 * pictures are found among sheets. Whole scenes are written as text and loaded to see the classes
 * work together.
 */
#include <set>

#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/loaders/kinds/LayerLoaders.h"
#include "drovik/loaders/kinds/ScrollLoaders.h"
#include "engine/files/Files.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/text/Label.h"
#include "engine/values/EngineConfig.h"
#include "engine/widgets/ProgressTimer.h"
#include "scene_format/SceneClasses.h"

using namespace drovik;
using engine::Node, engine::RefPtr, engine::Vec2;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct LoadersTest : tests::DrawnStage {
    LoadersTest() : library(NodeLoaderLibrary::newDefaultNodeLoaderLibrary()) { tests::useContent(); }

    /// Gives a new node of a class one property, and answers the node.
    Node* with(const char* className, int type, const char* property, const DrovikInfo::Value& value) {
        // The class must be registered, as the loader is used without a check.
        NodeLoader* loader = library->getNodeLoader(className);
        Node* node = loader->loadNode(nullptr, reader.get());
        // The answer is false when the loader does not know the type number at all. A known type
        // under an unknown name is still readable and goes to the custom properties.
        readable = loader->handleProperties({node, nullptr, property, reader.get(), "", ""}, type, value, true);
        // Holds what this one node left over. A list carried on from the node before would spoil
        // the checks that it is empty.
        custom = loader->getCustomProperties();
        return node;
    }

    RefPtr<NodeLoaderLibrary> library;
    // Made from the library, so it must stand below it: members are built in the order of their
    // declaration.
    RefPtr<VORNReader> reader = engine::make<VORNReader>(library.get());
    NodeLoader::CustomProperties custom;
    bool readable = true;
};

// The type is deduced from the setter and from the value, and both must agree: a float member
// needs 9.f, as a plain 9 would not compile.
template <class Value>
DrovikInfo::Value valueWith(void (DrovikInfo::Value::*set)(Value), Value value) {
    DrovikInfo::Value result;
    (result.*set)(value);
    return result;
}

}  // namespace

/// The scene compiler writes by its table, so each class must know what stands there for it.
TEST_F(LoadersTest, KnowWhatTheTableOfClassesSays) {
    for (const scene_format::SceneClass* type : scene_format::sceneClasses()) {
        const std::string name(type->name);
        NodeLoader* loader = library->getNodeLoader(name);
        ASSERT_TRUE(loader) << name;
        std::set<std::string_view> seen;
        // Goes from the class up through its bases. A name met nearer to the class hides the same
        // name further up, which may have another type.
        for (const scene_format::SceneClass* step = type; step; step = step->base) {
            for (const scene_format::SceneProperty& property : step->properties) {
                if (!seen.insert(property.name).second) continue;
                if (name == "CCVornLabel" && property.name == "color") continue;  // its layers have colours
                // An empty value is enough, since only the name and the type number are in
                // question here.
                with(name.c_str(), property.type, property.name.data(), {});
                EXPECT_TRUE(readable && custom.empty()) << name << "." << property.name;
            }
        }
    }
    // Empty values may well bring other complaints, such as one about a picture. Only those about
    // unexpected properties count.
    for (const std::string& complaint : takeComplaints()) EXPECT_THAT(complaint, Not(HasSubstr("Unexpected")));
}

TEST_F(LoadersTest, ReadTheMemberOfTheType) {
    using Value = DrovikInfo::Value;
    // Opacity is kept in one byte, so 300 becomes 300 - 256 = 44.
    EXPECT_EQ(with("CCNode", 12, "opacity", valueWith(&Value::set_intvalue, 300))->getOpacity(), 44);
    // For type 12 only the whole number is read. The 9 stands in the float member, so the opacity
    // is 0. In the same way type 9 reads the truth value, and an intvalue of 1 leaves the node
    // hidden.
    EXPECT_EQ(with("CCNode", 12, "opacity", valueWith(&Value::set_floatvalue, 9.f))->getOpacity(), 0);
    EXPECT_FALSE(with("CCNode", 9, "visible", valueWith(&Value::set_intvalue, 1))->isVisible());
    EXPECT_EQ(with("CCNode", 5, "rotation", valueWith(&Value::set_floatvalue, 30.f))->getRotation(), 30);

    EXPECT_EQ(with("CCNode", 7, "rotation", valueWith(&Value::set_floatvalue, 30.f))->getRotation(), 0);
    EXPECT_EQ(custom.at("rotation").asFloat(), 30) << "another type is another property";
    // Names are compared with their case, so "Visible" is not the property "visible" and is kept
    // as a custom one.
    with("CCNode", 9, "Visible", valueWith(&Value::set_boolvalue, true));
    EXPECT_TRUE(custom.at("Visible").asBool());

    // Drops the complaints made so far, because the next check expects exactly one.
    takeComplaints();
    with("CCNode", 33, "color", {});
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("Unexpected property: 'color'!")));
    // These types are read and have no effect: they are neither an error nor kept as custom
    // properties.
    for (const int ignored : {55, 56, 59}) {
        with("CCNode", ignored, "x", {});
        EXPECT_TRUE(readable && custom.empty());
    }
    for (const int unknown : {49, 62, -1}) {
        with("CCNode", unknown, "x", {});
        EXPECT_FALSE(readable) << unknown;
    }
}

TEST_F(LoadersTest, KeepTheFirstOfAName) {
    NodeLoader* usual = library->getNodeLoader("CCSprite");
    // A second loader for a name that is taken is ignored, so the first stays.
    library->registerNodeLoader("CCSprite", engine::make<NodeLoader>().get());
    EXPECT_EQ(library->getNodeLoader("CCSprite"), usual);
    EXPECT_FALSE(library->getNodeLoader("ccsprite"));
    library->unregisterNodeLoader("CCSprite");
    EXPECT_FALSE(library->getNodeLoader("CCSprite"));
    // The shared library has loaders of its own, which is why taking one out above does not touch
    // other tests.
    EXPECT_NE(NodeLoaderLibrary::getInstance()->getNodeLoader("CCNode"), library->getNodeLoader("CCNode"));
}

/// "gem.png" lives in both sheets of the demo.
TEST_F(LoadersTest, FindThePictureOfTheNamedSheet) {
    const auto frame = [&](const char* name, const char* sheet) {
        return reader->getSpriteFrameByName(name, sheet, true);
    };
    // Both sheets hold a frame of this name. Asking for one after the other shows that a frame
    // already found for one sheet is not handed out for the other.
    ASSERT_TRUE(frame("gem.png", "demo/ui.plist"));
    EXPECT_EQ(frame("gem.png", "demo/extra.plist")->getSheet(), "demo/extra.plist");
    EXPECT_EQ(frame("gem.png", "demo/ui.plist")->getSheet(), "demo/ui.plist");
    // Without a sheet the name is that of a picture file, and the frame covers it whole.
    EXPECT_EQ(frame("demo/dusk.png", "")->getOriginalSize(), engine::Size(1080, 2080));

    EXPECT_FALSE(frame("gone.png", "demo/ui.plist"));
    // The usual picture stands in for a missing one only where the last argument allows it; with
    // false the answer stays null. The setting is global and is cleared again below.
    EngineConfig::setDefaultEmptyPic("0.png");
    EXPECT_EQ(frame("gone.png", "demo/ui.plist")->getName(), "0.png");
    EXPECT_FALSE(reader->getSpriteFrameByName("gone.png", "", false));
    EngineConfig::setDefaultEmptyPic("");

    reader->setPlist({"demo/extra.plist"}, {});
    EXPECT_EQ(frame("gem.png", "demo/ui.plist")->getSheet(), "demo/extra.plist") << "the screen's sheets come first";
}

TEST_F(LoadersTest, SetUpEachClass) {
    // The scene "main" takes "cell" for its scroll container and its table, so that file must
    // exist first.
    tests::writeScene(dataFolder(), "cell", "CCNode contentSize=50,50");
    tests::writeScene(dataFolder(), "main",
                      "CCNode\n"
                      "  sprite: CCSprite displayFrame=demo/ui:gem.png flip=x\n"
                      "  panel: CCScale9Sprite spriteFrame=demo/ui:panel.png contentSize=5,5 preferedSize=300,200\n"
                      "  label: CCLabelTTF string=Hello fontSize=30 fontName=Helvetica\n"
                      "  button: CCControlButton title|2=Pressed title|1=Free preferedSize=90,40\n"
                      "  scroll: CCScrollView contentSize=300,400 container=cell\n"
                      "  table: CCTableView contentSize=50,150 direction=vertical tableviewVornFile=cell\n"
                      "  bar: CCProgressTimer type=bar percentage=60 displayFrame=demo/extra:bar.png\n");
    ASSERT_TRUE(load("main"));
    auto* sprite = find<engine::Sprite>("sprite");
    EXPECT_TRUE(sprite->isFlippedX() && !sprite->isFlippedY() && sprite->getTexture());
    // The preferred size wins over the contentSize of 5,5.
    EXPECT_EQ(find<engine::NineSliceSprite>("panel")->getContentSize(), engine::Size(300, 200));
    EXPECT_EQ(find<engine::Label>("label")->getSystemFontSize(), 30);
    EXPECT_EQ(find<engine::ScrollView>("scroll")->getViewSize(), engine::Size(300, 400));
    // The table is 150 high and a cell 50, so three cells are in view. Each must hold one child,
    // the root of the cell's scene.
    for (long i = 0; i < 3; ++i) {
        const engine::TableViewCell* cell = find<engine::TableView>("table")->cellAtIndex(i);
        ASSERT_TRUE(cell) << i;
        EXPECT_EQ(cell->getChildrenCount(), 1u);
    }
    EXPECT_EQ(find<engine::ProgressTimer>("bar")->getPercentage(), 60);
}

TEST_F(LoadersTest, RememberWhetherTheLastFontWasAFile) {
    engine::Files::get().addSearchPath(dataFolder() + "/", true);
    // The file exists but holds no font, so what counts is that a file of that name is found, not
    // that it can be used.
    engine::Files::get().write(dataFolder() + "/own.ttf", "no font");
    // The second label names no font. Its size still lands in the settings for font files, because
    // the label before it had one, so the order of the nodes matters here.
    DrovikInfo::VornFile file =
        tests::parseScene("CCNode\n  CCLabelTTF fontName=own.ttf\n  a: CCLabelTTF fontSize=40\n");
    Node* root = reader->readNodeGraphFromData(&file, nullptr, {});
    EXPECT_EQ(dynamic_cast<engine::Label*>(root->getChildByName("a"))->getTTFConfig().fontSize, 40);
}
