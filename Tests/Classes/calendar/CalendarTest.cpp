/*
 * Plays the daily calendar on a clock that is set to a known day, and reads the page back as text.
 * openCalendar and turn move through the pages, playSelectedDay begins a day's level, and a win
 * comes either by touches or, where playing doesn't matter, by winUnplayed. grid turns the month
 * in sight into one string, so a single comparison covers won, selected, present and coming days.
 * Earlier wins are put in place by store, which needs a launch of its own before the one that is
 * tested.
 */
#include <numeric>

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "daily_sign_in/data/DataSerializeService.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "puzzle/MetaGameController.h"
#include "system/MetaGameDelegateImpl.h"
#include "system/WareloomSystem.h"

namespace {

using dsi_activity::DataSerializeService;
using testing::HasSubstr;

// Local time in March 2026, as tm counts months from 0 and years from 1900.
double march(int day, int hour) {
    return base::clock::fromLocal({.tm_hour = hour, .tm_mday = day, .tm_mon = 2, .tm_year = 126});
}

/// A player at level 8, on Wednesday, 4 March 2026, at noon.
struct CalendarTest : Game {
    CalendarTest() {
        beforeLaunch([] { base::clock::step(march(4, 12)); });
        beginAt(8);
    }

    /// The calendar's files and the map's pictures come from workers, which the stepped clock doesn't wait for.
    void arrive() {
        settle();
        ASSERT_TRUE(waitFor("play"));
        wait(2);
    }
    void openCalendar() {
        arrive();
        tap("calendarIcon");
        wait(0.6f);
    }
    void turn(const char* arrow) {
        tap(arrow);
        wait(0.5f);
    }
    void playSelectedDay() {
        tap("playDay");
        wait(1);
    }
    // The button is one of the pause dialog: "home" gives the level up, "again" begins it anew.
    void leaveByPause(const char* button) {
        tap("pause");
        tapOnceThere(button);
        wait(1);
    }
    void winByTouches() {
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("calendarPage"));
        wait(2.5f);
    }
    /// As the puzzle tells it, for stories in which the playing doesn't matter.
    void winUnplayed() {
        const Vellora::LevelIdentity level{0, MetaGameController::getInstance()->getLevelId()};
        MetaGameDelegateImpl::getInstance()->onGameFinished(level);
        MetaGameDelegateImpl::getInstance()->onGameExited(level);
        wait(2.5f);
    }

    /// The weeks that are seen. "." is no day, "*" a won one, "[4]" the selected, "(4)" today and "-" one to come.
    std::string grid() {
        std::string weeks;
        // Stops at the first week that isn't in sight. Six are the most a month can need: with the
        // 1st on a Saturday, 1 + 28 + 2 days make 31.
        for (int week = 1; week <= 6 && sees("grid/week" + std::to_string(week)); ++week) {
            for (const char* day : {"sun", "mon", "tue", "wed", "thu", "fri", "sat"})
                weeks += cell("grid/week" + std::to_string(week) + "/" + day + "/") + " ";
            // Puts the end of the week in the place of the last space.
            weeks.back() = '|';
        }
        return weeks;
    }
    // The order of the questions decides when several signs are in sight: a won day is "*" even if
    // it is today, and today is "[4]" instead of "(4)" while it is selected. A date without a
    // plate is still to come.
    std::string cell(const std::string& path) {
        if (!sees(path + "day")) return ".";
        if (sees(path + "stamp")) return "*";
        const std::string date = text(path + "date");
        if (sees(path + "chosen")) return "[" + date + "]";
        if (sees(path + "rim")) return "(" + date + ")";
        return sees(path + "plate") ? date : "-";
    }

    // Empty when nothing has been saved yet.
    static std::string saved() { return base::readFile(DataSerializeService::_getSaveFilePath()).value_or(""); }
    /// Before the next start.
    void store(const dsi_activity::SignInDays& days) {
        // Writes the days under the activity's id in a separate launch, so that the next one loads
        // them like its own.
        start([&] { DataSerializeService().saveActivity({.activityId = "Verdanth_0", .signInDays = days}); });
    }
};

// 1 March 2026 is a Sunday, so the first week ends with the 7th. Then come three full weeks up to
// the 28th, and the 29th to 31st with four empty places.
const std::string RestOfMarch = "- - - - - - -|- - - - - - -|- - - - - - -|- - - . . . .|";

