#pragma once

#include <string>

#include "local_storage/spaces/CommitListener.h"

struct sqlite3;

/// The game's one database, which lies in the engine's writable folder and travels with the player's progress.
///
/// Callers bring their own SQL. Results are SQLite's codes, 0 for success; the last failure is kept. Callers take
/// turns. A damaged file is kept under another name, and the next opening begins a new one.
class SQLiteManager : public CommitListener {
public:
    static constexpr char FileName[] = "database.db";

    /// Opens the database on first use.
    static SQLiteManager* getInstance();
    ~SQLiteManager() override;

    /// Opens the database, anew when it is open. It is made when it is missing.
    int initDefaultDB();
    /// Every statement fails until it is opened again.
    int _closeDB();

    // ---- Tables. Names are the program's own.

    bool tableIsExist(const std::string& table);
    bool indexIsExist(const std::string& index);
    bool tableColumnIsExist(const std::string& table, const std::string& column);
    int createTable(const std::string& statement, const std::string& table);
    int deleteTable(const std::string& statement, const std::string& table);
    int createIndex(const std::string& index, const std::string& table, const std::string& columns);
    int alterTableName(const std::string& oldName, const std::string& newName);

    // ---- Rows

    int insertData(const std::string& statement);
    int updateData(const std::string& statement);
    int deleteData(const std::string& statement);
    /// How many rows a query answers; -1 when it fails.
    int getDataCount(const std::string& query);

    /// Gets each row: the context, the number of columns, their texts, which may be null, and their names. 0 goes on.
    using RowCallback = int (*)(void* context, int count, char** texts, char** names);
    int getDataInfo(const std::string& query, RowCallback callback, void* context);

    /// The first column of the last row; 0 without one.
    int getOneLineOneInt(const std::string& query);
    float getOneLineOneFloat(const std::string& query);

    /// Tries again up to `retries` times, each time with the database opened anew. Leaves the last failure as it was.
    bool executeSQLWithRetry(const std::string& statement, const std::string&, const std::string&, int retries);

    std::string getErrorMsg() const { return _lastErrorMsg; }
    int getErrorCode() const { return _lastErrorCode; }

    /// Copies a database in one whole state, also while it is being written. From any thread.
    static int copyDatabase(const std::string& from, const std::string& to);
    /// Whether a result tells that the file is no database, or a broken one.
    static bool meansDamage(int result);

    void progressWillChange() override;
    void progressChanged(bool isReplaced) override;

private:
    int openDatabase();
    bool putAside();
    int execute(const std::string& statement, RowCallback callback = nullptr, void* context = nullptr);
    /// Whether the first column of the query's row is a number above 0.
    bool isAny(const char* query, const std::string& name);

    sqlite3* _db = nullptr;
    bool _reopens = false;  ///< It was open before the progress changed.
    std::string _lastErrorMsg;
    int _lastErrorCode = 0;
};
