#include "Support/Stage.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/SceneScripts.h"
#include "deruvo/views/strip/Group11UnlockLogic.h"
#include "deruvo/views/strip/StripRows.h"
#include "deruvo/views/strip/UnlockHandlerManager.h"
#include "drovik/script/QuiverVornManager.h"

using namespace Vellora;

namespace {

/// A strip without pictures: rows slide in when the test says so, elements arrive at once.
struct GrowthTest : tests::Stage, IStripSurroundings {
    GrowthTest() {
        GlobalConfig::resetToDefaults();
        GlobalConfig::slotUnlockMode = "ColorMatch";
        GlobalConfig::currentLevelId = 9;
    }

    void begin(const std::string& style, int videoCells, int openCells) {
        GlobalConfig::colorMatchUnlockStyle = style;
        GlobalConfig::adUnlockSlotCount = videoCells;
        strip = UnlockHandlerManager::create(this);
        strip->onCellVisuallyUnlocked = [this] { ++seenOpen; };
        strip->onTargetCapacityChanged = [this](int capacity) { announced = capacity; };
        strip->initializeAllCells();
        strip->setUnlockedCellCount(openCells);
        strip->refreshAllCellStates();
    }

    /// Grants cells in the way of the style.
    void grant(int count) {
        strip->unlockCells(count);
        strip->unlockCellsFly(count, {100, 200});
    }
    void rowHasArrived() { strip->handleNotify({.name = "下一行出现动画播放完毕"}); }

    drovik::QuiverVornManager* getStripScene() override { return scene.get(); }
    SlotAnchors getSlotAnchors() override { return anchors; }
    void refreshSlotAnchors() override {}
    void followStrip() override { ++followed; }
    engine::Vec2 getBoardCenter() override { return {}; }
    int getMaxSlotCapacity() override { return maxCapacity; }

