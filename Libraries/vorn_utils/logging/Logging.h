#pragma once

#include <memory>
#include <string>

#include <spdlog/spdlog.h>

/// The logger of the modules around the game; it writes to the program's log. Made on first use, from any thread.
std::shared_ptr<spdlog::logger> get_android_logger();

namespace vorncore {

/// Writes to the program's log, with the logger's name as the tag. Only a locked one serves several threads.
spdlog::sink_ptr makeProgramSink(bool isLocked);

/// Shows a line to whoever listens to the event "K_Imgui_log_event_mapdata": a log view inside the game, for instance.
void showLine(const spdlog::source_loc& place, spdlog::level::level_enum level, const std::string& message);

template <class... Arguments>
void imgui_log(const spdlog::source_loc& place, spdlog::level::level_enum level,
               fmt::format_string<const Arguments&...> format, const Arguments&... arguments) {
    showLine(place, level, fmt::format(format, arguments...));
}

/// Writes a line to both.
template <class... Arguments>
void log(const spdlog::source_loc& place, spdlog::level::level_enum level,
         fmt::format_string<const Arguments&...> format, const Arguments&... arguments) {
    get_android_logger()->log(spdlog::source_loc(), level, format, arguments...);
    imgui_log(place, level, format, arguments...);
}

}  // namespace vorncore
