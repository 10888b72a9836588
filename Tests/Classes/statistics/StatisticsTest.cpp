/*
 * Plays a new player's first two days and checks what reaches the report server and what stays in
 * the local tables. A story runs in a process of its own, which kill can end at once, so numbers
 * that a later story needs travel through files in folder(). The steps of the two-day test build
 * on one another and must keep their order. The other tests cover the upload by the minute, a
 * player outside the sample and a database that cannot be opened.
 */
#include <filesystem>

#include <unistd.h>

#include "Classes/ads/AdsGame.h"
#include "base/Clock.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "host/Table.h"
#include "servers/Servers.h"
#include "servers/services/Reports.h"

namespace {

using testing::HasSubstr;
using testing::StartsWith;

// Noon is 20454 * 86400 + 43200, twelve hours into a UTC day, so the stories stay far from
// midnight.
constexpr int Noon = 1767268800, Day = 86400;

/// What the operator sees of one new player.
struct StatisticsTest : AdsGame {
    StatisticsTest() {
        // Days then begin at multiples of 86400 whatever the zone of the machine, and Noon is noon
        // for the game, too.
        setenv("TZ", "UTC", 1);
        useServers();
    }

    void startAt(int time, const std::function<void()>& story) {
        // The clock is set before the launch, so that the very first records carry this time
        // already.
        beforeLaunch([time] { base::clock::step(time); });
        start(story);
    }
    // Ends the process with no orderly end of the game. _exit runs no destructors and writes no
    // buffers, so settings and output are flushed first; a failed expectation leaves through the
    // exit code.
    void kill() {
        engine::Settings::get().flushAndWait();
        std::fflush(nullptr);
        _exit(HasFailure());
    }

    json::List reports(const char* gateway, int action) {
        settle();
        return servers::reports(servers(), gateway, action);
    }
    json::Value userRecord() { return reports("statistics", 113).back(); }
    Texts levelParts() {
        Texts parts;
        // The text begins with the level; the fourth value tells the event: 1 for a start, 2 for a
        // win, 3 for a restart and 4 for leaving. The tests compare such beginnings.
        for (const json::Value& record : reports("level", 203)) parts.push_back(record["f"].toText());
        return parts;
    }
    static GameTimeDataMonitor& monitor() { return *GameTimeDataMonitor::getInstance(); }
    static std::vector<LevelAction> attempts(int level) {
        return LevelActionStatistics::getInstance()->_queryLevelAction(level, level);
    }

    void seeTheStart() {
        wait(1);
        // The order of arrival is left open; what counts is that these four came and no fifth.
        EXPECT_THAT(levelParts(),
                    testing::UnorderedElementsAre(StartsWith("[0,1,27,1,1,0,"), StartsWith("[-1,1,27,1,1,0,"),
                                                  StartsWith("[-1,1,27,2,1,0,"), StartsWith("[1,1,27,1,1,0,")));
        EXPECT_EQ(reports("retention", 303).size(), 1u);
        const json::List slots = reports("retention", 304).at(0)["i"].asList();
        // The lines below index up to 75, so a list of another length has to stop here.
        ASSERT_EQ(slots.size(), 76u);
        for (int slot = 14; slot <= 18; ++slot) EXPECT_NE(slots[slot].asText(), "") << slot;
        EXPECT_EQ(slots[75].asInt(), 27);
    }

    void winTheFirstLevel() {
        wait(16);
        playOn();
        while (countLines("level 1 finished") == 0) frames();
        // The game was launched at Noon, so this is the time since the launch, and the reported
        // whole seconds may differ from it by one.
        const double played = base::clock::wallSeconds() - Noon;
        const json::Value record = reports("level", 203).back();
        EXPECT_THAT(record["f"].toText(), StartsWith("[1,1,27,2,1,"));
        EXPECT_NEAR(record["f"][5].asInt(), played, 1);
        EXPECT_FALSE(record.has("h"));
        // Taken from the level report, so that the two reports must agree to the second. With 20
        // seconds the day reads "1,20,1,3,2,…|1*1*20,N,-1*0".
        const std::string seconds = record["f"][5].toText();
        EXPECT_EQ(userRecord()["days"]["0"].asText(),
                  "1," + seconds + ",1,3,2,0,0,0,0.000,0,0,0*0*0|-1*1*0|1*1*" + seconds + ",N,-1*0");
        ASSERT_EQ(attempts(1).size(), 1u);
        EXPECT_EQ(attempts(1)[0].end_state, LEVEL_FINISH);
        EXPECT_NEAR(attempts(1)[0].play_time, played, 1);
    }

