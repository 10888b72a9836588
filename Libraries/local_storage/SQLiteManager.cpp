#include "local_storage/SQLiteManager.h"

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <utility>

#include <sqlite3.h>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "keyvalue/Journal.h"

namespace {

using Text = std::unique_ptr<char, decltype(&sqlite3_free)>;

std::string databasePath() {
    return engine::Files::get().getWritablePath() + SQLiteManager::FileName;
}

/// Reads the first column of each row, so that the last one counts.
template <class Number, Number (*Convert)(const char*)>
int readNumber(void* result, int, char** texts, char**) {
    *static_cast<Number*>(result) = texts[0] ? Convert(texts[0]) : 0;
    return 0;
}

}  // namespace

SQLiteManager* SQLiteManager::getInstance() {
    static SQLiteManager* only = [] {
        auto* made = new SQLiteManager;
        made->initDefaultDB();
        return made;
    }();
    return only;
}

SQLiteManager::~SQLiteManager() {
    _closeDB();
}

int SQLiteManager::initDefaultDB() {
    const int result = openDatabase();
    return meansDamage(result) && putAside() ? openDatabase() : result;
}

int SQLiteManager::openDatabase() {
    _closeDB();
    _lastErrorCode = sqlite3_open(databasePath().c_str(), &_db);
    if (_lastErrorCode != SQLITE_OK) return _lastErrorCode;
    sqlite3_exec(_db, "PRAGMA synchronous = NORMAL;", nullptr, nullptr, nullptr);
    return sqlite3_exec(_db, "PRAGMA journal_mode=WAL;", nullptr, nullptr, nullptr);
}

/// The connection stays with the damaged file until the next opening.
bool SQLiteManager::putAside() {
    // A new database would take these for its own, also after a kill.
    for (const char* ending : {"-wal", "-shm"}) std::remove((databasePath() + ending).c_str());
    const std::string kept = databasePath() + std::string(keyvalue::Journal::DamagedEnding);
    if (std::rename(databasePath().c_str(), kept.c_str()) != 0) return false;
    base::log::error("SQLite", "The database is damaged and kept as %s. A new one begins", kept.c_str());
    return true;
}

bool SQLiteManager::meansDamage(int result) {
    return result == SQLITE_NOTADB || result == SQLITE_CORRUPT;
}

int SQLiteManager::_closeDB() {
    return sqlite3_close(std::exchange(_db, nullptr));
}

int SQLiteManager::execute(const std::string& statement, RowCallback callback, void* context) {
    char* message = nullptr;
    _lastErrorCode = _db ? sqlite3_exec(_db, statement.c_str(), callback, context, &message) : SQLITE_MISUSE;
    if (message) _lastErrorMsg = Text(message, sqlite3_free).get();
    if (meansDamage(_lastErrorCode)) putAside();
    return _lastErrorCode;
}

bool SQLiteManager::isAny(const char* query, const std::string& name) {
    return getOneLineOneInt(Text(sqlite3_mprintf(query, name.c_str()), sqlite3_free).get()) > 0;
}

bool SQLiteManager::tableIsExist(const std::string& table) {
    return isAny("select count(type) from sqlite_master where type='table' and name ='%q'", table);
}

bool SQLiteManager::indexIsExist(const std::string& index) {
    return isAny("select count(type) from sqlite_master where type='index' and name ='%q'", index);
}

bool SQLiteManager::tableColumnIsExist(const std::string& table, const std::string& column) {
    if (!tableIsExist(table)) return false;
    std::pair<const std::string&, bool> search(column, false);
    const auto compare = [](void* context, int, char** texts, char**) {
        auto& [wanted, isFound] = *static_cast<std::pair<const std::string&, bool>*>(context);
        isFound = isFound || wanted == texts[1];
        return 0;
    };
    execute("PRAGMA table_info(" + table + ")", compare, &search);
    return search.second;
}

int SQLiteManager::createTable(const std::string& statement, const std::string&) {
    return execute(statement);
}
int SQLiteManager::deleteTable(const std::string& statement, const std::string&) {
    return execute(statement);
}
int SQLiteManager::insertData(const std::string& statement) {
    return execute(statement);
}
int SQLiteManager::updateData(const std::string& statement) {
    return execute(statement);
}
int SQLiteManager::deleteData(const std::string& statement) {
    return execute(statement);
}

int SQLiteManager::createIndex(const std::string& index, const std::string& table, const std::string& columns) {
    return execute("CREATE INDEX " + index + " ON " + table + "(" + columns + ");");
}

int SQLiteManager::alterTableName(const std::string& oldName, const std::string& newName) {
    return execute("ALTER TABLE " + oldName + " RENAME TO " + newName);
}

int SQLiteManager::getDataCount(const std::string& query) {
    int rows = 0;
    const auto count = [](void* total, int, char**, char**) { return ++*static_cast<int*>(total), 0; };
    return execute(query, count, &rows) == SQLITE_OK ? rows : -1;
}

int SQLiteManager::getDataInfo(const std::string& query, RowCallback callback, void* context) {
    return execute(query, callback, context);
}

int SQLiteManager::getOneLineOneInt(const std::string& query) {
    int number = 0;
    return execute(query, readNumber<int, atoi>, &number) == SQLITE_OK ? number : 0;
}

float SQLiteManager::getOneLineOneFloat(const std::string& query) {
    double number = 0;
    return execute(query, readNumber<double, atof>, &number) == SQLITE_OK ? float(number) : 0;
}

bool SQLiteManager::executeSQLWithRetry(const std::string& statement, const std::string&, const std::string&,
                                        int retries) {
    for (int attempt = 0; _db && attempt <= retries; ++attempt) {
        if (attempt > 0) initDefaultDB();
        const int result = sqlite3_exec(_db, statement.c_str(), nullptr, nullptr, nullptr);
        if (result == SQLITE_OK) return true;
        if (meansDamage(result)) putAside();
    }
    return false;
}

int SQLiteManager::copyDatabase(const std::string& from, const std::string& to) {
    sqlite3 *source = nullptr, *target = nullptr;
    int result = sqlite3_open_v2(from.c_str(), &source, SQLITE_OPEN_READWRITE, nullptr);
    if (result == SQLITE_OK) result = sqlite3_open(to.c_str(), &target);
    if (result == SQLITE_OK) {
        sqlite3_busy_timeout(source, 1000);
        sqlite3_backup* copying = sqlite3_backup_init(target, "main", source, "main");
        result = copying ? sqlite3_backup_step(copying, -1) : sqlite3_errcode(target);
        const int problem = sqlite3_backup_finish(copying);
        if (result == SQLITE_DONE) result = problem;
    }
    sqlite3_close(source);
    sqlite3_close(target);
    return result;
}

void SQLiteManager::progressWillChange() {
    _reopens = _db != nullptr;
    _closeDB();
}

void SQLiteManager::progressChanged(bool) {
    if (_reopens) initDefaultDB();
}
