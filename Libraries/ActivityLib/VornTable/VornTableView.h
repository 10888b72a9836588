#pragma once

#include "vorn_utils/QCore/tables/QUTableView.h"

namespace actlib {

/// The list of the events. Other than its base, it cleans up the rows that leave the sight until it is told not to.
class VornTableView : public vornutils::QUTableView {
public:
    static VornTableView* create(drovik::TableViewDataSourceSmooth* source, const engine::Size& viewSize,
                                 engine::Node* container = nullptr) {
        auto* view = engine::create<VornTableView>(&VornTableView::initWithSource, source, viewSize, container);
        if (view) view->setOutSightClean(true);
        return view;
    }

    /// Whether it scrolls to a place, not whether it glides.
    bool isScrolling() const { return animatedScrollAction() != nullptr; }

    VornTableView* clone() {
        VornTableView* copy = create(getDataSource(), tableSize());
        copy->becomeCloneOf(*this);
        copy->_outSightClean = _outSightClean;
        return copy;
    }
};

}  // namespace actlib
