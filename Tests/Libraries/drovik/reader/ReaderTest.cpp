#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/loaders/kinds/LayerLoaders.h"
#include "drovik/reader/DrovikProtobufCache.h"
#include "drovik/reader/NodeLoaderListener.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/Menu.h"

using namespace drovik;
using engine::Node, engine::Ref, engine::RefPtr, engine::Vec2;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Notes what it hears, in order.
class Owner : public Ref, public VORNMemberVariableAssigner, public VORNSelectorResolver, public NodeLoaderListener {
public:
    std::vector<std::string> heard;
    std::map<std::string, Node*> members;
    bool takesNodes = true;

    bool onAssignVORNMemberVariable(Ref*, const std::string& name, Node* node) override {
        heard.push_back("member " + name);
        members[name] = node;
        return takesNodes;
    }
    void onAssignVORNMemberVariableWithClass(Ref*, const std::string&, Node*, const std::string& className) override {
        heard.push_back("class " + className);
    }
    bool onAssignVORNCustomProperty(Ref*, const std::string& name, const engine::Value& value) override {
        heard.push_back(name + " " + value.asString());
        return true;
    }
    MenuItemHandler onResolveVORNCCMenuItemSelector(Ref*, const std::string& name) override {
        if (name != "tap") return {};
        return [this](Ref*) { heard.push_back("tapped"); };
    }
    ControlHandler onResolveVORNCCControlSelector(Ref*, const std::string& name) override {
        return [this, name](Ref*, int) { heard.push_back(name); };
    }
    void onNodeLoaded(Node* node, NodeLoader*) override { heard.push_back("loaded " + node->getName()); }
};

struct ReaderTest : tests::Stage {
    /// Opens a scene of these texts; the first is "main".
    Node* open(std::initializer_list<std::pair<const char*, const char*>> scenes) {
        for (const auto& [name, text] : scenes) tests::writeScene(dataFolder(), name, text);
        reader = engine::make<VORNReader>(NodeLoaderLibrary::getInstance(), nullptr, nullptr, owner.get());
        Node* root = reader->readNodeGraphFromFile(scenes.begin()->first, owner.get());
        if (root) scene()->addChild(root);
        return root;
    }

    RefPtr<Owner> owner = engine::make<Owner>();
    RefPtr<VORNReader> reader;
};

}  // namespace

TEST_F(ReaderTest, BuildsAndBindsInOrder) {
    Node* root = open({{"main",
                        "root: CCNode contentSize=400,200\n"
                        "  box: CCNode @owner position=50%,10@top-left custom.level=3\n"
                        "    dot: CCNode\n"}});
    ASSERT_TRUE(root);
    EXPECT_EQ(owner->members["box"]->getPosition(), Vec2(200, 190));
    EXPECT_THAT(owner->heard, ElementsAre("member box", "class CCNode", "loaded dot", "loaded box", "loaded root"));
    EXPECT_EQ(root->getUserObject(), reader->getAnimationManager());
    EXPECT_TRUE(find("box/dot"));

    const Node* again = reader->readNodeGraphFromFile("main", owner.get());
    EXPECT_EQ(again->getUserObject(), reader->getAnimationManager());
    EXPECT_NE(again->getUserObject(), root->getUserObject());
}

TEST_F(ReaderTest, LeavesOutWhatItCannotBuild) {
    DrovikInfo::VornFile file = tests::parseScene(
        "CCNode\n  a: CCNode\n    b: CCNode\n  c: CCNode tag=1\n  d: CCNode\n  VORNFile vornFile=gone\n");
    file.add_stringcache("Nobody");
    file.mutable_root()->mutable_children(0)->set_classname(file.stringcache_size() - 1);
    file.mutable_root()->mutable_children(1)->mutable_properties(0)->set_type(49);
    Node* root = engine::make<VORNReader>(NodeLoaderLibrary::getInstance())->readNodeGraphFromData(&file, nullptr, {});
    ASSERT_EQ(root->getChildrenCount(), 1u);
    EXPECT_EQ(root->getChildren()[0]->getName(), "d");
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("没有找到Node解析器【Nobody】"),
                                              HasSubstr("无法解析的属性类型【49】"), HasSubstr("加载失败了")));
}

