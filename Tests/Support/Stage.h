#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include <gtest/gtest.h>

#include "engine/events/Touch.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Steps.h"

/// What tests of nodes and screens stand on:
///
///     #include "Support/Stage.h"
///
///     struct FallTest : tests::Stage {};
///
///     TEST_F(FallTest, GemComesToRest) {
///         Node* gem = add(Node::create(), "gem");
///         gem->runAction(MoveTo::create(0.5f, {0, 100}));
///         seconds(0.5f);
///         EXPECT_EQ(gem->getPosition(), Vec2(0, 100));
///     }
namespace tests {

using namespace engine;

/// The engine without a window: nodes, actions, jobs, touches, files. Each test starts anew, with a stepped clock, the
/// same chance, an empty writable folder and an empty scene on stage.
class Stage : public testing::Test {
public:
    /// Whoever reads scene files sets this once; then `load("demo/ask")` puts a scene file's root on the scene.
    static std::function<Node*(std::string_view name)>& sceneLoader();

protected:
    explicit Stage(Size window = {1080, 2080});
    ~Stage() override;

    Scene* scene() const;

    /// Puts a node on the scene, under a name when there is one, and answers it.
    template <class T>
    T* add(T* node, std::string_view name = "") {
        if (!name.empty()) node->setName(name);
        scene()->addChild(node);
        return node;
    }
    template <class T>
    T* add(T* node, std::string_view name, Vec2 place) {
        node->setPosition(place);
        return add(node, name);
    }

    /// Each takes 1/60 s, and waits for the workers: what they load comes in the next frame.
    void frames(int count = 1);
    void seconds(float time);

    // ---- What people do. The test fails when it can't be done.

    void tap(Vec2 place) { check(_steps.tap(place)); }
    void tap(std::string_view name) { check(_steps.tap(name)); }
    void drag(Vec2 from, Vec2 to, float time = 0.2f) { check(_steps.drag(from, to, time)); }
    void drag(std::string_view name, Vec2 by, float time = 0.2f) { check(_steps.drag(name, by, time)); }
    void pinch(Vec2 centre, float from, float to) { check(_steps.pinch(centre, from, to)); }
    void type(std::string_view text) { check(_steps.type(text)); }
    void see(std::string_view name) { check(_steps.see(name)); }
    void loseContext() { check(_steps.loseContext()); }
    void text(std::string_view name, std::string_view expected) { check(_steps.text(name, expected)); }

    /// By name or path such as "panel/close". Null, and the test fails, when there is none of this type.
    template <class T = Node>
    T* find(std::string_view name) const {
        T* node = dynamic_cast<T*>(Steps::find(name));
        EXPECT_TRUE(node) << "There is no such \"" << name << "\".";
        return node;
    }

    /// What was logged as a warning or an error since the test began or this was asked last.
    std::vector<std::string> takeComplaints();

    /// The folder that holds the test's writable folder.
    const std::string& dataFolder() const { return _data; }

    /// Puts the root of a scene file on the scene.
    Node* load(std::string_view name);

private:
    void check(const Steps::Result& failure) const { EXPECT_EQ(failure, ""); }

    Steps _steps;
    std::string _data;
    std::vector<std::string> _complaints;
};

/// A stage with a window off-screen, whose pictures can be looked at. One unit is one pixel.
class DrawnStage : public Stage {
protected:
    explicit DrawnStage(Size window = {400, 400});

    /// What the scene looks like now.
    Image picture() const;

    /// Compares colours at places, each part within the tolerance.
    struct Probe {
        Vec2 place;
        Color3B color;
    };
    void expectColors(const std::vector<Probe>& probes, int tolerance = 8) const {
        expectColors(picture(), probes, tolerance);
    }
    void expectColors(const Image& picture, const std::vector<Probe>& probes, int tolerance = 8) const;
    void expectColor(Vec2 place, Color3B color, int tolerance = 8) const { expectColors({{place, color}}, tolerance); }
};

}  // namespace tests
