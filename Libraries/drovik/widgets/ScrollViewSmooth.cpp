/*
 * Moves the container with the finger, then lets it glide, brake at an edge and bounce back. A
 * press stops the running scroll and empties the move history, moves shift the container and add
 * to that history, and the release turns it into a velocity. From there either a bounce back or an
 * inertia scroll starts; both are set up by startAutoScroll() and share its state. update()
 * advances that scroll each frame until its eased part reaches 1, and its end may start a bounce
 * back in turn.
 */
#include "drovik/widgets/ScrollViewSmooth.h"

#include <cmath>
#include <limits>
#include <numeric>

#include "base/Clock.h"
#include "engine/events/Touch.h"
#include "engine/stage/Director.h"

namespace drovik {
namespace {

using engine::Vec2;

constexpr size_t GatheredMoves = 5;
constexpr float BounceBackTime = 1;
constexpr float InertiaFactor = 0.7f;  // of the way that the velocity would lead in a second
constexpr float BrakeFactor = 0.05f;   // beyond an edge the way shrinks to this, and so does the time

}  // namespace

void ScrollViewSmooth::onEnter() {
    ScrollView::onEnter();
    scheduleUpdate();
}

void ScrollViewSmooth::update(float dt) {
    if (_autoScrolling) processAutoScrolling(dt);
}

bool ScrollViewSmooth::fltEqualZero(Vec2 vector) {
    return std::abs(vector.x) <= 0.0001f && std::abs(vector.y) <= 0.0001f;
}

// ---- The finger

void ScrollViewSmooth::handlePressLogic(engine::Touch*) {
    _pressed = true;
    // Touching a gliding container catches it; the rest of its way is dropped.
    _autoScrolling = false;
    // The first move's time counts from the press.
    _touchMovePreviousTimestamp = base::clock::monotonicSeconds();
    _touchMoveDisplacements.clear();
    _touchMoveTimeDeltas.clear();
}

void ScrollViewSmooth::handleMoveLogic(engine::Touch* touch) {
    const Vec2 delta = convertToNodeSpace(touch->getLocation()) - convertToNodeSpace(touch->getPreviousLocation());
    const engine::RefPtr<Node> self = this;  // the delegate may remove the view
    scrollChildren(delta);
    gatherTouchMove(delta);
}

void ScrollViewSmooth::handleReleaseLogic(engine::Touch* touch) {
    // The time since the last move is added too, so a finger that rests before it lifts gets a
    // lower velocity.
    gatherTouchMove(convertToNodeSpace(touch->getLocation()) - convertToNodeSpace(touch->getPreviousLocation()));
    _pressed = false;
    // Coming back into the bounds goes before inertia; a container outside them doesn't glide on.
    if (startBounceBackIfNeeded()) return;
    const Vec2 velocity = calculateTouchMoveVelocity();
    if (velocity.x != 0 || velocity.y != 0) startInertiaScroll(velocity);
}

/// The moves of one frame count as one, however many a phone reports.
void ScrollViewSmooth::gatherTouchMove(Vec2 delta) {
    const unsigned frame = engine::Director::get().getTotalFrames();
    const bool isNewFrame = std::exchange(_touchMoveFrame, frame) != frame;
    // A press may clear the lists in a frame that already had a move. The second condition makes
    // an entry then, as back() needs one.
    if (isNewFrame || _touchMoveDisplacements.empty()) {
        // Just the last five frames count, so the oldest entry makes room.
        if (_touchMoveDisplacements.size() == GatheredMoves) {
            _touchMoveDisplacements.erase(_touchMoveDisplacements.begin());
            _touchMoveTimeDeltas.erase(_touchMoveTimeDeltas.begin());
        }
        _touchMoveDisplacements.emplace_back();
        _touchMoveTimeDeltas.push_back(0);
    }
    const double now = base::clock::monotonicSeconds();
    _touchMoveDisplacements.back() += delta;
    _touchMoveTimeDeltas.back() += float(now - std::exchange(_touchMovePreviousTimestamp, now));
}

/// Very short and very long times say little, so others take their place.
Vec2 ScrollViewSmooth::calculateTouchMoveVelocity() const {
    float time = std::accumulate(_touchMoveTimeDeltas.begin(), _touchMoveTimeDeltas.end(), 0.f);
    // Without time there is no velocity, and the division below would be by zero.
    if (time <= 0) return {};
    // 20 points in 0.005 seconds would be 4000 a second; taken as 0.2 seconds they are 100.
    if (time < 0.01f)
        time = 0.2f;
    else if (time < 0.02f)
        time = 0.02f;
    else if (time >= 0.5f)
        time = 0.5f;
    return std::accumulate(_touchMoveDisplacements.begin(), _touchMoveDisplacements.end(), Vec2()) / time;
}

// ---- Moving the container

void ScrollViewSmooth::scrollChildren(Vec2 delta) {
    if (isBounceable()) {
        // Measured before the move, so the move that crosses an edge counts in full and the
        // following ones by half.
        const Vec2 outside = getHowMuchOutOfBoundary();
        if (outside.x != 0) delta.x /= 2;
        if (outside.y != 0) delta.y /= 2;
    } else {
        // Takes back what would overshoot. With an upper bound of 0, a move of 30 from -10 would
        // end at 20, so -20 is added and the container stops at 0.
        delta += getHowMuchOutOfBoundary(delta);
    }
    // No bounce back may start here, since the finger still holds the container.
    moveInnerContainer(delta, false);
}

void ScrollViewSmooth::moveInnerContainer(Vec2 delta, bool canStartBounceBack) {
    // Keeps the view alive for the check below, should moving the container lead to its removal.
    const engine::RefPtr<Node> self = this;
    setContentOffset(getContentOffset() + flattenVectorByDirection(delta));
    if (isBounceable() && canStartBounceBack) startBounceBackIfNeeded();
}

Vec2 ScrollViewSmooth::getHowMuchOutOfBoundary(Vec2 extra) const {
    const Vec2 place = getContentOffset() + extra, low = minContainerOffset(), high = maxContainerOffset();
    // The signed way back to the range. Between -200 and 0, a value of 15 gives -15, -230 gives 30
    // and -50 gives 0.
    const auto missing = [](float value, float low, float high) {
        return value <= low ? low - value : value > high ? high - value : 0;
    };
    return flattenVectorByDirection({missing(place.x, low.x, high.x), missing(place.y, low.y, high.y)});
}

bool ScrollViewSmooth::startBounceBackIfNeeded() {
    if (!isBounceable()) return false;
    Vec2 amount = getHowMuchOutOfBoundary();
    // Content that is shorter than the view comes to rest at its top edge.
    const float spare = getViewSize().height - getContentSize().height;
    // With 100 to spare, -130 becomes -30, while -80 stays as it is.
    if (spare > 0 && amount.y < -spare) amount.y += spare;
    if (fltEqualZero(amount)) return false;
    startAutoScroll(amount, BounceBackTime);
    return true;
}

// ---- Moving on without the finger

void ScrollViewSmooth::startInertiaScroll(Vec2 velocity) {
    startAttenuatingAutoScroll(velocity * InertiaFactor, velocity);
}

void ScrollViewSmooth::startAttenuatingAutoScroll(Vec2 delta, Vec2 initialVelocity) {
    startAutoScroll(delta, calculateAutoScrollTimeByInitialSpeed(initialVelocity.length()));
}

float ScrollViewSmooth::calculateAutoScrollTimeByInitialSpeed(float speed) {
    // The fourth root keeps fast flicks from gliding for long: a speed of 80 gives 2 seconds, and
    // 1280, sixteen times as fast, gives 4.
    return std::sqrt(std::sqrt(speed / 5));
}

void ScrollViewSmooth::startAutoScroll(Vec2 delta, float seconds) {
    _autoScrolling = true;
    _autoScrollTargetDelta = flattenVectorByDirection(delta);
    _autoScrollTotalTime = seconds;
    _autoScrollAccumulatedTime = 0;
    // Each frame computes its place from this start, not from the frame before, so rounding
    // doesn't add up.
    _autoScrollStartPosition = getContentOffset();
    _autoScrollBraking = false;
    _autoScrollBrakingStartPosition = {};

    const Vec2 now = getHowMuchOutOfBoundary();
    // From inside the bounds there is nothing to brake yet; isNecessaryAutoScrollBrake() watches
    // for the crossing.
    if (fltEqualZero(now)) return;
    _autoScrollCurrentlyOutOfBoundary = true;
    const Vec2 then = getHowMuchOutOfBoundary(_autoScrollTargetDelta);
    // A positive product means that the way ends beyond the same edge where it starts, which
    // brakes from the beginning. A bounce back ends within the bounds, so its products are about 0
    // and it runs at full speed.
    if (now.x * then.x <= 0 && now.y * then.y <= 0) return;
    _autoScrollBraking = true;
    _autoScrollBrakingStartPosition = getContentOffset();
}

/// From the moment when it leaves the bounds.
bool ScrollViewSmooth::isNecessaryAutoScrollBrake() {
    if (_autoScrollBraking) return true;
    const bool wasOutside = _autoScrollCurrentlyOutOfBoundary;
    _autoScrollCurrentlyOutOfBoundary = !fltEqualZero(getHowMuchOutOfBoundary());
    // Just the step from inside to outside sets off the brake.
    if (wasOutside || !_autoScrollCurrentlyOutOfBoundary) return false;
    _autoScrollBraking = true;
    _autoScrollBrakingStartPosition = getContentOffset();
    return true;
}

void ScrollViewSmooth::processAutoScrolling(float dt) {
    const float factor = isNecessaryAutoScrollBrake() ? BrakeFactor : 1;
    // While braking, time runs 20 times as fast: a frame of 0.016 seconds counts as 0.32.
    _autoScrollAccumulatedTime += dt / factor;

    float part = _autoScrollTotalTime > 0 ? std::min(_autoScrollAccumulatedTime / _autoScrollTotalTime, 1.f) : 1;
    // Starts fast and slows down towards the end: half of the time already covers 1 - 0.5^5, about
    // 0.97 of the way.
    part = 1 + std::pow(part - 1, 5.f);
    // The fifth power gets this close to 1 after about 96% of the time, so the scroll ends
    // slightly early.
    const bool ends = std::abs(part - 1) <= std::numeric_limits<float>::epsilon();
    if (ends) {
        part = 1;
        // Must come before the move below, whose bounce back sets the flag again.
        _autoScrolling = false;
    }
    Vec2 place = _autoScrollStartPosition + _autoScrollTargetDelta * part;
    // Of the way beyond the point where braking began, just a twentieth is left: 100 points become
    // 5.
    if (isBounceable() && factor != 1)
        place = _autoScrollBrakingStartPosition + (place - _autoScrollBrakingStartPosition) * factor;
    moveInnerContainer(place - getContentOffset(), ends);
}

}  // namespace drovik
