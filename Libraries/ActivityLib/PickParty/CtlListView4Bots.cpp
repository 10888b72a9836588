#include "ActivityLib/PickParty/CtlListView4Bots.h"

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;

namespace {

constexpr char PinJob[] = "SCH_UpdatePos";
constexpr float PinnedAt = -8;

void slideIn(Node* row, float width, float delay) {
    const Vec2 home = row->getPosition();
    row->setPosition(home + Vec2(width, 0));
    row->runAction(Sequence::create(Delay::create(delay), Ease::create(MoveTo::create(0.4f, home), Curve::BackOut)));
}

}  // namespace

CtlListView4Bots* CtlListView4Bots::createAt(Node* area, ALBaseRuntime* runtime) {
    auto* list = new CtlListView4Bots;
    list->showIn(area, runtime);
    return list;
}

void CtlListView4Bots::showIn(Node* area, ALBaseRuntime* runtime) {
    _area = area;
    _runtime = runtime;
}

void CtlListView4Bots::setTipCtl(CtlTableViewTip* tips) {
    _tips = tips;
    if (tips && _rows) tips->setTableView(_rows->view());
}

void CtlListView4Bots::clear() {
    if (_rows) _rows->view()->unschedule(PinJob);
    if (std::exchange(_pinned, false)) _ownRow->removeFromParent();
    _ownRow = _ownCell = nullptr;
    _rows.reset();
}

void CtlListView4Bots::initBots(const std::vector<ALBotData>& players, bool showMe) {
    if (!_area) return;
    clear();
    _rows.emplace();
    const auto [width, height] = _area->getContentSize();
    _rowSize = {width, float(_runtime->conf->getListItemHeight())};

    float filled = float(std::max(0, _runtime->conf->getHeight4TopItemInList()));
    int index = filled > 0, place = 0;
    if (filled > 0) _rows->add({width, filled});
    std::vector<std::pair<Node*, float>> sliding;
    for (const ALBotData& player : players) {
        auto* row = CtlListItem4Bots::create(_runtime, player, ++place, _tips.get());
        _rows->add(_rowSize, row);
        const bool inSight = height >= filled + (player.isMe ? _rowSize.height : 0);
        if (player.isMe && !inSight) {
            _ownRow = row;
            _ownCell = row->getParent();
            _ownIndex = index;
        }
        filled += _rowSize.height;
        ++index;
        if (inSight) sliding.emplace_back(row, float(index) * 0.05f);
    }
    _rows->add(_rowSize);

    vornutils::QUTableView* table = _rows->showIn(_area.get());
    for (const auto& [row, delay] : sliding) slideIn(row, width, delay);  // making the table ends actions
    if (_tips) _tips->setTableView(table);
    if (showMe && _ownRow) table->schedule([this](float dt) { update(dt); }, PinJob, 0.f);
}

void CtlListView4Bots::update(float) {
    if (!_ownRow || !_area) return;
    vornutils::QUTableView* table = _rows->view();
    const bool below = table->offsetFromIndex(_ownIndex).y + table->getContentOffset().y < PinnedAt;
    if (below == std::exchange(_pinned, below)) return;
    vornutils::changeNodeParent(_ownRow.get(), below ? _area.get() : _ownCell.get());
    _ownRow->setPosition(_rowSize.asPoint() / 2 + Vec2(0, below ? PinnedAt : 0));
}

}  // namespace actlib
