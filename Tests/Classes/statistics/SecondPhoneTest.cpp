/*
 * Takes one player from a first phone to a second and checks the report sent after the cloud's
 * save was chosen there: the days come from the first phone, the ids from the second. Both phones'
 * reports are kept as JSON files, which the last story reads back for the comparison.
 */
#include "Classes/account/Account.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/statistics/tools/DeviceIdUtils.h"
#include "servers/Servers.h"
#include "servers/services/Reports.h"

namespace {

struct SecondPhoneTest : Account {
    json::Value userRecord() {
        wait(1);
        return servers::reports(servers(), "statistics", 113).back();
    }
    /// With the device's id as it is now: that comes after the first upload.
    void remember(const std::string& phone) {
        json::Object record = userRecord().asObject();
        record["di"] = DeviceIdUtils::getDeviceId();
        EXPECT_NE(record["di"].asText(), "");
        base::replaceFile(folder() + "/" + phone + ".json", json::Value(record).toText());
    }
    json::Value recall(const std::string& phone) {
        return json::parse(base::readFile(folder() + "/" + phone + ".json").value());
    }
};

TEST_F(SecondPhoneTest, ReportsTheFirstOnesDaysUnderItsOwnIds) {
    useServers();
    beginAt(3);
    start([] {});
    // A day has 86400 seconds, so phone A's second launch falls on the player's day 1.
    beforeLaunch([] { base::clock::jump(86400); });
    start([this] {
        openSettings();
        saveAndSignIn();
        EXPECT_EQ(takeNotice(), "成功1");
        remember("A");
    });

    takePhone("B");
    beginAt(2);
    start([this] {
        openSettings();
        remember("B");
        saveAndSignIn();
        // Phone B began at level 2 and the save of phone A stands at 3.
        EXPECT_EQ(conflict(), "2 against 3, cloud chosen");
        tap("keep");
        // Runs until the game ends itself after the choice, but for 600 rounds at most, so a game
        // that stays open cannot hang the test.
        for (int i = 0; i < 10 * 60 && !engine::Director::get().isEnding(); ++i) frames();
    });

    start([this] {
        const json::Value record = userRecord(), first = recall("A"), second = recall("B");
        EXPECT_EQ(record["days"]["0"].asText(), first["days"]["0"].asText());
        EXPECT_TRUE(record["days"].has("1"));
        for (const char* id : {"di", "ruid"}) {
            EXPECT_EQ(record[id].asText(), second[id].asText()) << id;
            EXPECT_NE(record[id].asText(), first[id].asText()) << id;
        }
    });
}

}  // namespace
