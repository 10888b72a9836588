/*
 * Tests how the jigsaw and the events share the map after a won level. While the jigsaw holds the
 * map, event pages have to wait, and the finished picture goes to the album first. A second start
 * checks what was saved, and a test with kills checks that level, piece and piggy bank coins are
 * saved together or not at all.
 */
#include "JigsawGame/JigsawGameController.h"
#include "Support/Events/Events.h"
#include "Support/Game/Kills.h"
#include "engine/files/Settings.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "system/MetaGameDelegateImpl.h"
#include "system/WareloomSystem.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace {

class JigsawAndEvents : public Events {
protected:
    static bool isHeld() { return JigsawGameController::getInstance()->holdsMap(); }

    void enterLevel(int level) {
        if (level > 1) tap("play");
        wait(1);
    }
    // Counts only frames that can be seen, in the order of the node tree. A place beyond the last
    // one throws instead of tapping somewhere else.
    void tapPicture(size_t place) {
        std::vector<engine::Vec2> frames;
        vornutils::iterateNode(engine::Director::get().getRunningScene(), [&](engine::Node* node) {
            if (node->getName().starts_with("frame") && node->isVisibleWithParents())
                frames.push_back(node->getPositionIn(nullptr));
        });
        tap(frames.at(place));
    }
    std::string takeCard() {
        // Without a card the empty text makes the caller's comparison fail.
        if (!waitFor("host_card")) return "";
        const std::string words = text("host_card/text");
        tap("host_card/OK");
        wait(0.5f);
        return words;
    }
};

TEST_F(JigsawAndEvents, APageWaitsForTheFinishedPictureWhichThenHangsInTheAlbum) {
    switchOn({"daily_reward"});
    start([&] {
        for (int level = 1; level <= 4; ++level) {
            enterLevel(level);
            winLevel();
            // The calendar opens at level 3, so its page comes after this win and must be claimed
            // before the map is free.
            if (level == 3) tapOnceThere("week/claim");
            waitForMap();
        }
        day();
        enterLevel(5);
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("trail"));
        tap("pictures");
        tap("daily_reward");
        // Watches for at most 600 frames and stops as soon as the map is released. Neither the
        // page nor the album may show before that, although both were tapped.
        for (int frame = 0; frame < 10 * 60 && isHeld(); ++frame) {
            ASSERT_FALSE(sees("week") || sees("wall"));
            frames();
        }
        EXPECT_EQ(text("sill"), "Level 6 - 12");
        tapOnceThere("week/claim");
        waitForMap();

        tap("pictures");
        wait(0.5f);
        // The three places cover the three states: a locked picture, an unlocked one that is
        // unfinished, and the finished one, which shows its date instead of a card.
        tapPicture(3);
        EXPECT_EQ(takeCard(), "该拼图未解锁");
        tapPicture(1);
        EXPECT_EQ(takeCard(), "该拼图未完成");
        tapPicture(0);
        wait(0.6f);
        EXPECT_EQ(text("words/day"), "2026/03/05");
    });
    start([&] {
        waitForMap();
        const auto& settings = engine::Settings::get();
        EXPECT_EQ(text("sill"), "Level 6 - 12");
        EXPECT_EQ(settings.getInt("JIGSAW_CURRENT_INDEX"), 1);
        EXPECT_EQ(settings.getInt("JIGSAW_PROGRESS"), 0);
        EXPECT_EQ(settings.getText("JIGSAW_REWARD_TIMES"), "2026/03/05");
    });
}

TEST_F(JigsawAndEvents, NoKillPartsAWonLevelFromItsPieceOrFromWhatEventsCount) {
    const Kills kills(folder());
    switchOn({"piggy_bank"});
    beginAt(6);
    start([&] {
        waitForMap();
        enterLevel(6);
        const Vellora::LevelIdentity level{0, 6};
        kills.during([&] { MetaGameDelegateImpl::getInstance()->onGameFinished(level), wait(1); });
    });
    kills.afterEach([&] {
        start([&] {
            // Is 0 or 1, depending on the moment of the kill. After a saved win there must be one
            // piece and 80 coins, otherwise none of either.
            const int wins = WL::WareloomSystem::getInstance()->getUserData()->getLevel() - 6;
            EXPECT_EQ(engine::Settings::get().getInt("JIGSAW_PROGRESS"), wins);
            EXPECT_EQ(engine::Settings::get().getInt("piggy_bank.coins"), 80 * wins);
        });
    });
}

}  // namespace
