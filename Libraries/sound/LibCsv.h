#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace qw {

struct LibCsvParams {
    bool flag = false;  ///< Kept, and without effect.
    std::string path;
};

/// A table of comma-separated text, read once. Rows and columns have the names in their first cells; a name that comes
/// again gets the first free number behind it. What is not there answers empty.
class LibCsv {
public:
    using Cells = std::vector<std::string>;
    static constexpr int NotFound = 2147483647;

    static std::shared_ptr<LibCsv> create() { return std::make_shared<LibCsv>(); }
    void setUp(const LibCsvParams& params) { _params = params; }
    /// Replaces what the table held.
    void read();
    /// Columns and names, from the rows.
    void initByDataByRow();

    const std::vector<Cells>& getDataByRow() const { return _rows; }
    const Cells& getRow(int row) const { return at(_rows, row); }
    const Cells& getCol(int column) const { return at(_columns, column); }
    /// Null when there is no such name.
    const Cells* getRow(const std::string& name) const { return find(_rows, getRowIndex(name)); }
    const Cells* getCol(const std::string& name) const { return find(_columns, getColIndex(name)); }
    int getRowIndex(const std::string& name) const { return indexOf(_rowNames, name); }
    int getColIndex(const std::string& name) const { return indexOf(_columnNames, name); }
    // Sizes count rows and columns with a name.
    int getRowSize() const { return int(_rowNames.size()); }
    int getColSize() const { return int(_columnNames.size()); }

    std::string getString(int row, int column) const;
    std::string getString(const std::string& row, int column) const { return getString(getRowIndex(row), column); }
    std::string getString(int row, const std::string& column) const { return getString(row, getColIndex(column)); }
    std::string getString(const std::string& row, const std::string& column) const {
        return getString(getRowIndex(row), getColIndex(column));
    }
    std::string getCell(const std::string& row, const std::string& column) const { return getString(row, column); }
    /// The number at the cell's start, or 0.
    int getInt(int row, int column) const;
    int getInt(int row, const std::string& column) const { return getInt(row, getColIndex(column)); }

    /// A copy without the cells in `without`; `unique` keeps one of equal neighbours.
    Cells getCol(int column, bool unique, const std::set<std::string>& without) const;
    static Cells getUnique(const Cells& cells);

    /// Trimmed pieces; a separator at the very end adds none.
    static Cells splitStr(const std::string& text, char separator);
    static std::string lrTrim(std::string_view text);

    /// Writes the heading of a table that maps timelines of scenes to sounds. This table then holds just that.
    void createTemplate(const std::string& path);

private:
    using Names = std::map<std::string, int>;

    static const Cells& at(const std::vector<Cells>& lines, int index);
    static const Cells* find(const std::vector<Cells>& lines, int index);
    static int indexOf(const Names& names, const std::string& name);

    LibCsvParams _params;
    std::vector<Cells> _rows, _columns;
    Names _rowNames, _columnNames;
};

}  // namespace qw
