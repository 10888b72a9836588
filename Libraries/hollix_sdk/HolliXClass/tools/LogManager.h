#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

#include <spdlog/fwd.h>

#include "json/Value.h"

namespace hollix {

using LogLevel = spdlog::level::level_enum;

/// The levels by the names that "log.json" gives them.
extern const std::unordered_map<std::string, LogLevel> kStr2Level;
/// Off for any other name.
LogLevel _str2Level(const std::string& name);

/// The SDK's loggers, by name: those of "log.json", and all that are asked for. Each writes to the program's log, with
/// its name as the tag. Any thread may call; a name without a logger is ignored by all but `getLogger`.
class LogManager {
public:
    static LogManager* getInstance();

    /// Never null. A new one passes all from debug on, unless all were switched off.
    std::shared_ptr<spdlog::logger> getLogger(const std::string& name);

    void setAllLogMode(LogLevel level, const std::string& unused = "");
    void setLogMode(LogLevel level, const std::string& name);
    void setAllLogPattern(const std::string& pattern);
    void setLogPattern(const std::string& name, const std::string& pattern);

    /// Opens "logs/logfile.txt", once. No logger writes to it unless the caller adds it. Null when it can't be opened.
    std::shared_ptr<spdlog::sinks::sink> _createSharedFileSink();

private:
    LogManager();
    void _initLogger(const json::Value& document);
    void _createLogger(const json::Value& entry);
    spdlog::logger& _createLogger(const std::string& name, bool isLocked);

    std::mutex _lock;
    bool _allOff = false;
    std::unordered_map<std::string, std::shared_ptr<spdlog::logger>> _loggers;
    std::shared_ptr<spdlog::sinks::sink> _sharedFileSink;
};

}  // namespace hollix
