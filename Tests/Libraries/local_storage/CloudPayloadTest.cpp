#include <atomic>
#include <thread>

#include <zip.h>

#include "StorageTest.h"
#include "Support/FullDisk.h"
#include "Support/KillSwitch/KillSwitch.h"
#include "local_storage/SQLiteManager.h"
#include "local_storage/Utils.h"
#include "local_storage/spaces/DataDefault.h"

using engine::Files;
using engine::Settings;

namespace {

/// A player's progress in all the forms that a game keeps it in.
class Player : public ririr::DataDefault {
public:
    Player() { setMainDataKey("player", false); }
};

class CloudPayloadTest : public StorageTest {
protected:
    static void writeProgress(int level) {
        const std::string text = std::to_string(level);
        base::replaceFile(Files::get().getWritablePath() + "board.json", text);
        Settings::get().set("level", level);
    }

    /// -1 when the parts don't belong together.
    static int readProgress() {
        const int level = Settings::get().getInt("level");
        return inWritable("board.json") == std::to_string(level) ? level : -1;
    }
};

std::string zipWith(const std::string& name) {
    const std::string path = std::filesystem::temp_directory_path() / ("evil_" + std::to_string(getpid()) + ".zip");
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    zip_file_add(archive, name.c_str(), zip_source_buffer(archive, "x", 1, 0), 0);
    zip_close(archive);
    const std::string bytes = *base::readFile(path);
    std::filesystem::remove(path);
    return bytes;
}

}  // namespace

TEST_F(CloudPayloadTest, PackedProgressComesBackWhole) {
    start();
    SQLiteManager database;
    database.initDefaultDB();
    database.createTable("CREATE TABLE games (level INTEGER)", "games");
    database.insertData("INSERT INTO games VALUES (1)");
    Player player;
    player.setIntegerForKey("coins", 100);
    player.flush();
    writeProgress(1);
    DataSaveSpace* space = game->SyncSpace("extra");
    space->setStringForKey("who", "packed");
    const auto [isPacked, payload] = game->getSyncData();
    ASSERT_TRUE(isPacked);
    EXPECT_FALSE(game->commitSyncData()) << "nothing waits yet";

    writeProgress(2);
    space->setStringForKey("who", "played on");
    database.insertData("INSERT INTO games VALUES (2)");
    player.setIntegerForKey("coins", 50);
    player.flush();
    player.setIntegerForKey("coins", 25);
    ASSERT_TRUE(game->loadSyncData(payload));
    EXPECT_EQ(readProgress(), 2);
    ASSERT_TRUE(game->commitSyncData());

    EXPECT_EQ(readProgress(), 1);
    EXPECT_EQ(space->getStringForKey("who"), "packed") << "spaces stay good";
    EXPECT_EQ(database.getDataCount("SELECT * FROM games"), 1);
    EXPECT_EQ(player.getIntegerForKey("coins", 0), 100);
    player.flush();
    start();
    EXPECT_EQ(readProgress(), 1);
    EXPECT_EQ(Player().getIntegerForKey("coins", 0), 100) << "nothing newer was written back";
}

TEST_F(CloudPayloadTest, BadPayloadsAreRefused) {
    start();
    writeProgress(3);
    const std::string payload = game->getSyncData().second;
    const std::string bad[] = {
        "", "no zip", payload.substr(0, payload.size() / 2), zipWith("../x"), zipWith("/x"), zipWith("a/../../x")};
    for (const std::string& bytes : bad) {
        EXPECT_FALSE(game->loadSyncData(bytes));
        EXPECT_FALSE(game->commitSyncData());
        EXPECT_EQ(readProgress(), 3);
    }
    EXPECT_FALSE(std::filesystem::exists(Utils::getRootDir() / "x"));
}

TEST_F(CloudPayloadTest, AKillDuringTheRestoreLeavesOldOrNewProgress) {
    start();
    writeProgress(7);
    const std::string payload = game->getSyncData().second;
    writeProgress(8);
    game.reset();
    std::filesystem::copy(host, folder + "/before", std::filesystem::copy_options::recursive);

    int lastLevel = 8;
    bool isDone = false;
    for (int change = 1; !isDone; ++change) {
        std::filesystem::remove_all(host);
        std::filesystem::copy(folder + "/before", host, std::filesystem::copy_options::recursive);
        isDone = runApart([&] {
            killAt(change);
            start();
            game->loadSyncData(payload);
            game->commitSyncData();
        });
        start();
        const int level = readProgress();
        ASSERT_TRUE(level == lastLevel || level == 7) << level << " after a kill before change " << change;
        lastLevel = level;
        game.reset();
    }
    EXPECT_EQ(lastLevel, 7);
}

