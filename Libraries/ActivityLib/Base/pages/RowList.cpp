#include "ActivityLib/Base/pages/RowList.h"

#include "vorn_utils/QCore/scenes/NodeHelpers.h"
#include "vorn_utils/QCore/tables/UpperFade.h"

namespace actlib {

using namespace engine;

namespace {

void cascade(Node* node) {
    node->setCascadeOpacityEnabled(true);
    node->setCascadeColorEnabled(true);
}

}  // namespace

void cascadeBelow(Node* node) {
    cascade(node);
    vornutils::iterateNode(node, cascade);
}

vornutils::QUTableView* makeTable(vornutils::QUTableDataModel& model, Node* area) {
    auto* view = vornutils::QUTableView::create(&model, area->getContentSize());
    view->setName("rows");
    cascade(view);
    view->setDirection(ScrollView::Direction::Vertical);
    view->setVerticalFillOrder(vornutils::QUTableView::VerticalFillOrder::TopDown);
    view->setTableViewDelegate(&model);
    view->setOutSightClean(false);
    view->reloadData();
    area->addChild(view);
    vornutils::fadeUpperEdge(*view);
    return view;
}

RowList::RowList() {
    _model.setCascadeOpacity(true);
    _model.cellSizeForIndexCallback = [this](auto*, long index) {
        return size_t(index) < _sizes.size() ? _sizes[size_t(index)] : Size();
    };
}

RowList::~RowList() {
    if (_view) _view->removeFromParent();
}

void RowList::add(Size size, Node* content) {
    Node* row = Node::create();
    cascade(row);
    if (content) {
        cascade(content);
        content->setPosition(size.asPoint() / 2);
        row->addChild(content);
    }
    _model.insertCell(int(_sizes.size()), row);
    _sizes.push_back(size);
}

vornutils::QUTableView* RowList::showIn(Node* area) {
    _view = makeTable(_model, area);
    return _view.get();
}

void RowList::scrollTo(int row, float seconds) {
    if (!_view || size_t(row) >= _sizes.size()) return;
    // Beyond its ends the list would bounce back under the next finger, and take that for no tap.
    const float top = _view->offsetFromIndex(row).y + _sizes[size_t(row)].height;
    const Vec2 offset(0, std::min(_view->getViewSize().height - top, 0.f));
    if (_view->tableSize().height <= _view->getViewSize().height) return;
    seconds > 0 ? _view->setContentOffsetInDuration(offset, seconds) : _view->setContentOffset(offset);
}

}  // namespace actlib
