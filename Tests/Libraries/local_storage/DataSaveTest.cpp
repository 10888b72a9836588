#include <future>

#include <gmock/gmock.h>

#include "StorageTest.h"
#include "Support/FullDisk.h"
#include "Support/KillSwitch/KillSwitch.h"

using engine::Files;
using engine::Settings;
using testing::ElementsAre;

namespace {

class DataSaveTest : public StorageTest {
protected:
    void writeOldData() {
        for (const char* name : {"save.json", "a/b/deep.json", "logs/log.txt", "x/tt_sdk_event_1"}) {
            base::replaceFile(host + name, std::string("old ") + name);
        }
    }

    bool isOldProgressThere() {
        return inWritable("save.json") == "old save.json" && inWritable("a/b/deep.json") == "old a/b/deep.json";
    }
};

}  // namespace

TEST_F(DataSaveTest, FreshStartMakesTheSpaces) {
    start();
    for (const char* kind : {"sync", "local"}) {
        for (const char* part : {"mmkv", "document"}) {
            EXPECT_TRUE(
                std::filesystem::is_directory(host + "_game_data/" + kind + "/" + part + "/engine_data_default"));
        }
    }
    EXPECT_EQ(Files::get().getWritablePath(), host + "_game_data/sync/document/engine_data_default/");
    EXPECT_EQ(Files::get().getInsyncPath(), host + "_game_data/local/document/engine_data_default/");
    EXPECT_EQ(Files::get().getSearchPaths().front(), Files::get().getWritablePath());

    EXPECT_EQ(game->SyncSpace("", "key"), game->SyncSpace());
    DataSaveSpace* space = game->InsyncSpace("progress", "key");
    EXPECT_EQ(game->InsyncSpace("progress", "another key"), space);
    EXPECT_THAT(game->InsyncSpace()->getVectorForKey("__enginedata__all_space__"),
                ElementsAre("engine_data_default", "progress"));
}

TEST_F(DataSaveTest, OldDataMovesOnceAndTheGameGoesOn) {
    writeOldData();
    start();
    EXPECT_TRUE(isOldProgressThere());
    EXPECT_EQ(base::readFile(Files::get().getInsyncPath() + "logs/log.txt"), "old logs/log.txt");
    EXPECT_EQ(base::readFile(host + "x/tt_sdk_event_1"), "old x/tt_sdk_event_1") << "it belongs to somebody else";
    EXPECT_FALSE(base::readFile(host + "save.json"));

    base::replaceFile(Files::get().getWritablePath() + "save.json", "played on");
    base::replaceFile(host + "save.json", "from elsewhere");
    start();
    EXPECT_EQ(inWritable("save.json"), "played on");
    game->tryConvertOldData({}, false);
    EXPECT_EQ(inWritable("save.json"), "played on");
}

TEST_F(DataSaveTest, OldDataStaysWhereItIsUntilAllOfItCanMove) {
    writeOldData();
    const std::string obstacle = host + "_game_data/sync/document/engine_data_default/save.json/";
    base::replaceFile(obstacle + "x", "");
    start();
    EXPECT_EQ(Files::get().getWritablePath(), host);
    EXPECT_TRUE(isOldProgressThere());
    EXPECT_FALSE(game->getSyncData().first);

    std::filesystem::remove_all(obstacle);
    {
        const FullDisk full(1000);  // the files find room, the mark doesn't
        start();
        EXPECT_TRUE(isOldProgressThere());
    }
    Settings::get().flushAndWait();
    start();
    EXPECT_NE(Files::get().getWritablePath(), host);
    EXPECT_TRUE(isOldProgressThere());
}

TEST_F(DataSaveTest, NothingMovesUnlessAskedFor) {
    writeConfig("{}");
    writeOldData();
    start();
    EXPECT_EQ(Files::get().getWritablePath(), host);
    EXPECT_FALSE(game->getSyncData().first);
    game->tryConvertOldData({}, true);
    EXPECT_NE(Files::get().getWritablePath(), host);
    EXPECT_TRUE(isOldProgressThere());
}

