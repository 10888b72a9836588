#pragma once

#include <cmath>
#include <functional>
#include <limits>

#include "drovik/widgets/TableViewSmooth.h"
#include "engine/values/Containers.h"

namespace vornutils {

/// A vertical list that comes to rest on whole rows when asked, scrolls to any row, and can go round without an end.
///
///     _list = QUTableView::create(&_rows, {900, 1200});
///     _list->setTableViewDelegate(&_rows);
///     addChild(_list);
///     _list->setBounceable(false);
///     _list->scrollToCellIndex(50, -1, false);
///     _list->setBounceable(true);
///
/// While it bounces, nothing moves it at once: it must glide.
class QUTableView : public drovik::TableViewSmooth {
public:
    /// With a `QUTableDataModel`, rows that leave the sight keep their actions and jobs until they are back.
    static QUTableView* create(drovik::TableViewDataSourceSmooth* source, const engine::Size& viewSize,
                               engine::Node* container = nullptr);
    /// This list's rows in a list as long as all of them, which neither bounces nor snaps.
    QUTableView* clone();

    // ---- Fingers. The flag tells whether the list moves by itself now.

    bool touchEnabled = true;  ///< Off, the list refuses every finger.
    std::function<void()> touchBeganCallback;
    std::function<void(bool isMoving)> touchMovedCallback;
    std::function<void(bool isMoving)> touchEndedCallback;

    // ---- Rows

    /// Makes the row unless it is there.
    void updateCellAtIndex(long index);
    /// Brings rows in and out for the present offset. The delegate hears nothing, so it may call this.
    void safeScrollViewDidScroll() { updateCellsInSight(); }
    engine::Vector<engine::TableViewCell> getUsedCell() const { return _cellsUsed; }
    engine::Vector<engine::TableViewCell> getFreeCell() const { return _cellsFreed; }
    engine::Size tableSize() const { return getContainer()->getContentSize(); }
    engine::Size maxCellSize() { return getDataSource()->cellSizeForTable(this); }
    /// The row's lower left corner in the container.
    engine::Vec2 offsetFromIndex(long index) { return _offsetFromIndex(index); }
    /// The row in the middle of the view, or the last one.
    long getVisibleCellIndex();
    /// The way from a point of the world to a place in the view, given in percent, as the container sees it.
    engine::Vec2 localDistanceToPercentViewSize(engine::Vec2 point, float percentX, float percentY) const;

    // ---- Scrolling. Places are in percent from the lower left corner. A time below 0 means at once.

    /// Brings a place in the row to a place in the view. False when it is there, and when there is no such row.
    bool scrollToPosInView(long index, engine::Vec2 inCell, engine::Vec2 inView, float seconds, bool bounce);
    /// Puts the row on top.
    bool scrollToCellIndex(long index, float seconds, bool bounce) {
        return scrollToPosInView(index, {50, 100}, {100, 100}, seconds, bounce);
    }
    /// Brings a point of the row to a place in the view. Answers the seconds.
    float scrollToNodeInView(long index, engine::Vec2 pointInCell, engine::Vec2 inView, float seconds);
    /// Brings a node somewhere in the row to a place in the view. Answers the seconds.
    float scrollToNodeInView(long index, engine::Node* node, engine::Vec2 inView, float seconds, bool clamp = true);
    /// At once, within the bounds, and unheard by the delegate. A glide goes on from there.
    void safeSetContentOffset(engine::Vec2 offset);
    /// Swings around the goal.
    void setContentOffsetInDurationByBounce(engine::Vec2 offset, float seconds, float period);
    void stopDeaccelerateScrolling();

    // ---- Moving

    bool isDraging() const { return isDragging(); }
    bool isScrolling() const { return animatedScrollAction() || _autoScrolling; }
    /// Null while none runs.
    engine::Action* animatedScrollAction() const;
    /// The last move, by a finger or the glide after it.
    void scrollDistance(engine::Vec2 distance) { _scrollDistance = distance; }
    engine::Vec2 scrollDistanceFbs() const { return {std::abs(_scrollDistance.x), std::abs(_scrollDistance.y)}; }

    // ---- Coming to rest on a row

    /// On, the list goes to row 1 (`second`) or 0 whenever it is slow and no finger holds it.
    void setAbsorb(bool enabled, bool bounce, bool second);
    void absorbCell(bool animated);
    bool isAbsorbAniRun() const { return isScheduled("absorbCell"); }

    // ---- Without an end: the data source counts its rows twice, and the view doesn't bounce. Does nothing otherwise.

    void setRecycle(bool on) { _recycle = on; }
    bool isRecycle() const { return _recycle; }
    static constexpr int NoRow = std::numeric_limits<int>::min();
    /// The last row of the first copy.
    int recycleIndex();
    /// Soon, while the list comes to rest on rows.
    void recycleScrollTo(int row);
    void recycleScrollTo(int row, float secondsPerRow, bool bounce);
    void recycleScrollToInDuration(int row, float seconds, bool bounce);
    bool isRecycleScrollAniRun() const { return isScheduled("recycleScroll"); }
    /// Goes on in the other copy when an end is reached.
    void passEnds();

    void update(float dt) override;
    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void onTouchCancelled(engine::Touch* touch, engine::Event* event) override;

protected:
    bool initWithSource(drovik::TableViewDataSourceSmooth* source, const engine::Size& viewSize,
                        engine::Node* container);
    void becomeCloneOf(QUTableView& original);

private:
    /// The offset that shows this height of the container at a percentage of the view.
    engine::Vec2 offsetShowing(float height, float percent) const;
    bool isVertical() const { return getDirection() == Direction::Vertical; }
    int countOfCopy() { return int(numberOfCells() / 2); }
    /// The row's number in the copy that is in sight.
    int inVisibleCopy(int row) { return getVisibleCellIndex() > recycleIndex() ? row + countOfCopy() : row; }
    void tellTouchEnded();

    bool _absorb = false, _absorbBounce = false;
    int _absorbIndex = -1;  ///< -1 is the row in the middle.
    bool _recycle = false;
    int _pendingRow = NoRow;
};

}  // namespace vornutils
