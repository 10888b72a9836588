#include "hollix_sdk/HolliXClass/tools/LogManager.h"

#include <spdlog/sinks/rotating_file_sink.h>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "vorn_utils/logging/Logging.h"

namespace hollix {

namespace level = spdlog::level;

namespace {

constexpr size_t FileBytes = 2u << 20, FileCount = 2;

}  // namespace

const std::unordered_map<std::string, LogLevel> kStr2Level = {
    {"trace", level::trace}, {"debug", level::debug},    {"info", level::info}, {"warn", level::warn},
    {"error", level::err},   {"fatal", level::critical}, {"off", level::off},
};

LogLevel _str2Level(const std::string& name) {
    const auto found = kStr2Level.find(name);
    return found == kStr2Level.end() ? level::off : found->second;
}

LogManager* LogManager::getInstance() {
    static auto* manager = new LogManager;
    return manager;
}

LogManager::LogManager() {
    _initLogger(json::parse(engine::Files::get().readText("log.json")));
}

void LogManager::_initLogger(const json::Value& document) {
    for (const json::Value& entry : document["loggers"].asList()) _createLogger(entry);
}

void LogManager::_createLogger(const json::Value& entry) {
    const std::string &name = entry["name"].asText(), &format = entry["format"].asText();
    if (_loggers.contains(name)) return;
    spdlog::logger& logger = _createLogger(name, entry["multi-thread"].asBool());
    logger.set_pattern(format.empty() ? "%v" : format);
    logger.set_level(_str2Level(entry["level"].asText()));
}

spdlog::logger& LogManager::_createLogger(const std::string& name, bool isLocked) {
    const auto logger = _loggers[name] = std::make_shared<spdlog::logger>(name, vorncore::makeProgramSink(isLocked));
    try {
        spdlog::register_logger(logger);
    } catch (const spdlog::spdlog_ex&) {
        // The name is somebody else's in the library's own list. In ours it isn't.
    }
    return *logger;
}

std::shared_ptr<spdlog::logger> LogManager::getLogger(const std::string& name) {
    const std::lock_guard guard(_lock);
    if (!_loggers.contains(name)) _createLogger(name, true).set_level(_allOff ? level::off : level::debug);
    return _loggers[name];
}

void LogManager::setAllLogMode(LogLevel level, const std::string&) {
    const std::lock_guard guard(_lock);
    _allOff = level == level::off;
    for (const auto& [name, logger] : _loggers) logger->set_level(level);
}

void LogManager::setLogMode(LogLevel level, const std::string& name) {
    const std::lock_guard guard(_lock);
    if (_loggers.contains(name)) _loggers[name]->set_level(level);
}

void LogManager::setAllLogPattern(const std::string& pattern) {
    const std::lock_guard guard(_lock);
    for (const auto& [name, logger] : _loggers) logger->set_pattern(pattern);
}

void LogManager::setLogPattern(const std::string& name, const std::string& pattern) {
    const std::lock_guard guard(_lock);
    if (_loggers.contains(name)) _loggers[name]->set_pattern(pattern);
}

std::shared_ptr<spdlog::sinks::sink> LogManager::_createSharedFileSink() {
    const std::lock_guard guard(_lock);
    if (_sharedFileSink) return _sharedFileSink;
    const std::string path = engine::Files::get().getInsyncPath() + "logs/logfile.txt";
    try {
        _sharedFileSink = std::make_shared<spdlog::sinks::rotating_file_sink_mt>(path, FileBytes, FileCount);
    } catch (const spdlog::spdlog_ex& problem) {
        base::log::error("sdk", "%s", problem.what());
    }
    return _sharedFileSink;
}

}  // namespace hollix
