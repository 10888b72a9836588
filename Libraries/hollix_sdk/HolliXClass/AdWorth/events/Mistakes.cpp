#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"

#include <set>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad::event {

namespace {

std::optional<int> eventAtHand;
std::set<std::string> reported;

}  // namespace

void report(std::string_view message, std::string_view key) {
    std::string line = eventAtHand ? "event " + std::to_string(*eventAtHand) + ": " : "";
    if (!key.empty()) (line += key) += ": ";
    line += message;
    HXASSERT(false, line);
    if (reported.insert(line).second) base::log::write(base::log::Priority::Warning, worth::LogTag, line);
}

void forgetReports() {
    reported.clear();
}

AtEvent::AtEvent(int index) : _outer(std::exchange(eventAtHand, index)) {}

AtEvent::~AtEvent() {
    eventAtHand = _outer;
}

}  // namespace ad::event
