#include "DesktopHost.h"
#include "drovik/reader/SceneArgument.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "engine/text/Label.h"

namespace {

using namespace engine;

/// What stands on the stage until the game's own start does: a gem at dusk.
class Curtain : public Application {
    bool applicationDidFinishLaunching() override {
        behaviac::quiverBtLoader::addMetaToVornLader();
        Files::get().addSearchPath("bin");
        View* view = View::create("Gems");
        if (!view) return false;
        view->setDesignResolutionSize(1080, 2080, ResolutionPolicy::FixedWidth);
        Director::get().setView(view);
        if (drovik::showSceneOfArguments(programArguments())) return true;

        Scene* scene = Scene::create();
        const Vec2 middle = scene->getContentSize().asPoint() / 2;
        scene->addChild(GradientLayer::create({0x4B, 0x51, 0x80, 255}, {0x2A, 0x2F, 0x4F, 255}));
        SpriteFrameCache::get().addSheet("gallery.plist");
        Sprite* gem = Sprite::createWithSpriteFrameName("amber.png");
        if (gem) {
            gem->setPosition(middle);
            gem->setScale(0);
            gem->runAction(Ease::create(ScaleTo::create(0.8f, 3), Curve::ElasticOut));
            scene->addChild(gem, 0, "gem");
        }
        Director::get().runWithScene(scene);
        return true;
    }
};

}  // namespace

extern "C" [[gnu::visibility("default")]] int startGame(int argc, char** argv) {
    installDesktopHost();
    return runProgram(argc, argv, [] { return std::make_unique<Curtain>(); });
}
