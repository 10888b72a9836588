#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "json/Value.h"

/// What the retention report remembers in the host's key store: on which days the player came, how often and for how
/// long. Days are those of UTC since 1970; an interval day counts from that of the first launch, which is 0.
class RetentionDays {
public:
    int getFirstVersionCode() const { return _firstVersionCode; }
    int getClientLoginDay() const { return _clientLoginDay; }
    int getCurIntervalLoginDay() const;
    int getIntervalLoginDayForDay(int day) const { return int(int64_t(day) - _clientLoginDay); }
    /// The day whose figures are the next to be reported.
    void setLastLoginDay(int day);

    // ---- Logins and seconds, by day

    void initNumForDay() { _loginNumForDay.load(); }
    void initSecondsForDay() { _useSecForDay.load(); }
    void addLoginNumForDay(int day) { _loginNumForDay.add(day, 1); }
    void addUseSecForDay(int day, int seconds) { _useSecForDay.add(day, seconds); }
    int getLoginNumForDay(int day) const { return _loginNumForDay.at(day); }
    int getUseSecForDay(int day) const { return _useSecForDay.at(day); }

    // ---- A bit for each of the interval days 1 to 320. Later ones share the last.

    void initReturnArray();
    void saveReturnArray() const;
    /// Sets today's.
    void createReturnArray();
    /// Reads them again when there is none up to this day.
    void freshReturnArray(int intervalDay);

    // ---- Spare values, which are stored and not sent

    /// -1 outside of 0 to 4.
    int getIntSpare(int index) const { return size_t(index) < _intSpares.size() ? _intSpares[index] : -1; }
    void initIntSpareList();
    void saveIntSpareList() const;
    void initStringSpareList();
    void saveStringSpareList() const;

    /// Finds the first day and version, and once takes over what the host itself has counted in older versions.
    void initRetainedFromPlatformDataAndroid();

protected:
    struct DayCounts {
        const char* key;
        json::Object counts = {};

        void load();
        void save() const;
        void add(int day, int amount);
        int at(int day) const;
    };

    static int today();
    void load();
    /// `hostVersion` is below 1 when the host has counted nothing. True when there is something to import.
    bool beginImport(int hostVersion, int hostLoginDay);
    static void endImport();
    void importFromIOS();

    int _firstVersionCode = 0, _clientLoginDay = 0, _lastLoginDay = 0;
    int _intervalLoginDay = 0;  ///< The last that has its bit.
    std::array<int, 10> _returnArray{};
    DayCounts _loginNumForDay{"c1_nfd"}, _useSecForDay{"c2_sfd"};
    std::array<int, 5> _intSpares{};
    std::array<std::string, 4> _stringSpares;
};
