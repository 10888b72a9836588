#include <gmock/gmock.h>

#include "Classes/deruvo/World.h"

using namespace Vellora;
using testing::HasSubstr;

namespace {

void restart() {
    LevelSelectService::cleanup();
}

}  // namespace

TEST(LevelSelect, ANumberBeyondTheLastKeepsItsLevel) {
    World world;
    GlobalConfig::levelLoopStart = 5;
    EXPECT_EQ(LevelSelectService::resolveLevel(24, 24), 24);
    EXPECT_EQ(world.settings["VQ_LevelSelectMap"], "");
    const int first = LevelSelectService::resolveLevel(25, 24);
    EXPECT_GE(first, 5);
    EXPECT_LE(first, 24);
    EXPECT_EQ(world.settings["VQ_LevelSelectMap"], "[{\"v\":25,\"a\":" + std::to_string(first) + "}]");
    restart();
    EXPECT_EQ(LevelSelectService::resolveLevel(25, 24), first);

    restart();
    world.settings.clear();  // Another player's progress has none.
    const int other = LevelSelectService::resolveLevel(26, 24);
    EXPECT_EQ(world.settings["VQ_LevelSelectMap"], "[{\"v\":26,\"a\":" + std::to_string(other) + "}]");
}

TEST(LevelSelect, NoLevelComesTwiceBeforeAllWerePlayed) {
    World world;
    GlobalConfig::levelLoopStart = 3;
    GlobalConfig::levelLoopEnd = 400;
    std::set<int> levels;
    for (int i = 0; i < 6; ++i) levels.insert(LevelSelectService::resolveLevel(100 + i, 8));
    EXPECT_EQ(levels, (std::set{3, 4, 5, 6, 7, 8}));
    LevelSelectService::resolveLevel(200, 8);
    EXPECT_THAT(world.log, HasSubstr("范围内所有关卡已使用，重置映射"));
}

TEST(LevelSelect, TheLevelInPlayStaysWhatItIs) {
    World world;
    const int own = LevelSelectService::resolveLevel(25, 4);
    for (int other = 30; other < 50; ++other) {
        EXPECT_NE(LevelSelectService::resolveLevel(other, 4, [] { return 25; }), own);
        EXPECT_EQ(LevelSelectService::resolveLevel(25, 4), own);
    }
    GlobalConfig::levelLoopStart = own;
    GlobalConfig::levelLoopEnd = own + 1;
    EXPECT_EQ(LevelSelectService::resolveLevel(50, 4, [] { return 25; }), own);
}

TEST(LevelSelect, WhatIsOfNoUseIsDrawnAnew) {
    World world;
    GlobalConfig::levelLoopStart = 2;
    restart();
    world.settings["VQ_LevelSelectMap"] = R"([{"v":9,"a":40},{"v":8,"a":2},{"a":1},{"v":"x"},7])";
    EXPECT_EQ(LevelSelectService::resolveLevel(8, 3), 2);
    EXPECT_EQ(LevelSelectService::resolveLevel(9, 3), 3);

    for (const char* broken : {"{\"v\":9}", "[{", "5"}) {
        restart();
        LevelSelectService::clearLevelMap();
        world.settings["VQ_LevelSelectMap"] = broken;
        EXPECT_GE(LevelSelectService::resolveLevel(9, 3), 2) << broken;
    }
    GlobalConfig::levelLoopStart = 50;
    EXPECT_EQ(LevelSelectService::resolveLevel(99, 3), 1);
    EXPECT_THAT(world.log, HasSubstr("循环范围无效 [50, 4)"));
}
