#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A line of a steps file, cut into its verb and what follows it. Texts may stand in double quotes, in which \n and \"
/// mean a line's end and a quote.
class StepLine {
public:
    explicit StepLine(std::string_view line);

    /// Empty for a blank line or a remark.
    const std::string& verb() const { return text(-1); }

    /// Of what follows the verb. What is missing is empty or `otherwise`.
    const std::string& text(int index) const;
    float number(int index, float otherwise = 0) const;
    bool isText(int index) const;

private:
    struct Word {
        std::string text;
        bool quoted;
    };
    const Word* word(int index) const;

    std::vector<Word> _words;
};

}  // namespace engine
