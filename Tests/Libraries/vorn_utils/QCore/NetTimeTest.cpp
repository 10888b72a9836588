#include <filesystem>

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "host/Table.h"
#include "vorn_utils/QCore/Platform.h"
#include "vorn_utils/QCore/time/NetTime.h"

using namespace vornutils;

namespace {

int at(int year, int month, int day, int hour) {
    return int(base::clock::fromLocal({.tm_hour = hour, .tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900}));
}

/// A host of its own for each test.
class NetTimeTest : public testing::Test {
protected:
    void SetUp() override {
        engine::Files::get().setDataFolder(folder);
        host::setBackend(phone);
    }
    void TearDown() override {
        host::setBackend(nullptr);
        base::clock::run();
        std::filesystem::remove_all(folder);
    }

    const std::shared_ptr<host::Table> phone = std::make_shared<host::Table>();
    const std::string folder = std::filesystem::temp_directory_path() / ("time_" + std::to_string(getpid()));
};

}  // namespace

TEST_F(NetTimeTest, FollowsTheServerAndNotTheDevice) {
    int server = 0, asked = 0;
    double upTime = 1000.9;
    phone->answer(host::NativeUtils, "getServerTime", [&] { return ++asked, server; });
    phone->answer(host::NativeUtils, "getSystemUpTime", [&] { return upTime; });
    NetTime time;
    EXPECT_EQ(time.getCurrentTime(), 0);
    EXPECT_EQ(time.getCurrentTime(), 0);
    server = 1'800'000'000;
    EXPECT_EQ(time.getCurrentTime(), server);
    upTime += 90;
    base::clock::step(base::clock::wallSeconds() + 86400);
    EXPECT_EQ(time.getCurrentTime(), server + 90);
    EXPECT_EQ(asked, 3);
}

TEST_F(NetTimeTest, CalendarRollsOver) {
    const NetTime time;
    const int wednesday = at(2026, 4, 15, 12);
    EXPECT_EQ(time.getTimeInCurDay(wednesday, 9), at(2026, 4, 15, 9));
    EXPECT_EQ(time.getTimeInCurDay(wednesday, 25), at(2026, 4, 16, 1));
    EXPECT_EQ(time.getTimeInNextDay(wednesday, 9), at(2026, 4, 16, 9));
    EXPECT_EQ(time.getTimeInThisWeek(wednesday, 3, 9), at(2026, 4, 15, 9));
    EXPECT_EQ(time.getTimeInThisWeek(wednesday, 2, 9), at(2026, 4, 21, 9));
    EXPECT_EQ(time.getTimeInTheMonth(wednesday, 0, 9), at(2026, 3, 31, 9));
    EXPECT_EQ(time.getTimeInTheMonth(wednesday, 31, 9), at(2026, 5, 1, 9));
    EXPECT_EQ(time.getMonthlySecond(at(2026, 12, 15, 12)), at(2027, 1, 15, 12) - at(2026, 12, 15, 12));
    EXPECT_EQ(time.getMonthlySecond(at(2026, 1, 31, 12)), at(2026, 3, 3, 12) - at(2026, 1, 31, 12));
}

TEST_F(NetTimeTest, TheTimeZoneIsRecordedOnce) {
    const char* before = getenv("TZ");
    const std::string usual = before ? before : "";
    NetTime time;
    for (const char* zone : {"XXX-2", "YYY5"}) {
        setenv("TZ", zone, 1);
        tzset();
        time.recordUserTimeZoneOffset();
        EXPECT_EQ(time.getUserTimeZoneOffset(), 7200);
    }
    before ? setenv("TZ", usual.c_str(), 1) : unsetenv("TZ");
    tzset();
}

TEST_F(NetTimeTest, AHostWithoutMethodsIsSilentOrNamed) {
    std::string lines;
    const auto before = base::log::setHook([&](auto, std::string_view tag, std::string_view line) {
        if (tag == "QUPlatform") (lines += line) += '\n';
    });
    Platform& platform = *Platform::getInstance();
    EXPECT_FALSE(platform.saveToSharedPreferences("a", "b"));
    EXPECT_EQ(platform.readFromSharedPreferences("a"), "");
    EXPECT_EQ(platform.getSystemUpTime(), 0);
    EXPECT_EQ(platform.getServerTime(), 0);
    platform.vibrate(1, 2);
    platform.reportLog("x");
    base::log::setHook(before);
    EXPECT_EQ(lines,
              "Failed to find Java method saveToSharedPreferences\n"
              "Failed to find Java method readFromSharedPreferences\n"
              "Failed to find Java method getSystemUpTime\n");
}
