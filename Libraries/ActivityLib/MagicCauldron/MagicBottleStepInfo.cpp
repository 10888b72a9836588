/*
 * Shows one row of bottles and carries a try from its first potion to the verdict. The scene
 * reports its places, which init then fills from the given colours; collectBottle and
 * someBottleReback change the page's current row, the potions and the bottles together. A full row
 * goes to settleBottls, which hands back a repeated one or judges it bottle by bottle, and a
 * solved row is poured before the page goes on. Places, slot handles and bottles share one index,
 * so the order in which the scene reports them matters.
 */
#include "ActivityLib/MagicCauldron/MagicBottleStepInfo.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"
#include "base/Log.h"
#include "base/Numbers.h"

namespace actlib {

using namespace engine;

MagicBottleStepInfo* MagicBottleStepInfo::create(ALBaseRuntime* runtime, const BottleRows::Row& colors,
                                                 bool isHistoryRow) {
    auto* shelf = engine::create<MagicBottleStepInfo>(&Node::init);
    shelf->init(runtime, colors, isHistoryRow);
    return shelf;
}

void MagicBottleStepInfo::init(ALBaseRuntime* runtime, const BottleRows::Row& colors, bool isHistoryRow) {
    _runtime = static_cast<MagicCtlRuntime*>(runtime);
    _judged = isHistoryRow;
    _bottles.resize(colors.size());
    const auto hear = [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); };
    _shelfLayer =
        addPart(_runtime->file().getShelfPageResName(), this, guarded(runtime->detailPage, guarded(this, hear)));
    cascadeBelow(this);
    // The handler has heard of the places by the time this has played, which is why they are
    // counted only after it.
    SceneHandle(_shelfLayer.get()).set("P-药瓶数量", colors.size()).play("初始化");
    if (!hasPlaces()) return;

    // Places that the page's defaults already fill are judged at once and without animation, as in
    // a history row, so that they show their verdict from the start.
    const BottleRows::Row kept = page().getCurShelfDefData();
    for (size_t place = 0; place < colors.size(); ++place) {
        if (colors[place] == BottleRows::Empty) continue;
        _slots[place]->addChild(makeBottle(place, colors[place]));
        if (isHistoryRow || kept[place] != BottleRows::Empty) judge(place, false, 0.001f);
    }
}

MagicCtlDetailPage& MagicBottleStepInfo::page() const {
    return static_cast<MagicCtlDetailPage&>(*_runtime->detailPage);
}

void MagicBottleStepInfo::onNotifyDevelopment(const QuiverNotifyData& told) {
    // A handle is of use without a node, so it is taken before the check below. The lists grow in
    // the order of the reports, and that order is the place number.
    if (told.name == "绑定置物架") _slotManagers.push_back(told.manager);
    if (!told.node) return;
    if (told.name == "绑定药瓶位置") _slots.emplace_back(told.node);
    if (told.name == "绑定药剂倾倒位置") _dumpTargets.emplace_back(told.node);
    if (told.name == "绑定置物架按钮") letTouchesPass(told.node);
    if (told.name == "绑定置物架Node") {
        _shelfNodes.emplace_back(told.node);
        _shelfNodesParent = told.node->getParent();
    }
    if (told.name == "点击置物架按钮" && page().userCanInput() && !_runtime->data().getIsNewUser()) {
        const int place = int(base::leadingInteger(told.param));
        base::log::debug("events", "点击置物架按钮%d", place);
        page().showTip(std::string("匹配错误") + sideOf(place, int(_bottles.size())), placeOf(told.node) + Vec2(0, 25));
    }
}

BottleRows::Row MagicBottleStepInfo::getBottleData() const {
    BottleRows::Row colors;
    for (const auto& bottle : _bottles) colors.push_back(bottle ? bottle->getColor() : BottleRows::Empty);
    return colors;
}

// The holder stands two levels above the first place. Without places or such a parent it is null,
// and then getScale answers 1 and getSize an empty size.
Node* MagicBottleStepInfo::holderOfPlaces() const {
    const Node* first = nodeAt(_slots, 0);
    return first && first->getParent() ? first->getParent()->getParent() : nullptr;
}

float MagicBottleStepInfo::getScale() const {
    return holderOfPlaces() ? holderOfPlaces()->getScale() : 1;
}

Size MagicBottleStepInfo::getSize() const {
    return holderOfPlaces() ? holderOfPlaces()->getContentSize() : Size();
}

