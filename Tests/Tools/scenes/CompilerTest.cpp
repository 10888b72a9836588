#include <gmock/gmock.h>

#include "scenes/Compiler.h"

using namespace scenes;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Knows the sheet "ui" with "a.png", the picture "bg.png" and the scene "row".
class SmallContent : public Content {
public:
    const SceneText* findScene(const std::string& path) override { return path == "row" ? &_row : nullptr; }
    bool hasFile(const std::string&) override { return false; }
    bool hasPicture(const std::string& file) override { return file == "bg.png"; }
    bool hasFrame(const std::string& sheet, const std::string& frame) override {
        return sheet == "ui.plist" && frame == "a.png";
    }
    bool hasText(const std::string&, const std::string& key) override { return key != "missing"; }

private:
    SceneText _row = readSceneText("CCNode shared.opacity=255\n  ok: VORNNodeButton\ntimeline blink 1 id=7\n");
};

CompiledScene compile(std::string_view text) {
    SmallContent content;
    return compileScene("demo/test", text, content);
}

std::string textOf(const DrovikInfo::VornFile& file, int index) {
    return file.stringcache(index);
}

/// The value of the first property of a node that is written like this.
DrovikInfo::Value valueOf(const std::string& node) {
    return compile(node).file.root().properties(0).value();
}

/// "line: text" of the mistake.
std::string mistakeIn(std::string_view text) {
    try {
        compile(text);
        return "none";
    } catch (const Mistake& mistake) {
        return std::to_string(mistake.line) + ": " + mistake.text;
    }
}

std::string treeOf(std::string_view statements) {
    const std::string scene =
        "CCNode\n  icon: CCSprite\n  row: VORNFile vornFile=row\ntimeline in 1\nfunc f\n" + std::string(statements);
    std::string tree = compile(scene).trees.at("demo.test.f");
    const std::string begin = "<tree agent=\"vorn::VornBehaviacTree\">\n  <sequence>\n",
                      end = "  </sequence>\n</tree>\n";
    EXPECT_TRUE(tree.starts_with(begin) && tree.ends_with(end)) << tree;
    return tree.substr(begin.size(), tree.size() - begin.size() - end.size());
}

}  // namespace

TEST(SceneCompiler, WritesNodes) {
    const auto file = compile(
                          "# A comment\n"
                          "panel: CCLayer|CCNode @owner contentSize=100%,full-20\n"
                          "  position=10,50%@top-right custom.level=3  # the rest of its properties\n"
                          "  CCSprite displayFrame=ui:a.png\n"
                          "  row: VORNFile vornFile=row shared.opacity=128\n")
                          .file;
    EXPECT_EQ(file.stringcache(0), "");
    EXPECT_EQ(file.autoplaysequenceid(), -1);
    const DrovikInfo::Node& root = file.root();
    EXPECT_EQ(textOf(file, root.classname()), "CCLayer");
    EXPECT_EQ(textOf(file, root.fallbackclassname()), "CCNode");
    EXPECT_EQ(textOf(file, root.quivername()), "panel");
    EXPECT_EQ(root.quiverkey(), root.quivername());
    EXPECT_EQ(root.membertarget(), 2);
    EXPECT_EQ(textOf(file, root.membername()), "panel");

    ASSERT_EQ(root.properties_size(), 3);
    const DrovikInfo::Size& size = root.properties(0).value().size();
    EXPECT_EQ(size.width(), 100);
    EXPECT_EQ(size.widthunit(), 2);
    EXPECT_EQ(size.height(), 20);
    EXPECT_EQ(size.heightunit(), 3);
    const DrovikInfo::Position& position = root.properties(1).value().position();
    EXPECT_EQ(position.x(), 10);
    EXPECT_EQ(position.yunit(), 2);
    EXPECT_EQ(position.referencecorner(), 2);
    EXPECT_EQ(root.properties(2).type(), 6);

    ASSERT_EQ(root.children_size(), 2);
    const DrovikInfo::SpriteFrame& frame = root.children(0).properties(0).value().spriteframe();
    EXPECT_EQ(textOf(file, frame.spritesheet()), "ui.plist");
    EXPECT_EQ(textOf(file, frame.framename()), "a.png");
    const DrovikInfo::Node& row = root.children(1);
    EXPECT_EQ(textOf(file, row.properties(0).value().intvalue()), "row.drovik");
    EXPECT_EQ(row.extraproperties(0).value().intvalue(), 128);
}

