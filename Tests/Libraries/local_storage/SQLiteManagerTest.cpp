#include "StorageTest.h"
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
}