// ---- Filling the row

MagicBottleCtl* MagicBottleStepInfo::makeBottle(size_t place, int color) {
    // The bottle is autoreleased and the list holds only a weak pointer, so the caller must give
    // it a parent at once.
    auto* bottle = MagicBottleCtl::create(true, _runtime, int(place), color);
    bottle->setShelf(this);
    _bottles[place] = bottle;
    return bottle;
}

void MagicBottleStepInfo::collectBottle(int color, Vec2 fromWorld, float scale) {
    BottleRows& rows = page().rows();
    if (_judged || rows.isFull()) return;
    // Row and potion change before the bottle flies, so what is stored doesn't wait for the
    // animation, and a tap during the flight finds this place taken.
    const size_t place = rows.nextSlot();
    rows.current()[place] = color;
    const bool full = rows.isFull();
    page().spend(1);
    // The last bottle closes input here and not on landing, or the row could still be changed
    // while it flies.
    if (full) page().holdInput(true);

    MagicBottleCtl* bottle = makeBottle(place, color);
    Node* layer = page().getDetialNode();
    layer->addChild(bottle, 10005);
    bottle->setPosition(layer->convertToNodeSpace(fromWorld));
    // In flight the bottle hangs on the page's layer. On landing it moves into its place, at that
    // node's origin and in full size, and the one that filled the row starts the judgement.
    const auto placed = [=, this] {
        moveNode(bottle, _slots[place].get());
        bottle->setScale(1);
        bottle->setPosition(Vec2());
        if (full) settleBottls();
    };
    bottle->bottleAnimation(fromWorld, placeOf(_slots[place].get()), "放置动画", guarded(this, placed), false, 0,
                            scale);
}

void MagicBottleStepInfo::someBottleReback(int index) {
    // Emptying the place first makes a repeated call for the same index do nothing. The bottle
    // itself goes last, because its colour is still needed for the row.
    MagicBottleCtl* bottle = std::exchange(_bottles[size_t(index)], nullptr).get();
    if (!bottle) return;
    page().rows().takeBack(bottle->getColor());
    page().spend(-1);
    bottle->removeFromParent();
}

// ---- The judgement

void MagicBottleStepInfo::settleBottls() {
    // A repeated row returns before the shelf is marked as judged, so the same shelf can be played
    // on.
    if (_judged || !page().rows().isFull()) return;
    if (page().rows().isRepeat()) return takeBackRepeat();
    _judged = true;
    page().beginJudgement();

    float delay = 0;
    // Bottles that have settled are left out and take no time. With three to judge, the delays are
    // 0.2, 0.4 and 0.6, and the verdict follows at 1.1 seconds.
    for (size_t place = 0; place < _bottles.size(); ++place)
        if (!_bottles[place]->getHasSettle()) judge(place, true, delay += 0.2f);
    const auto tell = [this](float) {
        page().rows().isSolved() ? playAnimBottleDumping() : page().afterSettleBottle(false);
    };
    _shelfLayer->scheduleOnce(guarded(this, tell), "afterSettleBottle", delay + 0.5f);
}

void MagicBottleStepInfo::judge(size_t place, bool animate, float delay) {
    const bool matched = _bottles[place]->settleBottle(page().getCorrectSort()[place], animate, delay);
    // The scene may report fewer handles than places; the bottle is judged all the same.
    if (place < _slotManagers.size())
        _slotManagers[place].set("P-验证成功", matched).set("P-delay", delay).play("刷新");
}

void MagicBottleStepInfo::takeBackRepeat() {
    BottleRows& rows = page().rows();
    // The row returns to its defaults before spend, which stores it along with the returned
    // potions.
    rows.current() = rows.defaults();
    page().spend(-rows.cost());
    // Only bottles outside the defaults leave the shelf; the others stay in their places.
    for (size_t place = 0; place < _bottles.size(); ++place)
        if (rows.current()[place] == BottleRows::Empty) std::exchange(_bottles[place], nullptr)->removeFromParent();
    page().showTip("提示重复尝试", {});
    page().holdInput(false);
    page().generateBottle(true);
}

// ---- Pouring

