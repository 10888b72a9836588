// The store against SQLite with its write-ahead log and normal synchronisation.

#include <filesystem>

#include <sqlite3.h>

#include "../Verdicts.h"
#include "keyvalue/Store.h"

namespace {

// Also the number of rows in the table. A race titled "1,000 settings" depends on this figure.
constexpr int Keys = 1000;

// Both stores write here. A database left by an earlier run would already hold the table and old
// values, which is why main empties the folder before it calls compare.
const std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench_keyvalue";

class Sqlite {
public:
    // The order matters: preparing a statement looks up the table's columns, so the table has to
    // exist before the two statements are prepared. Preparing them once keeps the parsing of SQL
    // out of the races.
    Sqlite() {
        sqlite3_open((folder / "database.db").c_str(), &_database);
        run("PRAGMA journal_mode=WAL");
        run("PRAGMA synchronous=NORMAL");
        run("CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
        sqlite3_prepare_v2(_database, "SELECT value FROM settings WHERE key=?", -1, &_get, nullptr);
        sqlite3_prepare_v2(_database, "INSERT OR REPLACE INTO settings VALUES (?, ?)", -1, &_set, nullptr);
    }
    ~Sqlite() {
        // Statements go before the connection, because sqlite3_close refuses to close while one of
        // them is still open.
        sqlite3_finalize(_get);
        sqlite3_finalize(_set);
        sqlite3_close(_database);
    }

    int get(const std::string& key) {
        // SQLITE_STATIC makes no copy of the text, so the key must stay unchanged until the step
        // has run.
        sqlite3_bind_text(_get, 1, key.data(), int(key.size()), SQLITE_STATIC);
        // A missing key reads as 0, which getAll counts as wrong, since it wants more than i and i
        // is at least 0.
        const int value = sqlite3_step(_get) == SQLITE_ROW ? sqlite3_column_int(_get, 0) : 0;
        // Lets the statement be bound and run again, and ends its read. The column has to be
        // fetched before this.
        sqlite3_reset(_get);
        return value;
    }
    void set(const std::string& key, int value) {
        sqlite3_bind_text(_set, 1, key.data(), int(key.size()), SQLITE_STATIC);
        sqlite3_bind_int(_set, 2, value);
        sqlite3_step(_set);
        sqlite3_reset(_set);
    }
    void run(const char* statement) { sqlite3_exec(_database, statement, nullptr, nullptr, nullptr); }

private:
    sqlite3* _database = nullptr;
    sqlite3_stmt *_get = nullptr, *_set = nullptr;
};

void compare() {
    std::vector<std::string> keys;
    for (int i = 0; i < Keys; ++i) keys.push_back("UserDefault_setting_" + std::to_string(i));
    keyvalue::Store ours(folder.string(), "");
    Sqlite sqlite;

    // Both stores share this counter, and it grows with each pass, so a pass never writes the
    // value that a key already has. Key 5 gets 8 in round 3.
    int round = 0;
    const auto setAll = [&](auto& store) {
        ++round;
        for (int i = 0; i < Keys; ++i) store.set(keys[size_t(i)], i + round);
    };
    const auto setAtOnce = [&] {
        // Inside one transaction the 1,000 writes are committed once, instead of once for each
        // statement.
        sqlite.run("BEGIN");
        setAll(sqlite);
        sqlite.run("COMMIT");
    };
    const auto setOurs = [&] { setAll(ours); };
    const auto setTheirs = [&] { setAll(sqlite); };
    bench::race("1,000 settings stored, each by itself, against SQLite", 0.1, setOurs, setTheirs);
    bench::race("1,000 settings stored, against one transaction of SQLite", 1, setOurs, setAtOnce);

    bool areRight = true;
    const auto getAll = [&](const auto& get) {
        // The last round isn't known here, but it is at least 1, so a stored value i + round is
        // above i. The reads must come after the writes for this to hold.
        for (int i = 0; i < Keys; ++i) areRight &= get(keys[size_t(i)]) > i;
    };
    const auto getOurs = [&] { getAll([&](const std::string& key) { return ours.get<int>(key); }); };
    const auto getTheirs = [&] { getAll([&](const std::string& key) { return sqlite.get(key); }); };
    bench::race("1,000 settings read, against SQLite", 0.1, getOurs, getTheirs);
    bench::works("both read what was stored", areRight);
}

}  // namespace

int main() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    // Both stores live inside compare, so they are closed before the folder is removed.
    compare();
    std::filesystem::remove_all(folder);
    return bench::hasFailed;
}
