#pragma once

#include <set>

#include "engine/widgets/TableView.h"
#include "reward_collection/view/RCCollectionEntryFeedbackController.h"
#include "reward_collection/view/RCCollectionRowInteractionController.h"
#include "vorn_utils/QCore/scripts/ScenePopup.h"

namespace rc {

/// All that is seen of the album: its entry on the map, the card that flies there, the panel with its list, and the
/// popup of one level. What lacks its scene or its parent isn't shown. Parents may go first.
class RCCollectionView : public engine::TableViewDataSource, public engine::TableViewDelegate {
public:
    using LayerProvider = std::function<engine::Node*()>;

    static RCCollectionView* create() { return new RCCollectionView; }
    /// Takes all that it shows along.
    void release() { delete this; }
    ~RCCollectionView() override;
    /// View model and skins must outlive the view. The provider answers where popups go.
    void init(RCCollectionViewModel* viewModel, const RCSkinConfigData* skin, const LayerProvider& provider);

    void showEntry(engine::Node* parent);
    void hideEntry() { _entry.close(); }
    void setEntryInteractionEnabled(bool enabled);

    /// In the place of one that is open. Without a parent, where popups go.
    void showPanel(engine::Node* parent);
    /// Also unloads the pictures of the boards.
    void hidePanel();
    void refreshCompletedLevels(const std::vector<RCLevelInfo>& levels);

    long numberOfCellsInTableView(engine::TableView*) override { return long(_rows.size()); }
    engine::Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void scrollViewDidScroll(engine::ScrollView*) override { _rowInteraction.recordScrollOccurred(); }
    void tableCellWillRecycle(engine::TableView*, engine::TableViewCell* cell) override;

private:
    using Told = vornutils::QuiverNotifyData;
    using Row = RCCollectionRowBuildData;

    // ---- The entry (ViewEntry.cpp)

    void _applyEntryTouchState();
    void showBadge(const char* function);
    void _syncEntryNewBadgeInitial() { showBadge("更新"); }
    void _handleEntryStateEvent(const RCVMEntryStateEvent& event);
    void _tryShowFeedbackLayerForNewCollection();
    void _onFeedbackNotify(const Told& told);

    // ---- Panel and popup (RCCollectionView.cpp)

    engine::Node* popupLayer() const { return _popupLayerProvider ? _popupLayerProvider() : nullptr; }
    void onPanelNotify(const Told& told);
    void removePanel();
    void _createTableViewIfReady();
    void _showLevelPopup(const RCViewRowItemData& item);
    void _onLevelPopupNotify(const Told& told);
    void removeLevelPopup();

    // ---- Rows (ViewRows.cpp)

    static void unloadBoards(const Row& row);
    void _rebuildRows();
    engine::Node* _createRowCell(Row& row, size_t index);
    void _onRowSubNotify(const drovik::UpdateSubQuiverVarsNotifyData& asked, size_t rowIndex);
    void _replaceUnreadableBoard(RCViewRowItemData& item);
    static void _applyRowSubQuiverData(const RCViewRowItemData& item, drovik::QuiverVornManager* card);
    void _runRowSnapshotFallbackFitIfNeeded(const Row& row, int level, engine::Node* card,
                                            const engine::Size& size) const;
    void _onRowNotify(const Told& told, size_t rowIndex);
    void _handleRowCardClickNotify(const Row& row, int level);
    void _handleRowIconAtlasUpdatedNotify(Row& row, int level, engine::Node* icon) const;
    void _handleRowNextAnchorNotify(const Told& told, Row& row) const;

    RCCollectionViewModel* _viewModel = nullptr;
    const RCSkinConfigData* _skinConfig = nullptr;
    LayerProvider _popupLayerProvider;
    std::vector<RCLevelInfo> _completedLevels;
    std::vector<Row> _rows;
    // What has cost its line in the log, and isn't asked for again.
    std::set<int> _unreadableBoards;
    bool _lacksRowScene = false;

    engine::WeakPtr<engine::Node> _entryParent, _panelParent;
    engine::WeakPtr<engine::Node> _rowContainer, _firstRowAnchor;
    engine::RefPtr<engine::TableView> _tableView;
    vornutils::ScenePopup _entry, _feedback, _panel, _levelPopup;
    bool _entryInteractionEnabled = true;

    RCCollectionEntryFeedbackController _feedbackController;
    RCCollectionRowInteractionController _rowInteraction;
    RCCollectionViewAdaptationHelper _adaptationHelper;
};

}  // namespace rc
