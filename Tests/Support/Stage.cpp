#include "Support/Stage.h"

#include <cstdlib>
#include <filesystem>

#include "base/Busy.h"
#include "base/Chance.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/stage/Director.h"
#include "engine/stage/Lockstep.h"
#include "engine/stage/Program.h"
#include "engine/stage/View.h"
#include "engine/text/BitmapFont.h"
#include "engine/values/Switches.h"

namespace tests {

namespace {

constexpr double Noon = 1714564800;  // 1 May 2024, 12:00 UTC

std::string makeFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "stage-XXXXXX").string();
    return mkdtemp(name.data()) ? name : std::string();
}

void waitForWorkers() {
    constexpr double Patience = 100;
    EXPECT_TRUE(base::Busy::waitUntilIdle(Patience)) << "A worker has not come to an end.";
}

void resetFiles(const std::string& data) {
    Files& files = Files::get();
    files.setFolders({});
    files.setPacking({});
    files.setSearchPaths({"bin", "demos"});
    files.setDataFolder(data);
    files.setAssetsFolder(builtAssetsFolder());
    Settings::get().setStore(nullptr);
}

}  // namespace

Stage::Stage(Size window) : _data(makeFolder()) {
    base::clock::step(Noon);
    base::chance::seed(1);
    base::log::setHook([this](base::log::Priority priority, std::string_view tag, std::string_view text) {
        if (priority >= base::log::Priority::Warning)
            _complaints.push_back(std::string(tag) + ": " + std::string(text));
    });
    beforePostedWork = waitForWorkers;
    switches = {};
    View::setup() = {.size = window, .offscreen = true};
    resetFiles(_data);
    Director::get().setView(nullptr);
    Director::get().reset();
    Director::get().runWithScene(Scene::create());
    frames();
}

Stage::~Stage() {
    Director::get().reset();
    SpriteFrameCache::get().removeAllFrames();
    BitmapFont::forgetAll();
    TextureCache::get().removeAllTextures();
    base::drainAutoreleasePool();
    base::log::setHook(nullptr);
    std::error_code ignored;
    std::filesystem::remove_all(_data, ignored);
}

Scene* Stage::scene() const {
    return Director::get().getRunningScene();
}

void Stage::frames(int count) {
    for (int i = 0; i < count; ++i) Director::get().playFrame();
}

void Stage::seconds(float time) {
    check(_steps.wait(time));
}

std::vector<std::string> Stage::takeComplaints() {
    return std::exchange(_complaints, {});
}

std::function<Node*(std::string_view)>& Stage::sceneLoader() {
    static std::function<Node*(std::string_view)> loader;
    return loader;
}

Node* Stage::load(std::string_view name) {
    Node* root = sceneLoader() ? sceneLoader()(name) : nullptr;
    EXPECT_TRUE(root) << "Could not load the scene \"" << name << "\".";
    if (root) scene()->addChild(root);
    return root;
}

// ---- With pictures

DrawnStage::DrawnStage(Size window) : Stage(window) {
    static RefPtr<View>& view = *new RefPtr<View>;  // kept from test to test, since opening one takes long
    if (!view || !(view->getFrameSize() == window)) {
        view = nullptr;
        view = View::create("Test");
    }
    if (!view) throw std::runtime_error("There is no way to draw off-screen.");
    view->setDesignResolutionSize(window.width, window.height, ResolutionPolicy::FixedWidth);
    Director::get().setView(view.get());
}

Image DrawnStage::picture() const {
    return Director::get().takePicture();
}

void DrawnStage::expectColors(const Image& image, const std::vector<Probe>& probes, int tolerance) const {
    for (const auto& [place, color] : probes) {
        const int x = int(place.x), y = image.getHeight() - 1 - int(place.y);
        ASSERT_TRUE(x >= 0 && y >= 0 && x < image.getWidth() && y < image.getHeight());
        const uint8_t* pixel = image.getPixel(x, y);
        const bool near = std::abs(pixel[0] - color.r) <= tolerance && std::abs(pixel[1] - color.g) <= tolerance &&
                          std::abs(pixel[2] - color.b) <= tolerance;
        EXPECT_TRUE(near) << "At (" << place.x << ", " << place.y << ") is (" << int(pixel[0]) << ", " << int(pixel[1])
                          << ", " << int(pixel[2]) << ") in place of (" << int(color.r) << ", " << int(color.g) << ", "
                          << int(color.b) << ").";
    }
}

}  // namespace tests
