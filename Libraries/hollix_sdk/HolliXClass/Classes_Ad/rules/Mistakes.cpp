#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

#include <mutex>
#include <set>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad::mistakes {
namespace {

thread_local const std::string* innermost = nullptr;

struct Heard {
    std::mutex mutex;
    std::set<std::string> lines;
};

Heard& heard() {
    static auto* instance = new Heard;
    return *instance;
}

bool isNews(const std::string& line) {
    const std::lock_guard guard(heard().mutex);
    return heard().lines.insert(line).second;
}

}  // namespace

Place::Place(const std::string& name) : _outer(std::exchange(innermost, &name)) {}

Place::~Place() {
    innermost = _outer;
}

std::string Place::current() {
    return innermost ? *innermost : "";
}

void report(std::string_view message) {
    std::string line(message);
    HXASSERT(false, line);
    if (innermost) line = *innermost + ": " + line;
    if (isNews(line)) base::log::write(base::log::Priority::Warning, "ad rules", line);
}

bool expect(bool holds, std::string_view message) {
    if (!holds) report(message);
    return holds;
}

bool expect(bool holds, std::string_view reader, std::string_view what) {
    if (!holds) report(std::string(reader).append(" config error, ").append(what));
    return holds;
}

void forget() {
    const std::lock_guard guard(heard().mutex);
    heard().lines.clear();
}

}  // namespace ad::mistakes
