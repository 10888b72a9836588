// The pages of a smooth scroll view.
#include <cmath>

#include "base/Clock.h"
#include "drovik/widgets/ScrollViewSmooth.h"
#include "engine/nodes/Stay.h"

namespace drovik {
namespace {

constexpr float FarEnough = 0.1f;   // of a page
constexpr float FastEnough = 0.2f;  // points in a millisecond
constexpr float TurningTime = 0.2f;

double milliseconds() {
    return base::clock::monotonicSeconds() * 1000;
}

}  // namespace

bool ScrollViewSmooth::hasPages() const {
    return _pagingEnabled && getDirection() != Direction::Both;
}

float ScrollViewSmooth::along(engine::Vec2 vector) const {
    return getDirection() == Direction::Horizontal ? vector.x : vector.y;
}

// A page and the gap after it: a view 300 wide with a gap of 20 gives 320, so page 2 lies at
// offset -640.
float ScrollViewSmooth::getPageStep() const {
    return along(getViewSize().asPoint() + _pageGap.asPoint());
}

void ScrollViewSmooth::__pageTouchBegan() {
    if (!hasPages()) return;
    _pageTouchTime = milliseconds();
    _pageTouchStart = int(along(getContentOffset()));
}

bool ScrollViewSmooth::__pageTouchEnd() {
    const float step = getPageStep();
    // The step is a divisor below, so a view without size has to leave here.
    if (!hasPages() || step <= 0) return false;
    const float moved = along(getContentOffset()) - float(_pageTouchStart);
    const double time = milliseconds() - _pageTouchTime;
    // The offset falls as the page number rises, so the sign is turned: positive speed leads to
    // the next page.
    const float speed = time > 0 ? float(-moved / time) : 0;

    _pageTarget = _pageCurrent;
    // Distance decides first, speed just for shorter drags. With a step of 320, 32 points turn the
    // page at any speed, while 10 points must take no more than 50 milliseconds.
    if (std::abs(moved) >= FarEnough * step)
        _pageTarget += moved < 0 ? 1 : -1;
    else if (std::abs(speed) >= FastEnough)
        _pageTarget += speed > 0 ? 1 : -1;
    const float last = along(getContentSize().asPoint()) / step - 1;  // with a fraction when a part of a page is left
    if (float(_pageTarget) > last) _pageTarget = int(last);
    _pageTarget = std::max(_pageTarget, 0);

    // The last page goes further by the gap, to end flush with the content. View 300, gap 20 and
    // content 960 give last = 2 and -640 - 20 = -660, which is 300 - 960.
    const float place = -float(_pageTarget) * step - (float(_pageTarget) == last ? along(_pageGap.asPoint()) : 0);
    engine::Vec2 offset = getContentOffset();
    (getDirection() == Direction::Horizontal ? offset.x : offset.y) = place;
    const engine::Stay stay(this);
    setContentOffsetInDuration(offset, TurningTime);

    const bool hasChanged = _pageTarget != std::exchange(_pageCurrent, _pageTarget);
    // A drag that falls back to its old page isn't reported.
    if (hasChanged && _pageChanged && !stay.hasEnded()) _pageChanged(float(_pageTarget));
    return true;
}

void ScrollViewSmooth::__pageTouchCancel() {
    if (hasPages()) __pageClearTouch();
}

void ScrollViewSmooth::__pageClearTouch() {
    _pageTouchStart = 0;
    _pageTouchTime = 0;
    _pageTarget = _pageCurrent;
}

}  // namespace drovik