TEST_F(CloudPayloadTest, WhatAKilledWriteLeavesStaysOnTheDevice) {
    start();
    writeProgress(1);
    const std::string board = Files::get().getWritablePath() + "board.json";
    const std::string unfinished = board + std::string(base::UnfinishedEnding);
    EXPECT_FALSE(runApart([&] {
        killAt(1);
        base::replaceFile(board, "killed");
    }));
    ASSERT_EQ(base::readFile(unfinished), "killed");
    EXPECT_FALSE(game->SyncSpace()->listAllFiles().contains("board.json.unfinished"));

    const std::string payload = game->getSyncData().second;
    ASSERT_TRUE(Utils::extract_zip_from_string(payload, folder + "/cloud"));
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "/cloud"))
        names.insert(entry.path().filename());
    EXPECT_TRUE(names.contains("board.json"));
    EXPECT_FALSE(names.contains("board.json.unfinished"));

    writeProgress(2);
    EXPECT_FALSE(std::filesystem::exists(unfinished)) << "the next writing takes its place";
}

TEST_F(CloudPayloadTest, ADatabaseIsPackedWithItsNewestRowsOrNotAtAll) {
    start();
    const std::string file = Files::get().getWritablePath() + SQLiteManager::FileName;
    {
        SQLiteManager database;
        database.initDefaultDB();
        database.createTable("CREATE TABLE games (level INTEGER)", "games");
        {
            const FullDisk full(std::filesystem::file_size(file));
            EXPECT_FALSE(game->getSyncData().first);
        }
        EXPECT_TRUE(game->getSyncData().first);
    }
    base::replaceFile(file, "no database");
    base::replaceFile(file + ".damaged", "an older one");
    ASSERT_TRUE(Utils::extract_zip_from_string(game->getSyncData().second, folder + "/cloud"));
    const std::string packed = folder + "/cloud/document/engine_data_default/database.db";
    EXPECT_TRUE(base::readFile(packed) == "no database");
    EXPECT_FALSE(base::readFile(packed + ".damaged"));
}

TEST_F(CloudPayloadTest, ARestoreThatGetsStuckIsFinishedByTheNextStart) {
    start();
    writeProgress(1);
    const std::string payload = game->getSyncData().second;
    writeProgress(2);
    ASSERT_TRUE(game->loadSyncData(payload));
    brokenTarget = Utils::getSyncDir();
    EXPECT_FALSE(game->commitSyncData());
    writeProgress(3);
    EXPECT_FALSE(game->commitSyncData());
    EXPECT_FALSE(game->loadSyncData(payload));
    brokenTarget.clear();
    start();
    EXPECT_EQ(readProgress(), 1);
}

/// Who still writes to the old place makes the folder anew while it is away.
TEST_F(CloudPayloadTest, FilesWrittenDuringTheRestoreDoNotStopIt) {
    start();
    writeProgress(1);
    const std::string payload = game->getSyncData().second;
    std::atomic<bool> isOver = false;
    std::thread writer([&, path = Files::get().getWritablePath() + "log/today.txt"] {
        while (!isOver) base::replaceFile(path, "x");
    });
    for (int round = 0; round < 20; ++round) {
        writeProgress(2);
        EXPECT_TRUE(game->loadSyncData(payload) && game->commitSyncData());
        EXPECT_EQ(readProgress(), 1);
    }
    isOver = true;
    writer.join();
}

TEST_F(CloudPayloadTest, ZipsHoldAllFoldersAndTheNamedFiles) {
    for (const char* name : {"a/one.xml", "a/two.xml", "b/one.xml"}) base::replaceFile(folder + "/in/" + name, name);
    std::filesystem::create_directories(folder + "/in/empty");
    ASSERT_TRUE(Utils::extract_zip_from_string(Utils::compress_folder_to_string(folder + "/in", {"one.xml"}),
                                               folder + "/out/deep"));
    EXPECT_EQ(base::readFile(folder + "/out/deep/a/one.xml"), "a/one.xml");
    EXPECT_EQ(base::readFile(folder + "/out/deep/b/one.xml"), "b/one.xml");
    EXPECT_FALSE(base::readFile(folder + "/out/deep/a/two.xml"));
    EXPECT_TRUE(std::filesystem::is_directory(folder + "/out/deep/empty"));
    EXPECT_EQ(Utils::compress_folder_to_string(folder + "/in/empty"), "");
}
