#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixTableViewLayer.h"

#include "engine/pictures/SpriteFrameCache.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/Loaders.h"

using engine::TableView;

namespace {

constexpr float SlideSeconds = 0.3f;

/// Of all ads but the one on the screen.
std::vector<IconCcbiPathData> findOtherIcons() {
    const VornAdLayerController* controller = VornAdLayerController::getInstance();
    HollixAd* model = controller->getHollixAd();
    if (!model) return {};
    model->updateIconCcbiPathArray();
    std::vector<IconCcbiPathData> icons = model->getIconCcbiPathArray();
    if (icons.size() < 2) return {};
    const std::string& own = controller->getCurAdFolder();
    std::erase_if(icons, [&](const auto& icon) { return icon.ccbiPath.substr(0, icon.ccbiPath.rfind('/')) == own; });
    return icons;
}

}  // namespace

HollixTableViewLayer* HollixTableViewLayer::Layer() {
    auto* list = static_cast<HollixTableViewLayer*>(
        read("HollixTableViewLayer.ccbi", "HollixTableViewLayer", engine::make<HollixTableViewLayerLoader>().get()));
    if (list) list->setContent();
    return list;
}

void HollixTableViewLayer::setContent() {
    if (_table) _table->removeFromParent();
    buildCells();
    setVisible(!_cells.empty());
    if (!_cells.empty() && _nodeSlide) buildTable();
}

void HollixTableViewLayer::buildCells() {
    _cells.clear();
    _iconPaths.clear();
    for (const IconCcbiPathData& icon : findOtherIcons()) {
        HollixTableViewCell* cell = HollixTableViewCell::Layer();
        if (!cell) continue;
        engine::SpriteFrameCache::get().addSheet(icon.plistPath);
        cell->setContent(icon.ccbiPath);
        _cells.push_back(cell);
        _iconPaths.push_back(icon);
    }
}

void HollixTableViewLayer::buildTable() {
    _cellSize = _cells.front()->getContentSize();
    _table = TableView::create(this, _nodeSlide->getContentSize());
    _table->setDirection(TableView::Direction::Horizontal);
    _table->setTableViewDelegate(this);
    _table->setOutSightClean(false);  // a cell comes back as it left
    _table->setCascadeOpacityEnabled(true);
    _table->getContainer()->setCascadeOpacityEnabled(true);
    _nodeSlide->addChild(_table.get());
    _table->reloadData(false);

    _table->setContentOffset({-std::trunc(_cellSize.width * float(_cells.size())), 0});
    _table->setContentOffsetInDuration({0, 0}, SlideSeconds);
}

engine::TableViewCell* HollixTableViewLayer::tableCellAtIndex(TableView* table, long index) {
    // The cells are this list's own, so the table's pile of used ones is of no use, and must not grow.
    while (table->dequeueCell()) continue;
    return index >= 0 && index < long(_cells.size()) ? _cells[index].get() : nullptr;
}

void HollixTableViewLayer::tableCellTouched(TableView*, engine::TableViewCell* cell) {
    const long index = cell->getIdx();
    if (index >= 0 && index < long(_iconPaths.size()))
        VornAdLayerController::getInstance()->changeInterstitialAdIndexLayer(_iconPaths[index].adIndex);
}

bool HollixTableViewLayer::onAssignVORNMemberVariable(engine::Ref* target, Text name, engine::Node* node) {
    return target == this && bind(name, "nodeSlide", node, _nodeSlide);
}

void HollixTableViewLayer::onEnter() {
    engine::Layer::onEnter();
    enterStage();
}

void HollixTableViewLayer::onExit() {
    leaveStage();
    engine::Layer::onExit();
}
