#include <thread>

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

using F = HollixFile;
using CountersTest = Sdk;

F& file() {
    return *F::getInstance();
}

struct Row {
    const char* key;
    std::function<int(F&)> read;
    std::function<void(F&)> change;
    int before = 0, after = 1;
    json::Value inStore = after;
};

/// The operation with its arguments filled in.
template <class Operation>
auto with(Operation operation, auto... arguments) {
    return [=](F& file) {
        if constexpr (std::is_member_function_pointer_v<Operation>)
            return (file.*operation)(arguments...);
        else
            return operation(arguments...);
    };
}

const Row rows[] = {
    {"HollixLoginGameNum", &F::getLoginGameNum, &F::addLoginGameNum},
    {"HollixGameTotalTimeSec", &F::getGameTotalTimeSec, with(&F::addGameTotalTimeSec, 9), 0, 9},
    {"HollixLevelTotalTimeSec", &F::getLevelTotalTimeSec, with(&F::addLevelTotalTimeSec, 8), 0, 8},
    {"HollixCurrentLevel", &F::getCurLevel, with(&F::setCurLevel, 4), 0, 4},
    {"CurMaxLevel", &F::getMaxLevel, [](F& f) { f.setMaxLevel(7), f.setMaxLevel(5); }, 0, 7},
    {"mLSN", &F::gLSN, &F::aLSN},
    {"mLFN", &F::gLFN, &F::aLFN},
    {"mASSN", &F::gASSN, &F::aASSN},
    {"PlayNumForLevel:3", with(&F::getPlayNumForLevel, 3), with(&F::addPlayNumForLevel, 3)},
    {"3levelFailNum", with(F::getLevelFailNum, 3), with(F::addLevelFailNum, 3)},
    {"3levelQuitNum", with(F::getLevelQuitNum, 3), with(F::addLevelQuitNum, 3)},
    {"1234", with(F::getFirstLevelState, 1, 23, 4), with(F::setFirstLevelState, 12, 3, 4), 1, 0, 99},
    {"TotalAdShowNum", &F::getTotalAdShowNum, &F::addTotalAdShowNum},
    {"AdDayShowNum2", with(F::getAdShowForDay, 2), with(F::setAdShowForDay, 2, 6), 0, 6},
    {"3LevelAdClick", with(F::getLevelAdClick, 3), with(F::setLevelAdClick, 3, 2), 0, 2},
    {"TotalBannerAdClickNum", &F::getTotalBannerAdClickNum, &F::addTotalBannerAdClickNum},
    {"TotalInterstitialAdClickNum", &F::getTotalInterstitialAdClickNum, &F::addTotalInterstitialAdClickNum},
    {"TotalInterstitialAdClickNum0", &F::getTotalInterstitialAdClickNum_admob,
     &F::addTotalInterstitialAdClickNum_admob},
    {"TotalInterstitialAdClickNum1", &F::getTotalInterstitialAdClickNum_facebook,
     &F::addTotalInterstitialAdClickNum_facebook},
    {"TotalInterstitialAdValidClickNum", &F::getTotalInterstitialAdValidClickNum,
     &F::addTotalInterstitialAdValidClickNum},
    {"TotalInterstitialAdValidClickNum0", &F::getTotalInterstitialAdValidClickNum_admob,
     &F::addTotalInterstitialAdValidClickNum_admob},
    {"TotalInterstitialAdValidClickNum1", &F::getTotalInterstitialAdValidClickNum_facebook,
     &F::addTotalInterstitialAdValidClickNum_facebook},
    {"LastAdShowDay", &F::getLastSendAdShowDay, with(&F::setLastSendAdShowDay, 5), 0, 5},
    {"3IsLevelAdClickSend", with(F::getLevelAdClickSend, 3), with(F::setLevelAdClickSendFinished, 3)},
    {"isAdVipUserSend", &F::getAdVipUserSend, with(F::setAdVipUserSend), 0, 1, true},
    {"2SendScreenRecordFinished", with(F::isSendScreenRecordFinished, 2), with(F::setSendScreenRecordFinished, 2), 0, 1,
     true},
    {"UserBehaviorIsDeviceInfoSendFinished", &F::isDeviceInfoSendFinished, with(&F::setDeviceInfoSendFinish, true)},
    {"isSendDeviceInfoFinished", &F::isDeviceInfoSendFinished_levelStatistics,
     with(&F::setDeviceInfoSendFinish_levelStatistics, true)},
    {"isLevelStatisticsUserState", &F::getLevelStatisticsUserState, with(&F::setLevelStatisticsUser, true), -1},
    {"IsGTStatisticsUserState", &F::getGTStatisticsUserState, with(&F::setGTStatisticsUser, false), -1, 0},
    {"IsGT2StatisticsUserState", &F::getGT2StatisticsUserState, with(&F::setGT2StatisticsUser, true), -1},
    {"IsEUCountryState", &F::getIsEUCountryState, with(&F::setIsEUCountryState, 1), -1},
    {"Is2DayLoginUser", &F::getIs2DayLoginUser, with(&F::setIs2DayLoginUser, 1), -2},
    {"HollixServerConfigAdVersion", with(F::getServerConfigAdVersion), with(F::setServerConfigAdVersion, 7), 0, 7},
    {"HollixFirstLaunchSec", &F::getFirstLaunchSec, with(&F::setFirstLaunchSec, 60), 1'800'000'000, 60},
    {"HollixFirstLaunchMin", &F::getFirstLaunchMin, with(&F::setFirstLaunchMin, 1), 30'000'000},
};

TEST_F(CountersTest, EachHasItsKeyAndOutlivesTheLaunch) {
    launch([this] {
        for (const Row& row : rows) {
            EXPECT_EQ(row.read(file()), row.before) << row.key;
            row.change(file());
            EXPECT_EQ(row.read(file()), row.after) << row.key;
            EXPECT_EQ(stored(row.key), row.inStore) << row.key;
        }
        F::addCrashRecord();
    });
    launch([] {
        for (const Row& row : rows) EXPECT_EQ(row.read(file()), row.after) << row.key;
        EXPECT_EQ(engine::Settings::get().getInt("HXCrashTimes"), 1);
    });
}

TEST_F(CountersTest, WhatTheFirstLaunchFixesStays) {
    launch([this] {
        EXPECT_TRUE(file().isFirstLaunchGame());
        EXPECT_EQ(stored("isNewUser_1"), 1);
        EXPECT_TRUE(file().isFirstLaunchGame());
        EXPECT_TRUE(HollixUserData::getIsFirstInstallVersion());
        file().getFirstLaunchSec();
        F::setServerConfig("of version 1");
        EXPECT_EQ(stored("HollixServerConfig1"), "of version 1");
    });
    launch([this] {
        base::clock::advance(5000);
        answer("getAppVersion", [] { return 2; });
        EXPECT_FALSE(file().isFirstLaunchGame());
        EXPECT_EQ(file().getFirstLaunchSec(), Morning);
        EXPECT_EQ(stored("StatisticsFirstVersionCode"), 1);
        EXPECT_FALSE(HollixUserData::getIsFirstInstallVersion());
        EXPECT_EQ(F::getServerConfig(), "");
    });
}

TEST_F(CountersTest, InstallationsWithTheSameChanceHaveDifferentUserIds) {
    launch([this] {
        EXPECT_THAT(file().getRandomUUID(), testing::MatchesRegex("[a-z0-9]{50}"));
        store("first id", file().getRandomUUID());
    });
    launch([this] {
        EXPECT_EQ(file().getRandomUUID(), stored("first id").asText());
        store("RandomUUID", "");
    });
    launch([this] { EXPECT_NE(file().getRandomUUID(), stored("first id").asText()); });
}

TEST_F(CountersTest, OnlyWhatIsUndecidedIsReadAgain) {
    launch([this] {
        file().getMaxLevel();
        file().getIsEUCountryState();
        store("CurMaxLevel", 9);
        store("IsEUCountryState", 1);
        EXPECT_EQ(file().getMaxLevel(), 0);
        EXPECT_EQ(file().getIsEUCountryState(), 1);
    });
}

TEST_F(CountersTest, ASlowReaderOnAnotherThreadUndoesNoAddition) {
    launch([this] {
        bool isFirst = true;
        answer("getIntForKey", [&](std::string, int) {
            if (std::exchange(isFirst, false)) std::thread([] { file().addGameTotalTimeSec(50); }).join();
            return 100;
        });
        EXPECT_EQ(file().getGameTotalTimeSec(), 150);
    });
}

TEST_F(CountersTest, AdPackagesAreAScrambledSet) {
    launch([this] {
        store("HollixAdPackageSet", "damaged");
        for (const char* name : {"a.b", "c.d", "a.b"}) F::addAdPackage(name);
        EXPECT_EQ(HollixTool::decrypt(stored("HollixAdPackageSet").asText()), R"(["a.b", "c.d"])");
        F::setAdDataArrayString("icon", "[1]");
        EXPECT_EQ(HollixTool::decrypt(stored("iconHollixAdDataArrayString").asText()), "[1]");
        EXPECT_EQ(F::getAdDataArrayString("icon") + F::getAdDataArrayString("list"), "[1]");
    });
}

TEST_F(CountersTest, AdRulesRememberOutcomesButNotCounts) {
    launch([] {
        HollixUserData& user = *HollixUserData::getInstance();
        EXPECT_EQ(user.getLastAdRequestStatus(3), -1);
        user.setLastAdRequestStatus(3, false);
        user.setLastAdPreloadSuccessEcpm(3, 2.5f);
        user.incrementLaunchAdRequestCount(3);
        EXPECT_EQ(user.getLaunchAdRequestCount(3), 1);
        EXPECT_EQ(user.getLaunchAdShowCount(3), 0);
    });
    launch([] {
        EXPECT_EQ(engine::Settings::get().getInt("ad_rule_last_request_status_3", -1), 0);
        EXPECT_EQ(engine::Settings::get().getFloat("ad_rule_last_preload_success_ecpm_3"), 2.5f);
        EXPECT_EQ(HollixUserData::getInstance()->getLaunchAdRequestCount(3), 0);
    });
}

}  // namespace
