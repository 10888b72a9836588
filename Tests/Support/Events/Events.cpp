#include "Support/Events/Events.h"

#include <filesystem>
#include <fstream>

#include <unistd.h>

#include "ActivityLib/Base/pages/Pages.h"
#include "base/Clock.h"
#include "base/Numbers.h"
#include "events/ActivityManager.h"
#include "events/EventPlay.h"
#include "events/Wiring.h"
#include "host/Table.h"
#include "system/WareloomSystem.h"

namespace {

/// Tells the next start when this one ended.
std::string timeFile;

void noteTime() {
    std::ofstream(timeFile) << int64_t(base::clock::wallSeconds()) + 1;
}

}  // namespace

void Events::open(const std::string& event) {
    _event = event;
    setDate(eventplay::usualDate(event));
}

void Events::setDate(const std::string& date) {
    _date = date;
    std::filesystem::remove(folder() + "/time");
}

void Events::goOffline(const std::string& date) {
    setDate(date);
    beforeLaunch([] { host::table()->answer(host::NativeUtils, "getServerTime", [] { return 0; }); });
}

void Events::prepareEvents() {
    timeFile = folder() + "/time";
    int64_t time = 0;
    if (std::ifstream(timeFile) >> time)
        base::clock::jump(double(time) - base::clock::wallSeconds());
    else
        EXPECT_TRUE(eventplay::setDate(_date)) << _date;
    std::atexit(noteTime);

    if (!_event.empty()) eventplay::open(_event);
    if (_only) ActivityManager::getInstance()->switchOnOnly(*_only);
}

void Events::waitUntilBuilt() {
    EXPECT_EQ(eventplay::waitUntilMapIsBuilt(), "");
}

void Events::win() {
    waitUntilBuilt();
    EXPECT_EQ(eventplay::win(), "");
}

void Events::lose() {
    waitUntilBuilt();
    EXPECT_EQ(eventplay::lose(), "");
}

void Events::hour(int count) {
    while (count-- > 0) eventplay::hour();
}

void Events::day(int count) {
    while (count-- > 0) eventplay::day();
}

bool Events::isMapAtRest() {
    return !events::isMapBusy() && !actlib::isAnyPageOpen();
}

void Events::waitForMap() {
    waitUntilBuilt();
    for (int i = 0; i < 20 * 60 && !isMapAtRest(); ++i) frames();
    EXPECT_TRUE(isMapAtRest()) << "The map doesn't come to rest.";
    EXPECT_FALSE(sees("mask"));
}

int Events::coins() {
    return int(base::leadingInteger(text("coinNumber")));
}

int Events::doubleTime() {
    return WL::WareloomSystem::getInstance()->getUserData()->getTimeLeft4RewardDouble();
}

void Events::kill() {
    noteTime();
    std::fflush(nullptr);
    _exit(HasFailure());
}
