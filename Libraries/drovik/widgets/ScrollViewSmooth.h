#pragma once

#include <functional>
#include <vector>

#include "engine/widgets/ScrollView.h"

namespace drovik {

using ScrollViewDelegateSmooth = engine::ScrollViewDelegate;

/// A scroll view that glides on after a flick, brakes hard at its edges and comes back within a second.
class ScrollViewSmooth : public engine::ScrollView {
public:
    static ScrollViewSmooth* create() { return engine::create<ScrollViewSmooth>(); }
    static ScrollViewSmooth* create(const engine::Size& viewSize, engine::Node* container = nullptr) {
        return engine::create<ScrollViewSmooth>(&ScrollViewSmooth::initWithViewSize, viewSize, container);
    }

    void onEnter() override;
    void update(float dt) override;

    // ---- Pages. For who turns them by hand: none of the view's own touches do. Off at first, and without effect on a
    // view that scrolls both ways.

    void setPagingEnabled(bool enabled) { _pagingEnabled = enabled; }
    /// Between two pages, each as large as the view.
    void setPageGap(const engine::Size& gap) { _pageGap = gap; }
    void setPageChangedCallback(std::function<void(float page)> callback) { _pageChanged = std::move(callback); }
    int getCurrentPage() const { return _pageCurrent; }

    void __pageTouchBegan();
    /// Moves to the page that the drag or flick since then leads to. False when there are no pages.
    bool __pageTouchEnd();
    void __pageTouchCancel();
    void __pageClearTouch();

protected:
    void handlePressLogic(engine::Touch* touch) override;
    void handleMoveLogic(engine::Touch* touch) override;
    void handleReleaseLogic(engine::Touch* touch) override;

    /// Follows the finger, half as far beyond the bounds.
    virtual void scrollChildren(engine::Vec2 delta);
    /// How far the container has to go to be within its bounds, on the axes that scroll, once it has moved by `extra`.
    virtual engine::Vec2 getHowMuchOutOfBoundary(engine::Vec2 extra = {}) const;
    virtual void moveInnerContainer(engine::Vec2 delta, bool canStartBounceBack);
    virtual void startAttenuatingAutoScroll(engine::Vec2 delta, engine::Vec2 initialVelocity);

    void gatherTouchMove(engine::Vec2 delta);
    engine::Vec2 calculateTouchMoveVelocity() const;
    void startInertiaScroll(engine::Vec2 velocity);
    static float calculateAutoScrollTimeByInitialSpeed(float speed);
    void startAutoScroll(engine::Vec2 delta, float seconds);
    bool startBounceBackIfNeeded();
    bool isNecessaryAutoScrollBrake();
    void processAutoScrolling(float dt);
    static bool fltEqualZero(engine::Vec2 vector);

    bool _pressed = false;
    bool _autoScrolling = false;
    bool _autoScrollCurrentlyOutOfBoundary = false;
    bool _autoScrollBraking = false;
    engine::Vec2 _autoScrollBrakingStartPosition;
    double _touchMovePreviousTimestamp = 0;  ///< Seconds.
    unsigned _touchMoveFrame = 0;
    std::vector<engine::Vec2> _touchMoveDisplacements;
    std::vector<float> _touchMoveTimeDeltas;
    engine::Vec2 _autoScrollTargetDelta;
    float _autoScrollTotalTime = 0, _autoScrollAccumulatedTime = 0;
    engine::Vec2 _autoScrollStartPosition;

private:
    bool hasPages() const;
    float getPageStep() const;
    /// Along the axis that scrolls.
    float along(engine::Vec2 vector) const;

    bool _pagingEnabled = false;
    engine::Size _pageGap;
    std::function<void(float)> _pageChanged;
    double _pageTouchTime = 0;
    int _pageTouchStart = 0, _pageTarget = 0, _pageCurrent = 0;
};

}  // namespace drovik
