#pragma once

#include <memory>
#include <string>

namespace ad::event {

/// A regular expression of the rules, in the grammar of ECMAScript. One that doesn't compile is reported, and matches
/// nothing.
class Pattern {
public:
    /// Matching takes stack for each character, and the texts come from outside.
    static constexpr size_t LongestText = 512;

    explicit Pattern(const std::string& source);

    /// As a whole. A text that is too long matches no pattern.
    bool matches(const std::string& text) const;

private:
    struct Compiled;
    std::shared_ptr<const Compiled> _compiled;
};

}  // namespace ad::event
