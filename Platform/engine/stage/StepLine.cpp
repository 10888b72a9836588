/*
 * Cuts a line into words once, in the constructor, and answers later questions from that list. The
 * verb is the first word, so an index counts from the word after it, and a missing word gives a
 * default and no error.
 */
#include "engine/stage/StepLine.h"

#include "base/Numbers.h"

namespace engine {

StepLine::StepLine(std::string_view line) {
    constexpr std::string_view blanks = " \t\r";
    while (true) {
        const size_t start = line.find_first_not_of(blanks);
        // A "#" starts a remark only where a word could begin; inside a word, as in a#b, it stays.
        if (start == std::string_view::npos || line[start] == '#') return;
        line.remove_prefix(start);
        Word word{{}, line.front() == '"'};
        size_t i = word.quoted ? 1 : 0;
        for (; i < line.size(); ++i) {
            if (word.quoted ? line[i] == '"' : blanks.find(line[i]) != std::string_view::npos) break;
            if (word.quoted && line[i] == '\\' && i + 1 < line.size()) {
                ++i;
                word.text += line[i] == 'n' ? '\n' : line[i];
            } else {
                word.text += line[i];
            }
        }
        _words.push_back(std::move(word));
        // The 1 takes the closing quote or blank too, unless the word ran to the line's end.
        line.remove_prefix(std::min(line.size(), i + 1));
    }
}

const StepLine::Word* StepLine::word(int index) const {
    // -1 becomes 0, the verb. Anything lower wraps to a huge number and fails the bound.
    const size_t place = size_t(index + 1);
    return place < _words.size() ? &_words[place] : nullptr;
}

const std::string& StepLine::text(int index) const {
    static const std::string none;
    const Word* found = word(index);
    return found ? found->text : none;
}

float StepLine::number(int index, float otherwise) const {
    const Word* found = word(index);
    return found ? float(base::leadingNumber(found->text)) : otherwise;
}

bool StepLine::isText(int index) const {
    const Word* found = word(index);
    return found && found->quoted;
}

}  // namespace engine
