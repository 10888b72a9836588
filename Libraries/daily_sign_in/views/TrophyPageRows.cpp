// The rows of the cabinet: plates of years, and shelves with up to three trophies.

#include "base/Numbers.h"
#include "daily_sign_in/views/ActivityTrophyPage.h"

namespace dsi_activity {

namespace {

constexpr const char* ShowTrophies[] = {"展示一个奖杯", "展示两个奖杯", "展示三个奖杯"};
constexpr float UsualWidth = 1080;

}  // namespace

DateUtils::YearMonth ActivityTrophyPage::_getYearMonthFromIndex(const std::string& index) {
    const size_t border = std::min<size_t>(4, index.size());
    return {base::leadingInteger(index.substr(0, border)), base::leadingInteger(index.substr(border))};
}

// ---- Building

void ActivityTrophyPage::_createAllLayerCells() {
    for (LayerCache& row : _rows) _createLayerCell(row);
}

void ActivityTrophyPage::_destroyAllLayerCells() {
    for (LayerCache& row : _rows) row.scene->close();
}

/// A row starts in the scroll area, and then waits without a parent for a cell.
void ActivityTrophyPage::_createLayerCell(LayerCache& row) {
    row.isYearRow ? _createYearCellLayer(row) : _createTrophyCellLayer(row);
    engine::Node* layer = row.scene->getLayer();
    if (!layer) return;
    layer->removeFromParent(false);
    const float width = _scrollArea->getContentSize().width;
    layer->setPosition((width > 0 ? width : UsualWidth) / 2, 0);
}

void ActivityTrophyPage::_createYearCellLayer(LayerCache& row) {
    const auto hear = [this, &row](const Told& told) { _onNotifyYearCellInit(told, row); };
    row.scene->open(ActivityConfig::yearCellDrovikFile, _scrollArea.get(), 0, hear, nullptr,
                    {{"P-年份", std::to_string(row.year)}});
}

void ActivityTrophyPage::_createTrophyCellLayer(LayerCache& row) {
    const auto hear = [this, &row](const Told& told) { _onNotifyTrophyCellInit(told, row); };
    const auto fill = [this, &row](const auto& name, auto* scene) { _onSubNotifyTrophyCellInit(name, scene, row); };
    const std::string isLowest = yesOrNo(&row == &_rows.front());
    if (!row.scene->open(ActivityConfig::trophyCellDrovikFile, _scrollArea.get(), 0, hear, fill,
                         {{"P-是否最下层", isLowest}}))
        return;
    row.scene->run(ShowTrophies[row.lastMonth - row.firstMonth]);
    row.scene->getLayer()->forEachChild([](engine::Node& child) { child.setVisible(true); });
}

// ---- What they tell and ask

void ActivityTrophyPage::_onNotifyYearCellInit(const Told& told, LayerCache& row) {
    if (told.name == "获取节点" && told.param == "获取尺寸节点" && told.node) row.size = told.node->getContentSize();
}

void ActivityTrophyPage::_onNotifyTrophyCellInit(const Told& told, LayerCache& row) {
    if (told.name != "点击奖杯按钮") return _onNotifyYearCellInit(told, row);
    const int month = _getYearMonthFromIndex(told.param).second;
    const auto trophy = std::ranges::find(row.trophies, month, &TrophyData::month);
    if (trophy != row.trophies.end()) _createTrophyShowPopup(*trophy);
}

void ActivityTrophyPage::_onSubNotifyTrophyCellInit(const std::string& name, drovik::QuiverVornManager* scene,
                                                    const LayerCache& row) {
    const size_t place = name == "奖杯_1" ? 0 : name == "奖杯_2" ? 1 : name == "奖杯_3" ? 2 : 0;
    if (place >= row.trophies.size()) return;
    const TrophyData& trophy = row.trophies[place];
    setTrophyLook(scene, trophy);
    vornutils::setVariables(scene, {{"P-奖杯是否已收集", yesOrNo(trophy.isWon())},
                                    {"P-是否本月", yesOrNo(trophy.isOf(_today.first, _today.second))},
                                    {"P-月份名", DateUtils::getMonthAbbreviation(trophy.month)},
                                    {"P-当前奖杯的年月份索引", _getYearMonthIndex(trophy.year, trophy.month)}});
    vornutils::runFunction(scene, "初始化");
}

void ActivityTrophyPage::_createTrophyShowPopup(const TrophyData& trophy) {
    _popup.open(ActivityConfig::trophyShowPopupDrovikFile, _parentNode.get(), trophy);
}

}  // namespace dsi_activity
