/*
 * Builds a scrolling table out of ready-made rows and plays its way in and out. onNodeLoaded fills
 * _model and _sizes through addRow, and only then hands the model to the list, which asks it for
 * cells and sizes. Once the way in has played, onEnter turns to row 1, the place of the newest
 * round. The list's touchEnabled also serves as the lock that keeps a close from starting twice.
 */
#include "ActivityLib/Daily/UI/LySnapshots.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyHandler.h"
#include "ActivityLib/Daily/UI/IGSnapshot.h"
#include "vorn_utils/QCore/tables/UpperFade.h"

namespace actlib {

using namespace engine;

LySnapshots::~LySnapshots() {
    // The list is a child of the area as well, so it could outlive _model, which it points to. It
    // is null when the scene was not whole.
    if (_list) _list->removeFromParent();
}

void LySnapshots::onNodeLoaded(Node*, drovik::NodeLoader*) {
    constexpr int RoundsToCome = 2;
    Node* area = need("huaDong_quYu");
    const Node* header = need("biaoTou");
    needButton("btnX", &LySnapshots::onClickClose);
    if (!isWhole()) return;

    _model.setCascadeOpacity(true);
    _model.cellSizeForIndexFunc = [this](auto*, long row) { return _sizes[size_t(row)]; };
    Node* gap = Node::create();
    gap->setContentSize(header->getContentSize());
    // An empty row as high as the header takes row 0, so the pages start below the header. In
    // round 3 the rows are the gap, rounds 3, 2 and 1, and two locked scenes.
    addRow(gap);
    for (int round = dailyData().getRoundIdx(); round >= 1; --round) addRow(makeItem(round));
    for (int i = 0; i < RoundsToCome; ++i) addRow(readScene("IG_maoMi_shouJi_chaTu_weiJieSuo"));

    _list = VornTableView::create(&_model, area->getContentSize());
    _list->setOutSightClean(false);
    _list->setDirection(ScrollView::Direction::Vertical);
    _list->setVerticalFillOrder(VornTableView::VerticalFillOrder::TopDown, false);
    _list->setTableViewDelegate(&_model);
    _list->setBounceable(true);
    _list->reloadData(false);
    area->addChild(_list.get());
    vornutils::fadeUpperEdge(*_list);
}

void LySnapshots::addRow(Node* row) {
    if (!row) return;
    // The index is the count before the push, so _model and _sizes stay in step. A row that failed
    // to load takes no index.
    _model.insertCell(int(_sizes.size()), row);
    _sizes.push_back(row->getContentSize());
}

IGSnapshot* LySnapshots::makeItem(int round) {
    IGSnapshot* item = IGSnapshot::Layer(round);
    if (!item) return nullptr;
    DailyTaskData& data = dailyData();
    const bool isPast = round < data.getRoundIdx();
    std::vector<std::string> names;
    data.getSnapshotsFnCollected(names, round, 0);
    // A past round with no names is asked for again with 1, and the first name found is unlocked.
    // The current round may stay empty.
    if (isPast && names.empty()) {
        data.getSnapshotsFnCollected(names, round, 1);
        if (!names.empty()) data.unlockSnapshot(names.front());
    }
    const auto running = data.getSpareDays() <= FewSpareDays ? IGSnapshot::Urgent : IGSnapshot::Running;
    item->setName("round_" + std::to_string(round));
    item->setLyContainer(this);
    item->initSnapshotsCnt(isPast || data.isFinished() ? IGSnapshot::Over : running, data.getDaysLeft(), names);
    return item;
}

void LySnapshots::onEnter() {
    DailyLayer::onEnter();
    const auto showNewest = [this](float) {
        if (auto* item = dynamic_cast<IGSnapshot*>(_model.getCell(1))) item->doAfterShowed(_guide);
    };
    playAnim("in", showNewest, "SCH_AFTER_GOIN");
}

void LySnapshots::onClickClose(QCoreBtn* button, int) {
    button->ResetButton();
    if (!_list->touchEnabled) return;
    lock();
    // The removal can destroy this object, so what follows it uses the singleton and no member.
    const auto end = [this](float) {
        removeFromParent();
        DailyHandler::getInstance()->snapshotsClosed();
    };
    playAnim("out", end, "SCH_CLOSED_LYSNAPS");
}

}  // namespace actlib
