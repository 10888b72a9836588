#include <filesystem>

#include <zip.h>

#include "Support/FullDisk.h"
#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

using namespace std::string_literals;
using engine::Files;
using Tool = HollixTool;
using ToolTest = Sdk;

// ---- Chance

TEST_F(ToolTest, DrawsKeepToTheirRange) {
    launch([] {
        std::vector<int> all = Tool::randomIntVector(1, 10, 12), sorted = all;
        std::sort(sorted.begin(), sorted.begin() + 10);
        EXPECT_EQ(sorted, (std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 0, 0}));
        EXPECT_NE(all, sorted);
        std::mt19937 one(7), same(7);
        EXPECT_EQ(Tool::randomIntVector(1, 99, 5, one), Tool::randomIntVector(1, 99, 5, same));

        EXPECT_EQ(Tool::randomInt(5, 4), 5);
        EXPECT_EQ(Tool::randomIntVector(5, 2, 1), std::vector{5});
        EXPECT_EQ(Tool::randomString(-1), "");
        EXPECT_EQ(Tool::getABCTestForFirstLaunchRandom("key", all.data(), 0), 0);
        EXPECT_EQ(Tool::getABTestForFirstLaunchRandom("key", {}), 0);
        EXPECT_EQ(Tool::getABTestRandomValue("key", {}), 0);
    });
}

TEST_F(ToolTest, AGroupStaysUntilItIsNoneOfTheValues) {
    launch([this] {
        std::set<int> draws;
        for (int i = 0; i < 30; ++i) draws.insert(Tool::getABTestForFirstLaunchRandom("first", {2, 4, 6}));
        EXPECT_EQ(draws, (std::set{2, 4, 6}));
        Tool::getABTestForFirstLaunchRandom("first", 8, 8);
        Tool::getABTestRandomValue("set", {2});
        Tool::getABTestRandomInt("range", 7, 7);
    });
    launch([this] {
        EXPECT_EQ(Tool::getABTestForFirstLaunchRandom("first", 1, 3), 8);
        EXPECT_EQ(Tool::getABTestRandomValue("set", {1, 2, 3, 4, 5, 6, 7}), 2);
        EXPECT_EQ(Tool::getABTestRandomInt("range", 1, 1000), 7);
        EXPECT_EQ(Tool::getABTestRandomValue("set", {3}), 3);
        EXPECT_EQ(Tool::getABTestRandomInt("range", 5, 5), 5);
        EXPECT_EQ(engine::Settings::get().getInt("set"), 3);
        EXPECT_EQ(stored("range"), 5);
    });
}

// ---- Time

TEST_F(ToolTest, DaysFollowTheCalendar) {
    launch([] {
        setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
        tzset();
        const auto at = [](int month, int day, int hour, int minute) {
            return base::clock::fromLocal({0, minute, hour, day, month - 1, 2027 - 1900});
        };
        struct Row {
            double first, now;
            int local, utc, number;
        };
        for (const Row& row : {
                 Row{at(1, 15, 9, 0), at(1, 15, 9, 0), 0, 0, 1},
                 Row{at(1, 15, 9, 0), at(1, 16, 0, 30), 1, 0, 1},
                 Row{at(1, 15, 9, 0), at(1, 16, 9, 0), 1, 1, 2},
                 Row{at(3, 27, 12, 0), at(3, 29, 12, 0), 2, 2, 2},  // A day of 23 hours lies between.
                 Row{at(1, 15, 9, 0), at(7, 15, 12, 0), 181, 181, 182},
                 Row{at(10, 30, 12, 0), at(10, 31, 23, 59), 1, 1, 2},  // This one has 25.
                 Row{at(1, 15, 9, 0), at(1, 13, 9, 0), -2, -2, -1},
             }) {
            base::clock::step(row.first);
            HollixFile::getInstance()->saveCurTimeToFirstLaunchSec();
            HollixFile::getInstance()->saveCurTimeToFirstLaunchMin();
            base::clock::step(row.now);
            SCOPED_TRACE(row.now - row.first);
            EXPECT_EQ(Tool::getIntervalDayForFirstLaunchByRealDate(), row.local);
            EXPECT_EQ(Tool::getIntervalDayForFirstLaunchUTC(), row.utc);
            EXPECT_EQ(Tool::getIntervalDayForFirstLaunch(), row.number);
        }
    });
}

TEST_F(ToolTest, WithoutAServerTheCalibratedClockGoesOnFromTheStart) {
    launch([] {
        EXPECT_FALSE(Tool::getTimeInfo().isServerTime);
        constexpr int Sleep = 3600;
        base::clock::jump(Sleep);
        base::clock::advance(10);
        base::clock::step(Morning + Sleep + 13);
        EXPECT_EQ(Tool::getCalibrateTimestamp(), Morning + Sleep + 13);
        base::clock::step(Morning + 86400);
        const HollixTimeInfo info = Tool::getTimeInfo();
        EXPECT_NEAR(info.timestamp, Morning + Sleep + 10, 1);
        EXPECT_EQ(info.clientTimestamp, Morning + 86400);
        EXPECT_EQ(info.utcTm.tm_mday, 15);
        EXPECT_TRUE(info.isServerTime);
        EXPECT_FALSE(info.isSynced);
    });
}

