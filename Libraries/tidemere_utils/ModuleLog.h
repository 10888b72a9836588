#pragma once

#include <source_location>

#include "vorn_utils/logging/Logging.h"

namespace tidemere {

/// Writes a module's lines to the program's log and to the log view inside the game. The first "{}" is its tag.
struct ModuleLog {
    /// A format, and the place where it stands.
    struct Line {
        Line(const char* format, std::source_location place = std::source_location::current())
            : format(format), place(place.file_name(), int(place.line()), place.function_name()) {}

        const char* format;
        spdlog::source_loc place;
    };

    void info(Line line, const auto&... values) const { write(spdlog::level::info, line, values...); }
    void warn(Line line, const auto&... values) const { write(spdlog::level::warn, line, values...); }
    void error(Line line, const auto&... values) const { write(spdlog::level::err, line, values...); }

    void write(spdlog::level::level_enum level, Line line, const auto&... values) const {
        vorncore::log(line.place, level, "{}", fmt::format(fmt::runtime(line.format), tag, values...));
    }

    const char* tag;
};

inline constexpr ModuleLog accountLog{"账户系统"}, settingsLog{"设置页面"};

}  // namespace tidemere
