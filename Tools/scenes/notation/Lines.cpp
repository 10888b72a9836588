/*
 * Turns written text into a tree of lines, and a single line into words or pieces. readLines drops
 * comments and blank lines and nests the rest by indentation; splitWords and split then work on
 * the text of one line. Mistakes are thrown as Mistake: fail leaves the line number at 0 for
 * atLine to fill in, while readLines knows the number and sets it itself.
 */
#include "scenes/notation/Lines.h"

#include <algorithm>

namespace scenes {
namespace {

constexpr std::string_view Blanks = " \t\r";

/// Walks to the end of a line or to its comment: a "#" that begins a word and is followed by a blank.
size_t findComment(std::string_view line) {
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        // Skips the character behind a backslash, so that \" doesn't end the quote.
        if (quoted && line[i] == '\\')
            ++i;
        else if (line[i] == '"')
            quoted = !quoted;
        else if (line[i] == '#' && !quoted) {
            // Both sides have to be free: "# note" starts a comment, while "#F7A440" and "a#" stay
            // text.
            const bool begins = i == 0 || Blanks.find(line[i - 1]) != Blanks.npos;
            const bool alone = i + 1 == line.size() || Blanks.find(line[i + 1]) != Blanks.npos;
            if (begins && alone) return i;
        }
    }
    return line.size();
}

std::string_view trimmed(std::string_view text) {
    const size_t begin = text.find_first_not_of(Blanks);
    return begin == text.npos ? std::string_view() : text.substr(begin, text.find_last_not_of(Blanks) - begin + 1);
}

// "n" becomes a line feed and any other sign stands for itself, which covers \" and \\.
char unescaped(char sign) {
    return sign == 'n' ? '\n' : sign;
}

}  // namespace

void fail(std::string text) {
    throw Mistake{std::move(text)};
}

std::vector<Line> readLines(std::string_view text) {
    struct Open {
        size_t indent;
        std::vector<Line>* lines;
    };
    std::vector<Line> top;
    // The lists that are open, outermost first; the first one is never closed. The pointers lead
    // into the vectors of the outer levels. They stay valid because a level gets a new line only
    // after the deeper ones are closed.
    std::vector<Open> open{{0, &top}};
    int number = 0;
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        ++number;

        line = line.substr(0, findComment(line));
        const std::string_view content = trimmed(line);
        if (content.empty()) continue;
        // The content is a view into the line, so the distance between the two is the indentation.
        // A tab counts as one.
        const size_t indent = content.data() - line.data();
        while (open.size() > 1 && indent < open.back().indent) open.pop_back();
        // A line between two levels joins the deeper one: after indents 0 and 4, an indent of 2
        // closes the 4 and opens the same list again.
        if (indent > open.back().indent) {
            // Only the outermost list can be empty here, since a deeper one gets its first line as
            // soon as it is opened.
            if (open.back().lines->empty()) throw Mistake{"the first line is indented", number};
            open.push_back({indent, &open.back().lines->back().below});
        }
        open.back().lines->push_back({number, std::string(content), {}});
    }
    return top;
}

std::vector<Word> splitWords(std::string_view line, std::string_view signs) {
    std::vector<Word> words;
    bool inWord = false, quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        const char sign = line[i];
        if (!quoted && Blanks.find(sign) != Blanks.npos) {
            inWord = false;
            continue;
        }
        if (!quoted && signs.find(sign) != signs.npos) {
            words.push_back({std::string(1, sign)});
            inWord = false;
            continue;
        }
        // A quote inside a word doesn't start a new one: a="b c" is one word with the text a=b c,
        // its equals at 1 and quoted false.
        if (!inWord) words.push_back({{}, sign == '"'});
        inWord = true;
        Word& word = words.back();
        if (sign == '"')
            quoted = !quoted;
        else if (quoted && sign == '\\' && i + 1 < line.size())
            word.text += unescaped(line[++i]);
        else {
            if (sign == '=' && !quoted && word.equals == std::string::npos) word.equals = word.text.size();
            word.text += sign;
        }
    }
    if (quoted) fail("a quote is not closed");
    return words;
}

// An empty piece between separators is kept, one after the last separator is not: "a,,b" gives
// three pieces and "a," gives one.
std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const size_t end = std::min(text.find(separator), text.size());
        pieces.emplace_back(trimmed(text.substr(0, end)));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

}  // namespace scenes
