#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "FakeJava.h"
#include "base/Log.h"
#include "host/Java.h"
#include "host/Table.h"

using namespace host;

namespace {

constexpr auto Class = "game/Phone";
const std::string Text = "宝石 💎 é";

/// The same questions to both back ends.
void askEverything(Backend& phone) {
    EXPECT_EQ(phone.ask<int>(Class, "twice", 21).value, 42);
    EXPECT_EQ(phone.ask<std::string>(Class, "echo", Text).value, Text);
    EXPECT_EQ(phone.ask<std::string>(Class, "echo", "").value, "");
    EXPECT_TRUE(phone.ask(Class, "note", Text).found);

    const auto missing = phone.ask<double>(Class, "missing");
    EXPECT_FALSE(missing.found);
    EXPECT_EQ(missing.value, 0);
    EXPECT_FALSE(phone.ask<int>("game/NoSuchClass", "twice", 21).found);
    EXPECT_FALSE(phone.ask<int>(Class, "twice", 21.0).found) << "the types belong to the name";

    const auto thrown = phone.ask<std::string>(Class, "fail");
    EXPECT_TRUE(thrown.found);
    EXPECT_EQ(thrown.value, "");
}

}  // namespace

TEST(Host, TableAnswersInPlaceOfJava) {
    int lines = 0;
    const auto before =
        base::log::setHook([&](auto, auto, std::string_view line) { lines += line.starts_with("nobody"); });
    Table phone;
    std::string noted;
    phone.answer(Class, "twice", [](int number) { return 2 * number; });
    phone.answer(Class, "echo", [](const std::string& text) { return text; });
    phone.answer(Class, "note", [&](std::string_view text) { noted = text; });
    phone.answer(Class, "fail", []() -> std::string { throw std::runtime_error("no signal"); });
    askEverything(phone);
    EXPECT_EQ(noted, Text);
    EXPECT_EQ(lines, 3);
    phone.ask<double>(Class, "missing");
    EXPECT_EQ(lines, 3) << "one line for each method";
    base::log::setHook(before);
}

TEST(Host, JavaAnswersAndNothingStaysBehind) {
    FakeJava java;
    {
        JavaBackend phone(java.environment(), Class);
        askEverything(phone);
        EXPECT_EQ(java.noted, Text);
        std::thread([&] { EXPECT_EQ(phone.ask<int>(Class, "twice", 4).value, 8); }).join();
        EXPECT_EQ(java.attached, 0) << "the thread signed off";
        EXPECT_EQ(phone.ask<std::string>(Class, "none").value, "") << "a null string is empty";
    }
    EXPECT_FALSE(java.hasException);
    EXPECT_EQ(java.openFrames, 0);
    EXPECT_EQ(java.globalReferences, 0);
}

TEST(Host, PhoneCallsIn) {
    FakeJava java;
    std::string heard;
    entries().answer(NativeUtils, "addAssetPath", [&](std::string key, std::string path) { heard = key + "=" + path; });
    java.callAddAssetPath("a", Text);
    EXPECT_EQ(heard, "a=" + Text);
    entries().answer(NativeUtils, "addAssetPath", [](std::string, std::string) {});
}
