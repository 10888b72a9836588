#pragma once

#include <deque>
#include <string>
#include <utility>

/// Messages that wait for somebody who asks. Only the last hundred are kept.
class LogLines {
public:
    void add(std::string line) {
        _lines.push_back(std::move(line));
        if (_lines.size() > 100) _lines.pop_front();
    }
    void clear() { _lines.clear(); }

    /// Each line ends in "\n".
    std::string text() const {
        std::string text;
        for (const std::string& line : _lines) text += line + "\n";
        return text;
    }
    std::string take() {
        std::string text = this->text();
        clear();
        return text;
    }

private:
    std::deque<std::string> _lines;
};