TEST_F(CalendarTest, TodayIsWonAfterGivingUpAndARestart) {
    start([this] {
        arrive();
        EXPECT_EQ(text("calendarIcon/date"), "04");
        // From noon to midnight there are twelve hours, of which the first seconds are already
        // gone.
        EXPECT_THAT(text("calendarIcon/countdown"), testing::StartsWith("11:59:"));
        openCalendar();
        const std::string untouched = "1 2 3 [4] - - -|" + RestOfMarch;
        EXPECT_EQ(grid(), untouched);
        EXPECT_EQ(text("month") + " " + text("won"), "March 2026 0/31");
        // The present month is the last one, so there is no arrow onwards.
        EXPECT_FALSE(sees("later"));

        playSelectedDay();
        leaveByPause("home");
        // A day that was given up is neither won nor blocked, and can be played again.
        EXPECT_EQ(grid(), untouched);

        playSelectedDay();
        leaveByPause("again");
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("playDay"));
        // Early enough to catch the stamp above its place; a second later it has come to rest.
        wait(0.65f);
        EXPECT_GT(engine::Steps::find("week1/wed/stamp")->getPositionY(), 0) << "The gem is falling.";
        wait(1);
        // Today is won and the selection goes back to the 3rd, the latest day still open.
        EXPECT_EQ(grid(), "1 2 [3] * - - -|" + RestOfMarch);
        EXPECT_EQ(text("won"), "1/31");
        EXPECT_TRUE(sees("calendarIcon/tick"));
        EXPECT_THAT(saved(), HasSubstr(R"("signInDays":{"202603":[4]})"));
        // A daily win must not move the player's own level, nor the jigsaw.
        EXPECT_EQ(WL::WareloomSystem::getInstance()->getUserData()->getLevel(), 8);
        EXPECT_EQ(engine::Settings::get().getInt("JIGSAW_PROGRESS"), 0);

        turn("calendarPage/close");
        EXPECT_FALSE(sees("calendarPage"));
        // The night passes in the background, so the icon has to take the new date when the game
        // comes back, and the tick of the day before goes.
        engine::Application::get()->enterBackground();
        base::clock::step(march(5, 7));
        engine::Application::get()->enterForeground();
        wait(2);
        EXPECT_EQ(text("calendarIcon/date"), "05");
        EXPECT_FALSE(sees("calendarIcon/tick"));
        EXPECT_EQ(countLines("errorDes"), 0) << "A script made a mistake.";
    });
}

TEST_F(CalendarTest, PastDaysAreCaughtUpAndSurviveAKillAtTheSettlement) {
    start([this] {
        openCalendar();
        tap("week1/mon/day");
        // Friday the 6th is still to come, so the tap leaves the selection on Monday the 2nd.
        tap("week1/fri/day");
        EXPECT_EQ(grid(), "1 [2] 3 (4) - - -|" + RestOfMarch);
        tap("earlier");
        wait(0.1f);
        wait(0.4f);
        turn("earlier");
        // January 2026 begins on a Thursday and ends on a Saturday, where its last day is
        // selected.
        EXPECT_THAT(grid(), testing::AllOf(testing::StartsWith(". . . . 1 2 3|"), testing::EndsWith("30 [31]|")));
        // January is as far back as the calendar goes.
        EXPECT_FALSE(sees("earlier"));
        tap("week1/fri/day");
        playSelectedDay();
        // The id of a daily level is the date as a negative number: 2 January 2026 is -20260102.
        EXPECT_EQ(MetaGameController::getInstance()->getLevelId(), -20260102);
        playOn();
        // The game ends here with the settlement still open, so the win must already be stored
        // when "next" appears. The buffers are written out first, as _Exit need not do it.
        ASSERT_TRUE(waitFor("next"));
        std::fflush(nullptr);
        std::_Exit(HasFailure());
    });
    start([this] {
        openCalendar();
        turn("earlier");
        turn("earlier");
        // The 2nd is won, though the player never came back to the calendar after it.
        EXPECT_THAT(grid(), testing::StartsWith(". . . . 1 * 3|"));
        turn("later");
        // February 2026 begins on a Sunday and fills exactly four weeks; its last day is selected.
        EXPECT_EQ(grid(), "1 2 3 4 5 6 7|8 9 10 11 12 13 14|15 16 17 18 19 20 21|22 23 24 25 26 27 [28]|");
        playSelectedDay();
        winByTouches();
        // After the win of a past day the calendar opens at the present month again, with today
        // selected.
        EXPECT_EQ(text("month"), "March 2026");
        EXPECT_EQ(grid(), "1 2 3 [4] - - -|" + RestOfMarch);
    });
}

