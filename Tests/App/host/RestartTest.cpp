#include <filesystem>

#include "Support/Game/Game.h"
#include "host/Phone.h"
#include "host/Restart.h"

namespace fs = std::filesystem;

namespace {

struct RestartTest : Game {};

/// The program that starts anew is this one, and its arguments make it leave a file where it was started.
TEST_F(RestartTest, TheProgramStartsAnewWithItsArgumentsInItsFolder) {
    static char name[] = "test", nothing[] = "--gtest_filter=-*", report[] = "--gtest_output=xml:again.xml";
    static char* arguments[] = {name, nothing, report, nullptr};
    const fs::path before = fs::current_path(), home = folder() + "/home";
    fs::create_directory(home);
    fs::current_path(home);
    desktop::allowRestart({arguments, 3});
    fs::current_path(before);

    start([] { host::call(host::NativeUtils, "saveToSharedPreferences", "a<", "b&"); });
    EXPECT_FALSE(fs::exists(home / "again.xml"));
    start([this] {
        EXPECT_EQ(host::call<std::string>(host::NativeUtils, "readFromSharedPreferences", "a<").value, "b&");
        host::call(desktop::Platform, "restartApplication", 500);
        frames();
    });
    EXPECT_TRUE(fs::exists(home / "again.xml"));
}

}  // namespace
