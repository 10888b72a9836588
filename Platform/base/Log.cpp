/*
 * Prints the program's log and passes its lines on to a hook. The four functions in the manner of
 * `printf` come from one macro, build their text and meet in `write`. That drops lines below the
 * lowest priority, prints under the lock and then calls a copy of the hook. `setHook` swaps the
 * hook under the same lock.
 */
#include "base/Log.h"

#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <string>

#ifdef __ANDROID__
#include <android/log.h>
#endif

#include "base/Texts.h"

namespace base::log {

namespace {

std::mutex lock;
std::atomic<Priority> lowest = Priority::Debug;

Hook& currentHook() {
    // Never destroyed, so lines written while the program exits still find it.
    static auto* hook = new Hook;
    return *hook;
}

/// A phone throws the standard streams away.
void show(Priority priority, std::string_view tag, std::string_view text) {
#ifdef __ANDROID__
    // Android numbers its priorities from debug to error in the same order, without gaps. The
    // copies are needed because a view need not end in a zero.
    __android_log_write(ANDROID_LOG_DEBUG + int(priority), std::string(tag).c_str(), std::string(text).c_str());
#else
    // In the order of `Priority`, whose value is the index.
    static constexpr char letters[] = {'D', 'I', 'W', 'E'};
    fprintf(stderr, "%c %.*s: %.*s\n", letters[int(priority)], int(tag.size()), tag.data(), int(text.size()),
            text.data());
#endif
}

void format(Priority priority, const char* tag, const char* format, va_list arguments) {
    write(priority, tag, formatList(format, arguments));
}

}  // namespace

void write(Priority priority, std::string_view tag, std::string_view text) {
    if (priority < lowest) return;
    Hook hook;
    {
        std::lock_guard guard(lock);
        show(priority, tag, text);
        hook = currentHook();
    }
    // Called after the lock is released, so that a hook may itself log or call `setHook` without a
    // deadlock. A hook that has just been replaced can therefore still get a line.
    if (hook) hook(priority, tag, text);
}

#define BASE_LOG_LEVEL(name, priority)                    \
    void name(const char* tag, const char* text, ...) {   \
        va_list arguments;                                \
        va_start(arguments, text);                        \
        format(Priority::priority, tag, text, arguments); \
        va_end(arguments);                                \
    }

BASE_LOG_LEVEL(debug, Debug)
BASE_LOG_LEVEL(info, Info)
BASE_LOG_LEVEL(warning, Warning)
BASE_LOG_LEVEL(error, Error)

#undef BASE_LOG_LEVEL

void setLowest(Priority priority) {
    lowest = priority;
}

Hook setHook(Hook hook) {
    std::lock_guard guard(lock);
    return std::exchange(currentHook(), std::move(hook));
}

}  // namespace base::log
