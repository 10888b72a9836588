/*
 * Follows a new player through the first day, a won level and the return on the next day, and
 * checks the reports that arrive at the test servers. The helpers fetch them by gateway and action
 * number and pick out the parts to compare. The second start continues with the data of the first.
 */
#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "base/Clock.h"
#include "engine/stage/Application.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "host/Table.h"
#include "servers/Servers.h"
#include "servers/services/Reports.h"

namespace {

using testing::StartsWith;

struct StatisticsTest : Game {
    json::List reports(const char* gateway, int action) {
        // Without settling first, a report still on its way would be missed.
        settle();
        return servers::reports(servers(), gateway, action);
    }
    std::vector<std::string> levelParts() {
        std::vector<std::string> parts;
        for (const json::Value& record : reports("level", 203)) parts.push_back(record["f"].toText());
        return parts;
    }
    std::vector<std::string> linesOfDay(const char* day) {
        std::vector<std::string> lines;
        for (const json::Value& record : reports("statistics", 113)) lines.push_back(record["days"][day].asText());
        return lines;
    }
};

TEST_F(StatisticsTest, TheOperatorSeesANewPlayerWinAndComeBack) {
    useServers();
    start([this] {
        wait(1);
        // The order of arrival is left open and only the beginnings are compared, but there must
        // be exactly these four.
        EXPECT_THAT(levelParts(),
                    testing::UnorderedElementsAre(StartsWith("[0,1,27,1,1,0,"), StartsWith("[-1,1,27,1,1,0,"),
                                                  StartsWith("[-1,1,27,2,1,0,"), StartsWith("[1,1,27,1,1,0,")));
        EXPECT_EQ(reports("retention", 303).size(), 1u);
        const json::Value slots = reports("retention", 304).at(0)["i"];
        EXPECT_NE(slots[14].asText(), "");
        EXPECT_EQ(slots[75].asInt(), 27);

        winLevel();
        EXPECT_THAT(levelParts(), testing::Contains(StartsWith("[1,1,27,2,1,")));
        // The pattern leaves open two whole numbers and fixes all the rest, so a new or moved
        // field shows up here.
        EXPECT_THAT(linesOfDay("0"),
                    testing::Contains(testing::MatchesRegex(
                        R"(1,[0-9]+,1,3,2,0,0,0,0\.000,0,0,0\*0\*0\|-1\*1\*0\|1\*1\*[0-9]+,N,-1\*0)")));
        // The range from 0 to INT64_MAX takes in every moment, so the single win must be found.
        EXPECT_EQ(LevelActionStatistics::getInstance()->getTotalLevelFinishNum(0, INT64_MAX), 1);

        wait(60);
        EXPECT_EQ(reports("statistics", 113).back()["ci22"].asInt(), 1);
    });

    // 86400 seconds are one day, and the jump comes before the launch, so the game wakes up on the
    // day after.
    beforeLaunch([] { base::clock::jump(86400); });
    start([this] {
        wait(1);
        const json::Value slots = reports("retention", 304).at(0)["i"];
        // On the new day slot 2 has become 1, and slot 14, which was filled on the first day, is
        // empty.
        EXPECT_EQ(slots[2].asInt(), 1);
        EXPECT_EQ(slots[14].asText(), "");
        ASSERT_EQ(reports("retention", 305).size(), 1u);
        EXPECT_GE(reports("retention", 305)[0]["i"][2].asInt(), 60);
        // The day before is reported along with the new one.
        EXPECT_NE(linesOfDay("0").at(0), "");
        EXPECT_NE(linesOfDay("1").at(0), "");

        const size_t before = reports("retention", 304).size();
        // After the reset, news of the network must bring exactly one more of these reports.
        HollixPlatform::resetReturnSendDay();
        host::entries().ask("common/CallNative", "nativeSendMessage2Cpp", "NetworkOnChange", "1");
        frames(2);
        EXPECT_EQ(reports("retention", 304).size(), before + 1);
    });
}

}  // namespace
