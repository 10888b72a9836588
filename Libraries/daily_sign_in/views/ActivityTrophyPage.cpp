/*
 * Shows the trophy cabinet as a table whose rows are either a year or a run of months. init()
 * works out the rows from the first month to the present one, with a placeholder for each month. A
 * popup event opens the background scene, which reports its scroll area, and a trophy event then
 * fills the rows and builds the table on that area. The table asks this page for sizes and cells,
 * so it has to be detached before the rows change or the page goes.
 */
#include "daily_sign_in/views/ActivityTrophyPage.h"

namespace dsi_activity {

using engine::Size, engine::TableView;

namespace {

// For rows whose scenes don't measure themselves.
constexpr Size YearRowSize{1080, 100}, TrophyRowSize{1080, 500};

bool isEmpty(const Size& size) {
    return size.width <= 0 || size.height <= 0;
}

}  // namespace

ActivityTrophyPage::~ActivityTrophyPage() {
    removeTable();
}

// ---- What the rows hold

void ActivityTrophyPage::init(int startYear, int startMonth) {
    // The order counts: the ranges are made from _start and _today, and the rows from the ranges.
    _start = {startYear, startMonth};
    _initCurrentRealDateInfo();
    _initTotalLayerCounts();
    _initEmptyLayerCache();
}

void ActivityTrophyPage::_initEmptyLayerCache() {
    // The table reads _rows and its cells hold the layers of the rows' scenes, so it goes before
    // they are cleared.
    removeTable();
    _rows.clear();
    for (const RowRange& range : _ranges) {
        LayerCache& row = _rows.emplace_back(LayerCache{range});
        if (range.isYearRow) continue;
        for (int month = range.firstMonth; month <= range.lastMonth; ++month)
            row.trophies.push_back({range.year, month});
    }
}

void ActivityTrophyPage::_initLayerCache(const std::vector<TrophyData>& trophies) {
    // Without trophies the rows keep their placeholders, which know only year and month.
    if (trophies.empty()) return;
    for (LayerCache& row : _rows) {
        for (TrophyData& shown : row.trophies) {
            shown = trophyOfMonth(trophies, shown.year, shown.month);
            const bool hasPicture = !shown.trophyImageName.empty() && shown.trophyImageName != TrophyData::NoPicture;
            // A month without a picture of its own borrows the look of the first trophy in the
            // list.
            if (!hasPicture) shown.takeLookOf(trophies.front());
        }
    }
}

// ---- The page

void ActivityTrophyPage::handlePopupTrophyPageEvent(const PopupTrophyPageEvent&) {
    if (!_scene.isOpen()) _createBackgroundLayer();
}

void ActivityTrophyPage::handleTrophyInitEvent(const TrophyInitEvent& event) {
    // Data first, as _createTableView() builds the rows' scenes from it.
    _initLayerCache(event.trophies);
    _createTableView();
}

void ActivityTrophyPage::_createBackgroundLayer() {
    const auto hear = [this](const Told& told) { _onNotifyBackgroundInit(told); };
    if (!_scene.open(ActivityConfig::trophyDrovikFile, _parentNode.get(), 0, hear)) call(_close);
}

void ActivityTrophyPage::_onNotifyBackgroundInit(const Told& told) {
    if (told.name == "初始化滚动区域") {
        _scrollArea = told.node;
    } else if (told.name == "点击关闭按钮") {
        // Comes before the callback, in which the owner may release the page.
        removeTable();
        call(_close);
    }
}

// ---- The table. It cleans nothing up, as the rows' scripts would end for good.

void ActivityTrophyPage::_createTableView() {
    if (!_scrollArea) return;
    const Size size = _scrollArea->getContentSize();
    // The area may not have its size yet. The attempt is then repeated later, until there is one.
    if (isEmpty(size))
        return _scene.getLayer()->scheduleOnce([this](float) { _createTableView(); }, "deferCreateTableView");
    removeTable();
    _createAllLayerCells();
    _table = TableView::create(this, size);
    _table->setOutSightClean(false);
    _table->setTableViewDelegate(this);
    _scrollArea->addChild(_table.get());
    _table->reloadData(false);
    _table->setContentOffset(_table->minContainerOffset());
}

void ActivityTrophyPage::removeTable() {
    // _table is emptied before the table is taken apart, so a nested call finds nothing to remove.
    // The local reference keeps the table alive until it is detached.
    if (const auto table = std::exchange(_table, nullptr)) {
        table->setDataSource(nullptr);
        table->setTableViewDelegate(nullptr);
        table->removeFromParent();
    }
    // Runs without a table too, as rows may have scenes all the same.
    _destroyAllLayerCells();
}

Size ActivityTrophyPage::tableCellSizeForIndex(TableView*, long index) {
    // A negative index becomes a huge size_t and is refused here as well.
    if (size_t(index) >= _rows.size()) return {};
    const LayerCache& row = _rows[size_t(index)];
    if (!isEmpty(row.size)) return row.size;
    return row.isYearRow ? YearRowSize : TrophyRowSize;
}

engine::TableViewCell* ActivityTrophyPage::tableCellAtIndex(TableView* table, long index) {
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = engine::TableViewCell::create();
    // A reused cell still holds the layer of its former row. That layer belongs to the row's scene
    // and must stay usable for another cell.
    cell->removeAllChildrenWithCleanup(false);
    if (size_t(index) < _rows.size()) cell->addChild(_rows[size_t(index)].scene->getLayer());
    return cell;
}

}  // namespace dsi_activity