    void watchAVideoAndGoOn() {
        tapOnceThere("double");
        watchVideo();
        EXPECT_EQ(HollixAdStatistics::getInstance()->queryAdShowCount(ad::AdShowType::Video), 1);
        // The number of reports so far is also the index of the next one, so at(before) below is
        // the first report after the video.
        const size_t before = reports("statistics", 113).size();
        wait(3);
        tap("next");
        wait(1);
        waitForJigsaw();
        tapOnceThere("play");
        const json::Value record = reports("statistics", 113).at(before);
        EXPECT_THAT(record["days"]["0"].asText(), HasSubstr("PropVideo*1*1*1*0*0"));
        EXPECT_EQ(record["tas"].asInt(), 1);
    }

    void restartAndQuitTheSecond() {
        // "again" ends the first attempt and begins a second, "home" ends that one. This makes two
        // starts and two ends, which the reports tell apart by 3 and 4 and the local table by
        // LEVEL_FAIL and LEVEL_QUIT.
        for (const char* button : {"again", "home"}) {
            wait(5);
            tap("pause");
            tapOnceThere(button);
        }
        wait(1);
        Texts parts = levelParts();
        // The server returns the reports since the beginning, so those of other levels are dropped
        // first.
        std::erase_if(parts, [](const std::string& part) { return !part.starts_with("[2,"); });
        EXPECT_THAT(parts, testing::UnorderedElementsAre(StartsWith("[2,1,27,1,1,"), StartsWith("[2,1,27,3,1,"),
                                                         StartsWith("[2,1,27,1,0,"), StartsWith("[2,1,27,4,1,")));
        ASSERT_EQ(attempts(2).size(), 2u);
        EXPECT_EQ(attempts(2)[0].end_state, LEVEL_FAIL);
        EXPECT_EQ(attempts(2)[1].end_state, LEVEL_QUIT);
    }

    void leaveThreeTimes() {
        // Brings the total up to date before it is read. The same total is expected after the
        // three absences, so time away must not count as play.
        stayAway(0);
        const int played = gtuser2::GTUser::getInstance()->getTotalGameTime();
        // Being away for 100 seconds changes nothing, 121 begin another game, and 3601 begin
        // another game and another session.
        for (const auto& [away, games, sessions] : {std::tuple(100, 1, 1), {121, 2, 1}, {3601, 3, 2}}) {
            settle();
            stayAway(away);
            // Older reports are in the list as well, so the highest count is the current one.
            int most = 0;
            for (const json::Value& record : reports("statistics", 113)) most = std::max(most, record["tuc"].asInt());
            EXPECT_EQ(most, games);
            EXPECT_EQ(monitor().getTotalSessionCount(), sessions);
        }
        EXPECT_EQ(gtuser2::GTUser::getInstance()->getTotalGameTime(), played);
        base::replaceFile(folder() + "/played", std::to_string(played));
    }

    int playedYesterday() { return std::stoi(base::readFile(folder() + "/played").value()); }

