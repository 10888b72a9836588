#include <gmock/gmock.h>

#include "Boards.h"
#include "Classes/deruvo/World.h"
#include "Support/FullDisk.h"
#include "Support/KillSwitch/KillSwitch.h"
#include "base/SafeFile.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/model/GameModel.h"

using namespace Vellora;
using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// One run of the program: a game model with level 12 on its board.
struct Session {
    Session() : game("") { game.getStorageModel()->setGroupId("1"); }

    bool enter(int level, const LevelData& data, bool restoreBoard = true) {
        game.initializeLevel({0, level});
        game.getBoardModel()->initializeFromLevelData(data);
        game.getStorageModel()->setIsStoreLevelData1(level > 0);
        game.getStorageModel()->setCurrentLevelId(level);
        return game.getStorageModel()->load("default", nullptr, restoreBoard);
    }

    BoardModel& board() { return *getBoardOf(&game); }

    GameModel game;
};

const LevelData level12 = boards::level({"123", "123"}, {"213", "132"});

}  // namespace

TEST(Storage, ASaveBeforeTheFirstLoadSaysThatItWroteNothing) {
    World world;
    Session run;
    run.game.getBoardModel()->initializeFromLevelData(level12);
    run.game.getStorageModel()->setCurrentLevelId(12);
    EXPECT_FALSE(run.game.getStorageModel()->save("default", false));
}

TEST(Storage, AFirstStartGetsItsDefaults) {
    World world;
    Session run;
    EXPECT_FALSE(run.enter(1, level12));
    EXPECT_FALSE(std::filesystem::exists(world.folder + "VQ_SaveData.json"));
    EXPECT_FALSE(run.enter(3, level12));
    EXPECT_EQ(run.game.getCoinModel()->getCoins(), 5000);
    EXPECT_EQ(run.game.getPropModel()->getPropCount("magnet"), 3);
    EXPECT_EQ(base::readFile(world.folder + "VQ_SaveData.json"),
              R"({"profile.default.max_stage":100,"profile.default.coins":5000,"profile.default.passed_levels":"",)"
              R"("profile.default.paid_stages":"","profile.default.prop_wand":3,"profile.default.prop_broom":3,)"
              R"("profile.default.prop_magnet":3,"profile.default.current_level":3,)"
              R"("profile.default.board_state_3_1":[2,1,3,1,3,2,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1],)"
              R"("profile.default.slot_capacity_3_1":12,"profile.default.target_slot_capacity_3_1":12,)"
              R"("profile.default.current_block_index_3_1":1})");
}

TEST(Storage, WhatAFullDiskHasRefusedIsWrittenLater) {
    World world;
    const auto readCoins = [&] {
        Session later;
        later.enter(12, level12);
        EXPECT_EQ(boards::slots(later.board()), "2") << "The board of level 12";
        return later.game.getCoinModel()->getCoins();
    };
    Session run;
    run.enter(11, level12);
    run.enter(12, level12);
    {
        const FullDisk full(10);
        run.board().movePiece(0, run.board().getSlotIndex(0));
        run.game.getCoinModel()->spendCoins(150);
        run.game.shutdownLevel();
        EXPECT_EQ(run.game.getStorageModel()->findSavedLevelId(), 12);
        run.enter(12, level12);
        EXPECT_EQ(boards::slots(run.board()), "2") << "Whoever comes back";
    }
    run.game.getStorageModel()->setCurrentLevelId(13);
    run.game.getStorageModel()->finishSaves();
    EXPECT_EQ(readCoins(), 4850);
}

