#include <fstream>

#include "StorageTest.h"
#include "base/Log.h"
#include "local_storage/SQLiteManager.h"

namespace {

class SQLiteManagerTest : public StorageTest {};

}  // namespace

TEST_F(SQLiteManagerTest, AnswersAndKeepsTheLastFailure) {
    SQLiteManager database;
    EXPECT_FALSE(database.executeSQLWithRetry("SELECT 1", "", "", 2)) << "not open";
    EXPECT_EQ(database.initDefaultDB(), 0);
    EXPECT_EQ(database.createTable("CREATE TABLE games (level INTEGER, share REAL)", "games"), 0);
    EXPECT_EQ(database.createIndex("by_level", "games", "level"), 0);
    EXPECT_TRUE(database.tableIsExist("games"));
    EXPECT_FALSE(database.tableIsExist("x' or '1'='1"));
    EXPECT_TRUE(database.indexIsExist("by_level"));
    EXPECT_TRUE(database.tableColumnIsExist("games", "share"));
    EXPECT_FALSE(database.tableColumnIsExist("games", "Share"));

    EXPECT_EQ(database.insertData("INSERT INTO games VALUES (1, 0.5), (2, 0.25), (3, NULL)"), 0);
    EXPECT_EQ(database.getDataCount("SELECT * FROM games"), 3);
    EXPECT_EQ(database.getDataCount("SELECT * FROM games WHERE level > 5"), 0);
    EXPECT_EQ(database.getOneLineOneInt("SELECT level FROM games ORDER BY level"), 3) << "the last row counts";
    EXPECT_EQ(database.getOneLineOneFloat("SELECT share FROM games WHERE level = 2"), 0.25f);
    EXPECT_EQ(database.getOneLineOneInt("SELECT share FROM games WHERE level = 3"), 0);

    EXPECT_EQ(database.getDataCount("SELECT nonsense"), -1);
    EXPECT_NE(database.getErrorCode(), 0);
    EXPECT_EQ(database.getErrorMsg(), "no such column: nonsense");
    EXPECT_TRUE(database.executeSQLWithRetry("DELETE FROM games", "", "", 0));
    EXPECT_FALSE(database.executeSQLWithRetry("DELETE FROM nothing", "", "", 2));
    EXPECT_EQ(database.getDataCount("SELECT * FROM games"), 0);

    for (int times = 0; times < 2; ++times) {
        EXPECT_EQ(database._closeDB(), 0);
        EXPECT_EQ(database.getDataCount("SELECT * FROM games"), -1);
        EXPECT_FALSE(database.tableIsExist("games"));
    }
    EXPECT_EQ(database.initDefaultDB(), 0);
    EXPECT_TRUE(database.tableIsExist("games"));
}

TEST_F(SQLiteManagerTest, ADamagedFileIsKeptAndANewOneBegins) {
    const std::string path = engine::Files::get().getWritablePath() + SQLiteManager::FileName;
    const auto addRow = [] {
        SQLiteManager database;
        database.initDefaultDB();
        if (!database.tableIsExist("games")) database.createTable("CREATE TABLE games (level INTEGER)", "games");
        return database.insertData("INSERT INTO games VALUES (1)");
    };
    for (const int place : {0, 4096}) {  // the head, which is read at once, and the table
        SCOPED_TRACE(place);
        EXPECT_EQ(addRow(), 0);
        std::fstream(path).seekp(place) << std::string(4096, 'x');
        int told = 0;
        base::log::setHook([&](auto, auto, std::string_view text) { told += text.find("damaged") != text.npos; });
        addRow();
        EXPECT_EQ(addRow(), 0);
        base::log::setHook({});
        EXPECT_EQ(told, 1);
        EXPECT_NE(base::readFile(path + ".damaged").value_or("").find("xxxx"), std::string::npos);
    }
}
