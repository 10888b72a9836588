/*
 * Checks how files are found, read, written and redirected, and how property lists survive a round
 * trip. The fixture lays out a small assets folder, a patch folder and a data folder under a
 * temporary root and removes them afterwards. Lookups answer with paths that start with "assets/"
 * for packaged files and with real paths for others.
 */
#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct FilesTest : testing::Test {
    FilesTest() {
        files.setAssetsFolder(root + "content");
        files.setDataFolder(root + "data");
        // Each file contains its own path below the root, so the text that is read tells which of
        // the same-named files was found.
        for (const char* name : {"content/a.txt", "content/bin/a.txt", "content/bin/sounds/b.txt", "patch/a.txt"}) {
            EXPECT_TRUE(files.write(root + name, name));
        }
    }
    ~FilesTest() override { std::filesystem::remove_all(root); }

    Files files;
    // The process id keeps test programs that run at the same time out of each other's folders.
    const std::string root = std::filesystem::temp_directory_path() / ("files_" + std::to_string(getpid()) + "/");
};

}  // namespace

TEST_F(FilesTest, FindsThroughTheSearchPaths) {
    EXPECT_EQ(files.getFullPath("a.txt"), "assets/a.txt");
    files.addSearchPath("bin");
    EXPECT_EQ(files.getFullPath("a.txt"), "assets/bin/a.txt");
    EXPECT_EQ(files.getFullPath("sounds/b.txt"), "assets/bin/sounds/b.txt");
    // A path that is already full comes back unchanged instead of being searched for again.
    EXPECT_EQ(files.getFullPath("assets/bin/a.txt"), "assets/bin/a.txt");

    files.addSearchPath(root + "patch", true);
    EXPECT_EQ(files.getFullPath("a.txt"), root + "patch/a.txt");
    EXPECT_EQ(files.getFullPath(root + "patch/a.txt"), root + "patch/a.txt");
    EXPECT_EQ(files.readText("a.txt"), "patch/a.txt");
    // The path is already listed, so this moves it to the front and does not list it twice.
    files.addSearchPath("bin", true);
    EXPECT_THAT(files.getSearchPaths(), ElementsAre("bin", root + "patch"));
    EXPECT_EQ(files.readText("a.txt"), "content/bin/a.txt");
    files.removeSearchPath("bin");
    files.removeSearchPath(root + "patch");
    EXPECT_EQ(files.getFullPath("a.txt"), "assets/a.txt");
}

TEST_F(FilesTest, MissingIsEmptyAndToldFromAnEmptyFile) {
    EXPECT_TRUE(files.write(files.getWritablePath() + "empty", ""));
    EXPECT_EQ(files.readBytes(files.getWritablePath() + "empty"), "");
    // "bin" exists but is a folder, so as a file it counts as missing too.
    for (const char* name : {"", "missing", "/missing/too", "bin"}) {
        EXPECT_EQ(files.getFullPath(name), "") << name;
        EXPECT_EQ(files.readBytes(name), std::nullopt) << name;
        EXPECT_EQ(files.getFileSize(name), 0u) << name;
    }
    EXPECT_TRUE(files.isFolder("bin"));
    EXPECT_THAT(files.listFolder("bin"), ElementsAre("a.txt", "sounds"));
    EXPECT_THAT(files.listFolder("missing"), ElementsAre());
}

TEST_F(FilesTest, FindsAFileBesideTheOneThatNamesIt) {
    EXPECT_EQ(files.getFullPathBeside("b.txt", "bin/sounds/b.txt"), "assets/bin/sounds/b.txt");
    // There is no such file in bin/sounds, so the ordinary search takes over. It gives the one in
    // the assets folder and not bin/a.txt, because bin is no search path here.
    EXPECT_EQ(files.getFullPathBeside("a.txt", "bin/sounds/b.txt"), "assets/a.txt");
}

TEST_F(FilesTest, WritesOutsideThePackageOnly) {
    EXPECT_FALSE(files.write("assets/a.txt", "changed"));
    EXPECT_FALSE(files.remove("assets/a.txt"));
    EXPECT_EQ(files.readText("a.txt"), "content/a.txt");
    const std::string path = files.getWritablePath() + "new/file";
    EXPECT_TRUE(files.write(path, "text"));
    // Removing a folder takes its contents along, which is why removing the file afterwards
    // reports failure.
    EXPECT_TRUE(files.remove(files.getWritablePath() + "new"));
    EXPECT_FALSE(files.isFile(path));
    EXPECT_FALSE(files.remove(path));
}

TEST_F(FilesTest, HooksMayComeLateAndGoAgain) {
    std::string folder = root + "one/";
    // The hook captures the variable by reference and is asked again at each call, so the later
    // change of folder shows at once.
    files.setFolders({.writable = [&] { return folder; }});
    EXPECT_EQ(files.getWritablePath(), root + "one/");
    folder = root + "two/";
    EXPECT_EQ(files.getWritablePath(), root + "two/");
    // This path still follows the data folder, whatever the hook for the writable one says.
    EXPECT_EQ(files.getInsyncPath(), root + "data/files/");

    files.setPacking({.redirect =
                          [](std::string& folder, std::string& file) {
                              if (folder + file == "assets/ui/x.txt") folder = "assets/bin/", file = "a.txt";
                          },
                      .cached = [](const std::string& path) -> std::optional<std::string> {
                          if (path == "assets/a.txt") return "at hand";
                          return std::nullopt;
                      },
                      .decode = [](const std::string& path, std::string& bytes) { bytes = path + "=" + bytes; }});
    // The name is redirected first, so the decoder sees the new path "assets/bin/a.txt" and puts
    // it before the bytes of that file.
    EXPECT_EQ(files.readText("ui/x.txt"), "assets/bin/a.txt=content/bin/a.txt");
    // What is at hand is returned as it is; a decoded text would start with the path and "=".
    EXPECT_EQ(files.readText("a.txt"), "at hand");
    files.setPacking({});
    EXPECT_EQ(files.readText("a.txt"), "content/a.txt");
    EXPECT_FALSE(files.isFile("ui/x.txt"));
}

TEST(PropertyList, ThereAndBack) {
    Value value;
    value["list"] = Value::List{1, 2.5, true, "a < b & \"c\"", Value::List{}};
    value["map"]["deeper"] = "中";
    EXPECT_EQ(parsePropertyList(toPropertyList(value), "test"), value);
}

TEST(PropertyList, ADamagedOneIsNull) {
    const std::string text = toPropertyList(Value::Map{{"key", Value::List{1, "two"}}});
    // Starts with an empty text and stops more than ten characters before the end, so a real part
    // of the list is missing each time. Adding on the left avoids an unsigned subtraction that
    // could wrap.
    for (size_t size = 0; size + 10 < text.size(); size += 3) {
        EXPECT_TRUE(parsePropertyList(text.substr(0, size), "cut off").isNull()) << size;
    }
}
