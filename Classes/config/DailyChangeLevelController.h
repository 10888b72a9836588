#pragma once

#include <string>
#include <vector>

/// Which level file belongs to which day. The list of files begins on 1 January 2026.
class DailyChangeLevelController {
public:
    /// With an empty list. The caller frees it with `release`.
    static DailyChangeLevelController* create() { return new DailyChangeLevelController; }
    void release() { delete this; }

    /// Reads the list. A file that is missing or broken leaves the list as it was.
    void init(const std::string& path) { _parseConfigFile(path); }

    /// "" for a day without a level.
    std::string getLevelConfigFile(int year, int month, int day) const;

private:
    void _parseConfigFile(const std::string& path);

    std::vector<std::string> _levels;
};