    engine::RefPtr<UnlockHandlerManager> strip;
    engine::RefPtr<drovik::QuiverVornManager> scene = engine::make<drovik::QuiverVornManager>();
    SlotAnchors anchors;
    int seenOpen = 0, announced = 0, followed = 0, maxCapacity = 60;
};

TEST_F(GrowthTest, GrantsEndWhereTheStripDoes) {
    struct {
        const char* style;
        int videoCells;
    } styles[] = {{"oneByone", 0}, {"fly", 0}, {"fly", 12}};
    struct {
        int open, granted, maxCapacity, capacity;
    } cases[] = {{10, 5, 60, 27}, {46, 5, 60, 60}, {48, 3, 60, 0}, {10, 5, 24, 24}, {0, 1, 12, 0}};
    for (const auto& [style, videoCells] : styles)
        for (const auto& [open, granted, most, capacity] : cases) {
            maxCapacity = most;
            announced = seenOpen = 0;
            begin(style, videoCells, open);
            grant(granted);
            EXPECT_EQ(announced, capacity) << style << " " << open;
            for (int i = 0; i < 4; ++i) {
                seconds(3);
                rowHasArrived();
            }
            seconds(3);
            EXPECT_EQ(seenOpen, capacity ? capacity - 12 - open : 0) << style << " " << open;
            EXPECT_FALSE(strip->isCellUnlockFlying()) << style << " " << open;
        }
}

TEST_F(GrowthTest, OneByOneARowFollowsItsTwelfthCell) {
    begin("oneByone", 0, 10);
    grant(3);
    EXPECT_EQ(seenOpen, 1);
    seconds(0.85f);
    EXPECT_EQ(seenOpen, 2);
    EXPECT_TRUE(strip->isCellUnlockFlying());
    EXPECT_EQ(strip->getPendingRow(), 0);
    seconds(0.5f);
    EXPECT_GT(followed, 20);
    rowHasArrived();
    rowHasArrived();  // Late, or of nobody: counts no row.
    seconds(0.35f);
    EXPECT_EQ(strip->getPendingRow(), 1);
    EXPECT_EQ(seenOpen, 3);
}

TEST_F(GrowthTest, ElementsFlyOnceTheirRowIsThere) {
    begin("fly", 0, 10);
    grant(3);
    seconds(1);
    EXPECT_EQ(seenOpen, 0);
    rowHasArrived();
    seconds(0.5f);
    EXPECT_EQ(seenOpen, 3);
}

TEST_F(GrowthTest, ARowThatNeverArrivesIsThereAfterFiveSeconds) {
    begin("fly", 0, 10);
    grant(3);
    seconds(5.6f);
    EXPECT_EQ(strip->getPendingRow(), 1);
    EXPECT_EQ(seenOpen, 3);
}

TEST_F(GrowthTest, StoppedCellsCountAsOpen) {
    for (const char* style : {"oneByone", "fly"}) {
        seenOpen = 0;
        begin(style, 0, 10);
        grant(5);
        seconds(0.2f);
        strip->stopAllFlying();
        EXPECT_EQ(12 + 10 + seenOpen, announced) << style;
        seconds(6);
        EXPECT_EQ(12 + 10 + seenOpen, announced) << style;
    }
}

TEST_F(GrowthTest, ASecondVideoIsNotLost) {
    begin("fly", 6, 0);
    strip->unlockCellsAd();
    strip->unlockCellsAd();
    grant(1);
    EXPECT_EQ(announced, 25);
    seconds(2);
    rowHasArrived();
    seconds(2);
    EXPECT_EQ(seenOpen, 13);
}

TEST_F(GrowthTest, ItIsKnownWhatTheStripGrowsFor) {
    begin("fly", 6, 0);
    Group11UnlockLogic growth(*strip);
    const auto reasons = [&growth] {
        return std::string(growth.isFlyFlying() ? "color " : "") + (growth.isAdFlying() ? "video" : "");
    };
    growth.unlockCellsAd();
    EXPECT_EQ(reasons(), "video");
    seconds(2);
    EXPECT_EQ(reasons(), "");
    growth.unlockFly(7, {});  // One more than the row holds.
    seconds(2);
    EXPECT_EQ(reasons(), "color ");
    growth.unlockCellsAd();
    EXPECT_EQ(reasons(), "color video");
}

TEST_F(GrowthTest, ADashedFrameStandsAroundTheCellsThatOpenNext) {
    engine::Node* row = add(engine::Node::create());
    for (int slot = 0; slot < 60; ++slot) {
        anchors[slot] = engine::Node::create();
        anchors[slot]->setPosition(float(slot), 0);
        row->addChild(anchors[slot]);
    }
    const auto marked = [row] {
        for (const auto& node : row->getChildren())
            if (node->getLocalZOrder() < 0) return node->getPosition().x;
        return -1.0f;
    };
    struct {
        int atOnce, open;
        float slot, next;  // Of three, the middle one. None while a row comes in, and when all are open.
    } cases[] = {{1, 6, 18, 19}, {3, 6, 19, 22}, {3, 9, 22, -1}, {3, 12, 25, 28}, {1, 47, 59, -1}};
    for (const auto& [atOnce, open, slot, next] : cases) {
        GlobalConfig::colorMatchUnlockCells = atOnce;
        begin("oneByone", 0, open);
        EXPECT_EQ(marked(), slot) << atOnce << " " << open;
        grant(atOnce);
        seconds(3);
        EXPECT_EQ(marked(), next) << atOnce << " " << open;
    }
}

TEST_F(GrowthTest, AStripThatMayNotGrowShowsItsFirstRow) {
    struct {
        const char* mode;
        int level, capacity, maxCapacity, rows;
    } cases[] = {{"Coin", 9, 12, 60, 1},       {"Coin", 9, 24, 60, 2},       {"Coin", 1, 24, 60, 0},
                 {"ColorMatch", 9, 12, 60, 2}, {"ColorMatch", 9, 60, 60, 5}, {"ColorMatch", 9, 24, 24, 2}};
    GlobalConfig::slotExpansionUnlockLevel = 2;
    for (const auto& [mode, level, capacity, most, rows] : cases) {
        GlobalConfig::slotUnlockMode = mode;
        GlobalConfig::currentLevelId = level;
        EXPECT_EQ(countShownRows(capacity, most), rows) << mode << " " << capacity;
    }
    begin("oneByone", 0, 0);
    GlobalConfig::currentLevelId = 1;
    grant(3);
    EXPECT_EQ(announced, 0);
}

}  // namespace