TEST(Storage, AFullDiskAndADailyChallengeCostNothing) {
    World world;
    {
        Session run;
        run.enter(12, level12);
        {
            const FullDisk full(10);
            run.game.getCoinModel()->addCoins(100);
            run.game.processLevelWinTransaction({0, 12});
            run.enter(-20260101, boards::level({"12"}, {"21"}));
        }
        run.game.getPropModel()->addProp("wand", 1);
    }
    Session later;
    later.enter(13, level12);
    EXPECT_EQ(later.game.getCoinModel()->getCoins(), 5100);
    EXPECT_EQ(later.game.getPropModel()->getPropCount("wand"), 4);
    EXPECT_TRUE(later.game.getProfileModel()->isLevelPassed(12));
}

TEST(Storage, ADiskThatHasRoomForTheOldFileOnlyLosesNoBooster) {
    World world;
    Session run;
    run.enter(12, level12);
    {
        const FullDisk full(std::filesystem::file_size(world.folder + "VQ_SaveData.json"));
        run.game.processLevelWinTransaction({0, 12});  // The list of passed levels grows.
        run.enter(-20260101, boards::level({"12"}, {"21"}));
        run.game.getPropModel()->addProp("wand", 1);
        run.game.getStorageModel()->finishSaves();
    }
    run.game.getStorageModel()->finishSaves();
    Session later;
    later.enter(13, level12);
    EXPECT_EQ(later.game.getPropModel()->getPropCount("wand"), 4);
    EXPECT_TRUE(later.game.getProfileModel()->isLevelPassed(12));
}

TEST(Storage, BoardAndBoostersReachTheDiskTogetherOnceItHasRoom) {
    for (int change = 1; change <= 4; ++change) {
        World world;
        runApart([change] {
            Session run;
            run.enter(12, level12);
            {
                const FullDisk full(10);
                run.game.getPropModel()->useProp("broom");
                run.enter(-20260101, boards::level({"12"}, {"21"}));
                run.game.getCoinModel()->spendCoins(150);
                run.enter(12, level12);
                run.board().movePiece(0, run.board().getSlotIndex(0));
                run.game.shutdownLevel();
            }
            killAt(change);
            run.game.getStorageModel()->finishSaves();
        });
        Session next;
        next.enter(12, level12);
        const bool isNew = boards::slots(next.board()) == "2";
        EXPECT_EQ(next.game.getPropModel()->getPropCount("broom"), isNew ? 2 : 3) << change;
    }
}

TEST(Storage, ALevelGoesOnAfterARestartAndADailyChallenge) {
    World world;
    {
        Session run;
        run.enter(12, level12);
        run.board().movePiece(0, run.board().getSlotIndex(0));
        run.game.getPropModel()->useProp("broom");
        run.game.getStorageModel()->setCurrentBlockIndex(2);
        run.game.shutdownLevel();
    }
    {
        Session run;
        EXPECT_TRUE(run.enter(-20260101, boards::level({"12"}, {"21"})));
        EXPECT_EQ(run.game.getPropModel()->getPropCount("broom"), 2);
        run.game.getCoinModel()->spendCoins(150);
        run.game.getPropModel()->addProp("wand", 1);
        run.game.shutdownLevel();
    }
    Session run;
    EXPECT_TRUE(run.enter(12, level12));
    EXPECT_THAT(boards::gems(run.board()), ElementsAre(".13", "132"));
    EXPECT_EQ(boards::slots(run.board()), "2");
    EXPECT_EQ(run.game.getStorageModel()->getCurrentBlockIndex(), 2);
    EXPECT_EQ(run.game.getCoinModel()->getCoins(), 4850);
    EXPECT_EQ(run.game.getPropModel()->getPropCount("broom"), 2);
    EXPECT_EQ(run.game.getPropModel()->getPropCount("wand"), 4);
}

