#pragma once

#include <functional>
#include <string_view>

/// The program's log: one line a call, with a tag that names the writer and a text as `printf` makes it.
namespace base::log {

enum class Priority { Debug, Info, Warning, Error };

[[gnu::format(printf, 2, 3)]] void debug(const char* tag, const char* format, ...);
[[gnu::format(printf, 2, 3)]] void info(const char* tag, const char* format, ...);
[[gnu::format(printf, 2, 3)]] void warning(const char* tag, const char* format, ...);
[[gnu::format(printf, 2, 3)]] void error(const char* tag, const char* format, ...);

/// Writes a finished text as it stands.
void write(Priority priority, std::string_view tag, std::string_view text);

/// Leaves out the lines below this priority; at the start there are none.
void setLowest(Priority priority);

using Hook = std::function<void(Priority priority, std::string_view tag, std::string_view text)>;

/// Shows every line to `hook` as well, on the thread that writes it. An empty hook ends that. Answers the one before.
Hook setHook(Hook hook);

}  // namespace base::log
