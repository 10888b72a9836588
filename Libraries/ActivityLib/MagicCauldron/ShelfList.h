#pragma once

#include "ActivityLib/MagicCauldron/MagicBottleStepInfo.h"
#include "vorn_utils/QCore/tables/QUTableDataModel.h"
#include "vorn_utils/QCore/tables/QUTableView.h"

namespace actlib {

/// The shelves of a step, oldest on top. Empty cells above them keep the current one fourth from the top of the view.
class ShelfList {
public:
    /// The view goes with this.
    ~ShelfList();

    void showIn(engine::Node* area, float rowHeight, Continuation touched);
    /// Null until it is shown.
    vornutils::QUTableView* view() const { return _tableView.get(); }

    /// Below the others, which stay where they are on the screen.
    void add(MagicBottleStepInfo* shelf);
    void clear();
    MagicBottleStepInfo* first() const { return _rowWidgets.empty() ? nullptr : _rowWidgets.front(); }
    MagicBottleStepInfo* last() const { return _rowWidgets.empty() ? nullptr : _rowWidgets.back(); }

    void scrollToCurrent(float seconds);
    /// So few shelves that all are in sight never scroll.
    void allowTouch(bool allowed);
    float offsetY() const { return _tableView->getContentOffset().y; }
    /// The format takes its two numbers, and that of the cells if it has a place for it.
    void logOffset(const char* format) const;

private:
    static constexpr int Spacers = 4;

    int rows() const { return int(_rowWidgets.size()); }
    bool scrolls() const { return rows() >= Spacers; }

    vornutils::QUTableDataModel _tableModel;
    engine::RefPtr<vornutils::QUTableView> _tableView;
    std::vector<MagicBottleStepInfo*> _rowWidgets;
    engine::Size _cellSize;
};

}  // namespace actlib
