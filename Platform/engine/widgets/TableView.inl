// The cells of `TableViewOf`, over any scroll view.

#include <algorithm>

#include "engine/events/Touch.h"
#include "engine/nodes/Stay.h"

namespace engine {

inline TableViewCell* TableViewCell::create() {
    return engine::create<TableViewCell>();
}

template <class Scroll>
TableViewOf<Scroll>* TableViewOf<Scroll>::create() {
    return create(nullptr, Size());
}

template <class Scroll>
TableViewOf<Scroll>* TableViewOf<Scroll>::create(DataSource* source, const Size& viewSize, Node* container) {
    TableViewOf* table = engine::create<TableViewOf>(&TableViewOf::initWithViewSize, viewSize, container);
    if (!table) return nullptr;
    table->setDataSource(source);
    table->_updateCellPositions();
    table->_updateContentSize();
    return table;
}

template <class Scroll>
bool TableViewOf<Scroll>::initWithViewSize(const Size& size, Node* container) {
    if (!Scroll::initWithViewSize(size, container)) return false;
    _indices.clear();
    _vordering = VerticalFillOrder::BottomUp;
    this->setDirection(Scroll::Direction::Vertical);
    this->setDelegate(this);
    return true;
}

template <class Scroll>
void TableViewOf<Scroll>::setVerticalFillOrder(VerticalFillOrder order, bool cleanup) {
    if (_vordering == order) return;
    _vordering = order;
    if (!_cellsUsed.empty()) reloadData(cleanup);
}

// ---- Cells

template <class Scroll>
void TableViewOf<Scroll>::reloadData(bool cleanup) {
    const Stay stay(this);
    _oldDirection = -1;
    const auto used = std::exchange(_cellsUsed, {});
    _indices.clear();
    for (const RefPtr<TableViewCell>& cell : used) {
        if (_tableViewDelegate && !stay.hasEnded()) _tableViewDelegate->tableCellWillRecycle(this, cell.get());
        _cellsFreed.push_back(cell);
        cell->reset();
        if (cell->getParent() == this->getContainer()) this->getContainer()->removeChild(cell.get(), cleanup);
    }
    if (stay.hasEnded()) return;
    _updateCellPositions();
    _updateContentSize();
    if (!stay.hasEnded() && numberOfCells() > 0) scrollViewDidScroll(this);
}

template <class Scroll>
TableViewCell* TableViewOf<Scroll>::cellAtIndex(long index) const {
    if (!_indices.count(index)) return nullptr;
    for (const RefPtr<TableViewCell>& cell : _cellsUsed) {
        if (cell->getIdx() == index) return cell.get();
    }
    return nullptr;
}

template <class Scroll>
void TableViewOf<Scroll>::updateCellAtIndex(long index) {
    if (index < 0 || index >= numberOfCells()) return;
    const Stay stay(this);
    if (TableViewCell* old = cellAtIndex(index)) _moveCellOutOfSight(old);
    if (stay.hasEnded()) return;
    if (TableViewCell* cell = _dataSource->tableCellAtIndex(this, index)) {
        _setIndexForCell(index, cell);
        _addCellIfNecessary(cell);
    }
}

template <class Scroll>
void TableViewOf<Scroll>::insertCellAtIndex(long index) {
    if (index < 0 || index >= numberOfCells()) return;
    _updateCellPositions();
    _updateContentSize();
    renumberCells(index, 1);
    if (TableViewCell* cell = _dataSource->tableCellAtIndex(this, index)) {
        _setIndexForCell(index, cell);
        _addCellIfNecessary(cell);
    }
}

template <class Scroll>
void TableViewOf<Scroll>::removeCellAtIndex(long index) {
    TableViewCell* cell = cellAtIndex(index);
    if (!cell) return;
    const Stay stay(this);
    _moveCellOutOfSight(cell);
    if (stay.hasEnded()) return;
    _updateCellPositions();
    renumberCells(index, -1);
}

/// Moves the numbers of all cells from `first` on, then puts every cell in sight where its number belongs.
template <class Scroll>
void TableViewOf<Scroll>::renumberCells(long first, long by) {
    _indices.clear();
    for (const RefPtr<TableViewCell>& cell : _cellsUsed) {
        const long index = cell->getIdx();
        _setIndexForCell(index >= first ? index + by : index, cell.get());
        _indices.insert(cell->getIdx());
    }
}

template <class Scroll>
TableViewCell* TableViewOf<Scroll>::dequeueCell() {
    if (_cellsFreed.empty()) return nullptr;
    TableViewCell* cell = _cellsFreed.front().get();
    cell->retain();
    cell->autorelease();
    _cellsFreed.erase(_cellsFreed.begin());
    return cell;
}

template <class Scroll>
void TableViewOf<Scroll>::_addCellIfNecessary(TableViewCell* cell) {
    if (cell->getParent() != this->getContainer()) this->getContainer()->addChild(cell);
    _cellsUsed.push_back(cell);
    _indices.insert(cell->getIdx());
    _isUsedCellsDirty = true;
}

template <class Scroll>
void TableViewOf<Scroll>::_moveCellOutOfSight(TableViewCell* cell) {
    const RefPtr<TableViewCell> held = cell;
    if (_tableViewDelegate) _tableViewDelegate->tableCellWillRecycle(this, cell);
    _cellsFreed.push_back(held);
    _cellsUsed.erase(std::remove(_cellsUsed.begin(), _cellsUsed.end(), held), _cellsUsed.end());
    _isUsedCellsDirty = true;
    _indices.erase(cell->getIdx());
    cell->reset();
    if (cell->getParent() == this->getContainer()) this->getContainer()->removeChild(cell, _outSightClean);
}

template <class Scroll>
void TableViewOf<Scroll>::sortUsedCells() {
    if (!_isUsedCellsDirty) return;
    std::sort(_cellsUsed.begin(), _cellsUsed.end(),
              [](const auto& a, const auto& b) { return a->getIdx() < b->getIdx(); });
    _isUsedCellsDirty = false;
}

// ---- Places

template <class Scroll>
long TableViewOf<Scroll>::numberOfCells() {
    return _dataSource ? _dataSource->numberOfCellsInTableView(this) : 0;
}

template <class Scroll>
bool TableViewOf<Scroll>::isHorizontal() const {
    return this->getDirection() == Scroll::Direction::Horizontal;
}

template <class Scroll>
void TableViewOf<Scroll>::_updateCellPositions() {
    const long count = std::max(0L, numberOfCells());
    _cellsPositions.assign(count + 1, 0);
    for (long i = 0; i < count; ++i) {
        const Size size = _dataSource->tableCellSizeForIndex(this, i);
        _cellsPositions[i + 1] = _cellsPositions[i] + (isHorizontal() ? size.width : size.height);
    }
}

template <class Scroll>
void TableViewOf<Scroll>::_updateContentSize() {
    Size size;
    if (numberOfCells() > 0) {
        const Size& view = this->getViewSize();
        const float length = _cellsPositions.back();
        size = isHorizontal() ? Size(length, view.height) : Size(view.width, length);
    }
    this->setContentSize(size);

    const int direction = int(this->getDirection());
    if (_oldDirection == direction) return;
    this->setContentOffset(isHorizontal() ? Vec2() : Vec2(0, this->minContainerOffset().y));
    _oldDirection = direction;
}

template <class Scroll>
Vec2 TableViewOf<Scroll>::__offsetFromIndex(long index) const {
    const float start = index >= 0 && index < long(_cellsPositions.size()) ? _cellsPositions[index] : 0;
    return isHorizontal() ? Vec2(start, 0) : Vec2(0, start);
}

template <class Scroll>
Vec2 TableViewOf<Scroll>::_offsetFromIndex(long index) {
    Vec2 offset = __offsetFromIndex(index);
    if (_vordering == VerticalFillOrder::TopDown) {
        const float height = _dataSource ? _dataSource->tableCellSizeForIndex(this, index).height : 0;
        offset.y = this->getContainer()->getContentSize().height - offset.y - height;
    }
    return offset;
}

template <class Scroll>
long TableViewOf<Scroll>::__indexFromOffset(Vec2 offset) {
    const float value = isHorizontal() ? offset.x : offset.y;
    long low = 0, high = std::min(numberOfCells(), long(_cellsPositions.size()) - 1) - 1;
    if (high < 0) return 0;
    while (low <= high) {
        const long middle = low + (high - low) / 2;
        if (value < _cellsPositions[middle]) {
            high = middle - 1;
        } else if (value <= _cellsPositions[middle + 1]) {
            return middle;
        } else {
            low = middle + 1;
        }
    }
    return low <= 0 ? 0 : -1;
}

template <class Scroll>
long TableViewOf<Scroll>::_indexFromOffset(Vec2 offset) {
    if (_vordering == VerticalFillOrder::TopDown) {
        offset.y = this->getContainer()->getContentSize().height - offset.y;
    }
    const long index = __indexFromOffset(offset);
    return index > numberOfCells() - 1 ? -1 : index;
}

template <class Scroll>
void TableViewOf<Scroll>::_setIndexForCell(long index, TableViewCell* cell) {
    cell->setAnchorPoint({0, 0});
    cell->setPosition(_offsetFromIndex(index));
    cell->setIdx(index);
}

// ---- Scrolling

template <class Scroll>
void TableViewOf<Scroll>::scrollViewDidScroll(ScrollView*) {
    if (numberOfCells() <= 0) return;
    const Stay stay(this);
    sortUsedCells();
    if (_tableViewDelegate) _tableViewDelegate->scrollViewDidScroll(this);
    if (!stay.hasEnded()) updateCellsInSight();
}

template <class Scroll>
void TableViewOf<Scroll>::updateCellsInSight() {
    const long last = numberOfCells() - 1;
    if (last < 0 || !this->getContainer()) return;
    sortUsedCells();

    const Node& container = *this->getContainer();
    const float width = this->getViewSize().width / container.getScaleX();
    const float height = this->getViewSize().height / container.getScaleY();
    const bool topDown = _vordering == VerticalFillOrder::TopDown;

    Vec2 edge = -this->getContentOffset();
    if (topDown) edge.y += height;
    long start = _indexFromOffset(edge);
    if (start < 0) start = last;
    edge += {width, topDown ? -height : height};
    long end = _indexFromOffset(edge);
    if (end < 0) end = last;

    const Stay stay(this);
    while (!stay.hasEnded() && !_cellsUsed.empty() && _cellsUsed.front()->getIdx() < start) {
        _moveCellOutOfSight(_cellsUsed.front().get());
    }
    while (!stay.hasEnded() && !_cellsUsed.empty() && _cellsUsed.back()->getIdx() > end &&
           _cellsUsed.back()->getIdx() <= last) {
        _moveCellOutOfSight(_cellsUsed.back().get());
    }
    for (long index = start; index <= end && !stay.hasEnded(); ++index) {
        if (!_indices.count(index)) updateCellAtIndex(index);
    }
}

// ---- Touches

template <class Scroll>
void TableViewOf<Scroll>::forgetTouchedCell() {
    const RefPtr<TableViewCell> cell = std::exchange(_touchedCell, nullptr);
    if (cell && _tableViewDelegate) _tableViewDelegate->tableCellUnhighlight(this, cell.get());
}

template <class Scroll>
bool TableViewOf<Scroll>::onTouchBegan(Touch* touch, Event* event) {
    if (!this->isVisibleWithParents()) return false;
    if (!Scroll::onTouchBegan(touch, event)) return false;
    if (_touchedHandleEnabled) _touchBeginLocation = touch->getLocation();
    if (this->_touches.size() == 1) {
        const long index = _indexFromOffset(this->getContainer()->convertTouchToNodeSpace(touch));
        _touchedCell = index < 0 ? nullptr : cellAtIndex(index);
        if (_touchedCell && _tableViewDelegate) _tableViewDelegate->tableCellHighlight(this, _touchedCell.get());
    } else {
        forgetTouchedCell();
    }
    return true;
}

template <class Scroll>
void TableViewOf<Scroll>::onTouchMoved(Touch* touch, Event* event) {
    const RefPtr<Node> self = this;  // the delegate may remove the table
    Scroll::onTouchMoved(touch, event);
    if (this->isTouchMoved()) forgetTouchedCell();
}

template <class Scroll>
void TableViewOf<Scroll>::onTouchEnded(Touch* touch, Event* event) {
    const Stay stay(this);
    const RefPtr<TableViewCell> cell = _touchedCell;
    const Vec2 place = touch->getLocation();
    Rect box = this->getBoundingBox();
    if (this->getParent()) box.origin = this->getParent()->convertToWorldSpace(box.origin);
    const bool isChosen = cell && this->isVisible() && box.contains(place);
    const Vec2 way = place - _touchBeginLocation;
    const bool isNear = std::abs(way.x) <= 50 && std::abs(way.y) <= 50;
    const auto isHeard = [&] { return isChosen && _tableViewDelegate && !stay.hasEnded(); };
    forgetTouchedCell();
    if (isHeard()) _tableViewDelegate->tableCellTouched(this, cell.get());
    if (isHeard() && _touchedHandleEnabled && isNear)
        _tableViewDelegate->tableCellTouchedHandle(this, cell.get(), touch);
    if (!stay.hasEnded()) Scroll::onTouchEnded(touch, event);
}

template <class Scroll>
void TableViewOf<Scroll>::onTouchCancelled(Touch* touch, Event* event) {
    const RefPtr<Node> self = this;
    Scroll::onTouchCancelled(touch, event);
    forgetTouchedCell();
}

template <class Scroll>
void TableViewOf<Scroll>::forgetTouches() {
    Scroll::forgetTouches();
    forgetTouchedCell();
}

}  // namespace engine
