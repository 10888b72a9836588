#pragma once

#include "daily_sign_in/views/Events.h"
#include "daily_sign_in/views/Screen.h"
#include "daily_sign_in/views/Shelves.h"
#include "daily_sign_in/views/TrophyPopup.h"
#include "engine/widgets/TableView.h"

namespace dsi_activity {

/// The cabinet: the trophies of all months up to this one, won or not, in a list with the present year on top.
class IActivityTrophyPage : public Page {
public:
    /// Opens the empty cabinet. Nothing while it is open.
    virtual void handlePopupTrophyPageEvent(const PopupTrophyPageEvent& event) = 0;
    /// Fills it.
    virtual void handleTrophyInitEvent(const TrophyInitEvent& event) = 0;
};

class ActivityTrophyPage : public IActivityTrophyPage,
                           public engine::TableViewDataSource,
                           public engine::TableViewDelegate {
public:
    /// A row. Its scene is built once and goes from cell to cell.
    struct LayerCache : RowRange {
        std::vector<TrophyData> trophies;
        engine::Size size;  ///< As the scene has measured itself.
        std::unique_ptr<vornutils::ScenePopup> scene = std::make_unique<vornutils::ScenePopup>();
    };

    static ActivityTrophyPage* create() { return new ActivityTrophyPage; }
    ~ActivityTrophyPage() override;
    /// The first month of the calendar. Comes before the page is opened.
    void init(int startYear, int startMonth);

    void handlePopupTrophyPageEvent(const PopupTrophyPageEvent& event) override;
    void handleTrophyInitEvent(const TrophyInitEvent& event) override;

    long numberOfCellsInTableView(engine::TableView*) override { return long(_rows.size()); }
    engine::Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    /// How scenes name a trophy: "20245" is May 2024.
    static std::string _getYearMonthIndex(int year, int month) { return std::to_string(year) + std::to_string(month); }
    static DateUtils::YearMonth _getYearMonthFromIndex(const std::string& index);

private:
    using Told = vornutils::QuiverNotifyData;

    // ---- Page and table (ActivityTrophyPage.cpp)

    void _initCurrentRealDateInfo() { _today = DateUtils::getCurrentYearMonth(); }
    void _initTotalLayerCounts() { _ranges = rowsBetween(_start, _today); }
    void _initEmptyLayerCache();
    void _initLayerCache(const std::vector<TrophyData>& trophies);
    void _createBackgroundLayer();
    void _onNotifyBackgroundInit(const Told& told);
    void _createTableView();
    void removeTable();

    // ---- Rows (TrophyPageRows.cpp)

    void _createAllLayerCells();
    void _destroyAllLayerCells();
    void _createLayerCell(LayerCache& row);
    void _createYearCellLayer(LayerCache& row);
    void _createTrophyCellLayer(LayerCache& row);
    void _onNotifyYearCellInit(const Told& told, LayerCache& row);
    void _onNotifyTrophyCellInit(const Told& told, LayerCache& row);
    void _onSubNotifyTrophyCellInit(const std::string& name, drovik::QuiverVornManager* scene, const LayerCache& row);
    void _createTrophyShowPopup(const TrophyData& trophy);

    DateUtils::YearMonth _start{2024, 1}, _today;
    std::vector<RowRange> _ranges;
    std::vector<LayerCache> _rows;
    vornutils::ScenePopup _scene;
    engine::WeakPtr<engine::Node> _scrollArea;
    engine::RefPtr<engine::TableView> _table;
    TrophyPopup _popup{"destroyTrophyShowPopup"};
};

}  // namespace dsi_activity
