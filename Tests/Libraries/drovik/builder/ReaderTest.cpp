/*
 * Reads scenes through CCBReader and checks what reaches the root, the nodes, the sound and the
 * animations. Each scene is written as text, turned into the bytes of a scene file, stored in the
 * stage's data folder and read back from there, so the path from disk to node is used whole.
 * Poster stands at the root of a scene and notes what the reader and the running scene tell it.
 * The global settings and audio hooks that some tests change are shared with other tests.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "base/SafeFile.h"
#include "drovik/builder/CCBActions.h"
#include "drovik/builder/CCBReader.h"
#include "drovik/builder/EXControlButton.h"
#include "drovik/loaders/LoaderOf.h"
#include "drovik/nodes/WDFrameActionSprite.h"
#include "drovik/services/VornAudio.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/sounds/FileSounds.h"
#include "engine/sprites/Sprite.h"
#include "engine/values/EngineConfig.h"

namespace {

using namespace drovik;
using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using Text = const std::string&;

/// A root that notes all that it hears.
struct Poster : Layer, CCBMemberVariableAssigner, CCBSelectorResolver, NodeLoaderListener, CCBAnimationManagerDelegate {
    static Poster* create() { return engine::create<Poster>(); }

    bool onAssignVORNMemberVariable(Ref*, Text name, Node*) override { return heard.push_back("member " + name), true; }
    MenuItemHandler onResolveVORNCCMenuItemSelector(Ref*, Text) override { return {}; }
    ControlHandler onResolveVORNCCControlSelector(Ref*, Text name) override {
        // Keeps its own copy of the name, since the handler runs on a tap, long after the reader's
        // string may be gone. It also holds the poster itself, which must live as long as its
        // buttons.
        return [this, name](Ref*, int) { heard.push_back(name); };
    }
    void onNodeLoaded(Node*, NodeLoader*) override { heard.push_back("loaded"); }
    void completedAnimationSequenceNamed(Text name, int, int) override { heard.push_back("end of " + name); }

    std::vector<std::string> heard;
};

struct BuilderTest : tests::Stage {
    std::string path(Text name) const { return dataFolder() + "/ad/" + name; }

    /// The text may be one that the compiler would refuse for this kind of file.
    Node* open(Text text) {
        // The same file is written over each time, so a second scene shows whether the reader
        // looks at the disk again.
        base::replaceFile(path("poster.ccbi"), tests::parseScene(text).SerializeAsString());
        return read();
    }
    Node* read() {
        NodeLoaderLibrary* library = CCBReader::newDefaultNodeLoaderLibrary();
        // Must come before the reading, because a scene finds its classes by the names in this
        // library. The library is new for each read, so the extra class does not reach other
        // tests.
        library->registerNodeLoader("Poster", make<LoaderOf<Poster, LayerLoader>>().get());
        Node* root = CCBReader(library).readNodeGraphFromFile(path("poster.ccbi"));
        // A damaged file gives no root, and then nothing is put on the stage.
        return root ? add(root) : nullptr;
    }
    void copy(Text asset, Text name) const { base::replaceFile(path(name), Files::get().readText(asset)); }
};

TEST_F(BuilderTest, TheRootHearsOfMembersButtonsAndTimelines) {
    auto* poster = dynamic_cast<Poster*>(
        open("file ccbi\n"
             "Poster|CCLayer\n"
             "  get: EXControlButton @root position=300,300 preferedSize=200,80 scaleRatio=0.9 ccControl=root:onGet\n"
             "  calm: EXControlButton zoomOnTouchDown=no\n"
             "timeline open 0.2 auto\n"));
    ASSERT_TRUE(poster);
    // Longer than the timeline of 0.2 seconds, so its end is heard before the tap.
    seconds(0.3f);
    tap("get");

    // The member is assigned before the root hears that it is loaded. "calm" has no @root and is
    // not reported.
    EXPECT_THAT(poster->heard, ElementsAre("member get", "loaded", "end of open", "onGet"));
    EXPECT_EQ(find<EXControlButton>("get")->getPreferredSize(), Size(200, 80));
    EXPECT_FLOAT_EQ(find<EXControlButton>("get")->getScaleRatio(), 0.9f);
    EXPECT_FALSE(find<EXControlButton>("calm")->getZoomOnTouchDown());
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(BuilderTest, AFileIsReadAnewWithThePicturesBesideIt) {
    copy("demos/demo/dusk.png", "ground.png");
    // The picture lies in the folder of the scene and is named without it, so it must be looked up
    // beside the scene file.
    ASSERT_TRUE(open("first: CCSprite displayFrame=ground.png"));
    EXPECT_GT(find("first")->getContentSize().width, 0);
    // Same path, other content: an answer kept from the first reading would still be named
    // "first".
    EXPECT_EQ(open("second: CCNode")->getName(), "second");

    const std::string bytes = *base::readFile(path("poster.ccbi"));
    // Once the end is missing, once the file is empty. Both must give no root and exactly one
    // complaint.
    for (Text damaged : {bytes.substr(0, bytes.size() - 3), std::string()}) {
        base::replaceFile(path("poster.ccbi"), damaged);
        EXPECT_FALSE(read());
        EXPECT_EQ(takeComplaints().size(), 1u);
    }
}

TEST_F(BuilderTest, ASceneRunsNoCode) {
    // Counts played sounds and, through the listener below, callback events, so one zero at the
    // end covers both.
    struct Ear : vornprotocol::VornAudioImpl {
        void playAudio(Text, Text, bool, const std::vector<vornprotocol::AudioParam>&) override { ++heard; }
        int heard = 0;
    };
    const auto ear = std::make_shared<Ear>();
    vornprotocol::VornAudio::getInstance()->setAudioImpl(ear);
    EventDispatcher::get().addCustomListener("VORNAnimationManager_ActionForCallbackChannel_VornWiseEvent",
                                             [&](CustomEvent*) { ++ear->heard; });
    // Asks for each thing that a scene could set off: a material, another scene inside, an event,
    // a call and a message that hides a node. None of it may happen, and none of it is worth a
    // complaint.
    Node* root = open(
        "CCNode\n"
        "  shiny: CCSprite useMaterial=yes\n"
        "  row: VORNFile|CCNode vornFile=demo/ask\n"
        "timeline open 0.2 auto\n"
        "  event 0 System.bnk:Click\n"
        "  call 0 all:Click\n"
        "msg anything\n"
        "  hiddenNode shiny\n");
    seconds(0.3f);

    EXPECT_FALSE(root->getAttachment<QuiverVornManager>());
    EXPECT_FALSE(find<Sprite>("shiny")->getMaterialEnable());
    EXPECT_THAT(find("row")->getChildren(), IsEmpty());
    EXPECT_EQ(ear->heard, 0);
    EXPECT_THAT(takeComplaints(), IsEmpty());
    // The audio hook is global, so it is taken away again for the tests that follow.
    vornprotocol::VornAudio::getInstance()->setAudioImpl(nullptr);
}

TEST_F(BuilderTest, ASoundIsAFileWithThePrefixWhileScenesMaySound) {
    copy("demos/chime.mp3", "soft_pop.mp3");
    // The numbers that play() returns rise by one, so two sounds of our own enclose those of the
    // scene. If the first gets 5 and the scene plays one, the last gets 7, and 7 - 5 - 1 is 1.
    const auto countSounds = [&](Text prefix, bool isOn) {
        EngineConfig::setCcbEfxPrefix(prefix);
        EngineConfig::setCCBAudioEnable(isOn);
        const int before = FileSounds::get().play("demos/chime.wav");
        open("CCNode\ntimeline open 0.1 auto\n  sound 0 pop.mp3\n");
        seconds(0.2f);
        return FileSounds::get().play("demos/chime.wav") - before - 1;
    };
    // The scene names pop.mp3, and only with the prefix does that become the soft_pop.mp3 copied
    // above. The sound also needs the switch to be on.
    EXPECT_EQ(countSounds("soft_", true), 1);
    EXPECT_EQ(countSounds("soft_", false), 0);
    EXPECT_EQ(countSounds("", true), 0);
    seconds(2);
}

TEST_F(BuilderTest, TimelinesMoveTheFifteenProperties) {
    using P = ParticleParameters;
    // clang-format off
    const std::pair<std::string, Vec2 P::*> pairs[] = {
        {"posVar", &P::positionVariance}, {"gravity", &P::gravity}, {"speed", &P::speed}, {"life", &P::life},
        {"startSize", &P::startSize}, {"endSize", &P::endSize}, {"startSpin", &P::startSpin}, {"endSpin", &P::endSpin},
        {"angle", &P::angle}, {"tangentialAccel", &P::tangentialAccel}, {"radialAccel", &P::radialAccel},
        {"startRadius", &P::startRadius}, {"endRadius", &P::endRadius}, {"rotatePerSecond", &P::rotatePerSecond}};
    // clang-format on
    std::string text =
        "file ccbi\nCCNode\n  petals: CCParticleSystemQuad\n  flag: WDFrameActionSprite\n"
        "timeline t 1 auto\n  flag frameIndex 0 0; 1 9\n";
    // Each property ends at a value of its own, 10,4 then 20,4 and so on up to 140,4, so two that
    // were mixed up would show. Together with frameIndex that makes fifteen.
    for (int i = 0; const auto& [name, pair] : pairs)
        text += "  petals " + name + " 0 0,0; 1 " + std::to_string(++i * 10) + ",4\n";
    open(text);

    seconds(0.5f);
    // Halfway from 0 to 9 is 4.5, and a frame number drops the fraction.
    EXPECT_EQ(find<WDFrameActionSprite>("flag")->getFrameIndex(), 4);
    // Now the timeline is past its end, and the values must rest on the last keys.
    seconds(0.6f);
    for (int i = 0; const auto& [name, pair] : pairs)
        EXPECT_EQ(find<ParticleNode>("petals")->getParameters().*pair, Vec2(float(++i * 10), 4)) << name;
}

}  // namespace
