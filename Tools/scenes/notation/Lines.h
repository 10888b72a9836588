#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace scenes {

/// A mistake of the author. Whoever knows the line adds it.
struct Mistake {
    std::string text;
    int line = 0;
};

[[noreturn]] void fail(std::string text);

/// Does the work; a mistake in it that has no line yet gets this one.
template <class Work>
auto atLine(int line, Work&& work) {
    try {
        return work();
    } catch (Mistake& mistake) {
        if (!mistake.line) mistake.line = line;
        throw;
    }
}

/// A line of text with those that are indented below it. Blank lines and comments are gone.
struct Line {
    int number = 0;
    std::string text;
    std::vector<Line> below;
};

std::vector<Line> readLines(std::string_view text);

/// A word of a line. Quotes hold blanks together and are gone; inside them, \n, \" and \\ stand for one character.
struct Word {
    std::string text;
    bool quoted = false;                ///< Began with a quote.
    size_t equals = std::string::npos;  ///< The first "=" outside quotes.

    bool operator==(std::string_view other) const { return !quoted && text == other; }
};

/// Each of `signs` outside quotes is a word of its own.
std::vector<Word> splitWords(std::string_view line, std::string_view signs = {});

/// The pieces between separators, without blanks around them. An empty text has no pieces.
std::vector<std::string> split(std::string_view text, char separator);

}  // namespace scenes
