// A test's own assets: links to the built ones, among which files are missing, changed or damaged.
#include <filesystem>
#include <fstream>
#include <set>

#include <sys/inotify.h>
#include <unistd.h>

#include "Support/Game/Game.h"

namespace fs = std::filesystem;

namespace {

std::string contentOf(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

/// Of an inner scene, the reader names the node that stands for it.
bool tellsOf(const std::string& log, const fs::path& file) {
    // The stem is enough: a line with `Level` tells of `Level.json`. A `.drovik` file also passes
    // by the general message of a failed load.
    return log.find(file.stem()) != log.npos || (file.extension() == ".drovik" && log.find("加载失败了") != log.npos);
}

/// Makes a link to a folder a folder of links.
void unfold(const fs::path& folder) {
    // A real folder stays as it is, so repeated calls keep earlier changes. `remove` below takes
    // the link alone, not what it points to.
    if (!fs::is_symlink(folder)) return;
    const fs::path shared = fs::read_symlink(folder);
    fs::remove(folder);
    fs::create_directory(folder);
    // These targets are absolute because `ownAsset` makes the first link from an absolute path; a
    // relative one would be looked up from the link's own place.
    for (const auto& entry : fs::directory_iterator(shared))
        fs::create_symlink(entry, folder / entry.path().filename());
}

/// Everything but the assets, which hold what is put aside.
void replaceSavedData(const fs::path& folder, const fs::path& by) {
    // The backup of `withEachDamaged` lies inside `assets` of the very folder that it saves.
    // Without the two exceptions, saving would copy it into itself and restoring would delete it
    // first.
    fs::create_directories(folder);
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().filename() != "assets") fs::remove_all(entry);
    for (const auto& entry : fs::directory_iterator(by))
        if (entry.path().filename() != "assets")
            fs::copy(entry, folder / entry.path().filename(), fs::copy_options::recursive);
}

}  // namespace

/// The file's path, in a folder that no other test sees.
std::string Game::ownAsset(const std::string& name) {
    const fs::path own = _folder + "/assets";
    // True only on the first call, while `_assets` still means the built ones. Later it means this
    // folder, and the link would point at itself.
    if (fs::create_directory(own)) fs::create_directory_symlink(fs::absolute(_assets) / "bin", own / "bin");
    _assets = own;
    fs::path path = own / "bin";
    for (const fs::path& part : fs::path(name)) {
        // Unfolds the parents, not the last part: for `a/b.json`, `bin` and `bin/a` become real
        // folders and `b.json` stays a link.
        unfold(path);
        path /= part;
    }
    return path;
}

void Game::leaveOut(const std::vector<std::string>& names) {
    for (const std::string& name : names) fs::remove_all(ownAsset(name));
}

void Game::setAsset(const std::string& name, const std::string& text) {
    // Writing through the link would change the built asset itself.
    leaveOut({name});
    std::ofstream(ownAsset(name), std::ios::binary) << text;
}

std::vector<std::string> Game::assetsReadBy(const std::string& files, const std::function<void()>& starts) {
    const fs::path built = engine::builtAssetsFolder() + "/bin";
    const testing::Matcher<std::string> ours = testing::ContainsRegex(files),
                                        asked = testing::ContainsRegex(std::getenv("SWEEP"));
    const int watcher = inotify_init1(IN_NONBLOCK);
    std::map<int, std::string> watched;
    for (const auto& entry : fs::recursive_directory_iterator(built)) {
        const std::string name = entry.path().lexically_relative(built);
        if (!entry.is_regular_file() || !ours.Matches(name) || !asked.Matches(name)) continue;
        // A watch on a link would follow it to the built file and count other processes that open
        // it. The watch comes after the copying, which opens the file too.
        setAsset(name, contentOf(ownAsset(name)));
        watched[inotify_add_watch(watcher, ownAsset(name).c_str(), IN_OPEN | IN_ONESHOT)] = name;
    }
    starts();
    std::set<std::string> opened;
    // A watched file's event has no name after it, so it fills just the struct. An empty queue
    // ends the loop, thanks to `IN_NONBLOCK`. After a one-shot event comes another that says the
    // watch is gone; by then `extract` finds nothing.
    for (inotify_event event; read(watcher, &event, sizeof event) > 0;)
        if (auto file = watched.extract(event.wd)) opened.insert(file.mapped());
    close(watcher);
    for (const auto& [watch, name] : watched) std::printf("[  UNREAD  ] %s\n", name.c_str());
    return {opened.begin(), opened.end()};
}

void Game::withEachDamaged(const std::string& files, const std::string& sample,
                           const std::function<void(const std::string&)>& starts) {
    ASSERT_TRUE(fs::exists(ownAsset(sample))) << sample;
    // Relies on `ownAsset` above, which has turned `_assets` to the test's folder.
    const fs::path before = _assets + "/saved";
    replaceSavedData(before, _folder);
    _complaintsFile = _folder + "/complaints";
    const bool sweeps = std::getenv("SWEEP");
    for (const std::string& file : sweeps ? assetsReadBy(files, [&] { starts(""); }) : std::vector{sample}) {
        const std::string whole = contentOf(ownAsset(file));
        for (const bool isCut : {false, true}) {
            SCOPED_TRACE(file + (isCut ? " is cut in half" : " is left out"));
            // This also deletes the complaints of the pass before, so the check below reads those
            // of this damage alone.
            replaceSavedData(_folder, before);
            isCut ? setAsset(file, whole.substr(0, whole.size() / 2)) : leaveOut({file});
            starts(file);
            EXPECT_TRUE(tellsOf(contentOf(_complaintsFile), file)) << "No line names it.";
        }
        // Whole again, so that the next file is the only damaged one.
        setAsset(file, whole);
    }
    _complaintsFile.clear();
}
