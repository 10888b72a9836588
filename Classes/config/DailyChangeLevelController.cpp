#include "config/DailyChangeLevelController.h"

#include <chrono>

#include "engine/files/Files.h"
#include "json/Value.h"

void DailyChangeLevelController::_parseConfigFile(const std::string& path) {
    const std::string text = engine::Files::get().readText(path);
    std::string error;
    const json::Value document = json::parse(text, &error);
    if (text.empty() || !error.empty() || !document.isObject()) return;
    _levels.clear();
    for (const json::Value& level : document["关卡列表"].asList()) _levels.push_back(level.asText());
}

std::string DailyChangeLevelController::getLevelConfigFile(int year, int month, int day) const {
    using namespace std::chrono;
    const auto dayOf = [](int y, int m, int d) { return sys_days(std::chrono::year(y) / m / 1) + days(d - 1); };
    const auto index = (dayOf(year, month, day) - dayOf(2026, 1, 1)).count();
    return index >= 0 && size_t(index) < _levels.size() ? _levels[size_t(index)] : "";
}
