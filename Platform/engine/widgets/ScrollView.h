#pragma once

#include <optional>
#include <vector>

#include "engine/actions/Changes.h"
#include "engine/nodes/Layer.h"

namespace engine {

class Action;
class ScrollView;

/// Hears of every move and zoom of a scroll view.
class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(ScrollView* view) {}
    virtual void scrollViewDidZoom(ScrollView* view) {}
};

/// A window onto a larger container node that fingers drag and pinch.
///
/// The offset is the container's position: 0 shows its lower left corner, and the further the content goes up or to
/// the right, the more negative it is. All children but the container itself go into the container.
class ScrollView : public Layer, public TweenDelegate {
public:
    enum class Direction { Horizontal = 0, Vertical = 1, Both = 2 };

    static ScrollView* create();
    static ScrollView* create(const Size& viewSize, Node* container = nullptr);
    ScrollView();
    ~ScrollView() override;
    bool init() override;
    /// Makes a container when none is given. A given one keeps its anchor, and that is what the offset places.
    virtual bool initWithViewSize(const Size& size, Node* container);

    Node* getContainer() const { return _container.get(); }
    /// Null is ignored. Removes all children first. The container's anchor becomes its lower left corner.
    void setContainer(Node* container);

    const Size& getViewSize() const { return _viewSize; }
    void setViewSize(const Size& size);
    /// The container's.
    const Size& getContentSize() const override;
    void setContentSize(const Size& size) override;

    Direction getDirection() const { return _direction; }
    virtual void setDirection(Direction direction) { _direction = direction; }
    ScrollViewDelegate* getDelegate() const { return _delegate; }
    void setDelegate(ScrollViewDelegate* delegate) { _delegate = delegate; }  ///< Not retained.
    /// Bouncing views may be dragged beyond their bounds and come back; others stop there.
    bool isBounceable() const { return _bounceable; }
    void setBounceable(bool bounceable) { _bounceable = bounceable; }
    bool isClippingToBounds() const { return _clippingToBounds; }
    void setClippingToBounds(bool clipping) { _clippingToBounds = clipping; }

    // ---- Offset

    Vec2 getContentOffset() const;
    void setContentOffset(Vec2 offset, bool animated = false);
    void setContentOffsetInDuration(Vec2 offset, float seconds);
    void stopAnimatedContentOffset();
    Vec2 minContainerOffset() const;
    Vec2 maxContainerOffset() const;
    /// Back into bounds, on the axes that scroll.
    void relocateContainer(bool animated);
    /// After the container's size changed by other ways than `setContentSize`.
    void updateInset();

    // ---- Zoom

    float getZoomScale() const;
    void setZoomScale(float scale);
    void setZoomScale(float scale, bool animated);
    void setZoomScaleInDuration(float scale, float seconds);
    float getMinScale() const { return _minScale; }
    float getMaxScale() const { return _maxScale; }
    void setMinScale(float scale) { _minScale = scale; }
    void setMaxScale(float scale) { _maxScale = scale; }
    void updateTweenAction(float value, const std::string& key) override;

    // ---- What the view is doing

    bool isDragging() const { return _dragging; }
    bool isTouchMoved() const { return _touchMoved; }
    bool isNodeVisible(const Node* node) const;
    /// The window in world space, whichever way its parents are scaled.
    Rect getViewRect() const;

    /// The container and its children; their own children are left alone.
    void pause(Ref* sender);
    void resume(Ref* sender);

    /// For lists that start to scroll only beyond a point; -1 sets none.
    void setMapMinOffset(float offset) { _mapMinOffset = offset; }
    void setMapMaxOffset(float offset) { _mapMaxOffset = offset; }
    bool checkIsCanMove(Vec2 position) const;

    using Layer::addChild;
    using Node::pause;
    using Node::resume;
    void addChild(Node* child, int localZ, int tag) override;
    void addChild(Node* child, int localZ, std::string_view name) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildren() override;
    void removeAllChildrenWithCleanup(bool cleanup) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void visit(Renderer& renderer, const Mat4& parentTransform, uint32_t parentFlags) override;

protected:
    const Size& getOwnSize() const override { return _contentSize; }
    void forgetTouches() override;

    /// What a single finger does: these move the container with it and let it glide to a stop.
    virtual void handlePressLogic(Touch* touch);
    virtual void handleMoveLogic(Touch* touch);
    virtual void handleReleaseLogic(Touch* touch);

    /// Lets an action move the container, in place of one that does so now, and tells of each step.
    void runAnimatedScroll(IntervalAction* move);
    /// The nearest offset within the bounds.
    Vec2 clampOffset(Vec2 offset) const;
    void deaccelerateScrolling(float dt);
    void performedAnimatedScroll(float dt);
    void stoppedAnimatedScroll();
    Vec2 flattenVectorByDirection(Vec2 vector) const;

    RefPtr<Node> _container;
    ScrollViewDelegate* _delegate = nullptr;
    Direction _direction = Direction::Both;
    Size _viewSize;
    bool _dragging = false, _touchMoved = false;
    bool _bounceable = true, _clippingToBounds = true;
    Vec2 _maxInset, _minInset;
    Vec2 _scrollDistance;  ///< The last move of a drag.
    Vec2 _touchPoint;
    float _touchLength = 0;  ///< Between two fingers when a pinch began; 0 without one.
    std::vector<RefPtr<Touch>> _touches;
    RefPtr<Action> _animatedScrollAction;

private:
    void takeContainer(Node* container);
    void needContainer();
    void tellOfScroll();
    float fingerDistance() const;
    void drag(Touch* touch);
    void gatherMove();
    Vec2 getLastMove() const;
    void beginClip(const Mat4& transform);
    void endClip();

    float _minScale = 1, _maxScale = 1;
    float _mapMinOffset = -1, _mapMaxOffset = -1;
    unsigned _moveFrame = 0;         ///< The last in which the finger moved.
    Vec2 _moveInFrame, _moveBefore;  ///< How far in that frame, and in the one before it.
    std::optional<Rect> _parentScissor;
    bool _clipped = false;
};

}  // namespace engine
