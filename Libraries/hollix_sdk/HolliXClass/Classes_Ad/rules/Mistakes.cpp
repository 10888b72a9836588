/*
 * Reports mistakes in the rules together with the place where they were found. Places nest like
 * the scopes that hold them: each thread has a pointer to its innermost name, and each Place
 * remembers the one outside it.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad::mistakes {
namespace {

thread_local const std::string* innermost = nullptr;

base::LogOnce& rulesLog() {
    static auto* log = new base::LogOnce("ad rules");
    return *log;
}

}  // namespace

// Only the address is kept. Places must end in the reverse order of their creation, or the wrong
// name comes back.
Place::Place(const std::string& name) : _outer(std::exchange(innermost, &name)) {}

Place::~Place() {
    innermost = _outer;
}

std::string Place::current() {
    return innermost ? *innermost : "";
}

void report(std::string_view message) {
    reportTo(rulesLog(), message);
}

// The place becomes part of the logged line, so the same message under two groups makes two
// different lines.
void reportTo(base::LogOnce& log, std::string_view message) {
    std::string line(message);
    HXASSERT(false, line);
    log.warn(innermost ? *innermost + ": " + line : line);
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
    rulesLog().forget();
}

}  // namespace ad::mistakes
