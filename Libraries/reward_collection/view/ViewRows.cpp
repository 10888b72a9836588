// The list of the album. Only the rows in sight have scenes.

#include "engine/pictures/TextureCache.h"
#include "reward_collection/view/RCCollectionView.h"

namespace rc {

using engine::Node;
using Interaction = RCCollectionRowInteractionController;

namespace {

using Spec = RCCollectionViewAdaptationHelper::DiskSnapshotSpec;
constexpr Spec Placeholder{"rQare4vUbHyl", "关卡图标", "RowSnapshot"};
constexpr Spec Board{Placeholder.nodeName, Placeholder.fallbackNodeName, "RowSnapshotFallback"};

const char* nameOf(RCLevelDifficulty difficulty) {
    if (difficulty == RCLevelDifficulty::Hard) return "困难";
    return difficulty == RCLevelDifficulty::SuperHard ? "超困难" : "普通";
}

}  // namespace

// ---- Cells

void RCCollectionView::_rebuildRows() {
    using Layout = RCCollectionRowsLayoutBuilder;
    _rows = Layout::buildRowsFromLevels(_completedLevels, _skinConfig);
    const auto probe = [this](Row& row, size_t index) { return _createRowCell(row, index); };
    Layout::applyProbeMeasuredSizes(_rows, probe, _rowContainer.get());
    Layout::insertTopSpacerIfNeeded(_rows, _rowContainer.get(), _firstRowAnchor.get());
}

engine::Size RCCollectionView::tableCellSizeForIndex(engine::TableView*, long index) {
    return size_t(index) < _rows.size() ? _rows[size_t(index)].size : engine::Size();
}

engine::TableViewCell* RCCollectionView::tableCellAtIndex(engine::TableView* table, long index) {
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = engine::TableViewCell::create();
    cell->removeAllChildren();
    if (size_t(index) >= _rows.size()) return cell;
    Row& row = _rows[size_t(index)];
    if (Node* content = _createRowCell(row, size_t(index))) {
        content->setPosition(row.size.asPoint() / 2);
        cell->addChild(content);
    }
    return cell;
}

void RCCollectionView::tableCellWillRecycle(engine::TableView*, engine::TableViewCell* cell) {
    if (size_t(cell->getIdx()) < _rows.size()) unloadBoards(_rows[size_t(cell->getIdx())]);
}

void RCCollectionView::unloadBoards(const Row& row) {
    for (const RCViewRowItemData& item : row.items)
        if (item.plistName.empty() && !item.imageName.empty())
            engine::TextureCache::get().removeTextureForKey(item.imageName);
}

Node* RCCollectionView::_createRowCell(Row& row, size_t index) {
    if (_lacksRowScene) return nullptr;
    Node* cell = RCCollectionRowCellPresenter::createRowCell(
        row, [this, index](const Told& told) { _onRowNotify(told, index); },
        [this, index](const auto& asked) { _onRowSubNotify(asked, index); });
    _lacksRowScene = !cell;
    return cell;
}

// ---- What cards ask

void RCCollectionView::_onRowSubNotify(const drovik::UpdateSubQuiverVarsNotifyData& asked, size_t rowIndex) {
    const auto place = size_t(Interaction::resolveRowItemIndex(asked));
    if (rowIndex >= _rows.size() || place >= _rows[rowIndex].items.size() || !asked.subManager) return;
    Row& row = _rows[rowIndex];
    RCViewRowItemData& item = row.items[place];
    _replaceUnreadableBoard(item);
    row.managersByLevel[item.level] = asked.subManager;
    _adaptationHelper.markRowIconNotFitted(row.rowState, item.level);
    Node* card = asked.subManager->getRootNode();
    const engine::Size size =
        _adaptationHelper.prepareDiskSnapshotForTemplate(card, Placeholder, item.imageName, item.plistName);
    _applyRowSubQuiverData(item, asked.subManager);
    _runRowSnapshotFallbackFitIfNeeded(row, item.level, card, size);
}

void RCCollectionView::_replaceUnreadableBoard(RCViewRowItemData& item) {
    if (!_adaptationHelper.isDiskSnapshotImage(item.imageName, item.plistName)) return;
    if (!_unreadableBoards.contains(item.level) && engine::TextureCache::get().addImage(item.imageName)) return;
    _unreadableBoards.insert(item.level);
    item = RCCollectionRowItemBuilder::makeSkinItem({item.level, item.difficulty}, _skinConfig);
}

/// For a card without a zone. Only a picture that is a file has such a size.
void RCCollectionView::_runRowSnapshotFallbackFitIfNeeded(const Row& row, int level, Node* card,
                                                          const engine::Size& size) const {
    const bool isFitted = _adaptationHelper.isRowIconFittedByAdaptZone(row.rowState, level);
    _adaptationHelper.runDiskSnapshotFallbackFitIfNeeded(card, Board, size, isFitted);
}

void RCCollectionView::_applyRowSubQuiverData(const RCViewRowItemData& item, drovik::QuiverVornManager* card) {
    vornutils::setVariables(card, {{"P-关卡图片", item.imageName},
                                   {"P-关卡图集", item.plistName},
                                   {"P-关卡等级", std::to_string(item.level)},
                                   {"P-关卡难度", nameOf(item.difficulty)}});
    vornutils::runFunction(card, "初始化");
    vornutils::runFunction(card, "更新");
}

// ---- What rows and cards tell

void RCCollectionView::_onRowNotify(const Told& told, size_t rowIndex) {
    if (rowIndex >= _rows.size()) return;
    Row& row = _rows[rowIndex];
    const int level = Interaction::resolveLevelFromRowNotify(told, row.items, row.managersByLevel);
    if (told.name == "查看关卡展示按钮被点击")
        _handleRowCardClickNotify(row, level);
    else if (told.name == "图标图集更新")
        _handleRowIconAtlasUpdatedNotify(row, level, told.node);
    else if (told.name == "绑定节点" && told.param == "关卡图片适配区")
        _adaptationHelper.onRowBindImageAdaptZone(row.rowState, level, told.node);
    else if (told.name == "绑定节点" && told.param == "下一行收藏栏定位点")
        _handleRowNextAnchorNotify(told, row);
}

void RCCollectionView::_handleRowCardClickNotify(const Row& row, int level) {
    const auto item = std::ranges::find(row.items, level, &RCViewRowItemData::level);
    if (level >= 1 && item != row.items.end() && !_rowInteraction.shouldSuppressCardClick()) _showLevelPopup(*item);
}

void RCCollectionView::_handleRowIconAtlasUpdatedNotify(Row& row, int level, Node* icon) const {
    _adaptationHelper.onRowIconAtlasUpdated(row.rowState, level, icon);
}

/// The node marks where the next row stands, as seen from its parent.
void RCCollectionView::_handleRowNextAnchorNotify(const Told& told, Row& row) const {
    const Node* parent = told.node ? told.node->getParent() : nullptr;
    if (!parent) return;
    const float height = std::abs(parent->convertToWorldSpaceAR({}).y - told.node->convertToWorldSpaceAR({}).y);
    if (height == 0) return;
    const Node* wide = parent->getContentSize().width <= 0 && _rowContainer ? _rowContainer.get() : parent;
    row.size = {wide->getContentSize().width, height};
}

}  // namespace rc