TEST_F(ReaderTest, AnswersNothingForBadFiles) {
    const std::string whole = tests::parseScene("CCNode\n  CCNode tag=1\n").SerializeAsString();
    std::string deep = "CCNode";
    for (int i = 1; i < 110; ++i) deep += "\n" + std::string(i, ' ') + "CCNode";
    tests::writeSceneFile(dataFolder(), "cut.drovik", whole.substr(0, whole.size() - 3));
    tests::writeSceneFile(dataFolder(), "text.drovik", std::string("\x12\x01\xFF", 3));
    tests::writeSceneFile(dataFolder(), "deep.drovik", tests::parseScene(deep).SerializeAsString());
    tests::writeSceneFile(dataFolder(), "empty.drovik", "");
    for (const char* name : {"cut", "text", "deep", "empty", "missing", ""})
        EXPECT_FALSE(tests::openScene(name)) << name;
}

TEST_F(ReaderTest, PutsScenesIntoScenes) {
    Node* root = open({{"main",
                        "CCNode\n"
                        "  a: VORNFile vornFile=inner position=30,40 scale=2 shared.opacity=128 shared.rotation=90\n"},
                       {"inner", "CCSprite shared.opacity=255\n  b: VORNFile vornFile=leaf\n"},
                       {"leaf", "CCLayerColor contentSize=100%,100%\n"}});
    ASSERT_TRUE(root);
    Node* inner = find("a");
    EXPECT_TRUE(dynamic_cast<engine::Sprite*>(inner));
    EXPECT_EQ(inner->getPosition(), Vec2(30, 40));
    EXPECT_EQ(inner->getScaleX(), 2);
    EXPECT_EQ(inner->getOpacity(), 128);
    EXPECT_EQ(inner->getRotation(), 0) << "the inner scene doesn't share it";

    ASSERT_EQ(reader->getAnimationManagers()->size(), 3u);
    for (Node* each : {root, inner, find("a/b")}) {
        const VORNAnimationManager* player = VORNAnimationManager::fromNode(each);
        ASSERT_TRUE(player);
        EXPECT_EQ(player->getRootNode(), each);
    }
}

TEST_F(ReaderTest, EndsScenesThatContainThemselves) {
    Node* root = open({{"main", "CCNode\n  a: VORNFile vornFile=other\n"},
                       {"other", "CCNode\n  b: VORNFile vornFile=main\n  c: CCNode\n"}});
    ASSERT_TRUE(root);
    EXPECT_EQ(find("a")->getChildrenCount(), 1u);
    EXPECT_EQ(takeComplaints().size(), 1u);
}

TEST_F(ReaderTest, KeepsAHolderThatIsARoot) {
    Node* root = open({{"main", "VORNFile vornFile=inner position=5,5\n"}, {"inner", "in: CCNode\n"}});
    ASSERT_TRUE(root);
    EXPECT_EQ(VORNAnimationManager::fromNode(root), reader->getAnimationManager());
    EXPECT_NE(VORNAnimationManager::fromNode(root->getChildren().at(0).get()), reader->getAnimationManager());
}

TEST_F(ReaderTest, LinksScriptsAlongTheKeys) {
    const char* scripted = "CCNode\nfunc f\n  hiddenSelf\n";
    Node* root = open({{"main", "CCNode\n  a: VORNFile vornFile=inner\nfunc f\n  hiddenSelf\n"},
                       {"inner", "CCNode\n  b: VORNFile vornFile=leaf\nfunc f\n  hiddenSelf\n"},
                       {"leaf", scripted}});
    ASSERT_TRUE(root);
    QuiverErrorInfo error;
    QuiverVornManager* top = reader->getQuiverVornManager();
    QuiverVornManager* middle = find("a")->getAttachment<QuiverVornManager>();
    QuiverVornManager* leaf = find("a/b")->getAttachment<QuiverVornManager>();
    EXPECT_EQ(root->getAttachment<QuiverVornManager>(), top);
    EXPECT_EQ(top->getQuiverVornManagerByPath("a", error), middle);
    EXPECT_EQ(top->getQuiverVornManagerByPath("a::b", error), leaf);
    EXPECT_EQ(middle->getQuiverVornManagerByPath("b", error), leaf);
    EXPECT_EQ(error.type, 0);
    EXPECT_EQ(leaf->getRootList().size(), 3u);
}

