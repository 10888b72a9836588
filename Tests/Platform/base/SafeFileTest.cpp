/*
 * Checks that replaceFile swaps in a whole new text, creating folders on the way, and leaves no
 * remains when it fails.
 */
#include <filesystem>
#include <thread>

#include <gtest/gtest.h>

#include "base/SafeFile.h"

using namespace base;

TEST(SafeFile, ReplacesAsAWholeOrNotAtAll) {
    const auto folder = std::filesystem::temp_directory_path() / ("safe_file_" + std::to_string(getpid()));
    const std::string path = folder / "deep" / "save.json";
    EXPECT_FALSE(readFile(path));
    EXPECT_TRUE(replaceFile(path, "old"));
    // The length is given because the text has a zero byte in it, which must survive writing and
    // reading.
    EXPECT_TRUE(replaceFile(path, std::string_view("n\0w", 3)));
    EXPECT_EQ(readFile(path), std::string("n\0w", 3));

    EXPECT_FALSE(replaceFile(folder / "deep", "a folder is in the way"));
    EXPECT_FALSE(readFile(folder));
    const auto entries = std::filesystem::directory_iterator(folder / "deep");
    EXPECT_EQ(std::distance(begin(entries), end(entries)), 1) << "nothing may stay beside the file";
    std::filesystem::remove_all(folder);
}

TEST(SafeFile, WritersOfOneFileTakeTurns) {
    const auto folder = std::filesystem::temp_directory_path() / ("turns_" + std::to_string(getpid()));
    const std::string path = folder / "save.json";
    std::vector<std::jthread> writers;
    // Each writer has its own letter and length, 9700 bytes for 'a' (97 × 100), so a mixture of
    // two texts shows in the check below.
    for (const char letter : {'a', 'b', 'c', 'd'})
        writers.emplace_back([&path, text = std::string(size_t(letter) * 100, letter)] {
            for (int i = 0; i < 20; ++i) EXPECT_TRUE(replaceFile(path, text));
        });
    // Joins the threads; reading earlier would race with them.
    writers.clear();
    const std::string text = readFile(path).value_or("");
    ASSERT_FALSE(text.empty());
    EXPECT_EQ(text, std::string(size_t(text[0]) * 100, text[0]));
    std::filesystem::remove_all(folder);
}
