// What `HollixTool` knows of time.

#include <chrono>
#include <ctime>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTime.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

constexpr int SecondsPerDay = 86400, MinutesPerDay = 1440;

std::chrono::sys_days localDateOf(int64_t time) {
    const std::tm fields = base::clock::toLocal(double(time));
    return std::chrono::year(fields.tm_year + 1900) / (fields.tm_mon + 1) / fields.tm_mday;
}

/// Whole ones: intervals that follow each other add up to all the time that has passed.
int64_t upTimeSeconds() {
    return int64_t(base::clock::upTimeSeconds());
}

int64_t processorMilliseconds() {
    return std::clock() / (CLOCKS_PER_SEC / 1000);
}

}  // namespace

int64_t HollixTool::getClientTimestamp() {
    return HollixTime::getClientTimestamp();
}

HollixTimeInfo HollixTool::getTimeInfo() {
    return HollixTime::getInstance()->getTimeInfo();
}

// ---- Since the first launch. That moment is read first: the first reading makes it, and it must not lie after now.

int HollixTool::getIntervalSecForFirstLaunch() {
    const int first = HollixFile::getInstance()->getFirstLaunchSec();
    return int(getCurTimeSec() - first);
}

int HollixTool::getIntervalMinForFirstLaunch() {
    const int first = HollixFile::getInstance()->getFirstLaunchMin();
    return int(getCurTimeSec() / 60 - first);
}

int HollixTool::getIntervalDayForFirstLaunch() {
    return getIntervalMinForFirstLaunch() / MinutesPerDay + 1;
}

int HollixTool::getIntervalDayForFirstLaunchUTC(int64_t time) {
    return int(time / SecondsPerDay) - HollixFile::getInstance()->getFirstLaunchSec() / SecondsPerDay;
}

int HollixTool::getIntervalDayForInstall() {
    return int(getCurTimeSec() / SecondsPerDay - HollixFile::getFirstInstallTime() / SecondsPerDay);
}

int HollixTool::getIntervalDayForFirstLaunchByRealDate() {
    const auto first = localDateOf(HollixFile::getInstance()->getFirstLaunchSec());
    return int((localDateOf(getCurTimeSec()) - first).count());
}

// ---- Named moments

void HollixTool::setStartTime(const std::string& name) {
    _startTimes[name] = upTimeSeconds();
}

int HollixTool::getIntervalTimeForStart(const std::string& name) const {
    const auto start = _startTimes.find(name);
    return start == _startTimes.end() ? 0 : int(upTimeSeconds() - start->second);
}

void HollixTool::setStartTimeMsec(const std::string& name) {
    _processorTimes[name] = processorMilliseconds();
}

int HollixTool::getIntervalTimeMsecForStart(const std::string& name) const {
    const auto start = _processorTimes.find(name);
    return start == _processorTimes.end() ? 0 : int(processorMilliseconds() - start->second);
}