TEST(SceneCompiler, ReadsEachKindOfValue) {
    EXPECT_EQ(valueOf("CCNode scale=0.5").vec2().y(), 0.5f);
    EXPECT_EQ(valueOf("CCNode color=#F7A440").color3().g(), 0xA4);
    EXPECT_EQ(valueOf("CCSprite blendFunc=add").mode().dst(), 1);
    EXPECT_TRUE(valueOf("CCSprite flip=xy").flip().flipy());
    EXPECT_EQ(valueOf("CCLabelTTF horizontalAlignment=center").intvalue(), 1);
    EXPECT_EQ(valueOf("CCControlButton ccControl=owner:tap:down+changed").block_control().controlevents(), 257);
    EXPECT_EQ(valueOf("VORNNodeButton wiseOnTouchDown=ui.bnk:click,force,pitch=2").wise().params(0).value(), 2);
    EXPECT_EQ(valueOf("UISlider bar=ui:a.png,bg.png").frameset().frames_size(), 2);
    EXPECT_EQ(valueOf("VORNPolygonClippingNode polygonVerts=\"0,0 10,0 10,10\"").polygonverts().verts(1).x(), 10);
    EXPECT_EQ(valueOf("CCLabelPlus labelConfig=\"a.fnt #FF0000 255 0,0; b.fnt #000000 90 2,-2 en=c.fnt\"")
                  .labelconfig()
                  .items(1)
                  .offset()
                  .y(),
              -2);
    EXPECT_EQ(valueOf("CCLabelTTF localizationV2=hello@texts.plist").localizationv2().lanfile(), "texts.plist");
}

TEST(SceneCompiler, PutsTheFontBeforeItsSize) {
    const auto file = compile("CCLabelTTF fontSize=30 fontName=\"DejaVu Sans\"").file;
    EXPECT_EQ(textOf(file, file.root().properties(0).name()), "fontName");
}

TEST(SceneCompiler, WritesTimelines) {
    const auto file = compile(
                          "CCNode\n"
                          "  icon: CCSprite position=50%,0\n"
                          "timeline in 0.3 auto next=idle\n"
                          "  icon scale     0 0.6 back-out;  0.3 1\n"
                          "  icon position  0 0%,0 ease-in:3 via 0%,90 90%,90;  0.3 90%,0\n"
                          "  call   0.1 owner:shown; 0.2 all:event\n"
                          "  event  0 ui.bnk:click 60\n"
                          "timeline idle 2 loop id=0\n")
                          .file;
    EXPECT_EQ(file.autoplaysequenceid(), 1);
    EXPECT_EQ(file.sequences(0).chainedsequenceid(), 0);
    EXPECT_EQ(file.sequences(1).chainedsequenceid(), 0);
    EXPECT_EQ(file.sequences(0).callbackkeyframes(1).targettype(), 3);
    EXPECT_EQ(file.sequences(0).wisekeyframes(0).volumeoffset(), -40);

    const DrovikInfo::Node& icon = file.root().children(0);
    ASSERT_EQ(icon.animatedproperties_size(), 1);
    const auto& scale = icon.animatedproperties(0).properties(0);
    EXPECT_EQ(scale.type(), 4);
    EXPECT_EQ(scale.keyframes(0).easing().type(), 12);
    EXPECT_FALSE(scale.keyframes(1).has_easing());
    EXPECT_EQ(textOf(file, icon.properties(1).name()), "scale") << "what is animated has a base value";

    const auto& keyframe = icon.animatedproperties(0).properties(1).keyframes(0);
    EXPECT_TRUE(keyframe.value().has_vec2());
    EXPECT_EQ(keyframe.easing().opt().easing1fopt().value(), 3);
    const auto& points = keyframe.equalpoints();
    ASSERT_GT(points.size(), 2);
    EXPECT_EQ(points[0].x(), 0);
    EXPECT_EQ(points[points.size() - 1].x(), 90);
    const auto distance = [&](int i) {
        return std::hypot(points[i + 1].x() - points[i].x(), points[i + 1].y() - points[i].y());
    };
    EXPECT_NEAR(distance(0), distance(points.size() / 2), 0.05);
}

