/*
 * Checks that settings convert between number types, outlive the process, can be stored as a group
 * and can be handed to another store. The settings object is shared by the whole program, so each
 * test points the data folder at a place of its own.
 */
#include <filesystem>

#include <gtest/gtest.h>
#include <sys/wait.h>

#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/files/StoredTogether.h"

using namespace engine;

namespace {

struct SettingsTest : testing::Test {
    SettingsTest() { Files::get().setDataFolder(root); }
    ~SettingsTest() override { std::filesystem::remove_all(root); }

    /// Reads the files again, as the next start of the program does.
    void restart() {
        Files::get().setDataFolder(root + "elsewhere");
        settings.remove("");
        Files::get().setDataFolder(root);
    }

    Settings& settings = Settings::get();
    // The process id and the test's name make the folder unique, so no test finds values left by
    // another.
    const std::string root =
        std::filesystem::temp_directory_path() / ("settings_" + std::to_string(getpid()) + "_" +
                                                  testing::UnitTest::GetInstance()->current_test_info()->name() + "/");
};

}  // namespace

TEST_F(SettingsTest, NumbersReadUnderAnyNumberType) {
    // Numbers convert among themselves: 2.75 reads as the int 2, and 0.5 as the int 0 but as true.
    // Text never becomes a number, not even "12", and numbers never become text; there the
    // caller's default comes back, which is -7, true or "none".
    const struct {
        const char* what;
        Value written;
        bool asBool;
        int asInt;
        double asDouble;
        std::string asText;
    } cases[] = {
        {"int", 1, true, 1, 1, "none"},
        {"bool", false, false, 0, 0, "none"},
        {"double", 2.75, true, 2, 2.75, "none"},
        {"float", 0.5f, true, 0, 0.5, "none"},
        {"text", "12", true, -7, -7, "12"},
        {"bytes", std::string("a\0b", 3), true, -7, -7, std::string("a\0b", 3)},
    };
    for (const auto& row : cases) settings.set(row.what, row.written);
    // The second round reads what the files hold after a restart, not what is still in memory.
    for (int round = 0; round < 2; ++round) {
        for (const auto& row : cases) {
            EXPECT_EQ(settings.getBool(row.what, true), row.asBool) << row.what;
            EXPECT_EQ(settings.getInt(row.what, -7), row.asInt) << row.what;
            EXPECT_EQ(settings.getDouble(row.what, -7), row.asDouble) << row.what;
            EXPECT_EQ(settings.getText(row.what, "none"), row.asText) << row.what;
        }
        restart();
    }
    settings.remove("int");
    EXPECT_EQ(settings.getInt("int", 5), 5);
}

TEST_F(SettingsTest, OutliveAKilledProgram) {
    const pid_t child = fork();
    if (child == 0) {
        settings.set("coins", 42);
        // SIGKILL runs no exit handlers or destructors, so the value must have left the process by
        // the time set returns.
        kill(getpid(), SIGKILL);
    }
    waitpid(child, nullptr, 0);
    EXPECT_EQ(settings.getInt("coins"), 42);
}

TEST_F(SettingsTest, WhatBelongsTogetherIsReadAtOnceAndStoredAtTheEnd) {
    settings.set("owed", 5);
    {
        const StoredTogether outer;
        {
            const StoredTogether inner;
            settings.set("coins", 5);
            settings.remove("owed");
        }
        // Reads already see the pending changes: coins is 5 and the removed owed falls back to 0.
        EXPECT_EQ(settings.getInt("coins") - settings.getInt("owed"), 5);
        // The end of the inner scope stores nothing as long as the outer one is open.
        EXPECT_TRUE(settings.builtIn().find("coins").isNull());
        // An explicit flush writes what is pending even inside the scope. The later change to
        // coins waits again for the outer scope to end.
        settings.flushAndWait();
        EXPECT_TRUE(settings.builtIn().find("owed").isNull());
        settings.set("coins", 6);
    }
    EXPECT_EQ(settings.builtIn().find("coins").asInt(), 6);
}

TEST_F(SettingsTest, AnotherStoreMayAskTheBuiltInOne) {
    struct Other : SettingsStore {
        Value find(std::string_view key) override { return "other " + std::string(key); }
        void set(const std::string&, const Value&) override {}
        void remove(const std::string&) override {}
        void flush(bool) override {}
    };
    settings.set("key", "old");
    settings.setStore(std::make_shared<Other>());
    EXPECT_EQ(settings.getText("key"), "other key");
    EXPECT_EQ(settings.builtIn().find("key").asString(), "old");
    // Null brings the built-in store back, with its values intact.
    settings.setStore(nullptr);
    EXPECT_EQ(settings.getText("key"), "old");
    // A long run of flushes without waiting must not stop the final wait from returning.
    for (int i = 0; i < 200; ++i) settings.flush();
    settings.flushAndWait();
}
