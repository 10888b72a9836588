#include <gmock/gmock.h>

#include "Classes/deruvo/World.h"
#include "deruvo/data/ConfigParser.h"
#include "deruvo/data/ConfigRepository.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/data/FileHelper.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/data/LevelParser.h"

using namespace Vellora;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

const std::string config = "全局配置_分组12.json";
const std::string groupFile = "分组配置文件/分组1.lvgroup";

/// The smallest configuration that loads: three levels, of which the second has no entry.
void addSmallConfig(World& world) {
    world.files[config] = R"({"全局常量": {}})";
    world.files["资源映射表.json"] = "{}";
    world.files[groupFile] = R"({"关卡列表": ["a.json", 7, "c.json"]})";
    world.files["关卡配置文件/a.json"] = R"({"关卡文件": ["layout.json"]})";
    world.files["关卡配置文件/c.json"] = "{}";
}

}  // namespace

TEST(Config, ReadsConstantsItemsAndPictures) {
    World world;
    addSmallConfig(world);
    world.files[config] =
        R"({"全局常量": {"体力模式": true, "阶段包含关卡数": 2.0, "点击容错倍数": 2, "暂存区解锁模式": "ColorMatch",
        "当前资源映射表": "missing.json", "复活价格阶梯": [10, "20", 3.5, true, 40, "x"]},
        "道具配置": [{"道具ID": "wand", "初始数量": 1}, {"价格": 3}, 5, {"道具ID": "wand", "初始数量": -2}]})";
    world.files["资源映射表.json"] = R"({"资源Plist": ["a.plist", 1], "棋盘底座映射": {"3": "base.png", "4": 5},
        "宝石图块映射": {"5": {"正常状态": "gem.png"}, "6": "no"}})";

    ConfigRepository repository;
    ConfigService service(&repository, [](ConfigRepository& target) { return ConfigParser::LoadAll(target, config); });
    ASSERT_TRUE(service.loadAllConfigs());
    EXPECT_EQ(GlobalConfig::currentGroupId, 12);
    EXPECT_TRUE(GlobalConfig::staminaEnabled);
    EXPECT_EQ(GlobalConfig::levelsPerStage, 8);
    EXPECT_EQ(GlobalConfig::clickTolerance, 2);
    EXPECT_THAT(GlobalConfig::revivePriceSteps, ElementsAre(10, 20, 40, 0));
    EXPECT_THAT(service.getDefaultPropCounts(), ElementsAre(std::pair("wand", 0)));
    EXPECT_EQ(service.getResourcePath("Base_3"), "base.png");
    EXPECT_EQ(service.getResourcePath("Gem_5_Normal"), "gem.png");
    EXPECT_EQ(service.getResourcePath("Gem_5_Wrong"), "");

    GlobalConfig::resetToDefaults();
    EXPECT_EQ(GlobalConfig::slotUnlockMode, "Coin");
    EXPECT_THAT(GlobalConfig::revivePriceSteps, IsEmpty());
}

TEST(Config, LevelsAreReadWhenTheyAreAskedFor) {
    World world;
    addSmallConfig(world);
    ConfigRepository repository;
    ASSERT_TRUE(ConfigParser::LoadAll(repository, config));
    EXPECT_THAT(world.log, HasSubstr("Warning: Failed to register daily challenge level index!"));
    EXPECT_THAT(world.reads, Not(testing::Contains(HasSubstr("关卡配置文件"))));

    world.reads.clear();
    EXPECT_EQ(repository.getLevelConfig(1)->layoutFile, "layout.json");
    EXPECT_THAT(world.reads, ElementsAre("关卡配置文件/a.json"));
    for (const int nothing : {0, 2, 4, -1}) EXPECT_EQ(repository.getLevelConfig(nothing), nullptr) << nothing;
    EXPECT_THAT(world.reads, ElementsAre("关卡配置文件/a.json"));
    EXPECT_THAT(repository.getLevelConfig(3)->layoutFile, testing::MatchesRegex("分组1/Level_00[0-9]+.json"));
    EXPECT_EQ(repository.getMaxLevelId(), 3);
}

TEST(Config, BadFilesGiveTheirLogLine) {
    const std::string deep(100000, '[');
    struct {
        std::string file;
        std::string content;
        std::string line;
    } cases[] = {
        {config, "", ""},
        {config, "{", "[GlobalParser] Failed to parse Global Config."},
        {config, "[]", "[GlobalParser] Failed to parse Global Config."},
        {config, deep, "[GlobalParser] Failed to parse Global Config."},
        {"资源映射表.json", "{\"资源Plist\"", ""},
        {groupFile, "", "[LevelParser] Error: Level group file not found: " + groupFile},
        {groupFile, "{\"关卡列表\": {}}", "[LevelParser] Error: Invalid group file: " + groupFile},
    };
    for (const auto& row : cases) {
        World world;
        addSmallConfig(world);
        world.files[row.file] = row.content;
        ConfigRepository repository;
        EXPECT_FALSE(ConfigParser::LoadAll(repository, config)) << row.file << row.content.substr(0, 20);
        EXPECT_THAT(world.log, HasSubstr(row.line));
    }
}