/// Nested nodes of one class share their loader, which keeps what it read for the outer one.
TEST_F(ReaderTest, KeepsCustomPropertiesApart) {
    const RefPtr<Owner> assigner = engine::make<Owner>();
    tests::writeScene(dataFolder(), "main", "CCNode\n  VORNFile custom.name=outer vornFile=inner custom.last=yes\n");
    tests::writeScene(dataFolder(), "inner", "CCNode\n  VORNFile custom.name=middle vornFile=leaf\n");
    tests::writeScene(dataFolder(), "leaf", "CCNode custom.name=leaf\n");
    engine::make<VORNReader>(NodeLoaderLibrary::getInstance(), assigner.get())->readNodeGraphFromFile("main");
    std::sort(assigner->heard.begin() + 2, assigner->heard.end());
    EXPECT_THAT(assigner->heard, ElementsAre("name leaf", "name middle", "last true", "name outer"));
}

TEST_F(ReaderTest, ANodeMadeFromASceneHasOnlyItsOwnCustomProperties) {
    struct Loader : NodeLoader {
        explicit Loader(NodeLoaderLibrary* library) : library(library) {}
        Node* createNode(Node* parent, VORNReader*) override {
            return parent ? engine::make<VORNReader>(library)->readNodeGraphFromFile("inner") : Node::create();
        }
        NodeLoaderLibrary* library;
    };
    const auto library = engine::make<NodeLoaderLibrary>();
    library->registerNodeLoader("CCNode", engine::make<Loader>(library.get()).get());
    const RefPtr<Owner> assigner = engine::make<Owner>();
    tests::writeScene(dataFolder(), "main", "CCNode\n  CCNode custom.name=outer\n");
    tests::writeScene(dataFolder(), "inner", "CCNode custom.level=3\n");
    engine::make<VORNReader>(library.get(), assigner.get())->readNodeGraphFromFile("main");
    EXPECT_THAT(assigner->heard, ElementsAre("name outer"));
}

TEST_F(ReaderTest, ReadsTimelines) {
    open({{"main",
           "CCNode\n"
           "  icon: CCNode position=10%,5 opacity=200\n"
           "timeline in 0.5 auto\n"
           "  icon position 0 10%,5 back-out via 0%,0 1%,1; 0.5 20%,5\n"
           "  icon skew 0 0,0; 0.5 3,4\n"
           "  event 0.1 ui.bnk:click,pitch=2 60\n"
           "timeline out 1 loop\n"
           "  icon opacity 0 0\n"}});
    VORNAnimationManager& player = *reader->getAnimationManager();
    EXPECT_EQ(player.getAutoPlaySequenceId(), 1);
    EXPECT_EQ(player.getSequenceId("out"), 2);
    EXPECT_EQ(player.getSequence(2)->getChainedSequenceId(), 2);
    EXPECT_FALSE(player.getSequence(2)->getWiseChannel());
    const auto& event = player.getSequence(1)->getWiseChannel()->getKeyframes()[0]->getValue().asList();
    EXPECT_EQ(event[1].asString(), "click");
    EXPECT_EQ(event[3].asList()[0].asList()[1].asFloat(), 2);
    EXPECT_EQ(event[4].asInt(), 60);

    Node* icon = find("icon");
    EXPECT_EQ(player.getBaseValue(icon, "position").asList().size(), 5u);
    EXPECT_EQ(player.getBaseValue(icon, "opacity").asInt(), 200);
    EXPECT_TRUE(player.getBaseValue(icon, "skew").isNull());
}