TEST(Storage, LoadingWritesNothing) {
    World world;
    const std::string path = world.folder + "VQ_SaveData.json";
    {
        Session run;
        run.enter(12, level12);
        run.board().movePiece(0, run.board().getSlotIndex(0));
        run.game.processLevelWinTransaction({0, 7});
    }
    const auto before = base::readFile(path);
    Session run;
    run.game.getCoinModel()->subscribeCoinChanged(
        &run, [&](const CoinChangedEvent&) { EXPECT_EQ(base::readFile(path), before); });
    run.enter(12, level12);
    EXPECT_EQ(base::readFile(path), before);
    EXPECT_TRUE(run.game.isLevelUnlocked(8));
    EXPECT_TRUE(run.game.isLevelUnlocked(12));
    EXPECT_FALSE(run.game.isLevelUnlocked(13));

    Session failed;  // Leaves a level that it never entered.
    failed.game.shutdownLevel();
    EXPECT_EQ(base::readFile(path), before);
}

TEST(Storage, RewardsThatComeAfterALevelLeaveItsBoardAlone) {
    World world;
    {
        Session run;
        run.game.getPropModel()->addProp("wand", 1);  // Nothing is loaded yet.
        EXPECT_FALSE(std::filesystem::exists(world.folder + "VQ_SaveData.json"));
        run.enter(12, level12);
        run.board().movePiece(0, run.board().getSlotIndex(0));
        run.game.shutdownLevel();
        run.game.getPropModel()->addProp("wand", 1);
    }
    Session run;
    run.enter(12, level12);
    EXPECT_EQ(boards::slots(run.board()), "2");
    EXPECT_EQ(run.game.getPropModel()->getPropCount("wand"), 4);
}

TEST(Storage, TheFirstLevelCountsAsPassedLater) {
    World world;
    {
        Session run;
        run.enter(1, level12);
        run.game.processLevelWinTransaction({0, 1});
        run.game.shutdownLevel();
        run.enter(2, level12);
    }
    Session run;
    run.enter(3, level12);
    EXPECT_TRUE(run.game.getProfileModel()->isLevelPassed(1));
}

TEST(Storage, ASavedBoardMustFitItsLevel) {
    struct {
        const char* what;
        std::string gems;
        std::string more;
        const char* strip;  // After loading; null when the level stays fresh.
        int capacity;
    } cases[] = {
        {"fits", "[-1,1,3,1,3,2,2]", "", "2", 12},
        {"a longer strip", "[-1,1,3,1,3,2,2]", R"(,"profile.default.target_slot_capacity_12":40)", "2", 24},
        {"a negative strip", "[-1,1,3,1,3,2,2]", R"(,"profile.default.slot_capacity_12":-9)", "2", 12},
        {"a gem beyond the strip", "[-1,1,3,1,3,2,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,2]", "", nullptr, 12},
        {"too short", "[2,1,3,1,3]", "", nullptr, 12},
        {"another level's gems", "[2,1,3,1,3,3]", "", nullptr, 12},
        {"solved", "[1,2,3,1,2,3]", "", nullptr, 12},
        {"text in place of numbers", "[\"a\",\"b\"]", "", nullptr, 12},
        {"no list", "5", "", nullptr, 12},
    };
    for (const auto& row : cases) {
        World world;
        base::replaceFile(world.folder + "VQ_SaveData.json",
                          R"({"profile.default.current_block_index_12":2,"profile.default.board_state_12":)" +
                              row.gems + row.more + "}");
        Session run;
        run.game.getStorageModel()->setGroupId("");
        run.game.getStorageModel()->setCurrentBlockIndex(9);
        EXPECT_TRUE(run.enter(12, level12)) << row.what;
        EXPECT_EQ(boards::slots(run.board()), row.strip ? row.strip : "") << row.what;
        EXPECT_EQ(boards::gems(run.board())[0], row.strip ? ".13" : "213") << row.what;
        EXPECT_EQ(run.game.getStorageModel()->getCurrentBlockIndex(), row.strip ? 2 : 1) << row.what;
        EXPECT_EQ(run.board().getSlotCapacity(), row.capacity) << row.what;
    }
}

