#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"
#include "hollix_sdk/HolliXClass/statistics/reports/UserBehaviorData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "servers/Servers.h"
#include "servers/services/Reports.h"

namespace {

using base::clock::jump;
using gtuser2::GTDataDay;

constexpr int Day = 86400;
constexpr char Items[] = "/statistics/www/wwwroot/gateway.php?act=111";

struct ReportsTest : Sdk {
    servers::Servers* gateways = nullptr;

    static gtuser2::GTUser& user() { return *gtuser2::GTUser::getInstance(); }
    static HollixRetained& retained() { return *HollixRetained::getInstance(); }
    static HollixLevelStatistics& levels() { return *HollixLevelStatistics::getInstance(); }
    static std::string queue() { return engine::Settings::get().getText("user_data_gt_unsendList_prop_202"); }
    static void reward() { user().updatePropNum(1, 2, 3, 4, {}, 0, 0); }

    /// A launch of a sampled player, so many seconds after the first morning.
    void play(int later, const std::function<void()>& story) {
        launch([&] {
            servers::Servers servers(folder() + "/servers");
            gateways = &servers;
            asset("bin/app.txt", "version = 3\n");
            ASSERT_TRUE(servers.writeContent(folder() + "/assets", folder() + "/copy"));
            asset("app.txt", *base::readFile(folder() + "/copy/bin/app.txt"));
            jump(later);
            HollixFile::getInstance()->setGTStatisticsUser(true);
            HollixFile::getInstance()->setLevelStatisticsUser(true);
            retained().init();
            user().setup(27);
            story();
            frames(4);
        });
    }

