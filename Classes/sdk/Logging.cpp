#include "sdk/Logging.h"

#include <map>
#include <mutex>

#include <spdlog/sinks/base_sink.h>

#include "base/Log.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"

namespace {

constexpr char Name[] = "spdlog";

base::log::Priority priorityOf(spdlog::level::level_enum level) {
    using base::log::Priority;
    if (level >= spdlog::level::err) return Priority::Error;
    if (level == spdlog::level::warn) return Priority::Warning;
    return level == spdlog::level::info ? Priority::Info : Priority::Debug;
}

class ProgramLog : public spdlog::sinks::base_sink<std::mutex> {
    void sink_it_(const spdlog::details::log_msg& line) override {
        base::log::write(priorityOf(line.level), Name, {line.payload.data(), line.payload.size()});
    }
    void flush_() override {}
};

}  // namespace

std::shared_ptr<spdlog::logger> get_android_logger() {
    static const auto logger = std::make_shared<spdlog::logger>(Name, std::make_shared<ProgramLog>());
    return logger;
}

void vorncore::showLine(const spdlog::source_loc& place, spdlog::level::level_enum level, const std::string& message) {
    std::map<std::string, std::string> line = {
        {"loc_filename", place.filename ? place.filename : ""},
        {"loc_line", std::to_string(place.line)},
        {"loc_funcname", place.funcname ? place.funcname : ""},
        {"level_enum", std::to_string(int(level))},
        {"log_msg", message},
    };
    engine::Director::get().getEventDispatcher().dispatchCustomEvent("K_Imgui_log_event_mapdata", &line);
}