TEST(SceneCompiler, IndexesScriptsByWhatStartsThem) {
    const auto scene = compile(
        "CCNode\n"
        "  yes: VORNNodeButton\n"
        "  row: VORNFile vornFile=row\n"
        "timeline out 1\n"
        "btn yes\n"
        "  playTimeLineWait out\n"
        "  notifyDevelopment left\n"
        "func yes texts=from,to flags=quick\n"
        "  run tail\n"
        "btn row::ok\n"
        "tree tail\n"
        "  hiddenSelf\n");
    const auto& index = scene.file.quiver();
    EXPECT_TRUE(index.isquivernode());
    EXPECT_EQ(index.quivertrees().at("demo.test.yes").treetype(), "btn");
    EXPECT_EQ(index.quivertrees().at("demo.test.yes.func").treename(), "yes");
    EXPECT_EQ(index.quivertrees().at("demo.test.row.ok").treename(), "row::ok");
    EXPECT_EQ(index.quivertrees().count("demo.test.tail"), 0u);
    EXPECT_THAT(index.funcparamindexs().at("yes").stringkeys(), ElementsAre("from", "to"));
    EXPECT_EQ(scene.trees.at("demo.test.yes"), R"(<tree agent="vorn::VornBehaviacTree">
  <sequence>
    <action call="playTimeLineWait"><text>6</text><text>1</text></action>
    <action call="getTimeLineState"><text>6</text></action>
    <action call="storageTemporaryVariablesString"><text>name</text><text>left</text></action>
    <action call="notifyDevelopment"><text>7</text><text>name</text></action>
  </sequence>
</tree>
)");
    EXPECT_THAT(scene.trees.at("demo.test.yes.func"), HasSubstr("<subtree name=\"demo.test.tail\"/>"));
}

TEST(SceneCompiler, WritesStatements) {
    const struct {
        const char *statements, *tree;
    } cases[] = {
        {"  hiddenNode icon", "<action call=\"hiddenNode\"><text>6</text><text>icon</text></action>"},
        {"  playSubvornTimeLine row blink",
         "<action call=\"playSubvornTimeLine\"><text>6</text><text>row</text><text>7</text></action>"},
        {"  x = getCoderFloat \"P-x\"",
         "<action call=\"storageTemporaryVariables\"><text>x</text><call "
         "name=\"getCoderFloat\"><text>P-x</text></call></action>"},
        {"  nodeSetPos icon $x 5", "<text>icon</text><text>x</text><text>number</text></action>"},
        {"  setLabelTitle icon (getCoderString title)",
         "<text>icon</text><call name=\"getCoderString\"><text>title</text></call></action>"},
        {"  setLabelTitle icon \" \"", "<text>&#32;</text></action>"},
        {"  if isHiddenNode icon\n    showNode icon",
         "<selector>\n      <condition test=\"==\"><call "
         "name=\"isHiddenNode\"><text>icon</text></call><text>false</text></condition>"},
        {"  if getCoderFloat n < 3\n    showSelf",
         "<condition test=\">=\"><call name=\"getCoderFloat\"><text>n</text></call><text>3</text></condition>"},
        {"  if videoIsSuccess\n    showSelf\n  else\n    hiddenSelf",
         "<condition test=\"==\"><property>videoIsSuccess</property><text>true</text></condition>"},
        {"  repeat 3\n    wait 0.1", "<loop times=\"3\">\n      <sequence>\n        <wait>0.1</wait>"},
        {"  together\n    wait 1\n    do\n      showSelf\n      wait 2",
         "<parallel>\n      <wait>1</wait>\n      <sequence>"},
        {"  temporaryVariablesBool = yes", "<set property=\"temporaryVariablesBool\"><text>true</text></set>"},
        {"  startLoop\n    onLoopEnd",
         "<action call=\"startLoop\"><text>demo.test.f.1</text></action>\n    <action "
         "call=\"getLoopState\"><text>6</text></action>"},
    };
    for (const auto& row : cases) EXPECT_THAT(treeOf(row.statements), HasSubstr(row.tree)) << row.statements;
}

