#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "skeleton/Document.h"
#include "skeleton/SkeletonNode.h"

using skeleton::SkeletonData;
using skeleton::SkeletonNode;
using testing::ElementsAre;

namespace {

/// Two bones, two slots. "walk" lasts a second and "wave" half of one.
constexpr const char* Text = R"({
  "bones": [{"name": "hip", "at": [0, 10]}, {"name": "arm", "parent": "hip", "at": [5, 0]}],
  "slots": [{"name": "back", "bone": "hip", "shows": "a"}, {"name": "front", "bone": "arm", "shows": "b"}],
  "skins": [{"name": "plain", "pictures": [{"slot": "back", "picture": "a"}, {"slot": "front", "picture": "b"}]}],
  "events": [{"name": "start"}, {"name": "step", "audio": "step.ogg"}],
  "animations": [
    {"name": "walk",
     "bones": {"hip": {"move": [[0, 0, 0], [1, 100, 0]], "turn": [[0, 0, "step"], [0.5, 90]]}},
     "slots": {"front": {"shows": [[0, "b"], [0.5, "c"]], "color": [[0, "#FFFFFFFF"], [1, "#FFFFFF00"]]}},
     "order": [[0.5, ["front", "back"]]],
     "events": [[0, "start"], [0.5, "step"]]},
    {"name": "wave", "duration": 0.5, "bones": {"arm": {"turn": [[0, 30]]}}}
  ]
})";

engine::RefPtr<SkeletonData> data(const std::string& text = Text) {
    return SkeletonData::parse(text, "test", nullptr);
}

skeleton::Pose poseAt(const char* animation, float time) {
    const auto skeleton = data();
    skeleton::Pose pose = skeleton->setupPose;
    skeleton->findAnimation(animation)->apply(pose, time);
    return pose;
}

/// Notes events and completions by name.
struct Listening {
    explicit Listening(SkeletonNode& node) {
        node.setEventListener([this](auto*, const skeleton::EventData& event) { heard.push_back(event.name); });
        node.setCompleteListener([this](auto* entry) { heard.push_back(entry->getAnimation()->name + " done"); });
    }
    std::vector<std::string> take() { return std::exchange(heard, {}); }
    std::vector<std::string> heard;
};

}  // namespace

TEST(Animation, KeyframesChangeThePose) {
    struct {
        float time, x, turn, alpha;
        int firstSlot;
    } cases[] = {{0, 0, 0, 1, 0}, {0.25f, 25, 0, 0.75f, 0}, {0.5f, 50, 90, 0.5f, 1}, {2, 100, 90, 0, 1}};
    for (const auto& row : cases) {
        const auto pose = poseAt("walk", row.time);
        EXPECT_FLOAT_EQ(pose.bones[0].position.x, row.x);
        EXPECT_FLOAT_EQ(pose.bones[0].position.y, 10);
        EXPECT_FLOAT_EQ(pose.bones[0].rotation, row.turn);
        EXPECT_FLOAT_EQ(pose.slots[1].color.a, row.alpha);
        EXPECT_EQ(pose.order[0], row.firstSlot);
    }
    EXPECT_NE(poseAt("walk", 0.4f).slots[1].attachment, poseAt("walk", 0.5f).slots[1].attachment);
}

TEST(SkeletonNode, TellsEventsAndEndsInOrder) {
    const auto node = engine::make<SkeletonNode>();
    node->setSkeletonData(data());
    Listening listening(*node);
    EXPECT_EQ(node->setAnimation(0, "run", false), nullptr);

    int ends = 0;
    node->setAnimation(0, "walk", true)->setCompleteListener([&](auto*) { ++ends; });
    node->update(0.25f);
    EXPECT_THAT(listening.take(), ElementsAre("start"));
    node->update(0.5f);
    EXPECT_THAT(listening.take(), ElementsAre("step"));
    node->update(0.5f);
    EXPECT_THAT(listening.take(), ElementsAre("walk done", "start"));
    node->update(1.5f);
    EXPECT_THAT(listening.take(), ElementsAre("step", "walk done", "start", "step"));
    EXPECT_EQ(ends, 2);

    node->setAnimation(0, "wave", false);
    for (int i = 0; i < 5; ++i) node->update(0.2f);
    EXPECT_THAT(listening.take(), ElementsAre("wave done"));
}

TEST(SkeletonNode, PlaysBackwardsToTheStart) {
    const auto node = engine::make<SkeletonNode>();
    node->setSkeletonData(data());
    Listening listening(*node);
    node->setAnimation(0, "walk", false)->setTrackTime(1);
    node->setTimeScale(-1);
    node->update(0.6f);
    EXPECT_THAT(listening.take(), ElementsAre());
    node->update(0.6f);
    EXPECT_THAT(listening.take(), ElementsAre("walk done"));
}

TEST(SkeletonNode, MayStandStillWhileItIsHidden) {
    const auto node = engine::make<SkeletonNode>();
    node->setSkeletonData(data());
    Listening listening(*node);
    node->setAnimation(0, "walk", false);
    node->setMovesHidden(false);
    for (const bool visible : {false, true}) {
        node->setVisible(visible);
        node->update(0.25f);
        EXPECT_EQ(listening.take().size(), visible ? 1 : 0);
    }
}

TEST(SkeletonNode, AListenerMayStartAnotherAnimationOrLetTheNodeGo) {
    auto node = engine::make<SkeletonNode>();
    node->setSkeletonData(data());
    node->setAnimation(0, "wave", false)->setCompleteListener([&](auto*) { node->setAnimation(0, "walk", true); });
    node->update(0.5f);
    EXPECT_EQ(node->getCurrent()->getAnimation()->name, "walk");

    node->setCompleteListener([&](auto*) {
        node->setSkeletonData(nullptr);
        node.reset();
    });
    node.get()->update(1);
    EXPECT_FALSE(node);
}

TEST(SkeletonNode, AListenerMayEmptyTheNodeWhileMoreIsToBeTold) {
    const auto node = engine::make<SkeletonNode>();
    node->setSkeletonData(data());
    std::vector<std::string> heard;
    node->setEventListener([&](auto* entry, const skeleton::EventData& event) {
        node->setSkeletonData(nullptr);
        heard.push_back(entry->getAnimation()->name + " " + event.name);
    });
    node->setAnimation(0, "walk", false);
    node->update(1);
    EXPECT_THAT(heard, ElementsAre("walk start", "walk step"));
}

TEST(SkeletonNode, IsHarmlessWhenEmpty) {
    const auto node = engine::make<SkeletonNode>();
    node->setSkin("x");
    node->setToSetupPose();
    node->setSlotsToSetupPose();
    node->setEmptyAnimations(0);
    node->clearTracks();
    node->update(1);
    EXPECT_EQ(node->setAnimation(0, "walk", true), nullptr);
    EXPECT_EQ(node->getCurrent(), nullptr);
}

TEST(SkeletonFile, BrokenOnesDoNotLoad) {
    std::string error;
    const std::string binary = skeleton::toBinary(skeleton::readDocument(Text, error));
    EXPECT_EQ(skeleton::readDocument(binary, error), skeleton::readDocument(Text, error));
    for (const std::string& whole : {std::string(Text), binary})
        for (size_t size = 0; size < whole.size(); size += 61) EXPECT_FALSE(data(whole.substr(0, size)));
    for (const char* bad : {R"({"bones": [{"name": "a", "parent": "b"}]})", R"({"bones": [{"name": "a"}],
        "animations": [{"name": "x", "bones": {"a": {"turn": [[1, 0], [0, 0]]}}}]})"})
        EXPECT_FALSE(data(bad));
}
