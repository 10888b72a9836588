#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "vorn_utils/QCore/scenes/QCoreSpine.h"

using testing::ElementsAre;
using vornutils::QCoreSpine;

/// "walk" lasts a second, "wave" half of one.
struct QCoreSpineTest : tests::Stage {
    QCoreSpineTest()
        : data(skeleton::SkeletonData::parse(R"({
            "bones": [{"name": "hip"}],
            "events": [{"name": "step"}],
            "animations": [{"name": "walk", "duration": 1, "events": [[0.5, "step"]]}, {"name": "wave", "duration": 0.5}]
          })",
                                             "test", nullptr)),
          spine(add(QCoreSpine::createWithData(data))) {}

    auto tell(const char* what) {
        return [this, what] { heard.push_back(what); };
    }

    engine::RefPtr<skeleton::SkeletonData> data;
    QCoreSpine* spine;
    std::vector<std::string> heard;
};

TEST_F(QCoreSpineTest, TellsTheEndOfARoundOrOfTheFirst) {
    spine->playAnim("wave", tell("each"), false, true);
    spine->playBackAnim("unknown", tell("never"));
    seconds(1.1f);
    EXPECT_THAT(heard, ElementsAre("each", "each"));
    spine->playAnim("wave", tell("once"), false, true, 0, true);
    seconds(1.1f);
    EXPECT_THAT(heard, ElementsAre("each", "each", "once"));
    spine->playAnim("unknown", tell("never"));
    seconds(1.1f);
    EXPECT_EQ(heard.size(), 3u);
    EXPECT_EQ(spine->getRunningSequenceName(), "");
}

TEST_F(QCoreSpineTest, ACallbackMayStartTheNextAnimation) {
    spine->playAnim(
        "wave", [this] { spine->playAnim("wave", tell("second"), true); }, false, false, 0.1f, true);
    seconds(0.7f);
    EXPECT_THAT(heard, ElementsAre());
    engine::WeakPtr<QCoreSpine> weak = spine;
    seconds(0.6f);
    EXPECT_THAT(heard, ElementsAre("second"));
    EXPECT_FALSE(weak) << "it was to leave at its end";
}

TEST_F(QCoreSpineTest, AnEventInTheLastFrameMayStartTheNextAnimation) {
    spine->playAnim("walk", tell("never"), true);
    spine->setEventCallBack([this](auto*, const std::string&) { spine->playAnim("wave", tell("waved")); });
    spine->update(1);
    seconds(0.4f);
    EXPECT_THAT(heard, ElementsAre());
    seconds(0.2f);
    EXPECT_THAT(heard, ElementsAre("waved"));
}

TEST_F(QCoreSpineTest, ADelayEndsWithTheNode) {
    spine->playAnim("walk", tell("never"), false, false, 0.5f);
    seconds(0.2f);
    spine->removeFromParent();
    seconds(2);
    EXPECT_TRUE(heard.empty());
}

TEST_F(QCoreSpineTest, EventsGoToTheirCallbackAndBackwardsStays) {
    spine->playAnim("walk");
    spine->setEventCallBack([this](auto*, const std::string& event) { heard.push_back(event); });
    seconds(0.6f);
    spine->playBackAnim("walk", tell("start"));
    seconds(0.4f);
    EXPECT_THAT(heard, ElementsAre("step"));
    seconds(0.7f);
    EXPECT_EQ(heard.back(), "start");
    EXPECT_EQ(spine->getTimeScale(), -1);
}

TEST_F(QCoreSpineTest, ChanceFollowsTheWeights) {
    spine->playAnimInRangeWithArray({"walk", "wave"}, {3, 1});
    int walks = 0;
    for (int i = 0; i < 400; ++i) {
        walks += spine->getRunningSequenceName() == "walk";
        spine->getCurrent()->setTrackTime(5);
        frames(2);
    }
    EXPECT_NEAR(walks, 300, 40);
    spine->playAnimInRange("wa");
    EXPECT_TRUE(spine->getRunningSequenceName().starts_with("wa"));
    spine->playAnimInRange("x");
    EXPECT_EQ(spine->getRunningSequenceName(), "");
}

TEST_F(QCoreSpineTest, TheSecondOfAKindReadsNoFile) {
    engine::Files::get().addSearchPath("bin");
    QCoreSpine* first = QCoreSpine::createWithBinaryFileAndCache("gemling.skel", "gemling.plist", 0.5f);
    ASSERT_TRUE(first);
    engine::Files::get().setSearchPaths({});
    engine::Files::get().setAssetsFolder(dataFolder());
    QCoreSpine* second = QCoreSpine::createWithBinaryFileAndCache("gemling.skel", "gemling.plist");
    ASSERT_TRUE(second);
    EXPECT_EQ(first->getSkeletonData(), second->getSkeletonData());
    EXPECT_EQ(QCoreSpine::createWithBinaryFileAndCache("missing.skel", "gemling.plist"), nullptr);
}