TEST_F(ReaderTest, StartsAfreshForASecondScene) {
    Node* first = open({{"main", "CCNode\ntimeline in 1\nfunc f\n  hiddenSelf\n"}, {"other", "CCNode\n"}});
    const RefPtr<VORNAnimationManager> player = reader->getAnimationManager();
    Node* second = reader->readNodeGraphFromFile("other");
    ASSERT_TRUE(first && second);
    EXPECT_EQ(VORNAnimationManager::fromNode(first), player.get());
    EXPECT_NE(VORNAnimationManager::fromNode(second), player.get());
    EXPECT_TRUE(reader->getAnimationManager()->getSequences().empty());
    EXPECT_FALSE(reader->getQuiverVornManager());
}

TEST_F(ReaderTest, ReadsAFileOnce) {
    tests::writeScene(dataFolder(), "main", "CCNode\n");
    auto* cache = DrovikProtobufCache::getInstance();
    const auto* scene = cache->addDrovikInfo("main.drovik");
    EXPECT_EQ(cache->addDrovikInfo("main.drovik"), scene);
    EXPECT_EQ(cache->getDrovikInfoForKey("main.drovik"), scene);
    EXPECT_EQ(cache->addDrovikInfo("one.drovik"), cache->addDrovikInfo("two.drovik")) << "missing files share a scene";

    tests::writeSceneFile(dataFolder(), "broken.drovik", "\x12");
    EXPECT_FALSE(cache->addDrovikInfo("broken.drovik"));
    tests::writeScene(dataFolder(), "broken", "CCNode\n");
    EXPECT_TRUE(cache->addDrovikInfo("broken.drovik"));
}

TEST_F(ReaderTest, LeavesNothingBehind) {
    const auto openAndClose = [&] {
        open({{"main",
               "CCNode\n  ok: CCControlButton ccControl=owner:tap\n  a: VORNFile vornFile=inner\n"
               "func f\n  hiddenSelf\n"},
              {"inner", "CCNode\n  ok: CCControlButton\nbtn ok\n  hiddenSelf\n"}});
        load("demo/ask");
        reader = nullptr;
        owner->members.clear();
        scene()->removeAllChildren();
        frames(2);
    };
    openAndClose();
    const size_t before = Ref::livingObjects();
    for (int i = 0; i < 100; ++i) openAndClose();
    EXPECT_EQ(Ref::livingObjects(), before);
}

TEST_F(ReaderTest, CallsHandlersOnlyWhileTheirTargetLives) {
    open({{"main",
           "CCMenu\n  item: CCMenuItemImage block=owner:tap contentSize=10,10\n  other: CCMenuItemImage "
           "block=owner:unknown\n"}});
    auto* item = find<engine::MenuItem>("item");
    owner->heard.clear();
    item->activate();
    find<engine::MenuItem>("other")->activate();
    EXPECT_THAT(owner->heard, ElementsAre("tapped"));
    owner = nullptr;
    item->activate();
}

TEST_F(ReaderTest, ReadsFrameNamesOfBatchScenes) {
    tests::writeScene(dataFolder(), "inner", "CCNode\n");
    tests::writeScene(dataFolder(), "main",
                      "file batchdrovik\nCCNode\n  VORNFile vornFile=inner\n"
                      "frames ui a1 a2\nframes old b1\npictures bg old.plist\n");
    reader = engine::make<VORNReader>(NodeLoaderLibrary::getInstance());
    EXPECT_FALSE(reader->readFrameNamesFromFile("main"));
    EXPECT_FALSE(reader->readFrameNamesFromFile("gone.batchdrovik"));
    ASSERT_TRUE(reader->readFrameNamesFromFile("main.batchdrovik"));
    const auto& names = reader->getFrameNames();
    EXPECT_THAT(names.at("ui.plist"), ElementsAre("a1", "a2"));
    EXPECT_THAT(names.at("bg"), ElementsAre("bg"));
    EXPECT_THAT(names.at("old.plist"), ElementsAre("old.plist"));

    const Node* root = reader->readNodeGraph();  // the nodes can still follow, with the scenes inside them
    ASSERT_TRUE(root);
    EXPECT_EQ(root->getChildrenCount(), 1u);
}
