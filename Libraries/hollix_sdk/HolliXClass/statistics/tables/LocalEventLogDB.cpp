/*
 * Appends time-stamped events to a SQLite table and counts the logins among them. The constructor
 * makes the table if needed and decides once, through _checkIsFull, whether this run may write.
 * recordEventLog obeys that flag, while countGTLogin goes on reading the rows that are there.
 */
#include "hollix_sdk/HolliXClass/statistics/tables/LocalEventLogDB.h"

#include "hollix_sdk/HolliXClass/statistics/tables/Database.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace db {

namespace {

constexpr char LogTable[] = "event_log";
constexpr char LogTableCreation[] =
    "CREATE TABLE event_log (id INTEGER PRIMARY KEY AUTOINCREMENT, time_stamp INTEGER NOT NULL, type INTEGER NOT NULL, "
    "i_1 INTEGER, i_2 INTEGER, i_3 INTEGER, f_1 REAL, f_2 REAL, f_3 REAL, s_1 TEXT, s_2 TEXT, s_3 TEXT);";
constexpr int LastDay = 90, MostRows = 2000;

}  // namespace

LocalEventLogDB* LocalEventLogDB::getInstance() {
    static auto* log = new LocalEventLogDB;
    return log;
}

LocalEventLogDB::LocalEventLogDB() {
    if (!database().tableIsExist(LogTable)) database().createTable(LogTableCreation, LogTable);
    _checkIsFull();
}

void LocalEventLogDB::_checkIsFull() {
    // An interval of 90 days still records, 91 doesn't. Rows aren't counted again as events come
    // in, so a run that starts with 1,999 may go past 2,000.
    _isFull = HollixTool::getIntervalDayForFirstLaunch() > LastDay ||
              database().getOneLineOneInt("SELECT COUNT(*) FROM event_log") >= MostRows;
}

void LocalEventLogDB::recordEventLog(LOG_EVENT_TYPE type) const {
    if (_isFull) return;
    database().insertData(GTFormat("INSERT INTO event_log (time_stamp, type) VALUES (%d, %d);", getTime(), type));
}

int LocalEventLogDB::countGTLogin(int time) const {
    return database().getOneLineOneInt(
        GTFormat("SELECT count(*) FROM event_log WHERE type == %d AND time_stamp <= %d;", LOG_EVENT_GT_LOGIN, time));
}

}  // namespace db
