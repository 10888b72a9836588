/*
 * Answers the server's time from one stored pair of server time and up time, and does calendar
 * sums in the device's time zone. `getCurrentTime` asks the platform until it gets a positive
 * time, and from then on adds only the up time that has passed. The calendar methods split a time
 * into local fields, change some and join them again. The first use of the instance also records
 * the zone's offset in the settings.
 */
#include "vorn_utils/QCore/time/NetTime.h"

#include <algorithm>

#include "base/Clock.h"
#include "engine/files/Settings.h"
#include "vorn_utils/QCore/Platform.h"

namespace vornutils {

namespace {

constexpr char OffsetRecorded[] = "UserDefaultKey_QUNetTime_TimeZoneRecord";
constexpr char Offset[] = "UserDefaultKey_QUNetTime_TimeZoneOffset";
constexpr int SecondsPerDay = 86400;

/// The same day at a full hour.
int64_t atHour(std::tm fields, int hour) {
    fields.tm_hour = hour;
    fields.tm_min = fields.tm_sec = 0;
    return int64_t(base::clock::fromLocal(fields));
}

}  // namespace

NetTime* NetTime::getInstance() {
    // A local static is initialised once even when threads race, so nobody gets the object before
    // the offset is recorded.
    static NetTime* only = [] {
        auto* made = new NetTime;
        made->recordUserTimeZoneOffset();
        return made;
    }();
    return only;
}

int64_t NetTime::getCurrentTime() {
    if (_serverTime == 0) {
        // A negative answer counts as none. `_serverTime` then stays 0, and the next call asks
        // again.
        _serverTime = std::max(Platform::getInstance()->getServerTime(), 0);
        if (_serverTime == 0) return 0;
        _upTime = int64_t(Platform::getInstance()->getSystemUpTime());
    }
    // With server time 1000 taken at up time 50, up time 80 gives 1030.
    return int64_t(Platform::getInstance()->getSystemUpTime()) - _upTime + _serverTime;
}

int NetTime::getUserDeviceTime() const {
    return int(int64_t(base::clock::wallSeconds()));
}

int NetTime::getTimeInCurDay(int time, int hour) const {
    return int(atHour(base::clock::toLocal(time), hour));
}

int NetTime::getTimeInNextDay(int time, int hour) const {
    return getTimeInCurDay(time, hour) + SecondsPerDay;
}

int64_t NetTime::getTimeInThisWeek(int time, int weekday, int hour) const {
    // Adding 7 keeps the remainder from going negative: from Friday (5) to Monday (1) it is (1 - 5
    // + 7) % 7 = 3 days.
    const int days = (weekday - base::clock::toLocal(time).tm_wday + 7) % 7;
    return atHour(base::clock::toLocal(double(time) + days * SecondsPerDay), hour);
}

int NetTime::getTimeInTheMonth(int time, int day, int hour) const {
    std::tm fields = base::clock::toLocal(time);
    fields.tm_mday = day;
    return int(atHour(fields, hour));
}

int NetTime::getMonthlySecond(int64_t time) const {
    std::tm fields = base::clock::toLocal(double(time));
    // December becomes month 12, which `mktime` carries into January of the next year.
    ++fields.tm_mon;
    return int(int64_t(base::clock::fromLocal(fields)) - time);
}

void NetTime::recordUserTimeZoneOffset() {
    engine::Settings& settings = engine::Settings::get();
    // The flag is separate because an offset of 0 is a real zone and can't mean "not recorded".
    if (settings.getBool(OffsetRecorded)) return;
    settings.set(Offset, int(base::clock::toLocal(base::clock::wallSeconds()).tm_gmtoff));
    settings.set(OffsetRecorded, true);
}

int64_t NetTime::getUserTimeZoneOffset() const {
    return engine::Settings::get().getInt(Offset);
}

}  // namespace vornutils