TEST(Storage, ADamagedFileIsKeptUnderAnotherName) {
    World world;
    const std::string path = world.folder + "VQ_SaveData.json";
    for (const char* damaged : {"{\"profile.default.coins\":7", "", "[]"}) {
        base::replaceFile(path, damaged);
        Session run;
        EXPECT_FALSE(run.enter(12, level12));
        EXPECT_EQ(base::readFile(path + ".bad"), damaged);
        EXPECT_THAT(*base::readFile(path), HasSubstr("\"profile.default.coins\":5000"));
    }
}

TEST(Storage, AKilledGameFindsEachFileWhole) {
    int change = 0;
    for (bool isKilled = true; isKilled && change < 100;) {
        ++change;
        World world;
        runApart([] {
            Session run;
            run.enter(12, level12);
            run.board().movePiece(0, run.board().getSlotIndex(0));
            run.game.shutdownLevel();
        });
        isKilled = !runApart([change] {
            killAt(change);
            Session run;
            run.enter(12, level12);
            run.board().movePiece(1, run.board().getSlotIndex(1));
            run.game.shutdownLevel();
            run.enter(-20260101, boards::level({"12"}, {"21"}));
            run.game.getCoinModel()->spendCoins(150);
            run.game.getStorageModel()->finishSaves();  // Else the next one may take its place.
            run.game.shutdownLevel();
        });
        Session next;
        EXPECT_TRUE(next.enter(12, level12)) << change;
        EXPECT_THAT(boards::slots(next.board()), AnyOf("2", "21")) << change;
        EXPECT_THAT(next.game.getCoinModel()->getCoins(), AnyOf(5000, 4850)) << change;
        EXPECT_FALSE(std::filesystem::exists(world.folder + "VQ_SaveData.json.bad")) << change;
    }
    EXPECT_GT(change, 4);
    EXPECT_LT(change, 100);
}

TEST(Storage, AWriteThatFailsSaysSo) {
    World world;
    Session run;
    run.enter(12, level12);
    std::filesystem::remove_all(world.folder + "VQ_SaveData.json");
    std::filesystem::create_directories(world.folder + "VQ_SaveData.json/folder in place of the file");
    std::filesystem::create_directories(world.folder + "VQ_SaveData.json.bad/and another");
    EXPECT_FALSE(run.game.getStorageModel()->save("default", false));
    run.enter(-20260101, boards::level({"12"}, {"21"}));
    EXPECT_FALSE(run.game.getStorageModel()->save("default", false));
    EXPECT_TRUE(std::filesystem::exists(world.folder + "VQ_SaveData2.json")) << "The other file is written";
}

TEST(Storage, SetsOfNumbers) {
    EXPECT_EQ(StorageModel::deserializeIntSet("3,1,abc,,-2, 2x,99999999999"), (std::set{1, 2, 3}));
    EXPECT_EQ(StorageModel::serializeIntSet({3, 1, 2}), "1,2,3");
    EXPECT_EQ(StorageModel::serializeIntSet({}), "");
}

TEST(PlayerState, CoinsAndBoosters) {
    CoinModel coins;
    std::vector<int> deltas;
    coins.subscribeCoinChanged(&coins, [&](const CoinChangedEvent& event) {
        EXPECT_EQ(event.newCoins - event.oldCoins, event.delta);
        deltas.push_back(event.delta);
    });
    coins.addCoins(4);
    EXPECT_FALSE(coins.spendCoins(5));
    EXPECT_TRUE(coins.spendCoins(4));
    coins.setCoins(0);
    EXPECT_THAT(deltas, ElementsAre(4, -4, 0));

    PropModel props;
    EXPECT_FALSE(props.useProp("broom"));
    props.restorePropCount("broom", 2);
    EXPECT_TRUE(props.useProp("broom"));
    props.restorePropCount("wand", -4);
    EXPECT_EQ(props.getPropCount("broom") + props.getPropCount("wand") + props.getPropCount("hammer"), 1);
}
