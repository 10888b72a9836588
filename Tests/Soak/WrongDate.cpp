#include "Soak/WrongDate.h"

#include <algorithm>

#include <gtest/gtest.h>

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Daily/DailyTaskData.h"
#include "base/Clock.h"
#include "engine/stage/Application.h"
#include "events/ActivityManager.h"
#include "events/EventTable.h"
#include "host/Table.h"

namespace {

constexpr double Night = 8 * 3600;

double dateAtStart = 0;
std::optional<base::clock::Moment> start;

/// It goes on behind the device's date.
double rightTime() {
    return dateAtStart + start->seconds();
}

void answerServerTime(bool isOnline) {
    host::table()->answer(host::NativeUtils, "getServerTime", [=] { return isOnline ? int(rightTime()) : 0; });
}

}  // namespace

void WrongDate::begin() const {
    dateAtStart = base::clock::wallSeconds();
    start = base::clock::Moment::now();
    answerServerTime(isOnline);
    base::clock::step(ahead == FlatBattery ? Day : dateAtStart + ahead);
}

void WrongDate::end() {
    engine::Application::get()->enterBackground();
    base::clock::jump(Night);
    base::clock::step(rightTime());
    answerServerTime(true);
    engine::Application::get()->enterForeground();
}

void WrongDate::expectNothingLocked() {
    for (const EventRow& row : eventTable()) {
        const actlib::ALBaseSystem* system = ActivityManager::getInstance()->getSystem(row.name);
        if (!row.flag || !system || !system->runtime->delegate) continue;
        const actlib::ALBaseRuntime& event = *system->runtime;
        const int64_t now = event.getTimeNow();
        EXPECT_LE(event.userData->getTSEndedLastTime(), now + event.conf->getDurOfRound()) << row.name;
        EXPECT_LE(event.userData->getTSCycleEnded(), now + event.conf->getDurOfCycle()) << row.name;
    }
    const actlib::DailyTaskData& cat = actlib::dailyData();
    EXPECT_TRUE(!cat.isDailyTrigger() || cat.getTodayIndex() >= 0) << "The cat waits for its first day.";
}

bool WrongDate::tellsOfNegativeTime(std::string_view line) {
    constexpr std::string_view Signs[] = {R"("session_time":-)", R"("level_time":-)", R"("elapsed":-)",
                                          R"("strategy_duration_ms":"-)"};
    return std::ranges::any_of(Signs, [=](std::string_view sign) { return line.find(sign) != line.npos; });
}
