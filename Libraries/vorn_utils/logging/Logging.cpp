/*
 * Joins spdlog to the program's log and to an event inside the game. The shared logger is built on
 * first use around a sink from `makeProgramSink`, which formats each line and hands it to
 * `base::log::write`. `showLine` goes another way: it packs place, level and message into a map of
 * texts and dispatches that as a custom event.
 */
#include "vorn_utils/logging/Logging.h"

#include <map>
#include <mutex>

#include <spdlog/details/null_mutex.h>
#include <spdlog/sinks/base_sink.h>

#include "base/Log.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"

namespace {

// spdlog's levels rise with severity, so critical joins err under Error, and trace joins debug
// under Debug.
base::log::Priority priorityOf(spdlog::level::level_enum level) {
    using base::log::Priority;
    if (level >= spdlog::level::err) return Priority::Error;
    if (level == spdlog::level::warn) return Priority::Warning;
    return level == spdlog::level::info ? Priority::Info : Priority::Debug;
}

// The base class holds `Mutex` while it calls `sink_it_`, so the template argument alone decides
// whether threads may share the sink.
template <class Mutex>
class ProgramLog : public spdlog::sinks::base_sink<Mutex> {
    void sink_it_(const spdlog::details::log_msg& line) override {
        spdlog::memory_buf_t formatted;
        this->formatter_->format(line, formatted);
        std::string_view text(formatted.data(), formatted.size());
        // The formatter ends the text with a line break, but `write` takes one line a call without
        // it.
        if (text.ends_with('\n')) text.remove_suffix(1);
        base::log::write(priorityOf(line.level), {line.logger_name.data(), line.logger_name.size()}, text);
    }
    void flush_() override {}
};

std::shared_ptr<spdlog::logger> makeLogger() {
    auto logger = std::make_shared<spdlog::logger>("spdlog", vorncore::makeProgramSink(true));
    // Only the message: level and logger name reach `write` as arguments of their own.
    logger->set_pattern("%v");
    return logger;
}

}  // namespace

std::shared_ptr<spdlog::logger> get_android_logger() {
    static const auto logger = makeLogger();
    return logger;
}

spdlog::sink_ptr vorncore::makeProgramSink(bool isLocked) {
    if (isLocked) return std::make_shared<ProgramLog<std::mutex>>();
    return std::make_shared<ProgramLog<spdlog::details::null_mutex>>();
}

void vorncore::showLine(const spdlog::source_loc& place, spdlog::level::level_enum level, const std::string& message) {
    // A default `source_loc` holds null pointers, from which no `std::string` may be made.
    std::map<std::string, std::string> line = {
        {"loc_filename", place.filename ? place.filename : ""},
        {"loc_line", std::to_string(place.line)},
        {"loc_funcname", place.funcname ? place.funcname : ""},
        {"level_enum", std::to_string(int(level))},
        {"log_msg", message},
    };
    // Listeners get a pointer to this local map, so they must copy what they want to keep.
    engine::Director::get().getEventDispatcher().dispatchCustomEvent("K_Imgui_log_event_mapdata", &line);
}
