#pragma once

#include <set>
#include <vector>

#include "engine/widgets/ScrollView.h"

namespace engine {

/// A row of a table, or a column.
class TableViewCell : public Node {
public:
    static constexpr long InvalidIndex = -1;

    static TableViewCell* create();

    long getIdx() const { return _index; }
    void setIdx(long index) { _index = index; }
    void reset() { _index = InvalidIndex; }

private:
    long _index = InvalidIndex;
};

/// A list of any length on top of a scroll view. Only the cells in sight exist; those that leave wait to be used again.
template <class Scroll>
class TableViewOf : public Scroll, public ScrollViewDelegate {
public:
    enum class VerticalFillOrder { TopDown = 0, BottomUp = 1 };

    /// Knows how many cells there are and what they show. None, as it stands.
    class DataSource {
    public:
        virtual ~DataSource() = default;
        virtual Size tableCellSizeForIndex(TableViewOf* table, long index) { return cellSizeForTable(table); }
        virtual Size cellSizeForTable(TableViewOf* table) { return {}; }
        /// A new cell, or one from `dequeueCell` with its content for this index.
        virtual TableViewCell* tableCellAtIndex(TableViewOf* table, long index) { return nullptr; }
        virtual long numberOfCellsInTableView(TableViewOf* table) { return 0; }
    };

    /// Hears what happens to the cells.
    class Delegate : public ScrollViewDelegate {
    public:
        virtual void tableCellTouched(TableViewOf* table, TableViewCell* cell) {}
        virtual void tableCellTouchedHandle(TableViewOf* table, TableViewCell* cell, Touch* touch) {}
        virtual void tableCellHighlight(TableViewOf* table, TableViewCell* cell) {}
        virtual void tableCellUnhighlight(TableViewOf* table, TableViewCell* cell) {}
        virtual void tableCellWillRecycle(TableViewOf* table, TableViewCell* cell) {}
    };

    static TableViewOf* create();
    static TableViewOf* create(DataSource* source, const Size& viewSize, Node* container = nullptr);
    bool initWithViewSize(const Size& size, Node* container) override;

    // Neither is retained.
    void setDataSource(DataSource* source) { _dataSource = source; }
    DataSource* getDataSource() const { return _dataSource; }
    void setTableViewDelegate(Delegate* delegate) { _tableViewDelegate = delegate; }
    Delegate* getTableViewDelegate() const { return _tableViewDelegate; }

    /// Where index 0 stands in a vertical table.
    void setVerticalFillOrder(VerticalFillOrder order, bool cleanup = true);
    VerticalFillOrder getVerticalFillOrder() const { return _vordering; }
    /// Off, a cell that leaves the sight keeps its actions and jobs for its next use.
    void setOutSightClean(bool clean) { _outSightClean = clean; }
    void setTouchedHandleEnabled(bool enabled) { _touchedHandleEnabled = enabled; }

    /// All anew, from the start of the list. Without clean-up, cells keep their actions and jobs for their next use.
    void reloadData(bool cleanup = true);
    /// Null when it is out of sight.
    TableViewCell* cellAtIndex(long index) const;
    void updateCellAtIndex(long index);
    /// The data source already counts the new cell.
    void insertCellAtIndex(long index);
    void removeCellAtIndex(long index);
    /// A cell to use again, or null. Lives to the end of the frame unless it is taken.
    TableViewCell* dequeueCell();

    void scrollViewDidScroll(ScrollView* view) override;
    void scrollViewDidZoom(ScrollView* view) override {}
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void forgetTouches() override;
    long numberOfCells();
    void sortUsedCells();
    void _updateCellPositions();
    void _updateContentSize();
    Vec2 __offsetFromIndex(long index) const;
    Vec2 _offsetFromIndex(long index);
    long __indexFromOffset(Vec2 offset);
    long _indexFromOffset(Vec2 offset);
    void _setIndexForCell(long index, TableViewCell* cell);
    void _addCellIfNecessary(TableViewCell* cell);
    void _moveCellOutOfSight(TableViewCell* cell);
    /// Brings in and recycles cells for the present offset, without telling the delegate of a scroll.
    void updateCellsInSight();

    DataSource* _dataSource = nullptr;
    Delegate* _tableViewDelegate = nullptr;
    VerticalFillOrder _vordering = VerticalFillOrder::BottomUp;
    std::set<long> _indices;             ///< Of the cells in sight.
    std::vector<float> _cellsPositions;  ///< Start of each cell, and the end of the last.
    std::vector<RefPtr<TableViewCell>> _cellsUsed, _cellsFreed;
    int _oldDirection = -1;
    bool _isUsedCellsDirty = false;
    bool _outSightClean = true;

private:
    bool isHorizontal() const;
    void renumberCells(long first, long by);
    void forgetTouchedCell();

    RefPtr<TableViewCell> _touchedCell;
    bool _touchedHandleEnabled = false;
    Vec2 _touchBeginLocation;
};

using TableView = TableViewOf<ScrollView>;
using TableViewDataSource = TableView::DataSource;
using TableViewDelegate = TableView::Delegate;

}  // namespace engine

#include "engine/widgets/TableView.inl"
