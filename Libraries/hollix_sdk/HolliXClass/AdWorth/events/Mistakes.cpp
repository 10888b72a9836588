/*
 * Puts a mistake on one line, "key: message" or the bare message, and hands it to one log that
 * lives until the process ends.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"

namespace ad::event {

namespace {

base::LogOnce& eventsLog() {
    static auto* log = new base::LogOnce(worth::LogTag);
    return *log;
}

}  // namespace

void report(std::string_view message, std::string_view key) {
    std::string line(key);
    if (!key.empty()) line += ": ";
    mistakes::reportTo(eventsLog(), line.append(message));
}

void forgetReports() {
    eventsLog().forget();
}

}  // namespace ad::event