// ---- Codes and names

TEST(Codes, GiveBackWhatWasPutInAndNothingOfWhatIsCutOff) {
    std::string binary(3000, '\0');
    std::ranges::generate(binary, std::mt19937(1));
    for (const std::string& text : {""s, "a"s, "宝石\0💎"s, binary}) {
        const std::string scrambled = Tool::encrypt(text), compressed = Tool::compress(text);
        EXPECT_EQ(Tool::decrypt(scrambled), text);
        EXPECT_EQ(Tool::decompress(compressed), text);
        EXPECT_EQ((scrambled + compressed).find_first_of("+/"), std::string::npos);
        EXPECT_EQ(Tool::decrypt(scrambled.substr(0, scrambled.size() / 2)), "");
        EXPECT_EQ(Tool::decompress(compressed.substr(0, compressed.size() - 8)), "");
    }
    EXPECT_NE(Tool::encrypt(binary), Tool::encrypt(binary));
    EXPECT_EQ(Tool::compress("a"), "eJxLBAAAYgBi");
    EXPECT_EQ(Tool::decrypt("x4HIsAAAAAAxCA6AWtkytkx8SR1jsvKQBxrAEIJfwCAAxAA=="), R"({"level":7})");
    EXPECT_EQ(Tool::decrypt(Tool::encrypt(std::string(33 << 20, 'x'))), "");
}

TEST(Names, ArePartedAtTheLastSlashOrDot) {
    EXPECT_EQ(Tool::getFileNameForPath("a/b\\c.png"), "c.png");
    EXPECT_EQ(Tool::getFileNameForPath("c.png"), "c.png");
    EXPECT_EQ(Tool::getFileNameNoSuffix("dir/name.tar.gz"), "dir/name.tar");
    EXPECT_EQ(Tool::getSuffix("a.b.c"), "c");
    EXPECT_EQ(Tool::getSuffix("plain"), "plain");
    EXPECT_EQ(Tool::getMD5(""), "");
}

TEST_F(ToolTest, MemoryIsScarceOnlyWhenThePhoneSaysSo) {
    launch([this] {
        for (const auto& [free, isSafe] : {std::pair{-1, true}, {0, true}, {1, false}, {300, false}, {301, true}}) {
            answer("getAvailableMemory", [free = free] { return free; });
            EXPECT_EQ(Tool::isMemorySafe(), isSafe) << free;
        }
    });
}

// ---- Archives

struct ArchiveTest : Sdk {
    void pack(const std::string& entry, const std::string& bytes, const char* password = nullptr) {
        zip_t* archive = zip_open((folder() + "/assets/ad.zip").c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        zip_file_add(archive, entry.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0);
        if (password) zip_file_set_encryption(archive, 0, ZIP_EM_TRAD_PKWARE, password);
        zip_close(archive);
    }
    static std::string here(const std::string& name = "") { return Files::get().getInsyncPath() + name; }
    static std::vector<std::string> filesHere() { return Tool::getFilePathVector(here()); }
};

TEST_F(ArchiveTest, IsUnpackedWithItsPasswordAndThenDeleted) {
    pack("ad/picture.png", "pixels", "secret");
    launch([] {
        const auto workingFolder = std::filesystem::current_path();
        EXPECT_FALSE(Tool::loadZIP("ad.zip", "wrong"));
        EXPECT_TRUE(Tool::loadZIP("ad.zip", "secret"));
        EXPECT_EQ(base::readFile(here("ad/picture.png")), "pixels");
        EXPECT_TRUE(filesHere().empty());
        EXPECT_EQ(Tool::getFilePathVector(here("ad")), std::vector{"picture.png"s});
        EXPECT_EQ(std::filesystem::current_path(), workingFolder);
    });
}

TEST_F(ArchiveTest, NoEntryChoosesItsOwnFolder) {
    launch([this] {
        for (const std::string& entry : {"../x"s, here("x")}) {
            pack(entry, "out");
            EXPECT_FALSE(Tool::loadZIP(here("inner/ad.zip"), "ad.zip", "")) << entry;
            EXPECT_TRUE(filesHere().empty());
            Files::get().remove(here("inner"));
        }
    });
}

TEST_F(ArchiveTest, AFailureLeavesNothingThatSticks) {
    pack("big", std::string(100'000, 'x'));
    launch([] {
        const auto load = [](rlim_t room = RLIM_INFINITY) {
            const FullDisk full(room);
            return Tool::loadZIP("ad.zip", "");
        };
        EXPECT_FALSE(Tool::loadZIP("missing.zip", ""));
        EXPECT_FALSE(Tool::unCompress(nullptr, ""));
        EXPECT_FALSE(load(50));
        EXPECT_TRUE(filesHere().empty());
        EXPECT_FALSE(load(50'000));
        EXPECT_EQ(filesHere(), std::vector{"ad.zip"s});
        EXPECT_TRUE(load());
        EXPECT_EQ(Files::get().getFileSize(here("big")), 100'000u);
    });
}

}  // namespace