    json::List all(const char* gateway, int action) {
        frames(4);
        return servers::reports(*gateways, gateway, action);
    }
    json::Value last(const char* gateway, int action) {
        const json::List records = all(gateway, action);
        return records.empty() ? json::Value() : records.back();
    }
    std::string daysSent() {
        const json::Value record = last("statistics", 113);
        std::string days;
        for (const auto& [day, line] : record["days"].asObject()) days += day;
        return days;
    }
    std::string itemsSent() {
        const json::Value record = last("statistics", 111);
        std::string numbers;
        for (const json::Value& item : record["props"].asList()) numbers += item["ai"].toText();
        return numbers;
    }
};

TEST(DayLine, IsReadAsItWasWritten) {
    const auto again = [](const std::string& line) {
        GTDataDay day;
        day.init(line);
        return day.toJsonString();
    };
    const std::string whole = "1,2,3,4,5,6,7,8,4.990,9,10,12*1*40|13*2*31,p*1*2*3*4*5|q*0*0*0*0*1,11*1|12*0";
    EXPECT_EQ(again(whole), whole);
    EXPECT_EQ(again(whole + ",1"), "");
    EXPECT_EQ(again("1,x,0,0,0,0,0,0,nan,0,0,12*1||7,p*1*2*3*4|q*1,"),
              "1,0,0,0,0,0,0,0,0.000,0,0,12*1*0,p*1*2*3*4*0,N");
}

TEST_F(ReportsTest, TheRecordOutlivesItsLaunch) {
    play(0, [] {
        user().purchase(1, 2, 2.5f, 3, {{7, 5}}, 0, 0);
        user().userAlterGem(-5);
        user().setCustomInt(75, 9);
        user().hasDisplayPlacement("a,b", true, "");
        user().dbgInfo("it's");
    });
    play(10, [this] {
        user().packToServer();
        const json::Value record = last("statistics", 113);
        const json::Object expected{{"tp", 2.5}, {"tpc", 1}, {"pps", "7:5"}, {"gc", -5},     {"tcg", 5},
                                    {"ci75", 9}, {"tas", 1}, {"tuc", 2},     {"dbg", "its"}, {"flt", Morning}};
        for (const auto& [key, value] : expected) EXPECT_EQ(record[key].toText(), value.toText()) << key;
        EXPECT_EQ(record["days"]["0"].asText(), "1,0,2,0,0,0,0,0,2.500,1,5,N,ab*0*0*1*0*1,-1*0|-1*0");
    });
}

TEST_F(ReportsTest, LaterDaysUploadMoreRarely) {
    play(0, [] {});
    play(Day, [this] {
        const auto uploadAfter = [this](int seconds) {
            jump(seconds);
            user().packToServer();
            return all("statistics", 113).size();
        };
        EXPECT_EQ(uploadAfter(0), 1u);
        EXPECT_EQ(uploadAfter(119), 1u);
        EXPECT_EQ(uploadAfter(1), 2u);
        EXPECT_EQ(uploadAfter(-3600), 3u);
        for (int i = 0; i < 3; ++i) uploadAfter(120);
        EXPECT_EQ(daysSent(), "01");
        uploadAfter(120);
        EXPECT_EQ(daysSent(), "1") << "The seventh of a day";
        EXPECT_EQ(uploadAfter(729 * Day), 7u);
        EXPECT_EQ(user().getTodayIndex(), -1);
    });
}

TEST_F(ReportsTest, TheBackgroundIsNoPlayTime) {
    play(0, [] {
        jump(10);
        for (int away : {120, 121}) {
            user().onPause();
            jump(-3600);
            jump(away);
            user().packToServer();
            user().onResume();
        }
        EXPECT_EQ(user().getTotalGameTime(), 10);
        EXPECT_EQ(user().getUserTotalUseCount(), 2);
    });
}

TEST_F(ReportsTest, ItemsWaitUntilTheyAreAccepted) {
    play(0, [this] {
        gateways->setFault(Items, {servers::Fault::Fail});
        reward();
        reward();
    });
    play(10, [this] {
        gateways->settings().set("statistics_timeout", "1");
        reward();
        EXPECT_EQ(itemsSent(), "123");
        gateways->settings().set("statistics_timeout", "0");
        reward();
        EXPECT_EQ(itemsSent(), "1234");
        EXPECT_EQ(queue(), "");

        gateways->setFault(Items, {servers::Fault::Fail});
        reward();
        frames(4);
        gateways->setFault(Items, {});
        reward();
        EXPECT_EQ(itemsSent(), "6") << "The one before is still under way.";
        EXPECT_EQ(json::parse(queue())[size_t(0)]["ai"].asInt(), 5);
    });
}

TEST_F(ReportsTest, ALongQueueArrivesInParts) {
    play(0, [this] {
        std::map<int, int> items;
        for (int i = 0; i < 400; ++i) items[i * 5000011] = i * 5333333;
        user().updatePropNum(1, 2, 3, 4, items, 0, 0);
        seconds(1);
        std::set<int> arrived;
        for (const json::Value& report : all("statistics", 111))
            for (const json::Value& item : report["props"].asList()) arrived.insert(item["ai"].asInt());
        EXPECT_EQ(arrived.size(), 401u);
        EXPECT_TRUE(queue().empty());
    });
}

TEST_F(ReportsTest, OfItemsThatNeverArriveTheNewestThousandStay) {
    play(0, [this] {
        gateways->setFault(Items, {servers::Fault::Fail});
        std::map<int, int> items;
        for (int i = 0; i < 400; ++i) items[i] = 1;
        for (int i = 0; i < 3; ++i) user().updatePropNum(1, 2, 3, 4, items, 0, 0);
        const json::List left = json::parse(queue()).asList();
        EXPECT_EQ(left.size(), 1000u);
        EXPECT_EQ(left.back()["ai"].asInt(), 3 * 401);
        EXPECT_EQ(left.back()["pc"].asInt(), 3);
    });
}

TEST_F(ReportsTest, LevelRecordsCarryWhatTheGameGave) {
    play(0, [this] {
        HollixFile::setLevelAdClick(6, 3);
        levels().setLevelGameSpareForIndex(49, 5);
        levels().setLevelGameSpareForIndex(50, 6);
        levels().levelFinish_statistics(27, 7, 11, 12, 13, 14, 15, "moves", {});
        const json::Value first = last("level", 203);
        EXPECT_THAT(first["f"].toText(), testing::StartsWith("[7,1,27,2,1,0,0,11,12,13,14,15,0,3,1,0,0,"));
        EXPECT_EQ(first["f"].asList().size(), 70u);
        EXPECT_EQ(first["f"][69].asInt(), 5);
        EXPECT_EQ(first["g"].asList().size(), 24u);
        EXPECT_EQ(first["g"][1].asInt(), 8);
        EXPECT_EQ(HollixTool::decompress(first["r"].asText()), "moves");
        EXPECT_TRUE(first.has("h"));

        levels().levelFinish_statistics_v2(27, 7, 0, 0, 0, 0, 0, "", std::vector(75, 4), 9, {});
        const json::Value second = last("level", 203);
        EXPECT_THAT(second["f"].toText(), testing::StartsWith("[7,1,27,2,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,4,"));
        EXPECT_EQ(second["f"][80].asInt(), 9);
        EXPECT_FALSE(second.has("h") || second.has("r"));

        levels().statistics_uploadReplay(27, 0, 1, "", 3, 120, 5, 0, 0, 0, 0, 8);
        EXPECT_THAT(last("level", 301)["p_i"].toText(), testing::EndsWith(",1,27,0,1,120,3,5,0,0,0,0,8]"));
        EXPECT_EQ(last("level", 301)["p"].asText(), HollixPlatform::getPackageName());
    });
}

TEST_F(ReportsTest, AnUnsampledPlayerSendsOnlyRetention) {
    play(0, [this] {
        HollixFile::getInstance()->setGTStatisticsUser(false);
        HollixFile::getInstance()->setLevelStatisticsUser(false);
        levels().levelStart_statistics(27, 1);
        reward();
        EXPECT_EQ(all("retention", 304).size(), 1u);
        EXPECT_EQ(gateways->requests("*/gateway.php").size(), 2u);
        EXPECT_EQ(queue(), "");
    });
}

TEST_F(ReportsTest, BehaviourIsToldOfTheFirstTenLevels) {
    play(0, [this] {
        HollixSdk::getInstance()->setIsUserBehaviorData(true);
        const auto leaveAt = [](int level) {
            HollixFile::getInstance()->setMaxLevel(level);
            UserBehaviorData::getInstance()->sendGameOutInfo(true);
        };
        leaveAt(10);
        EXPECT_EQ(all("general", 502).size(), 1u);
        leaveAt(11);
        EXPECT_EQ(all("general", 502).size(), 1u);

        levels().levelStart_statistics(27, 11);
        EXPECT_TRUE(all("general", 503).empty());
        levels().levelStart_statistics(27, 3);
        EXPECT_EQ(last("general", 503)["lvInfo"].asText(), "@0,0,0,0,0");
        levels().levelQuit_statistics(27, 3, 0, 0, "", {});
        EXPECT_TRUE(last("general", 501).has("deviceInfo"));
    });
}

TEST_F(ReportsTest, TenClicksAreToldOnce) {
    play(0, [this] {
        for (int clicks = 1; clicks <= 11; ++clicks) {
            HollixFile::getInstance()->addTotalInterstitialAdClickNum();
            HollixAdStatistics::getInstance()->sendAdVipUser();
            EXPECT_EQ(all("general", 301).size(), clicks < 10 ? 0u : 1u) << clicks;
        }
    });
}

TEST_F(ReportsTest, OnceSwitchedOnTheAdsOfADayAreToldOnTheNext) {
    play(0, [this] {
        HollixAdStatistics& ads = *HollixAdStatistics::getInstance();
        ads.sendAdPositionShow("Before");
        ads.setOpenAdPositionShowAdStatistics();
        for (int later : {0, 0, 3 * Day, 0}) {
            jump(later);
            ads.sendAdPositionShow("Before");
            frames(4);
        }
        std::string days;
        for (const servers::Request& request : gateways->requests("*/testAdPosDay.php")) days += request.query;
        EXPECT_EQ(days, "packname=org.example.gems&times=2&spareDay=1");
        EXPECT_THAT(gateways->requests("*/testAdPos.php").back().query, testing::EndsWith("&pos=Before_4"));
    });
}

TEST_F(ReportsTest, EachDayOfReturnHasItsBit) {
    for (int day : {0, 1, 32, 33}) play(day * Day, [] { retained().applicationOnResume(); });
    play(400 * Day, [this] {
        HollixFile::getInstance()->setDeviceId("late");
        retained().applicationOnResume();
        const json::Value slots = last("retention", 304)["i"];
        EXPECT_EQ(slots.asList().size(), 76u);
        EXPECT_THAT(slots.toText(), testing::HasSubstr(",1800000000,-2147483647,1,0,0,0,0,0,0,0,-2147483648,"));
        EXPECT_EQ(slots[20].asText(), "late");
        EXPECT_EQ(last("retention", 305)["i"][1].asInt(), Morning + 33 * Day);
    });
}

TEST_F(ReportsTest, WhatTheHostHadCountedSurvivesARestart) {
    launch([this] {
        store("ReturnFirstVersionCode", 5);
        store("ReturnUseTime_" + std::to_string(Morning / Day - 10), 77);
        store("ReturnUnitLoginDay2_1", 6);
        store("Return_IntSpareList_4", 8);
        retained().init();
    });
    launch([this] {
        retained().init();
        EXPECT_EQ(retained().getUseSecForDay(Morning / Day - 10), 77);
        EXPECT_EQ(retained().getIntSpare(4), 8);
        EXPECT_EQ(stored("VORNReturnArray").asText(), "0,6,0,0,0,0,0,0,0,0");
    });
}

TEST_F(ReportsTest, NonsenseCostsNoMoreThanItsData) {
    launch([] {
        for (const char* key : {"user_data_gt_214_201", "user_data_gt_unsendList_prop_202", "GameLoginAndSessionNum",
                                "LevelActionStatistics_Temp_LevelAction_Data", "GDTM_LastGameTime"})
            engine::Settings::get().set(key, std::string("[{}, -7, \"x\"]"));
    });
    play(0, [this] {
        for (auto fault : {servers::Fault::Nonsense, servers::Fault::CutOff}) {
            gateways->setFault("*", {fault});
            levels().levelStart_statistics(27, 1);
            reward();
            seconds(6);
            EXPECT_NE(queue(), "");
        }
        EXPECT_EQ(user().getUserTotalUseCount(), 1);
        jump(-365 * Day);
        levels().levelQuit_statistics(27, 1, 0, 0, "", {});
        seconds(6);
        EXPECT_EQ(user().getTodayIndex(), -1);
    });
}

}  // namespace