    void seeTheReturn() {
        wait(1);
        const json::Value slots = reports("retention", 304).at(0)["i"];
        // The second launch is one day after the first.
        EXPECT_EQ(slots[2].asInt(), 1);
        for (int slot = 14; slot <= 18; ++slot) EXPECT_EQ(slots[slot].asText(), "") << slot;
        ASSERT_EQ(reports("retention", 305).size(), 1u);
        // The index is written as size_t(0) because a plain 0 could also be taken for a null
        // pointer, that is, for a key.
        const json::Value daily = reports("retention", 305)[0]["i"];
        // (Noon + Day) / 86400 is 20455 in whole days.
        EXPECT_EQ(daily[size_t(0)].asInt(), 20455);
        EXPECT_NEAR(daily[1].asInt(), Noon, 1);
        EXPECT_NEAR(daily[2].asInt(), playedYesterday(), 1);
        // The three games that leaveThreeTimes counted the day before.
        EXPECT_EQ(daily[3].asInt(), 3);
        EXPECT_EQ(daily[4].asInt(), 27);
        const json::Value days = reports("statistics", 113).at(0)["days"];
        EXPECT_TRUE(days.has("0") && days.has("1"));
    }
};

TEST_F(StatisticsTest, TheOperatorSeesTwoDaysOfANewPlayer) {
    startAt(Noon, [this] {
        seeTheStart();
        winTheFirstLevel();
        watchAVideoAndGoOn();
        restartAndQuitTheSecond();
        leaveThreeTimes();
    });
    startAt(Noon + Day, [this] {
        seeTheReturn();
        tapOnceThere("play");
        wait(30);
        engine::Application::get()->enterBackground();
        kill();
    });
    startAt(Noon + Day + 100, [this] {
        ASSERT_EQ(attempts(2).size(), 3u);
        // The killed game could not note how its attempt ended, so the next launch finds it as
        // interrupted, with the 30 seconds played until then. It is the third attempt, after the
        // two of the first day.
        EXPECT_EQ(attempts(2)[2].end_state, LevelAction::Interrupted);
        EXPECT_NEAR(attempts(2)[2].play_time, 30, 1);

        const int yesterday = monitor().getPlayTimeInDaySec(0, false), today = monitor().getPlayTimeInDaySec(1, false);
        // Playing longer than all of yesterday makes today's time the greater one, so a mix-up of
        // the two days would show. With 100 seconds yesterday and 30 today the wait is 107, and
        // 137 are written down.
        wait(float(yesterday + 7));
        base::replaceFile(folder() + "/days", json::Value(json::List{yesterday, today + yesterday + 7}).toText());
        kill();
    });
    startAt(Noon + Day + 400, [this] {
        const json::Value days = json::parse(base::readFile(folder() + "/days").value());
        EXPECT_EQ(monitor().getPlayTimeInDaySec(0, false), days[size_t(0)].asInt());
        // Accepts from 5 seconds less up to the full number, so 132 to 137 in that example: the
        // kill may cost the last seconds but must not add any.
        EXPECT_NEAR(monitor().getPlayTimeInDaySec(1, false), days[1].asInt() - 2.5, 2.5);
    });
}

TEST_F(StatisticsTest, TheFirstDayIsToldEachMinuteAndWhenTheNetworkIsBack) {
    beforeLaunch([] { HollixSdk::getInstance()->setIsUserBehaviorData(true); });
    start([this] {
        wait(1);
        for (const int action : {501, 502, 503}) EXPECT_FALSE(reports("general", action).empty()) << action;
        // The count is taken 58 seconds after the start and again after 61, so the full minute
        // lies between them and brings exactly one upload.
        wait(57);
        const size_t uploads = reports("statistics", 113).size();
        wait(3);
        EXPECT_EQ(reports("statistics", 113).size(), uploads + 1);
        EXPECT_EQ(userRecord()["ci22"].asInt(), 1);

        const size_t before = reports("retention", 304).size();
        // The start has sent this report for today already. The reset comes before the message
        // about the network, so that the report can go out again on the same day.
        HollixPlatform::resetReturnSendDay();
        host::entries().ask("common/CallNative", "nativeSendMessage2Cpp", "NetworkOnChange", "1");
        frames(2);
        EXPECT_EQ(reports("retention", 304).size(), before + 1);
    });
}

TEST_F(StatisticsTest, APlayerWhoIsNotSampledStillFillsTheTables) {
    std::string file = base::readFile(engine::builtAssetsFolder() + "/bin/ad.json").value();
    // The quotes are escaped in the file, so at + 2 skips a backslash and a quote and replaces
    // just the four digits. The new text no longer matches, which ends the loop.
    for (size_t at; (at = file.find("\\\"1000\\\"")) != file.npos;) file.replace(at + 2, 4, "0");
    setAsset("ad.json", file);
    start([this] {
        gtuser2::GTUser::getInstance()->updatePropNum(1, 2, 3, 4, {}, 0, 0);
        playOn();
        wait(3);
        EXPECT_TRUE(reports("level", 203).empty());
        EXPECT_TRUE(reports("statistics", 113).empty() && reports("statistics", 111).empty());
        EXPECT_FALSE(reports("retention", 304).empty());
        EXPECT_EQ(attempts(1).size(), 1u);
    });
}

TEST_F(StatisticsTest, ADatabaseThatIsNoneNeverCostsTheGame) {
    namespace fs = std::filesystem;
    // The path is known inside the running game, so a first launch writes it down for the test.
    start([this] { base::replaceFile(folder() + "/where", engine::Files::get().getWritablePath() + "database.db"); });
    const std::string database = base::readFile(folder() + "/where").value();
    const auto winAllTheSame = [this] {
        ASSERT_TRUE(waitFor("pause"));
        playOn();
        wait(3);
        EXPECT_EQ(countLines("level 1 finished"), 1);
        kill();
    };
    const std::string saved = folder() + "-saved";
    // A copy from before the damage, so that the second case begins with the same state and not
    // with what the first one left.
    fs::copy(folder(), saved, fs::copy_options::recursive | fs::copy_options::copy_symlinks);

    base::replaceFile(database, std::string(9000, '\x93'));
    start(winAllTheSame);

    fs::remove_all(folder());
    fs::rename(saved, folder());
    fs::remove(database);
    // A folder under the database's name cannot be opened as a file at all, unlike the 9000 equal
    // bytes above, which open but hold no database.
    fs::create_directory(database);
    start(winAllTheSame);
}

}  // namespace
