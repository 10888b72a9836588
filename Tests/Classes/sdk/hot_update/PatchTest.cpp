/*
 * Puts patches on a shelf beside the test servers, lets the game fetch them and checks the result
 * on the boards and the map's scenery. putOnShelf() changes what is offered, comeBackAt() or a new
 * start() gives the game a reason to ask, and posts() shows what it said. The order matters: a
 * patch must be on the shelf before the game asks, and a withdrawn one is judged in the launch
 * after the game has heard of it.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "json/Value.h"
#include "local_storage/BigFile.h"
#include "packing/PackResources.h"
#include "servers/Servers.h"
#include "servers/Shelf.h"

namespace {

using testing::HasSubstr;
using testing::StartsWith;

struct PatchTest : Game {
    // How many cells their boards have, with the strip.
    static constexpr size_t Strip = 12, Pumpkin = 11 * 10 + Strip, Leaf = 11 * 11 + Strip, Fish = 12 * 10 + Strip;

    const servers::Shelf shelf{folder() + "/servers/shelf"};

    PatchTest() { useServers(); }

    void putOnShelf(const std::string& sample, const servers::Shelf::PatchOptions& options = {}) {
        ASSERT_TRUE(shelf.addVersion("autumn", engine::builtAssetsFolder() + "/../patches/" + sample, options));
    }
    // Takes a wall-clock time, not a duration. The clock moves while the game is in the
    // background, so the game meets the whole gap at once when it returns.
    void comeBackAt(double time) {
        engine::Application::get()->enterBackground();
        base::clock::advance(time - base::clock::wallSeconds());
        engine::Application::get()->enterForeground();
        settle();
    }
    std::vector<servers::Request> posts() { return servers().requests("/hot-update/*"); }
    static bool rootHas(const std::string& name) {
        return std::filesystem::exists(engine::Files::get().getInsyncPath() + "hx_hot_update/" + name);
    }
    // Unpatched files resolve to a path under assets/, so a path anywhere else means that a patch
    // supplies the scenery.
    static bool isSkyPatched() {
        return !engine::Files::get().getFullPath("map/scenery.drovik").starts_with("assets/");
    }
    void enterLevel() {
        tapOnceThere("play");
        wait(3);
    }
};

TEST_F(PatchTest, AutumnComesChangesAndGoes) {
    start([this] {
        wait(1);
        ASSERT_EQ(posts().size(), 1u);
        EXPECT_EQ(posts()[0].path, "/hot-update/OnStart");
        EXPECT_THAT(posts()[0].body,
                    StartsWith(R"({"applied_hotfix_patch_info": [], "applied_kv_update_info": [], )"
                               R"("client_group": "27", "crash_times": 0, "current_level": 0, "max_level": 0)"));
        putOnShelf("autumn-1");
        // The two returns enclose the limit of 1200 s since the last request: at 1199 s the game
        // stays silent, at 1201 s it asks again.
        comeBackAt(posts()[0].time + 1199);
        EXPECT_EQ(posts().size(), 1u);
        comeBackAt(posts()[0].time + 1201);
        EXPECT_EQ(posts().back().path, "/hot-update/Normal");
        for (int level : {1, 2}) {
            SCOPED_TRACE(level);
            winLevel();
            enterLevel();
        }
        // gems() has one character per cell, so its length names the board: 11 * 10 + 12 = 122 for
        // this one, against 133 for Leaf and 132 for Fish.
        EXPECT_EQ(gems().size(), Pumpkin);
        winLevel();
    });

    // While the log in the cloud is closed, the phone hears how each run has ended.
    const auto closeLog = [](servers::Servers& servers) { servers.setAppValue("VornGoolgLog", "isOpen", "false"); };
    useServers([&](servers::Servers& servers) {
        closeLog(servers);
        servers.setFault("/hot-update/*", {servers::Fault::Fail});
    });
    start([this] {
        EXPECT_TRUE(isSkyPatched());
        // Requests go out at 0, 2 and 6 s, and failure is declared later still: not yet at 13 s,
        // but by 15 s. An earlier check would miss it.
        wait(13);
        ASSERT_EQ(posts().size(), 3u);
        EXPECT_NEAR(posts()[1].time - posts()[0].time, 2, 0.1);
        EXPECT_NEAR(posts()[2].time - posts()[0].time, 6, 0.1);
        EXPECT_EQ(countLines("HotUpdateFail"), 0);
        wait(2);
        EXPECT_EQ(countLines("HotUpdateFail"), 1);
        EXPECT_EQ(countLines("autumn:1"), 1);
        EXPECT_TRUE(rootHas("autumn") && !rootHas("autumn___1"));
    });

    useServers(closeLog);
    putOnShelf("autumn-2");
    start([this] {
        enterLevel();
        EXPECT_THAT(posts().at(0).body, HasSubstr(R"({"id": "autumn", "ver": 1})"));
        EXPECT_EQ(servers().requests("/patches/*").size(), 1u);
        EXPECT_EQ(gems().size(), Leaf);
        playOn(6);
        wait(2);
        // The settings outlive the launch, so the next one can compare its board with this text,
        // cell by cell.
        engine::Settings::get().set("half played", engine::Value(gems()));
    });
    start([this] {
        EXPECT_FALSE(isSkyPatched());
        enterLevel();
        EXPECT_EQ(gems(), engine::Settings::get().getText("half played"));
        EXPECT_EQ(countLines("HotUpdateFail"), 0);
    });

    shelf.switchOff("autumn");
    // This launch is there to learn that the patch was withdrawn; the next one plays the game's
    // own board and reports version 0.
    start([this] { wait(1); });
    start([this] {
        enterLevel();
        EXPECT_EQ(gems().size(), Fish);
        EXPECT_THAT(posts().at(0).body, HasSubstr(R"("ver": 0)"));
        EXPECT_FALSE(rootHas("autumn"));
    });
}

TEST_F(PatchTest, ArchivesGoOverPackedResources) {
    beginAt(3);
    beforeLaunch([this] {
        // Packing has to happen before the launch, because the game must find the packed folder as
        // its assets from the first file it reads.
        ASSERT_TRUE(packResources(servers().folder() + "assets", folder() + "/packed", "org.example.gems"));
        engine::Files::get().setAssetsFolder(folder() + "/packed");
    });
    start([this] {
        ASSERT_TRUE(BigFile::getInstance()->isHunXiao());
        const auto update = [this] { comeBackAt(base::clock::wallSeconds() + 1201); };
        // The scenery is remembered while no patch is there. Later checks compare contents, and
        // after autumn-2 the original text must be back, although autumn-1 had replaced it.
        const std::string dusk = engine::Files::get().readText("map/scenery.drovik");
        const auto isDusk = [&] { return engine::Files::get().readText("map/scenery.drovik") == dusk; };
        ASSERT_TRUE(waitFor("play"));

        putOnShelf("autumn-1", {.isZipped = true});
        update();
        EXPECT_FALSE(isDusk());
        enterLevel();
        EXPECT_EQ(gems().size(), Pumpkin);
        winLevel();

        putOnShelf("autumn-2", {.isZipped = true});
        update();
        EXPECT_TRUE(isDusk());
        enterLevel();
        EXPECT_EQ(gems().size(), Leaf);
        shelf.switchOff("autumn");
        update();
    });
    start([this] {
        enterLevel();
        EXPECT_EQ(gems().size(), Fish);
    });
}

TEST_F(PatchTest, ALevelThatGoesWithItsPatchMakesWayForAnother) {
    const std::string list = "分组配置文件/分组1.lvgroup", assets = engine::builtAssetsFolder() + "/bin/";
    json::List levels = json::parse(base::readFile(assets + list).value())["关卡列表"].asList();
    // The patch appends one level to the built-in list and gives it a copy of the fourth level's
    // layout, so the level exists only as long as the patch does.
    levels.push_back("new.json");
    const std::pair<std::string, std::string> files[] = {
        {list, json::Value(json::Object{{"关卡列表", levels}}).toText()},
        {"关卡配置文件/new.json", R"({"关卡文件": ["layout.json"]})"},
        {"layout.json", base::readFile(assets + levels[3].asText()).value()}};
    for (const auto& [name, text] : files) ASSERT_TRUE(base::replaceFile(folder() + "/patch/" + name, text));
    ASSERT_TRUE(shelf.addVersion("autumn", folder() + "/patch", {}));

    // The player stands at the appended level, the last in the list, so withdrawing the patch
    // takes away the very level that comes next.
    beginAt(int(levels.size()));
    start([this] { wait(1); });
    shelf.switchOff("autumn");
    start([this] {
        wait(1);  // The levels were listed before the patch went.
        enterLevel();
        EXPECT_NE(gems(), "") << "The map's button is dead.";
    });
}

TEST_F(PatchTest, TheServiceCanForceAnUpdate) {
    useServers([](servers::Servers& servers) { servers.settings().set("upgrade_prompt", R"({"is_force": true})"); });
    start([this] {
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/title"), "Update required");
        EXPECT_THAT(text("host_card/text"), HasSubstr("org.example.gems"));
    });
}

}  // namespace