TEST_F(DataSaveTest, AnotherConversionThatFailsLeavesTheProgress) {
    writeOldData();
    start();
    for (const char* name : {"save.json", "a/b/deep.json"}) {  // whichever of them comes first
        writeOldData();
        brokenTarget = Files::get().getWritablePath() + name;
        start().tryConvertOldData({}, true);
        brokenTarget.clear();
        EXPECT_TRUE(isOldProgressThere());
    }
}

TEST_F(DataSaveTest, AKillDuringTheConversionLosesNothing) {
    bool isDone = false;
    for (int change = 1; !isDone; ++change) {
        std::filesystem::remove_all(host);
        writeOldData();
        isDone = runApart([&] {
            killAt(change);
            start();
        });
        start();
        ASSERT_TRUE(isOldProgressThere()) << "killed before change " << change;
        game.reset();
    }
}

TEST_F(DataSaveTest, SettingsLiveInTheSynchronisedSpace) {
    Settings::get().set("older", 5);
    Settings::get().set("bytes", std::string("a\0b", 3));
    start();
    EXPECT_EQ(Settings::get().getInt("older"), 5) << "moves when it is first read";
    EXPECT_TRUE(Settings::get().builtIn().find("older").isNull());
    EXPECT_EQ(game->SyncSpace()->getIntegerForKey("older"), 5);
    EXPECT_EQ(Settings::get().getText("bytes"), std::string("a\0b", 3));

    Settings::get().set("flag", 1);
    Settings::get().set("share", 0.1f);
    EXPECT_TRUE(Settings::get().getBool("flag"));
    EXPECT_EQ(Settings::get().getFloat("share"), 0.1f);
    Settings::get().remove("older");
    EXPECT_EQ(Settings::get().getInt("older", 7), 7);
    Settings::get().flush();
    Settings::get().flushAndWait();

    EXPECT_TRUE(game->convertKVInt("volume", 3));
    EXPECT_TRUE(game->convertKVString("name", "Zoë"));
    EXPECT_EQ(game->InsyncSpace()->getIntegerForKey("volume"), 3);
    EXPECT_EQ(game->SyncSpace()->getStringForKey("name"), "Zoë");
}

TEST_F(DataSaveTest, FilesAreWrittenInTheOrderOfTheCalls) {
    DataSaveSpace& space = *start().InsyncSpace("files");
    std::promise<bool> written;
    for (int i = 0; i < 20; ++i) space.persistFile("a.txt", "version " + std::to_string(i), nullptr);
    space.persistFile("a.txt", "last", [&](bool isWritten) { written.set_value(isWritten); });
    std::promise<std::string> read;
    space.readFile("a.txt", [&](std::string content) { read.set_value(content); });
    EXPECT_TRUE(written.get_future().get());
    EXPECT_EQ(read.get_future().get(), "last");
    EXPECT_TRUE(space.persistFile("a.txt", "0123456789"));

    std::string content = "untouched";
    EXPECT_FALSE(space.readFile("missing", content));
    EXPECT_EQ(content, "untouched");
    EXPECT_TRUE(space.readPartialFile("a.txt", content, 3, 4));
    EXPECT_EQ(content, "3456");
    EXPECT_FALSE(space.readPartialFile("a.txt", content, 8, 4));
    EXPECT_TRUE(space.removeFile("a.txt"));
    EXPECT_FALSE(space.removeFile("a.txt"));
    EXPECT_THAT(space.listAllFiles(), ElementsAre("a.txt"));
}

TEST_F(DataSaveTest, BytesAreKeptAsBase64) {
    DataSaveSpace& space = *start().SyncSpace();
    EXPECT_TRUE(space.setDataForKey("bytes", "ab\0c"));
    EXPECT_EQ(space.getDataForKey("bytes"), "ab");
    EXPECT_TRUE(space.setDataForKey("bytes", "ab\0c", 4));
    EXPECT_EQ(space.getStringForKey("bytes"), "YWIAYw==");
    space.setStringForKey("bytes", "no base 64!");
    EXPECT_EQ(space.getDataForKey("bytes", "YWI="), "ab");
    bool found = true;
    EXPECT_EQ(space.getDataForKey("missing", "", &found), "");
    EXPECT_FALSE(found);
}
