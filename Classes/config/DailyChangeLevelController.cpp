/*
 * Finds a day's level file by using the number of days since the start of the list as its index.
 */
#include "config/DailyChangeLevelController.h"

#include "engine/files/Files.h"
#include "json/Value.h"
#include "vorn_utils/QCore/time/Durations.h"

void DailyChangeLevelController::_parseConfigFile(const std::string& path) {
    const std::string text = engine::Files::get().readText(path);
    std::string error;
    const json::Value document = json::parse(text, &error);
    // All checks come before `clear`, so a failed read costs nothing.
    if (text.empty() || !error.empty() || !document.isObject()) return;
    _levels.clear();
    for (const json::Value& level : document["关卡列表"].asList()) _levels.push_back(level.asText());
}

std::string DailyChangeLevelController::getLevelConfigFile(int year, int month, int day) const {
    // 1 January gives 0 and 1 February gives 31. Earlier days are negative, which is tested before
    // the cast would turn them into huge numbers.
    const int index = vornutils::getDayNumber(year, month, day) - vornutils::getDayNumber(2026, 1, 1);
    return index >= 0 && size_t(index) < _levels.size() ? _levels[size_t(index)] : "";
}
