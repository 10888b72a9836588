#include "reward_collection/view/RCCollectionView.h"

#include "engine/pictures/TextureCache.h"
#include "reward_collection/view/LevelPopup.h"
#include "vorn_utils/QCore/tables/UpperFade.h"

namespace rc {

using engine::Node, engine::TableView;

namespace {

constexpr char PanelScene[] = "收集展示模块_收藏展示页.drovik";

}  // namespace

RCCollectionView::~RCCollectionView() {
    if (_viewModel) _viewModel->unsubscribe(this);
    removePanel();
}

void RCCollectionView::init(RCCollectionViewModel* viewModel, const RCSkinConfigData* skin,
                            const LayerProvider& provider) {
    _viewModel = viewModel;
    _skinConfig = skin;
    _popupLayerProvider = provider;
    if (!viewModel) return;
    viewModel->subscribe<RCVMShowEntryEvent>(this, [this](const auto& event) {
        _feedbackController.badgeShown = event.hasNewCollection;
        showEntry(event.parent);
    });
    viewModel->subscribe<RCVMShowPanelEvent>(this, [this](const auto& event) {
        _completedLevels = event.levels;
        showPanel(event.parent);
    });
    viewModel->subscribe<RCVMHideEntryEvent>(this, [this](const auto&) { hideEntry(); });
    viewModel->subscribe<RCVMHidePanelEvent>(this, [this](const auto&) { hidePanel(); });
    viewModel->subscribe<RCVMEntryStateEvent>(this, [this](const auto& event) { _handleEntryStateEvent(event); });
    viewModel->subscribe<RCVMCompletedLevelsEvent>(this,
                                                   [this](const auto& event) { refreshCompletedLevels(event.levels); });
}

// ---- The panel

void RCCollectionView::showPanel(Node* parent) {
    _panelParent = parent ? parent : popupLayer();
    if (!_panelParent) return;
    removePanel();
    if (!_panel.open(PanelScene, _panelParent.get(), 0, [this](const Told& told) { onPanelNotify(told); })) return;
    _createTableViewIfReady();
    _panel.run("更新");
}

void RCCollectionView::onPanelNotify(const Told& told) {
    if (told.name == "收藏展示页退出动画播完")
        hidePanel();
    else if (told.name == "绑定节点" && told.param == "首行展示栏定位点")
        _firstRowAnchor = told.node;
    else if (told.name == "绑定节点" && told.param == "展示栏定位层")
        _rowContainer = told.node;
}

void RCCollectionView::hidePanel() {
    removePanel();
    for (const Row& row : _rows) unloadBoards(row);
}

void RCCollectionView::removePanel() {
    removeLevelPopup();
    if (const auto table = std::exchange(_tableView, nullptr)) {
        table->setDataSource(nullptr);
        table->setTableViewDelegate(nullptr);
        table->removeFromParent();
    }
    for (Row& row : _rows) row.forgetScene();
    _panel.close();
    _rowContainer = _firstRowAnchor = nullptr;
}

void RCCollectionView::_createTableViewIfReady() {
    if (!_rowContainer || !_firstRowAnchor || _tableView) return;
    _rebuildRows();
    _tableView = TableView::create(nullptr, _rowContainer->getContentSize());
    _tableView->setVerticalFillOrder(TableView::VerticalFillOrder::TopDown);
    _tableView->setDataSource(this);  // only now, or the rows would be built for each order
    _tableView->setTableViewDelegate(this);
    _rowContainer->addChild(_tableView.get());
    _tableView->reloadData();
    vornutils::fadeUpperEdge(*_tableView);
}

void RCCollectionView::refreshCompletedLevels(const std::vector<RCLevelInfo>& levels) {
    _completedLevels = levels;
    if (!_tableView) return;
    _rebuildRows();
    _tableView->reloadData();
}

// ---- The popup

void RCCollectionView::_showLevelPopup(const RCViewRowItemData& item) {
    Node* parent = popupLayer();
    if (!parent) parent = _panelParent.get();
    if (!parent) return;
    removeLevelPopup();
    const auto hear = [this](const Told& told) { _onLevelPopupNotify(told); };
    _levelPopup.hold(RCCollectionLevelPopupPresenter::createLayer(item, &_adaptationHelper, hear));
    parent->addChild(_levelPopup.getLayer());
}

void RCCollectionView::_onLevelPopupNotify(const Told& told) {
    _adaptationHelper.handleLevelPopupNotify(told, [this] { removeLevelPopup(); });
}

void RCCollectionView::removeLevelPopup() {
    _levelPopup.close();
    _adaptationHelper.resetPopupState();
}

}  // namespace rc