TEST_F(CalendarTest, AFullMonthBringsItsTrophyIntoTheCabinet) {
    std::vector<int> days(27);
    // The days 1 to 27, which leaves the 28th as the one day to win.
    std::iota(days.begin(), days.end(), 1);
    store({{202602, days}});
    start([this] {
        openCalendar();
        turn("earlier");
        playSelectedDay();
        winByTouches();
        EXPECT_EQ(text("showpiece/caption"), "February 2026");
        turn("confirm");
        EXPECT_FALSE(sees("showpiece"));
        // After the trophy the page stays at the full month, which has no day left to play.
        EXPECT_EQ(text("month") + " " + text("won"), "February 2026 28/28");
        EXPECT_FALSE(sees("playDay"));

        turn("cabinet");
        EXPECT_EQ(text("shelves/year"), "2026");
        EXPECT_EQ(text("shelves/third/monthName"), "Mar");
        // January has no trophy, February has just got its own, and March is marked as the month
        // that is running.
        EXPECT_TRUE(!sees("shelves/first/shine") && sees("shelves/second/shine") && !sees("shelves/third/shine"));
        EXPECT_TRUE(!sees("shelves/second/gleam") && sees("shelves/third/gleam")) << "The present month's.";
        // A place without a trophy can be tapped, but opens nothing.
        turn("shelves/first/exhibit");
        EXPECT_FALSE(sees("showpiece"));
        turn("shelves/second/exhibit");
        EXPECT_EQ(text("showpiece/caption"), "February 2026");
        turn("confirm");
        turn("cabinetPage/close");
        EXPECT_FALSE(sees("shelves"));
        EXPECT_EQ(countLines("errorDes"), 0);
    });
}

TEST_F(CalendarTest, AnotherDailyLevelDoesNotSignAnAbandonedDay) {
    start([this] {
        openCalendar();
        playSelectedDay();
        leaveByPause("home");
        // A daily level that wasn't begun from the calendar. Its win must not be credited to 4
        // March, which was opened there and given up.
        WL::WareloomSystem::getInstance()->startMetaGame4Daily(1, 2026, 1, 1);
        wait(1);
        winUnplayed();
        EXPECT_THAT(saved(), HasSubstr(R"("signInDays":{})"));
    });
}

TEST_F(CalendarTest, ANewMapGetsANewCalendar) {
    start([this] {
        openCalendar();
        playSelectedDay();
        // Asks for a new map while the day is being played. The page that waited for the win goes
        // with the old map, but the win must be in the new calendar.
        WL::WareloomSystem::getInstance()->scheduleShellReloadAfterCNZoneDetected();
        winUnplayed();
        EXPECT_FALSE(sees("calendarPage"));
        openCalendar();
        EXPECT_EQ(text("won"), "1/31");
    });
}

TEST_F(CalendarTest, NoDamagedSceneCostsTheMapItsButtons) {
    std::vector<int> days(27);
    std::iota(days.begin(), days.end(), 1);
    // With 27 days won, the 28th completes February, so the story also reaches the scenes of the
    // trophy and the cabinet.
    store({{202602, days}});
    withEachDamaged("^(每日挑战|sign_in/).*drovik", "每日挑战模块_签到页_浮层_完成挑战浮层.drovik",
                    [this](const std::string&) {
                        start([this] {
                            arrive();
                            // Leads to the one open day of February. A damaged scene may leave out
                            // a button, so each is used only if it is in sight.
                            for (const char* button : {"calendarIcon", "earlier", "playDay"})
                                if (sees(button)) turn(button), wait(0.5f);
                            if (sees("pause")) winUnplayed();
                            for (const char* button : {"confirm", "cabinet", "shelves/second/exhibit"})
                                if (sees(button)) turn(button);
                            // Clears away whatever is still open, since the map must then take the
                            // tap on play.
                            tapWhatComes({"confirm", "close"});
                            tap("play");
                            EXPECT_TRUE(waitFor("pause"));
                        });
                    });
}

TEST_F(CalendarTest, IsLockedBelowLevelEight) {
    beginAt(7);
    start([this] {
        openCalendar();
        // The icon with its padlock is there at level 7, but a tap on it opens no page.
        EXPECT_TRUE(sees("padlock"));
        EXPECT_FALSE(sees("calendarPage"));
    });
}

TEST_F(CalendarTest, WithoutItsConfigurationTheMapHasNoIconAndGoesOn) {
    leaveOut({"DailySignInConfig_默认.json"});
    start([this] {
        arrive();
        EXPECT_FALSE(sees("calendarIcon"));
        // The missing configuration is mentioned in the log once, not over and over.
        EXPECT_EQ(countLines("DailySignInConfig"), 1);
        tap("play");
        EXPECT_TRUE(waitFor("pause"));
    });
}

}  // namespace
