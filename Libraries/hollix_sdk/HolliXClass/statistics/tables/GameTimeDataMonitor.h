#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

/// Play time and sessions, day by day since this phone's first launch, which is day 0.
///
/// A day is a period of 24 hours since then; with `utc` it is a day of UTC, and "by real date" a local one. Play time
/// grows in steps of 5 s while frames run. A session ends with its day, or with a pause of more than an hour.
class GameTimeDataMonitor {
public:
    using DayAndTime = std::pair<int, int>;

    static GameTimeDataMonitor* getInstance();

    void onApplicationPause();
    void onApplicationResume();
    void onLeverStartOrEnd();

    // ---- Play time. A login day has any, an active day ten minutes. What asks for a day that isn't there gets -1.

    int getTodayPlayTimeSecUTC() const { return _utc.today(); }
    int getPlayTimeInDaySec(int day, bool utc) const;
    /// Today always counts.
    int getTotalLoginDays(bool utc) const;
    bool isLoginDay(int day) const;
    bool isLoginDayUTC(int day) const { return getPlayTimeInDaySec(day, true) > 0; }
    int getActiveLoginDays(bool utc) const;
    int getDaysOverMinutes(int minutes, bool utc) const;
    /// From 0 when yesterday was the longest of the active days, to 100 when it was the shortest or none of them.
    double getRankPercentForLastDay(bool utc) const;
    /// The day on which the launch before this one last went to the background.
    int getLastLoginDay(bool utc) const;
    int loginDaysBetween(int from, int to, bool utc) const;
    /// The longest run of days.
    int continuousLoginDayBetween(int from, int to) const { return longestRun(from, to, 1); }
    int continuousLoginDayOverTimeBetween(int from, int to, int minutes) const;
    /// The last login day before today, or else today.
    DayAndTime getTheDayAndTimeBeforeToday() const { return _getTheDayAndTimeBeforeToday(_local); }
    DayAndTime getTheDayAndTimeBeforeTodayUTC() const { return _getTheDayAndTimeBeforeToday(_utc); }

    // ---- Sessions

    int getCurrentSessionStartTime() const { return _currentSessionStartTime; }
    /// How long the player was away before the last start or return.
    int getLastForegroundSeconds() const { return _lastForegroundSeconds; }
    int getTodaySessionCount();
    int getTotalSessionCount() const;
    int getTodaySessionCountByRealDate();
    int getTotalSessionCountByRealDate() const;
    /// Days since the session before this one; 0 without one.
    int getIntervalDayForLastSession() const;
    /// Day and session, such as "3_2".
    std::string getCurrentSessionId();

    const int& _dayIndex = _local.dayIndex;

private:
    using Days = std::vector<int>;

    /// Play time on one kind of day. There is always an entry for today.
    struct Scale {
        const char* key;
        const char* runningKey;  ///< Today's seconds, while they are newer than the stored days.
        int (*dayOf)(int64_t time);
        int dayIndex = 0;
        Days seconds = {};

        int today() const { return seconds[dayIndex]; }
    };

    GameTimeDataMonitor();
    const Scale& scale(bool utc) const { return utc ? _utc : _local; }
    void _readVector();
    void _saveVector() const;
    void _checkVectorSize();
    static void _checkNoSaveData(Scale& scale);
    void countPlayTime();
    void _updateSystemDay();
    bool countSession(Days& sessions, int day);
    void _updateSessionLevelCount();
    void _updateSessionLevelCountByRealDate();
    int longestRun(int from, int to, int64_t leastSeconds) const;
    static DayAndTime _getTheDayAndTimeBeforeToday(const Scale& scale);

    Scale _local, _utc;
    Days _sessionCountByDay, _sessionCountByRealDate;
    int64_t _lastLoginSec;
    int _currentSessionStartTime = 0, _lastForegroundSeconds = 0;
};
