#pragma once

#include "vorn_utils/QCore/tables/QUTableDataModel.h"
#include "vorn_utils/QCore/tables/QUTableView.h"

namespace actlib {

/// A page's list, from the top down. A row first comes on stage when it is scrolled into sight. The view goes with
/// this.
class RowList {
public:
    RowList();
    ~RowList();

    /// Appends a row with the content in its middle, or an empty one.
    void add(engine::Size size, engine::Node* content = nullptr);
    /// Makes the view, as large as the area.
    vornutils::QUTableView* showIn(engine::Node* area);
    /// Puts a row on top, as far as the list reaches.
    void scrollTo(int row, float seconds = 0);
    /// Null until it is shown.
    vornutils::QUTableView* view() const { return _view.get(); }

private:
    vornutils::QUTableDataModel _model;
    std::vector<engine::Size> _sizes;
    engine::RefPtr<vornutils::QUTableView> _view;
};

/// A list from the top down that fills the area. The model must outlive it.
vornutils::QUTableView* makeTable(vornutils::QUTableDataModel& model, engine::Node* area);

/// Lets a node and all below it fade and darken together.
void cascadeBelow(engine::Node* node);

}  // namespace actlib
