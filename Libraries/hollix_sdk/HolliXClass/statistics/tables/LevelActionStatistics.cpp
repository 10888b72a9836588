/*
 * Keeps attempts at levels as SQLite rows and answers questions from them. levelActionHandle turns
 * a start into _levelAction and a first row; the end writes that row again with its result. Both
 * go through _insertRecord, which falls back to a JSON list in the settings when the database
 * refuses, and onPause adds a snapshot to the same list. At the next launch _init brings the table
 * up to date, then feeds the list back through repair.
 */
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"

#include <algorithm>

#include "base/Numbers.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/statistics/tables/Database.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

using namespace hollix::statistics;

namespace {

using Actions = std::vector<LevelAction>;

constexpr char ActionTable[] = "level_action", NewTable[] = "level_actionNew", Index[] = "level_action_end_state";
// start_time is the key, so the start and the end of an attempt share one row. The migration swaps
// each match of the table's name for NewTable, so that name must stand here just once.
constexpr char ActionTableCreation[] =
    "CREATE TABLE level_action (start_time INTEGER PRIMARY KEY UNIQUE ON CONFLICT ROLLBACK NOT NULL ON CONFLICT "
    "ROLLBACK, end_time INTEGER NOT NULL, level_type INTEGER NOT NULL, level_id INTEGER NOT NULL, "
    "end_state INTEGER NOT NULL, play_time INTEGER NOT NULL);";
constexpr char SavedKey[] = "LevelActionStatistics_Temp_LevelAction_Data";

/// In the order of the table. The saved list uses the same names.
constexpr std::pair<const char*, int LevelAction::*> Columns[] = {
    {"start_time", &LevelAction::start_time}, {"end_time", &LevelAction::end_time},
    {"level_type", &LevelAction::level_type}, {"level_id", &LevelAction::level_id},
    {"end_state", &LevelAction::end_state},   {"play_time", &LevelAction::play_time},
};

// ---- Rows

int numberOf(const char* text) {
    return text ? string2Int(text) : 0;
}

/// Older versions kept type and id in one text, such as "3_57".
void readOldLevel(LevelAction& action, const std::string& text) {
    // split1 gives at least one piece, even for an empty text. "3_57" becomes type 3 and id 57; a
    // bare "57" is piece 0 and gets type 0.
    const auto pieces = split1(text, "_");
    action.level_type = pieces.size() > 1 ? string2Int(pieces[0]) : 0;
    action.level_id = string2Int(pieces[pieces.size() > 1]);
}

// SQLite calls this for each row, and a result other than 0 stops the query with an error. Texts
// meet Columns by position, not by name, so SELECT * must yield that order.
int queryFunction(void* actions, int count, char** texts, char**) {
    if (count < std::ssize(Columns)) return 1;
    LevelAction& action = static_cast<Actions*>(actions)->emplace_back();
    for (const auto& [name, field] : Columns) action.*field = numberOf(*texts++);
    return 0;
}

// Reads the last five columns, whatever stands before them: of six, the first is skipped.
int queryFunctionOld(void* actions, int count, char** texts, char**) {
    if (count < 5) return 1;
    texts += count - 5;
    LevelAction action{.start_time = numberOf(texts[0]),
                       .end_time = numberOf(texts[1]),
                       .end_state = numberOf(texts[3]),
                       .play_time = numberOf(texts[4])};
    readOldLevel(action, texts[2] ? texts[2] : "");
    static_cast<Actions*>(actions)->push_back(action);
    return 0;
}

// Rows read before a failure are dropped, so callers get a full answer or an empty one.
Actions rowsWhere(const std::string& condition) {
    Actions rows;
    const int code = database().getDataInfo("SELECT * FROM level_action WHERE " + condition, queryFunction, &rows);
    return code == 0 ? rows : Actions();
}

/// It names its columns, so that it can't fill a table that still has the old layout.
std::string _formatSqlString(const LevelAction& action, const char* table = ActionTable) {
    const std::string names = join(Columns, ',', [](const auto& column) { return column.first; });
    const std::string values =
        join(Columns, ',', [&](const auto& column) { return int2String(action.*column.second); });
    // OR REPLACE outranks the table's ON CONFLICT ROLLBACK, so the row of an attempt's end takes
    // the place of the one from its start.
    return GTFormat("INSERT OR REPLACE INTO %s (%s) VALUES (%s);", table, names.c_str(), values.c_str());
}

bool _insertRecordToDataBase(const LevelAction& action) {
    return database().insertData(_formatSqlString(action)) == 0;
}

/// Keeps the ten newest rows. It happens wholly or not at all.
void _changeTableToNewStucture() {
    if (database().tableColumnIsExist(ActionTable, "level_type")) return;
    Actions kept;
    const char* newest = "SELECT * FROM level_action WHERE end_state != 0 ORDER BY start_time DESC LIMIT 10;";
    // When reading fails, the old table stays. Inserts then fail on the unknown column and go to
    // the saved list, and a later launch tries the migration again.
    if (database().getDataInfo(newest, queryFunctionOld, &kept) != 0) return;
    std::string script = "BEGIN;" + replaceString(ActionTableCreation, ActionTable, NewTable);
    for (const LevelAction& action : kept) script += _formatSqlString(action, NewTable);
    script += GTFormat("DROP TABLE %s; ALTER TABLE %s RENAME TO %s; COMMIT;", ActionTable, NewTable, ActionTable);
    // A statement that fails midway can leave the transaction open. ROLLBACK brings the old table
    // back and lets later writes work.
    if (database().updateData(script) != 0) database().updateData("ROLLBACK;");
}

// ---- The saved list

json::List _parseDataToUserDefault() {
    return json::parse(settings().getText(SavedKey)).asList();
}

void storeSaved(json::List entries) {
    settings().set(SavedKey, json::Value(std::move(entries)).toText());
    settings().flush();
}

// Doesn't look for an earlier entry of the same attempt. Pauses at 40 s and 90 s leave two; repair
// writes them in list order, so the one of 90 s stays.
void _saveDataToUserDefault(const LevelAction& action) {
    json::Object entry;
    for (const auto& [name, field] : Columns) entry[name] = action.*field;
    json::List entries = _parseDataToUserDefault();
    entries.emplace_back(std::move(entry));
    storeSaved(std::move(entries));
}

void _insertRecord(const LevelAction& action) {
    if (!_insertRecordToDataBase(action)) _saveDataToUserDefault(action);
}

/// True when the entry is written or not needed: the table knows already how that attempt ended.
bool repair(const json::Value& entry) {
    // Without a numeric start there is no key to write under, so the entry counts as done and is
    // dropped.
    if (!entry["start_time"].isNumber()) return true;
    LevelAction action;
    for (const auto& [name, field] : Columns) action.*field = entry[name].asInt();
    if (entry["level_id"].isText()) readOldLevel(action, entry["level_id"].asText());
    // A row in state 0 or 1 is an interruption or a bare start, which the entry may overwrite. A
    // real end must stay: an attempt paused at 40 s and won at 70 s keeps its win.
    const int ended = database().getDataCount(
        GTFormat("SELECT * FROM level_action WHERE start_time = %d AND end_state NOT IN (0, 1);", action.start_time));
    HXASSERT(ended >= 0, "Database Record is wrong");
    // A negative count means that the query failed; false keeps the entry for another launch.
    return ended > 0 || (ended == 0 && _insertRecordToDataBase(action));
}

void _saveLastGameNoSaveData() {
    const json::List entries = _parseDataToUserDefault();
    if (entries.empty()) return;
    json::List left;
    // repair writes while it judges. If the game dies before storeSaved, the same entries are
    // tried again, which their key makes harmless.
    std::ranges::remove_copy_if(entries, back_inserter(left), repair);
    storeSaved(std::move(left));
}

// ---- Counts

int countWhere(const char* what, const std::string& condition) {
    return database().getOneLineOneInt(
        GTFormat("SELECT COUNT(%s) FROM level_action WHERE %s;", what, condition.c_str()));
}

std::string startedIn(int64_t from, int64_t to) {
    HXASSERT(to >= from, "【LevelActionStatistics】: 查询时间范围不正确");
    return "start_time >= " + long2String(from) + " AND start_time <= " + long2String(to);
}

// Goes by the start: an attempt begun at 23:59 and won at 00:03 belongs to the earlier day. Levels
// that were quit or replayed don't count.
int completedIn(int64_t from, int64_t to) {
    return countWhere("1", "end_state IN (2, 3) AND " + startedIn(from, to));
}

}  // namespace

