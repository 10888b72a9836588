#include "Crossing.h"
#include "base/Log.h"
#include "engine/stage/Application.h"
#include "engine/stage/Vibrator.h"
#include "host/Java.h"
#include "vorn_utils/QCore/Platform.h"

using crossing::expectCall;
using engine::Application;

TEST(EngineCrossing, EveryHelperIsFound) {
    vornutils::Platform& phone = *vornutils::Platform::getInstance();
    engine::Vibrator& vibrator = engine::Vibrator::get();
    vibrator.setEnabled(true);
    expectCall("getPackageName()", [] { EXPECT_EQ(host::packageName(), "org.example.gems"); });
    expectCall("getLocale()", [] { EXPECT_EQ(Application::getCurrentLanguageCode(), "zh-Hant"); });
    expectCall("getServerTime()", [&] { EXPECT_EQ(phone.getServerTime(), 1'700'000'000); });
    expectCall("getSystemUpTime()", [&] { EXPECT_EQ(phone.getSystemUpTime(), 12.5); });
    expectCall("saveToSharedPreferences(a, b)", [&] { phone.saveToSharedPreferences("a", "b"); });
    expectCall("readFromSharedPreferences(a)", [&] { EXPECT_EQ(phone.readFromSharedPreferences("a"), "b"); });
    expectCall("openURL(https://example.org)", [] { EXPECT_TRUE(Application::openURL("https://example.org")); });
    expectCall("showMessageBox(提示, 该拼图未解锁)", [] { Application::showMessageBox("该拼图未解锁", "提示"); });
    expectCall("vibrate(1, 2)", [&] { vibrator.vibrate(1, 2); });
    expectCall("vibratePredfined(click)", [&] { vibrator.vibrate("click"); });
    expectCall("playVibrationSequence(a)", [&] { vibrator.playVibrationSequence("a"); });
    expectCall("Java_reportLog(up to)", [&] { phone.reportLog(std::string("up to\0 the zero", 15)); });
    expectCall("Java_showDbgView()", [&] { phone.showDbgView(); });
    expectCall("Java_downloadAssetPack(a)", [&] { phone.downloadAssetPack("a"); });
}

TEST(EngineCrossing, TheStartAsksWhatPartOfTheWindowIsCovered) {
    EXPECT_EQ(engine::View::setup().safeArea, engine::Size(1, 0.9f));
}

TEST(EngineCrossing, TheActivityIsAtHandForPlainCalls) {
    JNIEnv* java = host::java()->environment();
    const host::LocalFrame frame(java);
    ASSERT_TRUE(host::java()->activity());
    EXPECT_TRUE(java->IsInstanceOf(host::java()->activity(), host::java()->findClass(java, "runner/GameActivity")));
}

TEST(EngineCrossing, AMethodThatThrowsCostsOneLine) {
    int lines = 0;
    const auto before = base::log::setHook([&](auto...) { ++lines; });
    const auto answer = host::call<int>("java/lang/Integer", "parseInt", "no number");
    base::log::setHook(before);
    EXPECT_TRUE(answer.found && answer.isNull);
    EXPECT_EQ(lines, 1);
    EXPECT_EQ(host::call<int>("java/lang/Integer", "parseInt", "12").value, 12);
}

TEST(EngineCrossing, WhatIsNoByteArrayIsUnreadable) {
    JNIEnv* java = host::java()->environment();
    const host::LocalFrame frame(java);
    EXPECT_TRUE(host::bytesFromJava(java, host::toJava(java, "text")).isUnreadable);
    EXPECT_FALSE(host::bytesFromJava(java, nullptr).isUnreadable);
}

TEST(EngineCrossing, ManyCallsLeaveNoReferenceBehind) {
    for (int i = 0; i < 100'000; ++i) {
        const auto reversed = host::call<host::Integers>("runner/Cross", "reverse", host::Integers{i, -1}, "text");
        ASSERT_EQ(reversed.value, (host::Integers{-1, i}));
    }
    const auto living = host::call<int>("runner/Cross", "countLiving");
    EXPECT_TRUE(living.found);
    EXPECT_EQ(living.value, 0);
}
