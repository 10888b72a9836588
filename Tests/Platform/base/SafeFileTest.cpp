#include <filesystem>

#include <gtest/gtest.h>

#include "base/SafeFile.h"

using namespace base;

TEST(SafeFile, ReplacesAsAWholeOrNotAtAll) {
    const auto folder = std::filesystem::temp_directory_path() / ("safe_file_" + std::to_string(getpid()));
    const std::string path = folder / "deep" / "save.json";
    EXPECT_FALSE(readFile(path));
    EXPECT_TRUE(replaceFile(path, "old"));
    EXPECT_TRUE(replaceFile(path, std::string_view("n\0w", 3)));
    EXPECT_EQ(readFile(path), std::string("n\0w", 3));

    EXPECT_FALSE(replaceFile(folder / "deep", "a folder is in the way"));
    EXPECT_FALSE(readFile(folder));
    const auto entries = std::filesystem::directory_iterator(folder / "deep");
    EXPECT_EQ(std::distance(begin(entries), end(entries)), 1) << "nothing may stay beside the file";
    std::filesystem::remove_all(folder);
}