LevelActionStatistics* LevelActionStatistics::getInstance() {
    // _init runs while the static is being initialised, so nothing it calls may ask for
    // getInstance again.
    static auto* statistics = [] {
        auto* made = new LevelActionStatistics;
        made->_init();
        return made;
    }();
    return statistics;
}

// The order matters. Migration drops the old table along with its indexes, so the index comes
// after it, and saved entries need the new columns.
void LevelActionStatistics::_init() {
    _setScheduler();
    if (database().tableIsExist(ActionTable))
        _changeTableToNewStucture();
    else
        database().createTable(ActionTableCreation, ActionTable);
    if (!database().indexIsExist(Index)) database().createIndex(Index, ActionTable, "end_state");
    _saveLastGameNoSaveData();
}

void LevelActionStatistics::_setScheduler() {
    engine::Scheduler::get().schedule([this](float) { ++_levelAction.play_time; }, this,
                                      "LevelActionAddPlayTimeScheduler", {.interval = 1, .repeat = 0});
    engine::Scheduler::get().pause(this);
}

void LevelActionStatistics::testRecreateTable() {
    database().deleteTable("DROP TABLE level_action", ActionTable);
    database().createTable(ActionTableCreation, ActionTable);
}

// ---- An attempt

void LevelActionStatistics::levelActionHandle(int levelType, int levelId, int state) {
    if (levelId < 1) return;
    if (state == LEVEL_START) return _levelStartHandle(levelType, levelId);
    _levelEndHandle(levelId, state);
}

