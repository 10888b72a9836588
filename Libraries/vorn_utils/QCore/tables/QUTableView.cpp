#include "vorn_utils/QCore/tables/QUTableView.h"

#include "engine/actions/Ease.h"
#include "engine/nodes/Stay.h"
#include "vorn_utils/QCore/tables/QUTableDataModel.h"

namespace vornutils {

using drovik::TableViewSmooth;
using engine::Vec2;

namespace {

constexpr float Nothing = 0.000001f;

constexpr float SlowPart = 0.122f;  // of a row's height in one frame
constexpr float AbsorbTime = 0.04f, RecycleTime = 0.3f;
constexpr float BouncePeriod = 0.3f;

}  // namespace

QUTableView* QUTableView::create(drovik::TableViewDataSourceSmooth* source, const engine::Size& viewSize,
                                 engine::Node* container) {
    return engine::create<QUTableView>(&QUTableView::initWithSource, source, viewSize, container);
}

bool QUTableView::initWithSource(drovik::TableViewDataSourceSmooth* source, const engine::Size& viewSize,
                                 engine::Node* container) {
    if (!initWithViewSize(viewSize, container)) return false;
    setDataSource(source);
    if (const auto* model = dynamic_cast<QUTableDataModel*>(source)) {
        setCascadeOpacityEnabled(model->cascadeOpacity());
        getContainer()->setCascadeOpacityEnabled(model->cascadeOpacity());
        setOutSightClean(false);
    }
    _updateCellPositions();
    _updateContentSize();
    return true;
}

QUTableView* QUTableView::clone() {
    QUTableView* copy = create(getDataSource(), tableSize());
    copy->becomeCloneOf(*this);
    return copy;
}

void QUTableView::becomeCloneOf(QUTableView& original) {
    setTableViewDelegate(original.getTableViewDelegate());
    setDirection(original.getDirection());
    setVerticalFillOrder(original.getVerticalFillOrder());
    setBounceable(false);
    _absorbBounce = true;
    _absorbIndex = 1;
    setContentOffset(getVerticalFillOrder() == VerticalFillOrder::BottomUp ? original.maxContainerOffset() : Vec2());
}

// ---- Rows

void QUTableView::updateCellAtIndex(long index) {
    if (!_indices.count(index)) TableViewSmooth::updateCellAtIndex(index);
}

long QUTableView::getVisibleCellIndex() {
    const long index = _indexFromOffset(getContainer()->convertToNodeSpace(getViewRect().center()));
    return index < 0 ? numberOfCells() - 1 : index;
}

Vec2 QUTableView::localDistanceToPercentViewSize(Vec2 point, float percentX, float percentY) const {
    const Vec2 place(getViewSize().width * percentX / 100, getViewSize().height * percentY / 100);
    return getContainer()->convertToNodeSpace(convertToWorldSpace(place)) - getContainer()->convertToNodeSpace(point);
}

// ---- Scrolling

Vec2 QUTableView::offsetShowing(float height, float percent) const {
    return isVertical() ? Vec2(0, percent * getViewSize().height / 100 - height) : Vec2();
}

bool QUTableView::scrollToPosInView(long index, Vec2 inCell, Vec2 inView, float seconds, bool bounce) {
    if (index < 0 || index >= numberOfCells()) return false;
    stopDeaccelerateScrolling();
    const float height = getDataSource()->tableCellSizeForIndex(this, index).height;
    const Vec2 goal = offsetShowing(_offsetFromIndex(index).y + inCell.y * height / 100, inView.y);
    if (std::abs(getContentOffset().y - goal.y) < Nothing) return false;
    if (seconds < 0) {
        safeSetContentOffset(goal);
    } else if (bounce) {
        setContentOffsetInDurationByBounce(goal, seconds, BouncePeriod);
    } else {
        setContentOffsetInDuration(goal, seconds);
    }
    return true;
}

float QUTableView::scrollToNodeInView(long index, Vec2 pointInCell, Vec2 inView, float seconds) {
    updateCellAtIndex(index);
    setContentOffsetInDuration(offsetShowing(_offsetFromIndex(index).y + pointInCell.y, inView.y), seconds);
    return seconds;
}

float QUTableView::scrollToNodeInView(long index, engine::Node* node, Vec2 inView, float seconds, bool) {
    updateCellAtIndex(index);
    const Vec2 place = getContainer()->convertToNodeSpaceAR(node->convertToWorldSpaceAR(Vec2()));
    const Vec2 goal = offsetShowing(place.y, inView.y);
    if (seconds < Nothing) {
        safeSetContentOffset(goal);
    } else {
        setContentOffsetInDuration(goal, seconds);
    }
    return seconds;
}

void QUTableView::safeSetContentOffset(Vec2 offset) {
    if (isBounceable()) return;
    const Vec2 before = getContentOffset();
    getContainer()->setPosition(clampOffset(offset));
    _autoScrollStartPosition += getContentOffset() - before;
    updateCellsInSight();
}

void QUTableView::setContentOffsetInDurationByBounce(Vec2 offset, float seconds, float period) {
    runAnimatedScroll(engine::Ease::create(engine::MoveTo::create(seconds, offset), engine::Curve::ElasticOut, period));
}

void QUTableView::stopDeaccelerateScrolling() {
    _scrollDistance = {};
    _autoScrolling = false;
}

engine::Action* QUTableView::animatedScrollAction() const {
    engine::Action* action = _animatedScrollAction.get();
    return action && action->getTarget() && !action->isDone() ? action : nullptr;
}

// ---- Coming to rest on a row

void QUTableView::setAbsorb(bool enabled, bool bounce, bool second) {
    _absorb = enabled;
    _absorbBounce = bounce;
    _absorbIndex = second ? 1 : 0;
}

void QUTableView::absorbCell(bool animated) {
    const long row = _absorbIndex == -1 ? getVisibleCellIndex() : _absorbIndex;
    if (!isVertical() || row < 0 || row >= numberOfCells()) return;
    const engine::Stay stay(this);
    const float slow = getDataSource()->tableCellSizeForIndex(this, row).height * SlowPart;
    if (isDragging() || std::abs(_scrollDistance.y) >= slow || isAbsorbAniRun() || isRecycleScrollAniRun()) return;
    if (!animated) {
        scrollToCellIndex(row, -1, false);
    } else if (scrollToCellIndex(row, AbsorbTime, _absorbBounce) && !stay.hasEnded()) {
        scheduleOnce([](float) {}, "absorbCell", AbsorbTime);
    }
}

void QUTableView::update(float dt) {
    const engine::Stay stay(this);
    if (isDragging()) {
        unschedule("absorbCell");
        unschedule("recycleScroll");
    }
    if (_absorb) {
        absorbCell(true);
        if (stay.hasEnded()) return;
        const bool isResting = !isDragging() && !isAbsorbAniRun() && !isRecycleScrollAniRun();
        if (_recycle && _pendingRow != NoRow && _pendingRow < countOfCopy() && isResting)
            recycleScrollToInDuration(_pendingRow, RecycleTime, true);
    }
    if (stay.hasEnded()) return;
    const bool wasGliding = _autoScrolling;
    const Vec2 before = getContentOffset();
    TableViewSmooth::update(dt);
    if (wasGliding) _scrollDistance = getContentOffset() - before;
}

// ---- Without an end

int QUTableView::recycleIndex() {
    return _recycle ? countOfCopy() - 1 : NoRow;
}

void QUTableView::recycleScrollTo(int row) {
    if (_recycle) _pendingRow = countOfCopy() ? row % countOfCopy() : row;
}

void QUTableView::recycleScrollTo(int row, float secondsPerRow, bool bounce) {
    if (!_recycle) return;
    const long rows = std::abs(getVisibleCellIndex() - inVisibleCopy(row));
    recycleScrollToInDuration(row, float(rows) * secondsPerRow, bounce);
}

void QUTableView::recycleScrollToInDuration(int row, float seconds, bool bounce) {
    if (!_recycle || getVisibleCellIndex() == row) return;
    const engine::Stay stay(this);
    if (!scrollToCellIndex(inVisibleCopy(row), seconds, bounce) || stay.hasEnded()) return;
    scheduleOnce([this](float) { _pendingRow = NoRow; }, "recycleScroll", seconds);
}

void QUTableView::passEnds() {
    if (!_recycle || !isVertical() || isBounceable()) return;
    const float copy = tableSize().height * getContainer()->getScaleY() / 2;
    const float now = getContentOffset().y, low = minContainerOffset().y, high = maxContainerOffset().y;
    if (now >= high) safeSetContentOffset({0, now - copy});
    if (now <= low) safeSetContentOffset({0, now + copy});
}

// ---- Fingers

bool QUTableView::onTouchBegan(engine::Touch* touch, engine::Event* event) {
    const engine::Stay stay(this);
    if (!touchEnabled || !TableViewSmooth::onTouchBegan(touch, event)) return false;
    if (const auto callback = touchBeganCallback; callback && !stay.hasEnded()) callback();
    return true;
}

void QUTableView::onTouchMoved(engine::Touch* touch, engine::Event* event) {
    const engine::Stay stay(this);
    TableViewSmooth::onTouchMoved(touch, event);
    if (const auto callback = touchMovedCallback; callback && !stay.hasEnded())
        callback(animatedScrollAction() != nullptr);
}

void QUTableView::onTouchEnded(engine::Touch* touch, engine::Event* event) {
    const engine::Stay stay(this);
    TableViewSmooth::onTouchEnded(touch, event);
    if (!stay.hasEnded()) tellTouchEnded();
}

void QUTableView::onTouchCancelled(engine::Touch* touch, engine::Event* event) {
    const engine::Stay stay(this);
    TableViewSmooth::onTouchCancelled(touch, event);
    if (!stay.hasEnded()) tellTouchEnded();
}

void QUTableView::tellTouchEnded() {
    if (const auto callback = touchEndedCallback) callback(_autoScrolling);
}

}  // namespace vornutils
