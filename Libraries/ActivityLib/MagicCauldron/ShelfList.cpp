#include "ActivityLib/MagicCauldron/ShelfList.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "base/Log.h"

namespace actlib {

using namespace engine;

ShelfList::~ShelfList() {
    if (_tableView) _tableView->removeFromParent();
}

void ShelfList::showIn(Node* area, float rowHeight, Continuation touched) {
    _cellSize = {area->getContentSize().width, rowHeight};
    _tableModel.setCascadeOpacity(true);
    _tableModel.numberOfCellsCallback = [this](auto*) { return long(Spacers + rows() + 1); };
    _tableModel.cellSizeForIndexCallback = [this](auto*, long index) {
        if (index > Spacers + rows()) return Size();
        return scrolls() && index < Spacers - 1 ? Size(_cellSize.width, 0) : _cellSize;
    };
    _tableView = makeTable(_tableModel, area);
    _tableView->touchBeganCallback = std::move(touched);
    clear();
}

void ShelfList::clear() {
    _rowWidgets.clear();
    _tableModel.clear();
    for (int cell = 0; cell <= Spacers; ++cell) _tableModel.insertCell(cell, Node::create());
    _tableView->reloadData();
}

void ShelfList::add(MagicBottleStepInfo* shelf) {
    const float offset = offsetY();
    Node* cell = _tableModel.getCell(Spacers + rows());
    cascadeBelow(cell);
    shelf->setPosition(_cellSize.asPoint() / 2);
    cell->addChild(shelf);
    _rowWidgets.push_back(shelf);
    _tableModel.insertCell(Spacers + rows(), Node::create());
    // Reloading cleans up the cells, which would end the scripts of the shelves in them.
    for (int row = 0; row < rows(); ++row) _tableModel.getCell(Spacers + row)->removeFromParent(false);
    _tableView->reloadData();
    _tableView->setContentOffset({0, offset - _cellSize.height});
}

void ShelfList::scrollToCurrent(float seconds) {
    _tableView->scrollToCellIndex(rows(), seconds, false);
}

void ShelfList::allowTouch(bool allowed) {
    if (_tableView) _tableView->touchEnabled = allowed && scrolls();
}

void ShelfList::logOffset(const char* format) const {
    base::log::debug("events", format, _tableView->getContentOffset().x, offsetY(), Spacers + rows());
}

}  // namespace actlib