TEST(SceneCompiler, NamesTheLineOfAMistake) {
    const struct {
        const char *text, *mistake;
    } cases[] = {
        {"", "1: the scene has no node"},
        {"CCLayr", "1: there is no class \"CCLayr\""},
        {"CCNode\n  CCSprite\n    scael=1", "3: CCSprite has no property \"scael\""},
        {"CCNode scale=big", "1: \"big\" is no number"},
        {"CCNode scale 1", "1: \"scale\" is neither"},
        {"CCNode\n  CCSprite displayFrame=ui:b.png", "2: there is no picture \"b.png\" in the sheet"},
        {"CCSprite displayFrame=b.png", "1: there is no picture \"b.png\""},
        {"CCLabelTTF localizationV2=missing@texts.plist", "1: there is no text \"missing\" in \"texts.plist\""},
        {"VORNFile vornFile=rwo", "1: there is no scene \"rwo\""},
        {"CCNode\n  VORNFile vornFile=row shared.scale=2", "2: the scene \"row\" does not share \"scale\""},
        {"CCNode\n  a: CCNode\n  a: CCNode", "3: there are two nodes \"a\""},
        {"CCNode\nCCNode", "2: a scene has one root"},
        {"a: CCNode\ntimeline t 1\n  b scale 0 1", "3: there is no node \"b\""},
        {"a: CCNode\ntimeline t 1\n  a tag 0 1", "3: no timeline can animate \"tag\""},
        {"a: CCNode\ntimeline t 1\n  a scale 0 1 bounce; 1 2", "3: \"bounce\" is no easing"},
        {"a: CCNode\ntimeline t 1\n  a scale 1 1; 0 2", "3: keyframes stand in the order"},
        {"CCNode\ntimeline t 1 next=u", "2: there is no timeline \"u\""},
        {"CCNode\nfunc f\n  playTimeLine in", "3: there is no timeline \"in\""},
        {"CCNode\nfunc f\n  hideNode x", "3: there is no action \"hideNode\""},
        {"CCNode\nfunc f\n  hiddenNode x", "3: there is no node \"x\""},
        {"CCNode\nfunc f\n  hiddenNode", "3: a value is missing"},
        {"CCNode\nfunc f\n  hiddenSelf now", "3: \"now\" is too much"},
        {"CCNode\nfunc f\n  wait (getCoderString a)", "3: this is a text where a number is wanted"},
        {"CCNode\nbtn ok", "2: there is no button \"ok\""},
        {"CCNode custom.a=\"b", "1: a quote is not closed"},
        {"Ad|CCLayer", "1: there is no class \"Ad\""},
        {"file ccbi\nAd|CCLayer\n  EXControlButton scaleRatio=2\ntimeline t 1\n  sound 0 a.mp3", "none"},
        {"file ccbi\nAd|CCSprite", "2: a ccbi file has no class \"Ad\""},
        {"file ccbi\nCCNode\n  Ad|CCNode", "3: a ccbi file has no class"},
        {"file ccbi\nCCNode\n  VORNFile vornFile=row", "3: a ccbi file has no class"},
        {"file ccbi\nCCSprite useMaterial=yes", "2: a ccbi file has no property"},
        {"file ccbi\nCCNode\ntimeline t 1\n  vibrate 0 1,1", "4: a ccbi file has no channel"},
        {"file ccbi\nCCNode\ntimeline t 1\n  call 0 all:x", "4: a ccbi file has no calls to all"},
        {"file ccbi\nCCNode\nfunc f\n  wait 1", "3: a ccbi file has no scripts"},
    };
    for (const auto& row : cases) EXPECT_THAT(mistakeIn(row.text), testing::StartsWith(row.mistake)) << row.text;
}

TEST(ParticleValues, MistakesStopTheBuild) {
    const std::pair<std::string, std::string> cases[] = {
        {"EmissionModuleBurst=\"0 1; 1 1; 2 1; 3 1; 4 1\"", "four bursts"},
        {"ColorModuleGradient=\"0 #000000; 0 #000000; 0 #000000; 0 #000000; 0 #000000; 0 #000000; 0 #000000; 0 "
         "#000000; "
         "1 #000000\"",
         "two to eight"},
        {"ColorModuleGradient=\"0 #FFFFFF\"", "two to eight"},
        {"SizeModuleCurve=\"0.5 1; 0.2 0\"", "goes back"},
        {"SizeModuleCurve=\"0 1; 2 0\"", "outside"},
        {"SizeModuleCurve=\"0 1 soft; 1 0\"", "soft"},
        {"SizeModuleCurve=\"1..0 1; 1 0\"", "two lists"},
        {"SizeModuleCurve=1..", "lacks a value"},
        {"ShapeModuleType=egg", "sphere"},
        {"MaterialFile=no.material", "no.material"},
    };
    for (const auto& [property, mistake] : cases)
        EXPECT_THAT(mistakeIn("RParticleSystem " + property), HasSubstr(mistake));
}