void MagicBottleStepInfo::playAnimBottleDumping() {
    // A layer that is still there means that pouring is under way, so a second call does nothing.
    // Without the scene the row still counts as solved, and the page goes on at once.
    if (_dumpingLayer) return;
    _dumpingLayer = addPart(_runtime->file().getDumpingPageResName(), page().getDetialNode(),
                            guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); }));
    if (!_dumpingLayer) return page().afterSettleBottle(true);
    _dumpingLayer->setLocalZOrder(101);
    SceneHandle(_dumpingLayer.get()).set("P-cntStep", _bottles.size()).play("初始化");
    for (size_t place = 0; place < std::min(_bottles.size(), _dumpTargets.size()); ++place) pour(place);

    // Leaves time for the whole show: with three bottles 2 * 0.15 + 3 = 3.3 seconds. The targets
    // are cleared along with the layer, because a later pouring would append its own after them.
    after(float(_bottles.size() - 1) * 0.15f + 3, this, [this] {
        _dumpTargets.clear();
        std::exchange(_dumpingLayer, nullptr)->removeFromParent();
        page().afterSettleBottle(true);
    });
}

/// The sides take turns, from the outside in. The middle bottle belongs to the left.
void MagicBottleStepInfo::pour(size_t place) {
    // With five bottles, places 0, 4, 1, 3, 2 start at 0, 1, 2, 3 and 4 beats: the left takes even
    // beats and the right odd ones. The first delay is raised from 0 to 0.0001.
    constexpr float Beat = 1.f / 6;
    const size_t fromRight = _bottles.size() - 1 - place;
    const bool left = place <= fromRight;
    const float delay = std::max(Beat * float(left ? 2 * place : 2 * fromRight + 1), 0.0001f);

    MagicBottleCtl* bottle = _bottles[place].get();
    const Vec2 shownAt = placeOf(_dumpTargets[place].get());
    moveNode(bottle, _dumpTargets[place].get());
    // Runs when the bottle has been shown. Without a place at the brim it flies to where it
    // already is, so the tilt still follows. Bottles of the left side tilt right, those of the
    // right side left.
    const auto shown = [=, this] {
        SceneHandle(_dumpingLayer.get()).play("播放第二阶段动画");
        const Node* brim = nodeAt(page().getBottleDumpingPosInPot(), place);
        bottle->bottleAnimation(
            shownAt, brim ? placeOf(brim) : shownAt, "飞行动画", [=] { bottle->playAnimDumping(!left); }, true, 0.0001f,
            1);
    };
    bottle->bottleAnimation(placeOf(bottle), shownAt, "展示动画", guarded(this, shown), true, delay, 1);
}

// ---- For the guide

void MagicBottleStepInfo::upOrder(int type) {
    if (type == 1) {
        lift(0);
        addHint("correctPage", 0, {});
    } else if (type == 2) {
        // The first hint has to go before the second comes, as addHint adds nothing while one is
        // kept. The first bottle returns to its place too.
        recoverOrder();
        lift(1);
        lift(2);
        addHint("wrongPage", 2, {-40, 0});
    }
}

void MagicBottleStepInfo::lift(size_t place) {
    Node* bottle = place < _bottles.size() ? _bottles[place].get() : nullptr;
    for (Node* node : {nodeAt(_shelfNodes, place), bottle}) moveNode(node, page().getNd4ShelfParentUp());
    for (Node* node : {nodeAt(_shelfNodes, place), bottle})
        if (node) node->setScale(1.16f);
}

void MagicBottleStepInfo::addHint(const char* key, size_t place, Vec2 offset) {
    if (!_hints.empty() || place >= _bottles.size()) return;
    Page* hint = addPart(_runtime->conf->getPageResName(key), _bottles[place].get());
    if (!hint) return;
    hint->setPosition(offset);
    hint->runBehaviacWhitFunName("教程动画");
    _hints.emplace_back(hint);
}

void MagicBottleStepInfo::recoverOrder() {
    for (const BoundNode& hint : std::exchange(_hints, {}))
        if (hint) hint->removeFromParent();
    // Goes through all places and not just the lifted ones, so it needs no record of what upOrder
    // did. The scale of 1 undoes the 1.16 of lift.
    for (size_t place = 0; place < _bottles.size(); ++place) {
        for (const auto& [node, home] : {std::pair<Node*, Node*>(nodeAt(_shelfNodes, place), _shelfNodesParent.get()),
                                         std::pair<Node*, Node*>(_bottles[place].get(), nodeAt(_slots, place))}) {
            moveNode(node, home);
            if (node) node->setScale(1);
        }
    }
}

}  // namespace actlib
