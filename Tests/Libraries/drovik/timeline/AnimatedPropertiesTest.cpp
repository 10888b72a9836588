/*
 * Plays timelines on nodes and checks the values that animated properties take between and at
 * their keyframes, along a curve, and when a property cannot be animated. Scenes are written as
 * text, loaded onto the stage and moved on by frames or seconds. The last test skips scenes and
 * asks the animation manager directly, counting the complaints it makes.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/nodes/WDFrameActionSprite.h"
#include "engine/particles/ParticleNode.h"
#include "engine/text/Label.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/MediaPlayer.h"
#include "text/LabelPlus.h"

using namespace drovik;
using engine::Node, engine::Vec2;
using testing::HasSubstr;

namespace {

using Read = std::string (*)(Node&);

// Rounds to whole numbers, so small differences from the length of a frame do not fail a
// comparison.
std::string show(float a) {
    return std::to_string(std::lround(a));
}
std::string show(Vec2 pair) {
    return show(pair.x) + "," + show(pair.y);
}
std::string yesOrNo(bool yes) {
    return yes ? "yes" : "no";
}
// The cast to a reference throws if the scene made another kind of node, so a wrong node cannot
// pass as an empty name.
std::string picture(Node& node) {
    const engine::SpriteFrame* frame = dynamic_cast<engine::Sprite&>(node).getSpriteFrame();
    return frame ? frame->getName() : "";
}
// The member is a template argument, so each instance is a plain function that fits Read, just as
// the lambdas without captures do.
template <Vec2 engine::ParticleParameters::*Pair>
std::string particles(Node& node) {
    return show(dynamic_cast<engine::ParticleNode&>(node).getParameters().*Pair);
}

struct AnimatedPropertiesTest : tests::Stage {};

}  // namespace

/// Steps change at the end of the way, everything else on it.
TEST_F(AnimatedPropertiesTest, GoFromOneKeyframeToTheNext) {
    // The frame's name is made from the prefix and the index, so index 3 shows gem_3.png.
    constexpr const char* Gem = "WDFrameActionSprite displayFrame=demo/gems:gem_0.png frameNamePrefix=gem_";
    // Two layers, so that the rows below can address one of them by the number at the end of the
    // property: opacity_1 changes the second label, color_0 the first.
    constexpr const char* TwoLayers =
        "CCLabelPlus labelConfig=\"title.fnt #FFFFFF 255 0,0; title-outline.fnt #FFFFFF 255 0,0\"";
    // Positions keep the corner of the node: halfway to 100,40 is 50,20, and from the top right of
    // a parent of 400 by 400 that is 350,380. Rotation runs through the plain numbers, so 350 to
    // 10 passes 180 and does not take the short way over 0. A frame index is cut: halfway from 0
    // to 3 is 1.5, which shows frame 1.
    const struct {
        const char* node;
        std::string property, from, to;
        const char *half, *end;
        Read read;
    } Rows[] = {
        {"CCNode position=10,10@top-right", "position", "0,0", "100,40", "350,380", "300,360",
         [](Node& n) { return show(n.getPosition()); }},
        {"CCNode", "rotation", "350", "10", "180", "10", [](Node& n) { return show(n.getRotation()); }},
        {"CCNode", "rotationX", "0", "90", "45", "90", [](Node& n) { return show(n.getRotationSkewX()); }},
        {"CCNode", "scale", "1,1", "3,5", "2,3", "3,5",
         [](Node& n) {
             return show({n.getScaleX(), n.getScaleY()});
         }},
        {"CCNode", "skew", "0,0", "20,40", "10,20", "20,40",
         [](Node& n) {
             return show({n.getSkewX(), n.getSkewY()});
         }},
        {"CCNode", "opacity", "0", "200", "100", "200", [](Node& n) { return show(n.getOpacity()); }},
        {"CCNode", "color", "#000000", "#C80000", "100", "200", [](Node& n) { return show(n.getColor().r); }},
        {"CCNode", "visible", "yes", "no", "yes", "no", [](Node& n) { return yesOrNo(n.isVisible()); }},
        {"CCSprite", "displayFrame", "demo/ui:gem.png", "demo/ui:red.png", "gem.png", "red.png", picture},
        {Gem, "frameIndex", "0", "3", "gem_1.png", "gem_3.png", picture},
        {"VORNNodeButton", "enabled", "no", "yes", "no", "yes",
         [](Node& n) { return yesOrNo(dynamic_cast<engine::Control&>(n).isEnabled()); }},
        {"CCLabelTTF string=Base", "string", "One", "Two", "One", "Two",
         [](Node& n) { return dynamic_cast<engine::Label&>(n).getString(); }},
        {TwoLayers, "opacity_1", "0", "200", "100", "200",
         [](Node& n) { return show(dynamic_cast<LabelPlus&>(n).getLabel(1)->getOpacity()); }},
        {TwoLayers, "color_0", "#000000", "#C80000", "100", "200",
         [](Node& n) { return show(dynamic_cast<LabelPlus&>(n).getLabel(0)->getColor().r); }},
        {"CCVideoPlayer", "videoConfig", "a.mp4,yes,no", "b.mp4,yes,no", "a.mp4", "b.mp4",
         [](Node& n) { return dynamic_cast<engine::MediaPlayer&>(n).getFileName(); }},
        {"KVTParticleSystem", "speed", "100,10", "200,30", "150,20", "200,30",
         particles<&engine::ParticleParameters::speed>},
        {"CCParticleSystemQuad", "startRadius", "0,0", "60,4", "30,2", "60,4",
         particles<&engine::ParticleParameters::startRadius>},
    };
    for (const auto& row : Rows) {
        SCOPED_TRACE(row.property);
        // The timeline lasts one second, with keyframes at 0 and 1. It is not marked auto, so it
        // stands still until runAnimations starts it.
        tests::writeScene(dataFolder(), "row",
                          "CCNode contentSize=400,400\n  thing: " + std::string(row.node) +
                              "\ntimeline go 1\n  thing " + row.property + "  0 " + row.from + "; 1 " + row.to + "\n");
        Node* root = load("row");
        ASSERT_TRUE(root);
        Node& thing = *find("thing");
        VORNAnimationManager::fromNode(root)->runAnimations("go");
        seconds(0.502f);
        EXPECT_EQ(row.read(thing), row.half);
        // Together with the time before, this goes just beyond the second keyframe, where the
        // value must stay.
        seconds(0.55f);
        EXPECT_EQ(row.read(thing), row.end);
        // Every row names its node "thing", so the old one has to leave the stage before the next
        // lookup.
        root->removeFromParent();
    }
}

// Even steps of the parameter would not do. For a cubic curve with the two via points as controls,
// the speed would be 900 at the ends and 450 in the middle, a ratio of 0.5, while the test asks
// for more than 0.8.
TEST_F(AnimatedPropertiesTest, FollowACurveAtConstantSpeed) {
    tests::writeScene(dataFolder(), "curve",
                      "CCNode\n  gem: CCNode position=0,0\n"
                      "timeline go 1 auto\n  gem position 0 0,0 linear via 0,300 300,300; 1 300,0\n");
    load("curve");
    // The first frames are left out of the measurement, which covers the 50 frames after them.
    frames(3);
    float shortest = 1000, longest = 0;
    for (int i = 0; i < 50; ++i) {
        const Vec2 before = find("gem")->getPosition();
        frames();
        const float way = before.distance(find("gem")->getPosition());
        shortest = std::min(shortest, way);
        longest = std::max(longest, way);
    }
    EXPECT_GT(shortest, longest * 0.8f);
    seconds(0.5f);
    EXPECT_EQ(find("gem")->getPosition(), Vec2(300, 0));
}

// The four rows are a property that is unknown, one that this kind of node lacks, a pair with one
// number missing, and a position on a node made in code, for which none is recorded.
TEST_F(AnimatedPropertiesTest, RefuseWhatDoesNotFit) {
    const auto player = engine::make<VORNAnimationManager>();
    const auto keyframe = engine::make<VORNKeyframe>();
    Node* node = add(Node::create(), "thing");
    const struct {
        const char* property;
        engine::Value value;
        const char* complaint;
    } Rows[] = {
        {"size", 1, "Failed to create animation for property: size"},
        {"frameIndex", 1, "can't change \"frameIndex\" of the node \"thing\""},
        {"scale", engine::Value::List{1.f}, "can't change \"scale\""},
        {"position", engine::Value::List{1.f, 2.f}, "\"thing\", which has no position"},
    };
    for (const auto& [property, value, complaint] : Rows) {
        keyframe->setValue(value);
        EXPECT_FALSE(player->getAction(nullptr, *keyframe, property, node)) << property;
        // Taking the complaints also empties the list, so the direct change below is counted by
        // itself and must add exactly one more.
        EXPECT_THAT(takeComplaints(), testing::ElementsAre(HasSubstr(complaint)));
        player->setAnimatedProperty(property, node, value, nullptr, 0);
        EXPECT_EQ(takeComplaints().size(), 1u);
    }
}