void LevelActionStatistics::_levelStartHandle(int levelType, int levelId) {
    HXASSERT(_levelAction.end_state != LEVEL_START, "Cant' t start level with not end last level");
    _levelAction = {.level_id = levelId, .level_type = levelType, .start_time = getTime(), .end_state = LEVEL_START};
    _start = base::clock::Moment::now();
    engine::Scheduler::get().resume(this);
    // This first row has state 1 and no play time. It lets getTotalLevelOpenNum count an attempt
    // that never gets an end.
    _insertRecord(_levelAction);
}

void LevelActionStatistics::_levelEndHandle(int levelId, int state) {
    HXASSERT(_levelAction.end_state == LEVEL_START, "Cant' t end level with not start level");
    HXASSERT(_levelAction.level_id == levelId, "levelID is not same!");
    if (_levelAction.end_state != LEVEL_START) return;
    engine::Scheduler::get().pause(this);
    // Leaving LEVEL_START makes a second end return early and onPause save nothing.
    _levelAction = endedNow(state);
    _insertRecord(_levelAction);
}

void LevelActionStatistics::onPause() {
    // _levelAction itself keeps running, so the player can come back and finish. The row of that
    // end then wins over this entry in repair.
    if (_levelAction.end_state == LEVEL_START) _saveDataToUserDefault(endedNow(LevelAction::Interrupted));
}

LevelAction LevelActionStatistics::endedNow(int state) const {
    LevelAction action = _levelAction;
    action.end_time = getTime();
    action.end_state = state;
    // Measured from _start, not as end_time minus start_time, and put in place of the scheduler's
    // ticks. The fraction is cut: 61.9 s become 61.
    action.play_time = int(_start.seconds());
    return action;
}

// ---- Questions

int LevelActionStatistics::getLevelCountInDay() const {
    const int64_t midnight = localMidnight();
    // The end comes from the next midnight, as a day with a clock change may have 23 or 25 hours.
    // The range includes its end, hence the - 1.
    return midnight == -1 ? 0 : completedIn(midnight, localMidnight(1) - 1);
}

int LevelActionStatistics::getLevelCountInDayUTC() const {
    return completedIn(utcMidnight(), utcMidnight() + SecondsPerDay - 1);
}

int LevelActionStatistics::getSessionLevelCount() const {
    return completedIn(GameTimeDataMonitor::getInstance()->getCurrentSessionStartTime(), INT64_MAX);
}

int LevelActionStatistics::getLevelFinishedDays() const {
    return countWhere("DISTINCT DATE(start_time, 'unixepoch')", "end_state IN (2, 3)");
}

int LevelActionStatistics::getTotalLevelOpenNum(int64_t from, int64_t to) const {
    return countWhere("1", startedIn(from, to));
}

int LevelActionStatistics::getTotalLevelFinishNum(int64_t from, int64_t to) const {
    return countWhere("1", startedIn(from, to) + " AND end_state = 2");
}

int LevelActionStatistics::getTotalLevelFinishDistinctNum(int64_t from, int64_t to) const {
    // Goes by id alone: level 12 won twice, or under two types, counts once.
    return countWhere("DISTINCT level_id", startedIn(from, to) + " AND end_state = 2");
}

int LevelActionStatistics::getTotalLevelPlayTime() const {
    return database().getOneLineOneInt("SELECT SUM(play_time) FROM level_action;");
}

int LevelActionStatistics::getTotalLevelPlayTime(int fromId, int toId) const {
    int seconds = 0;
    // Attempts count however they ended, and the sum stops at the end of int's range.
    for (const LevelAction& action : _queryLevelAction(fromId, toId))
        seconds = base::addClamped(seconds, action.play_time);
    return seconds;
}

std::vector<LevelAction> LevelActionStatistics::_queryLevelAction(int fromId, int toId) const {
    HXASSERT(toId >= fromId, "【LevelActionStatistics】: 查询关卡数据的起始关卡数不正确");
    return rowsWhere(GTFormat("level_id >= %d AND level_id <= %d;", fromId, toId));
}

std::vector<LevelAction> LevelActionStatistics::getLastLevelAction(int count) const {
    HXASSERT(count >= 1, "【LevelActionStatistics】: 记录条数不可以小于1");
    // A running attempt has state 1 and passes the first test, but its row has a play time of 0
    // and fails the last.
    return rowsWhere(GTFormat(
        "end_state != 0 AND level_id > 0 AND level_id < 10000 AND play_time > 20 ORDER BY start_time DESC LIMIT %d;",
        count));
}
