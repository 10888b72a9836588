/*
 * Reads comma-separated text into rows, derives the columns from them, and gives both names for
 * lookup. `read` splits the file into lines and cells, pads the rows to one width and calls
 * `initByDataByRow`, which must run again whenever the rows change. Lookups by name turn into an
 * index first and then share the range checks of `find` and `at`.
 */
#include "sound/LibCsv.h"

#include <algorithm>

#include "base/Numbers.h"
#include "engine/files/Files.h"

namespace qw {

namespace {

using Cells = LibCsv::Cells;

/// A separator at the end adds no empty piece.
Cells split(std::string_view text, char separator) {
    Cells pieces;
    while (!text.empty()) {
        // Without a separator `find` gives npos, which `min` cuts to the text's length. "a,,b,"
        // gives "a", "" and "b".
        const size_t end = std::min(text.size(), text.find(separator));
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(text.size(), end + 1));
    }
    return pieces;
}

/// A comma between quotes parts no cells: a blank takes its place.
Cells readRow(std::string_view text) {
    std::string line = LibCsv::lrTrim(text);
    // The state starts anew on each line, so quotes cannot span lines. The quotes stay in the
    // cell: "a,b" in quotes becomes "a b", still quoted.
    bool quoted = false;
    for (char& letter : line) {
        if (letter == '"')
            quoted = !quoted;
        else if (letter == ',' && quoted)
            letter = ' ';
    }
    return split(line, ',');
}

std::map<std::string, int> nameLines(const std::vector<Cells>& lines) {
    std::map<std::string, int> names;
    for (size_t i = 0; i < lines.size(); ++i) {
        if (lines[i].empty() || lines[i].front().empty()) continue;
        std::string name = lines[i].front();
        // Three lines named "a" become "a", "a0" and "a1".
        for (int number = 0; names.contains(name); ++number) name = lines[i].front() + std::to_string(number);
        names.emplace(std::move(name), int(i));
    }
    return names;
}

}  // namespace

void LibCsv::read() {
    _rows.clear();
    size_t most = 0;
    for (const std::string& line : split(engine::Files::get().readText(_params.path), '\n')) {
        _rows.push_back(readRow(line));
        most = std::max(most, _rows.back().size());
    }
    // Blank lines become rows of empty cells, so row indexes still match the lines of the file.
    // They get no name, and getRowSize can be smaller than the number of rows.
    for (Cells& row : _rows) row.resize(most);
    initByDataByRow();
}

void LibCsv::initByDataByRow() {
    _columns.assign(_rows.empty() ? 0 : _rows.front().size(), Cells());
    for (size_t column = 0; column < _columns.size(); ++column)
        for (const Cells& row : _rows) _columns[column].push_back(column < row.size() ? row[column] : "");
    _rowNames = nameLines(_rows);
    _columnNames = nameLines(_columns);
}

const Cells* LibCsv::find(const std::vector<Cells>& lines, int index) {
    return index >= 0 && size_t(index) < lines.size() ? &lines[size_t(index)] : nullptr;
}

const Cells& LibCsv::at(const std::vector<Cells>& lines, int index) {
    // Static, because callers get a reference that must outlive the call.
    static const Cells none;
    const Cells* line = find(lines, index);
    return line ? *line : none;
}

int LibCsv::indexOf(const Names& names, const std::string& name) {
    const auto found = names.find(name);
    // NotFound is larger than any real index, so `find` and `getString` turn it into null or empty
    // text.
    return found == names.end() ? NotFound : found->second;
}

std::string LibCsv::getString(int row, int column) const {
    const Cells& cells = getRow(row);
    return column >= 0 && size_t(column) < cells.size() ? cells[size_t(column)] : "";
}

int LibCsv::getInt(int row, int column) const {
    // Clamped before the cast, so a number too large for an int gives the nearest limit.
    return int(std::clamp<int64_t>(base::leadingInteger(getString(row, column)), INT32_MIN, INT32_MAX));
}

Cells LibCsv::getCol(int column, bool unique, const std::set<std::string>& without) const {
    Cells cells = getCol(column);
    // Cells are removed first, so equal ones that this brings together count as neighbours: a, x,
    // a without x gives a single a.
    std::erase_if(cells, [&](const std::string& cell) { return without.contains(cell); });
    return unique ? getUnique(cells) : cells;
}

Cells LibCsv::getUnique(const Cells& cells) {
    Cells unique;
    std::ranges::unique_copy(cells, std::back_inserter(unique));
    return unique;
}

Cells LibCsv::splitStr(const std::string& text, char separator) {
    Cells pieces = split(text, separator);
    for (std::string& piece : pieces) piece = lrTrim(piece);
    return pieces;
}

std::string LibCsv::lrTrim(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    const size_t start = text.find_first_not_of(blanks);
    if (start == text.npos) return "";
    return std::string(text.substr(start, text.find_last_not_of(blanks) + 1 - start));
}

void LibCsv::createTemplate(const std::string& path) {
    _rows = {{"文件名", "时间线", "自定义函数", "函数内容", "缺失后果"}};
    initByDataByRow();
    std::string line;
    for (const std::string& cell : _rows.front()) line += (line.empty() ? "" : ",") + cell;
    engine::Files::get().write(path, line + "\n");
}

}  // namespace qw