TEST(Config, SheetsThatAreOnTheirWayCanBeHadAtOnce) {
    struct Sheets : Outside {
        void loadSheet(const std::string& name) override { atOnce.push_back(name); }
        void loadSheetLater(const std::string&, std::function<void()> done) override { later.push_back(done); }
        std::vector<std::string> atOnce;
        std::vector<std::function<void()>> later;
    };
    auto* sheets = new Sheets;
    Outside::install(std::unique_ptr<Outside>(sheets));
    ConfigRepository repository;
    std::vector<bool> answers;
    {
        ConfigService service(&repository, [](ConfigRepository& target) {
            target.spriteSheetFiles = {"a", "b"};
            return true;
        });
        service.loadAllConfigsAsync([&](bool success) { answers.push_back(success); });
        sheets->later[0]();
        service.finishSpriteSheets();
        EXPECT_THAT(sheets->atOnce, ElementsAre("b"));
        EXPECT_THAT(answers, IsEmpty());
    }
    sheets->later[1]();
    EXPECT_THAT(answers, ElementsAre(true));
    Outside::install(nullptr);
}

TEST(Layout, LayersFillTheirCells) {
    World world;
    world.files["plain"] = R"({"row": 2, "column": 3, "layers": [
        {"name": "a", "type": "celllayer", "data": [1, 0, 2, 2, "x", 1, 9, 9]},
        {"name": "b", "type": "stonelayer", "data": [2]},
        {"name": 5, "type": "stonelayer", "data": [4]}, {"type": "stonelayer"}, 3]})";
    LevelData level;
    ASSERT_TRUE(LevelParser::loadLevelLayout("plain", level));
    std::vector<int> colors, blocks;
    for (const auto& cell : level.cells) {
        colors.push_back(cell.cellColor);
        blocks.push_back(cell.blockId);
    }
    EXPECT_THAT(colors, ElementsAre(0, -1, 1, 1, -1, 0));
    EXPECT_THAT(blocks, ElementsAre(0, 1, 1, 1, 1, 0));
    EXPECT_EQ(level.cells[0].gemColor, 1);
    EXPECT_EQ(level.cells[1].gemColor, -1);
    EXPECT_EQ(level.playMode, "Standard");
}

TEST(Layout, BlocksAndTimeAreas) {
    World world;
    world.files["info"] = R"({"基本信息": {"难度": "XL", "布局文件ID": "layout"}, "特殊机制": ["a", {"b": [1, 2]}],
        "限时挑战配置": {"启用": true, "区域列表": [{"区域ID": 2, "限时秒数": 30}, {"区域ID": 3}, 1]}})";
    world.files["layout"] = R"({"row": 1, "column": 3, "layers": [
        {"name": "", "type": "celllayer", "data": [1, 0, 1]}, {"name": "", "type": "stonelayer", "data": [1, 1, 1]},
        {"name": "", "type": "limitedtimelayer", "data": [2, 2, 1]},
        {"name": "", "type": "partitionlayer", "data": [1, 1, 2]}], "limited_time_areas": [{"id": 1, "time": 5}]})";
    LevelData level;
    ASSERT_TRUE(LevelParser::loadLevelInfo("info", level));
    ASSERT_TRUE(LevelParser::loadLevelLayout(level.layoutFile, level));
    EXPECT_EQ(level.difficulty, 1);
    EXPECT_THAT(level.specialMechanics, ElementsAre("a", "{\"b\":[1,2]}"));
    ASSERT_EQ(level.timeChallengeAreas.size(), 1u);
    EXPECT_THAT(level.timeChallengeAreas[0].cellPositions, ElementsAre(BoardCell{0, 0}));
    EXPECT_EQ(level.playMode, "Sequential");
    EXPECT_EQ(level.cells[2].blockId, 2);
}

TEST(Layout, APartitionLayerCountsAlsoWhenItIsIncomplete) {
    World world;
    world.files["layout"] = R"({"row": 1, "column": 1, "layers": [
        {"name": "", "type": "celllayer", "data": [5]}, {"type": "partitionlayer", "data": [2]}]})";
    LevelData level;
    ASSERT_TRUE(LevelParser::loadLevelLayout("layout", level));
    EXPECT_EQ(level.playMode, "Sequential");
    EXPECT_EQ(level.cells[0].blockId, CellData().blockId);
}

TEST(Layout, BadLayoutsAreRefused) {
    for (const auto& [content, line] :
         std::map<std::string, std::string>{{"", "Fallback level also failed"},
                                            {"{\"row\": 1", "JSON Parse Error in layout: x"},
                                            {"{\"row\": 0, \"column\": 4}", "Invalid board dimensions: 4x0"},
                                            {"{\"row\": 257, \"column\": 4}", "Invalid board dimensions: 4x257"},
                                            {"{\"row\": \"a\", \"column\": 4}", "Failed to parse board dimensions"}}) {
        World world;
        world.files["x"] = content;
        LevelData level;
        EXPECT_FALSE(LevelParser::loadLevelLayout("x", level)) << content;
        EXPECT_THAT(world.log, HasSubstr("[LevelParser] " + line));
    }
}

TEST(Files, AreAlsoFoundWithoutTheirConfigFolder) {
    World world;
    world.files["a"] = "1";
    world.files["config/b"] = "2";
    EXPECT_EQ(FileHelper::readFile("config/a"), "1");
    EXPECT_EQ(FileHelper::readFile("config/b"), "2");
    EXPECT_EQ(FileHelper::readFile("b"), "");
}
