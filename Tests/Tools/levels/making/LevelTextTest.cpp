#include <filesystem>

#include <gmock/gmock.h>
#include <unistd.h>

#include "base/Log.h"
#include "base/SafeFile.h"
#include "levels/making/Check.h"
#include "levels/making/LevelText.h"
#include "levels/making/Scramble.h"

using namespace levels;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

TEST(LevelText, BadTextsAreNamed) {
    for (const auto& [text, reason] : std::map<std::string, std::string>{{"", "no picture"},
                                                                         {"a\nRR\n", "parts"},
                                                                         {"a\nRR RR\nR RR\n", "picture"},
                                                                         {"a\nRX RR\n", "picture"},
                                                                         {"a\nRR R\n", "gems"},
                                                                         {"a\nRR RR 1x\n", "blocks"}}) {
        std::string problem;
        EXPECT_FALSE(readLevelText(text, problem));
        EXPECT_THAT(problem, HasSubstr(reason)) << text;
    }
}

TEST(LevelText, ScramblingMovesGemsWithinTheirBlocks) {
    std::string problem;
    auto level = readLevelText("a\nRRRRGGGG RRRRGGGG 11111111\nBBBBYYYY BBBBYYYY 22222222\n", problem);
    ASSERT_TRUE(level) << problem;
    scramble(*level, 7, 10);
    EXPECT_NE(level->gems, level->picture);
    EXPECT_EQ(level->gems[0].find_first_not_of("BY"), std::string::npos);
    EXPECT_EQ(readLevelText(writeLevelText(*level), problem)->gems, level->gems);
}

TEST(LevelCheck, NamesWhatIsWrong) {
    base::log::setLowest(base::log::Priority::Warning);
    const std::string folder = testing::TempDir() + "levels-" + std::to_string(getpid());
    base::replaceFile(folder + "/settings.json", R"({"全局常量": {"暂存区解锁模式": "Coin"}})");
    base::replaceFile(folder + "/pictures.json", "{}");
    base::replaceFile(folder + "/1-good.txt", "good\nRRG GRR\n");
    base::replaceFile(folder + "/2-bad.txt", "bad\nRRG GRG\n");
    base::replaceFile(folder + "/10-blocks.txt", "blocks\nRRG GRR 112\n");
    base::replaceFile(folder + "/11-led.txt", "led\nRRG GRR\n");
    base::replaceFile(folder + "/tutorial.json", R"({"新手引导": {"触发关卡": 4, "步骤": [
        {"类型": "点击棋盘格", "点击范围": [[0, 0]]}, {"类型": "点击棋盘格", "点击范围": [[0, 1]]}]}})");
    base::replaceFile(folder + "/daily/1-solved.txt", "solved\nRRG RRG\n");

    std::map<int, std::string> problems;
    const LevelSet set = makeGameFiles(folder);
    EXPECT_THAT(set.problems, HasSubstr("10-blocks.txt: its number doesn't follow 2\n"));
    for (const auto& verdict : checkLevels(set)) problems[verdict.id] = verdict.problem;
    EXPECT_THAT(problems, ElementsAre(Pair(-1, "solved from the start"), Pair(1, ""), Pair(2, "1 too few gems of R"),
                                      Pair(3, "1 too few gems of R in block 1"),
                                      Pair(4, "step 2 of the tutorial can't be done")));
    base::replaceFile(folder + "/patch/tutorial.json", R"({"新手引导": {"触发关卡": 4, "步骤": []}})");
    base::replaceFile(folder + "/patch/12-more.txt", "more\nRRG GRR\n");
    base::replaceFile(folder + "/patch/12-twice.txt", "twice\nRRG GRR\n");
    const LevelSet patched = makeGameFiles(folder, folder + "/patch");
    EXPECT_EQ(patched.names.at(5), "12-more");
    EXPECT_THAT(patched.problems, HasSubstr("12-twice.txt: its number doesn't follow 12\n"));
    for (const auto& verdict : checkLevels(patched))
        EXPECT_EQ(verdict.id == 4 ? verdict.problem : "", "") << "The patch brings steps of its own.";
    std::filesystem::remove_all(folder);
}
