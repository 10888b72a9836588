/*
 * Plays key steps against layers that listen to the keyboard and compares who heard the key, in
 * which order. The layers write into one list owned by the fixture, and each press empties it, so
 * an expectation sees just its own press.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/nodes/Layer.h"
#include "engine/stage/Steps.h"

namespace {

using namespace engine;
using testing::ElementsAre;

/// Tells of each key, and keeps the back key to itself when it is told to.
struct Ear : Layer {
    void onKeyReleased(KeyCode key, KeyEvent* event) override {
        // Any key other than Back is written down as "menu".
        heard->push_back(getName() + (key == KeyCode::Back ? " back" : " menu"));
        if (stopsBack && key == KeyCode::Back) event->stopPropagation();
    }
    std::vector<std::string>* heard = nullptr;
    bool stopsBack = false;
};

struct KeyTest : tests::Stage {
    Ear* ear(const std::string& name, int z) {
        Ear* layer = create<Ear>();
        layer->heard = &heard;
        layer->setKeyboardEnabled(true);
        scene()->addChild(layer, z, name);
        return layer;
    }
    std::vector<std::string> press(const std::string& key) {
        // An empty answer means the step worked; the last test relies on a non-empty one for a key
        // name that is not accepted.
        EXPECT_EQ(Steps().play("key \"" + key + "\""), "");
        return std::exchange(heard, {});
    }
    std::vector<std::string> heard;
};

TEST_F(KeyTest, AKeyGoesFromFrontToBackUntilItIsStopped) {
    Ear* popup = ear("popup", 2);
    Ear* map = ear("map", 1);
    EXPECT_THAT(press("back"), ElementsAre("popup back", "map back"));

    popup->stopsBack = true;
    EXPECT_THAT(press("back"), ElementsAre("popup back"));
    EXPECT_THAT(press("menu"), ElementsAre("popup menu", "map menu"));

    popup->removeFromParent();
    EXPECT_THAT(press("back"), ElementsAre("map back"));
    map->setKeyboardEnabled(false);
    EXPECT_THAT(press("back"), ElementsAre());
    EXPECT_NE(Steps().key("home"), "");
}

}  // namespace
