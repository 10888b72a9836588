#include "hollix_sdk/HolliXClass/AdWorth/events/Pattern.h"

// With sanitizers, GCC finds fault with the library's own code.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"
#include <regex>

#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"

namespace ad::event {

struct Pattern::Compiled : std::regex {
    using std::regex::regex;
};

Pattern::Pattern(const std::string& source) {
    try {
        _compiled = std::make_shared<Compiled>(source);
    } catch (const std::regex_error&) {
        report("is no regular expression", source);
    }
}

bool Pattern::matches(const std::string& text) const {
    if (text.size() > LongestText) report("a channel is too long to match any pattern");
    if (!_compiled || text.size() > LongestText) return false;
    try {
        return std::regex_match(text, *_compiled);
    } catch (const std::regex_error&) {
        return false;  // Some libraries give up on a match that takes too long.
    }
}

}  // namespace ad::event
