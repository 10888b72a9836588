/*
 * Loads the data before the flow starts on it, and looks up scene names in the current round.
 */
#include "ActivityLib/Daily/DailySystem.h"

namespace actlib {

DailySystem* DailySystem::getInstance() {
    static DailySystem system;
    return &system;
}

void DailySystem::setConf(const std::string& fileName) {
    dailyData().init(fileName);
    flow().initData();
}

std::string DailySystem::resource(const char* className, int day, const char* node) {
    // After 2 finished days this asks for day 3.
    return dailyConfig().getConfigInfo(className, day + 1, -1, node);
}

}  // namespace actlib
