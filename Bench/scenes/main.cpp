// A scene of 1,000 sprites from its parsed file, against the same sprites made in code; and screens of the game.

#include "../Verdicts.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "engine/files/Files.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "engine/stage/View.h"
#include "scenes/Compiler.h"
#include "vorn_utils/QCore/scripts/SceneScripts.h"

using engine::Node, engine::Sprite;

namespace {

constexpr int Count = 1000;

// Saying no to everything is enough, as the text of manySprites names no file, picture, frame or
// text.
class NoContent : public scenes::Content {
    const scenes::SceneText* findScene(const std::string&) override { return nullptr; }
    bool hasFile(const std::string&) override { return false; }
    bool hasPicture(const std::string&) override { return false; }
    bool hasFrame(const std::string&, const std::string&) override { return false; }
    bool hasText(const std::string&, const std::string&) override { return false; }
};

/// Sprites with a place, a size, an anchor and an opacity.
DrovikInfo::VornFile manySprites() {
    std::string text = "CCNode contentSize=1000,1000\n";
    // Sprite 7 becomes a child line with position=7,50%; the two leading spaces put it under the
    // CCNode.
    for (int i = 0; i < Count; ++i)
        text += "  CCSprite position=" + std::to_string(i) + ",50% scale=0.5 anchorPoint=0,0 opacity=200\n";
    NoContent content;
    return scenes::compileScene("many", text, content).file;
}

// Builds what manySprites describes, with y as 500 because that is 50% of the parent's 1000. It
// drains the pool itself, as the reading does, so both sides of the race pay for the release.
void makeInCode() {
    Node* root = Node::create();
    root->setContentSize({1000, 1000});
    for (int i = 0; i < Count; ++i) {
        Sprite* sprite = Sprite::create();
        sprite->setPosition(float(i), 500);
        sprite->setScale(0.5f);
        sprite->setAnchorPoint({0, 0});
        sprite->setOpacity(200);
        sprite->setCascadeOpacityEnabled(true);
        root->addChild(sprite);
    }
    base::drainAutoreleasePool();
}

// Races reading against makeInCode, then checks the number of children, so a reading that is quick
// because it lost sprites does not pass. The text is compiled before the race and costs neither
// side anything.
void compareSprites() {
    const DrovikInfo::VornFile file = manySprites();
    size_t children = 0;
    const auto read = [&] {
        const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        // The count is taken before the drain, since the node may be gone after it.
        children = reader->readNodeGraphFromData(&file, nullptr, {1000, 1000})->getChildrenCount();
        base::drainAutoreleasePool();
    };
    bench::race("1,000 sprites from a parsed scene, against making them in code", 3, read, makeInCode, 200);
    bench::works("they are there", children == Count);
}

/// The files of a screen are read and its pictures loaded when it opens once more.
void openAgain(const std::string& screen, const std::string& file, double limit) {
    // This first load is not timed, so the runs below measure a screen that has been opened
    // before.
    bool isThere = vornutils::loadSceneLayer(file) != nullptr;
    // With &= one failed load among the runs is remembered, even if later ones succeed.
    const auto open = [&] { isThere &= vornutils::loadSceneLayer(file) != nullptr; };
    // The drain is handed over apart from the opening, unlike in compareSprites, where it is part
    // of the work.
    const double time = bench::fastestOf(100, open, base::drainAutoreleasePool);
    bench::atMost(screen + " opens again", time, limit, "ms");
    bench::works(screen + " is there", isThere);
}

}  // namespace

int main() {
    // Needs neither assets nor a view, so it can run before they are set up.
    compareSprites();

    engine::Files::get().setAssetsFolder(engine::builtAssetsFolder());
    engine::Files::get().addSearchPath("bin");
    // The settings are written before View::create is called, so that the view is made with them.
    engine::View::setup() = {.size = {540, 1040}, .offscreen = true};
    engine::Director::get().setView(engine::View::create(""));
    // Without a view the screens cannot be measured, so the program ends with a failing exit code.
    if (!bench::works("there is a way to draw", engine::Director::get().getView())) return 1;
    openAgain("the map", "分组28_Tessaly_主页界面.drovik", 1);
    openAgain("the settlement", "Lirasto_结算模块_结算页_通关.drovik", 1);
    openAgain("an event's page", "tile_pass/page.drovik", 1);
    openAgain("the calendar's page", "calendar/page.drovik", 4);
    // The verdicts become the exit code: it is zero if hasFailed is false.
    return bench::hasFailed;
}
