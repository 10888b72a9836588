// The store against SQLite with its write-ahead log and normal synchronisation: one get, one set, 200 sets.

#include <filesystem>

#include <benchmark/benchmark.h>
#include <sqlite3.h>

#include "keyvalue/Store.h"

namespace {

constexpr int Keys = 1000;

std::string freshFolder() {
    const std::string folder = std::filesystem::temp_directory_path() / "bench_keyvalue";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    return folder;
}

std::vector<std::string> makeKeys() {
    std::vector<std::string> keys;
    for (int i = 0; i < Keys; ++i) keys.push_back("UserDefault_setting_" + std::to_string(i));
    return keys;
}

const std::vector<std::string> keys = makeKeys();

class Ours {
public:
    Ours() : _store(freshFolder(), "") {}

    int get(const std::string& key) { return _store.get<int>(key); }
    void set(const std::string& key, int value) { _store.set(key, value); }
    void begin() {}
    void commit() {}

private:
    keyvalue::Store _store;
};

class Sqlite {
public:
    Sqlite() {
        sqlite3_open((freshFolder() + "/database.db").c_str(), &_database);
        run("PRAGMA journal_mode=WAL");
        run("PRAGMA synchronous=NORMAL");
        run("CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
        sqlite3_prepare_v2(_database, "SELECT value FROM settings WHERE key=?", -1, &_get, nullptr);
        sqlite3_prepare_v2(_database, "INSERT OR REPLACE INTO settings VALUES (?, ?)", -1, &_set, nullptr);
    }
    ~Sqlite() {
        sqlite3_finalize(_get);
        sqlite3_finalize(_set);
        sqlite3_close(_database);
    }

    int get(const std::string& key) {
        sqlite3_bind_text(_get, 1, key.data(), int(key.size()), SQLITE_STATIC);
        const int value = sqlite3_step(_get) == SQLITE_ROW ? sqlite3_column_int(_get, 0) : 0;
        sqlite3_reset(_get);
        return value;
    }
    void set(const std::string& key, int value) {
        sqlite3_bind_text(_set, 1, key.data(), int(key.size()), SQLITE_STATIC);
        sqlite3_bind_int(_set, 2, value);
        sqlite3_step(_set);
        sqlite3_reset(_set);
    }
    void begin() { run("BEGIN"); }
    void commit() { run("COMMIT"); }

private:
    void run(const char* statement) { sqlite3_exec(_database, statement, nullptr, nullptr, nullptr); }

    sqlite3* _database = nullptr;
    sqlite3_stmt *_get = nullptr, *_set = nullptr;
};

template <class Store>
void get(benchmark::State& state) {
    Store store;
    for (int i = 0; i < Keys; ++i) store.set(keys[size_t(i)], i);
    size_t i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(store.get(keys[i++ % Keys]));
}

template <class Store>
void set(benchmark::State& state) {
    Store store;
    int i = 0;
    for (auto _ : state) {
        store.set(keys[size_t(i % Keys)], i);
        ++i;
    }
}

/// What a screen writes in a row; SQLite may take it as one transaction.
template <class Store>
void set200(benchmark::State& state) {
    Store store;
    int i = 0;
    for (auto _ : state) {
        store.begin();
        for (int n = 0; n < 200; ++n, ++i) store.set(keys[size_t(i % Keys)], i);
        store.commit();
    }
}

}  // namespace

BENCHMARK(get<Ours>);
BENCHMARK(get<Sqlite>);
BENCHMARK(set<Ours>);
BENCHMARK(set<Sqlite>);
BENCHMARK(set200<Ours>);
BENCHMARK(set200<Sqlite>);
