/*
 * Copies the saved data when a story changes it, and later runs a check from each copy. `during`
 * puts a `Watcher` in front of the settings store and lets it look at the files after each frame;
 * both ways lead to `keep`, which writes a numbered folder. `afterEach` walks the numbers from 0
 * and puts each copy back before the check. The two share nothing but the disk, since a story runs
 * in a process of its own, so the story must be over before `afterEach` begins.
 */
#include "Support/Game/Kills.h"

#include <filesystem>
#include <thread>

#include <gtest/gtest.h>

#include "base/Busy.h"
#include "base/SafeFile.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Settings.h"

namespace fs = std::filesystem;
using engine::Settings;
using engine::SettingsStore;
using engine::Value;

namespace {

constexpr char Copies[] = "kills", Cause[] = "cause";

/// The saved data lies in folders; loose files are the test's notes, such as the date.
void copyFrom(const fs::path& from, const fs::path& to, fs::file_type kind) {
    fs::create_directories(to);
    for (const auto& entry : fs::directory_iterator(from)) {
        const fs::path name = entry.path().filename();
        // Skipping `Copies` keeps a new copy from holding all the earlier ones.
        if (entry.status().type() != kind || name == Copies || name == "assets" || name == "servers") continue;
        // Without this, files that came after the copy would survive inside a folder that is put
        // back.
        fs::remove_all(to / name);
        fs::copy(entry.path(), to / name, fs::copy_options::recursive);
    }
}

fs::path copyNumber(const fs::path& folder, int number) {
    return folder / Copies / std::to_string(number);
}

/// The books that the SDK keeps of play time, events and ads.
bool isStatistics(const std::string& key) {
    // The `^` binds the group alone: `ad_x` matches and `load_x` doesn't, while the last
    // alternative matches at the end of a key, whatever stands before it.
    static const testing::Matcher<std::string> books = testing::ContainsRegex(
        "^(GameDataTimeMonitor|GameLoginAnd|GDTM_|manor\\.act\\.stat\\.|user_data_gt_|gtu|ana2|asd|ad_|adsource_)|"
        "HollixAdPreloadIdx$");
    return books.Matches(key);
}

/// Stands before the game's store of settings, and makes the copies.
class Watcher : public SettingsStore {
public:
    explicit Watcher(fs::path folder) : _folder(std::move(folder)) { keep("no write"); }

    // Fetched while the game's own store is still installed. Fetched later it would be the
    // watcher, which would then call itself without end.
    const std::shared_ptr<SettingsStore> store = Settings::get().getStore();

    Value find(std::string_view key) override { return store->find(key); }
    void set(const std::string& key, const Value& value) override { change({{key, value}}); }
    void remove(const std::string& key) override { change({{key, std::nullopt}}); }
    void flush(bool wait) override { store->flush(wait); }

    void change(const Changes& changes) override {
        std::string keys;
        for (const auto& [key, value] : changes) {
            // Has to be read before the store changes. A removed key counts as an empty value, and
            // two numbers are the same when they are equal as doubles, however they are written.
            const Value before = store->find(key), after = value ? *value : Value();
            const bool isSame = before.isNumber() && after.isNumber() ? before.asDouble() == after.asDouble()
                                                                      : before.asString() == after.asString();
            if (!isSame && !isStatistics(key)) keys += key + " ";
        }
        store->change(changes);
        // Writes of other threads reach the store but make no copy, as `keep` changes `_files`
        // without a lock.
        if (!keys.empty() && std::this_thread::get_id() == _thread) keep(keys);
    }

    void frameEnded() {
        // The first difference is enough: one copy holds all that the frame changed. A new file is
        // compared with an empty text, so it counts once it has content.
        for (const auto& [path, content] : readFiles())
            if (_files[path] != content) return keep(path.filename());
    }

private:
    /// Without the stores of values, which are watched write by write, and the tables of the statistics.
    std::map<fs::path, std::string> readFiles() const {
        std::map<fs::path, std::string> files;
        for (const auto& entry : fs::recursive_directory_iterator(_folder / "files")) {
            const std::string name = entry.path().filename();
            // The prefix also covers the files that SQLite puts beside a database, such as
            // `database.db-wal`.
            if (entry.is_regular_file() && name != "values" && !name.starts_with("database.db"))
                files[entry.path()] = base::readFile(entry.path()).value_or("");
        }
        return files;
    }

    void keep(const std::string& cause) {
        // A worker that is still writing could leave half a file in the copy.
        EXPECT_TRUE(base::Busy::waitUntilIdle(100));
        // The first free number, looked up on disk, so a second story goes on counting: after 0, 1
        // and 2 comes 3.
        int number = 0;
        while (fs::exists(copyNumber(_folder, number))) ++number;
        copyFrom(_folder, copyNumber(_folder, number), fs::file_type::directory);
        base::replaceFile(copyNumber(_folder, number) / Cause, cause);
        // Files that changed along with a setting are in this copy already; the end of the frame
        // must not make another for them.
        _files = readFiles();
    }

    const fs::path _folder;
    const std::thread::id _thread = std::this_thread::get_id();
    std::map<fs::path, std::string> _files;
};

}  // namespace

void Kills::during(const std::function<void()>& story) const {
    constexpr int AfterTheWorkers = 3;
    auto& events = engine::EventDispatcher::get();
    const auto watcher = std::make_shared<Watcher>(_folder);
    const engine::RefPtr<engine::CustomListener> listener = events.addCustomListener(
        engine::EventDispatcher::AfterDraw, [&](auto*) { watcher->frameEnded(); }, AfterTheWorkers);
    Settings::get().setStore(watcher);
    story();
    Settings::get().setStore(watcher->store);
    // The listener refers to the local `watcher`, so it has to go before this returns.
    events.removeListener(listener.get());
}

void Kills::afterEach(const std::function<void()>& check) const {
    const fs::path folder = _folder, notes = folder / Copies / "notes";
    // Number 0 is the copy from before the story, so only number 1 shows that something was saved.
    EXPECT_TRUE(fs::exists(copyNumber(folder, 1))) << "Nothing was saved during the story.";
    // The checks may change the loose files, so these are put aside once and put back before each
    // check.
    copyFrom(folder, notes, fs::file_type::regular);
    // Stops at the first failure, so the last line printed names the kill that led to it.
    for (int number = 0; fs::exists(copyNumber(folder, number)) && !testing::Test::HasFailure(); ++number) {
        const fs::path copy = copyNumber(folder, number);
        copyFrom(copy, folder, fs::file_type::directory);
        copyFrom(notes, folder, fs::file_type::regular);
        const std::string cause = *base::readFile(copy / Cause);
        std::printf("[   KILL   ] after %s\n", cause.c_str());
        check();
    }
    fs::remove_all(folder / Copies);
}
